using DezoApp.Project;
using DezoTouch;

namespace DezoApp;

/// <summary>The title of a build with several contents. Each has a little stage of its own, and a touch on it leads there.</summary>
public sealed partial class HubSceneController : TitleSceneController
{
    StepForward? m_Chosen;

    protected override bool JoinsOtherSounds => true;

    public override void OnTouchStartButton(TouchArea touchArea, Touch touch)
    {
        // A stage whose content isn't part of this build is there to play with.
        if (touchArea.Find<HubStage>()?.ContentInfo is not { } content || ProjectInfo.Instance?.ContentInfo?.Contains(content) != true)
            return;
        ContentInfo = content;
        base.OnTouchStartButton(touchArea, touch);
        // It can still be touched when nothing came of it.
        m_Chosen = touchArea.IsEnabled ? null : touchArea.FindAbove<StepForward>();
        m_Chosen?.IsForward = true;
    }

    public override void StartMusic()
    {
        m_Chosen.OrNull()?.IsForward = false;
        base.StartMusic();
    }
}
