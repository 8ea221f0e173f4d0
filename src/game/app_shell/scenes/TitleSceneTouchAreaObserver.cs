using DezoAudio;
using DezoTouch;

namespace DezoApp;

/// <summary>Makes a touch area of the title a button.</summary>
public partial class TitleSceneTouchAreaObserver : TouchAreaObserver
{
    public enum ButtonTypes { Start }

    /// <summary>The sound that is heard when the button is pressed.</summary>
    [SceneData] public partial SoundClip? Audio { get; set; }

    [SceneData] public ButtonTypes ButtonType { get; set; }

    [SceneData, FindAbove] public partial TitleSceneController? TitleSceneController { get; set; }

    protected override void Wake()
    {
        if (TitleSceneController is not null && ButtonType == ButtonTypes.Start)
            TouchUpDelegate = OnTouchStartButton;
    }

    void OnTouchStartButton(TouchArea touchArea, Touch touch)
    {
        if (TitleSceneController is not { } controller)
            return;
        AudioManager.Instance?.Play(Audio);
        controller.OnTouchStartButton(touchArea, touch);
    }
}
