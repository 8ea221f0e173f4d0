using DezoApp.Project;
using DezoTouch;

namespace DezoApp;

/// <summary>The title of a build with several contents. Each has a little stage of its own, and a touch on it leads there.</summary>
public sealed class HubSceneController : TitleSceneController
{
    public override void OnTouchStartButton(TouchArea touchArea, Touch touch)
    {
        // A stage whose content isn't part of this build is there to play with.
        if (touchArea.Find<HubStage>()?.ContentInfo is not { } content || ProjectInfo.Instance?.ContentInfo?.Contains(content) != true)
            return;
        ContentInfo = content;
        base.OnTouchStartButton(touchArea, touch);
    }
}
