using DezoApp.Project;
using DezoAudio;
using DezoTouch;

namespace DezoApp;

/// <summary>The title of a build with several contents. Each has a little stage of its own, and a touch on it leads there.</summary>
public sealed partial class HubSceneController : TitleSceneController
{
    StepForward? m_Chosen;

    /// <summary>
    /// Comes with the scene, and with it the curtain and the spinner of every way from here. Fetched at the first touch, they
    /// would hold up the answer.
    /// </summary>
    [SceneData] public ProjectInfo? Project { get; set; }

    public override void OnTouchStartButton(TouchArea touchArea, Touch touch)
    {
        // A stage whose content isn't part of this build is there to play with.
        if (touchArea.Find<HubStage>()?.ContentInfo is not { } content || ProjectInfo.Instance?.ContentInfo?.Contains(content) != true)
            return;
        ContentInfo = content;
        base.OnTouchStartButton(touchArea, touch);
        // It can still be touched when nothing came of it.
        m_Chosen = touchArea.IsEnabled ? null : touchArea.Find<StepForward>();
        m_Chosen?.IsForward = true;
    }

    /// <summary>After the film and behind a rising curtain other sounds go on, and the music joins them. Only from silence does everything come in slowly.</summary>
    public override void StartMusic()
    {
        m_Chosen.OrNull()?.IsForward = false;
        bool isSilent = AudioManager.Instance is not { Volume: 1 };
        base.StartMusic();
        if (!isSilent)
            AudioManager.Instance?.FadeVolume(1, 1, 0, null);
    }
}
