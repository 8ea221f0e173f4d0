using DezoAudio;
using DezoTouch;

namespace DezoApp;

/// <summary>Makes a touch area of the title a button.</summary>
public partial class TitleSceneTouchAreaObserver : TouchAreaObserver
{
    public enum ButtonTypes { Start }

    Cached<TitleSceneController> m_TitleSceneController;

    /// <summary>Heard when it is pressed.</summary>
    [SceneData] public SoundClip? Audio { get; set; }

    [SceneData] public ButtonTypes ButtonType { get; set; }

    public TitleSceneController? TitleSceneController => m_TitleSceneController.Get(this, static self => self.FindAbove<TitleSceneController>());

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
