using DezoApp;
using DezoTouch;
using Quillory.Environment;

namespace Quillory.Triggers;

/// <summary>
/// Lets a <see cref="TouchAnswer"/> answer the finger that the <see cref="TouchTrigger"/> beside it notices. The finger has found whom it meant,
/// so the flyer isn't called, and doesn't hide the face that was touched. Whoever sleeps in a hole answers only while he looks out.
/// </summary>
public sealed partial class TouchReply : Component, ITouchTriggerDelegate
{
    [SceneData, Find] public partial TouchAnswer? Answer { get; set; }

    [FindAbove] internal partial TrackingEyesContainer? Hole { get; }

    public bool OnTouchBegan(TouchTrigger trigger, Touch touch)
    {
        if (Hole is { HasBeenTriggered: false })
            return false;
        Answer?.Answer();
        return true;
    }

    public void OnTouchMoved(TouchTrigger trigger, Touch touch) => trigger.GiveBackHeld(touch);
    public void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    protected override void Wake() => Find<TouchTrigger>()?.Delegate = this;
}
