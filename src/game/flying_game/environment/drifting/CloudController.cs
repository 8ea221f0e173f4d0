/*
 * Drifts a cloud to the right at a speed drawn once in Wake, through Drift.Step. It makes itself
 * the delegate of its TouchTrigger, and a touch that begins there sets off the bounce and the
 * squish sound without changing the drift.
 */
using DezoAudio;
using DezoTouch;
using DezoUtils;
using Quillory.Triggers;

namespace Quillory.Environment;

/// <summary>A cloud that drifts by, and is soft to touch.</summary>
public sealed partial class CloudController : Component, ITouchTriggerDelegate
{
    float m_Speed;

    [Find] public partial Wrap? Wrap { get; }
    [FindAbove] public partial WrapController? WrapController { get; }
    [Find] public partial BounceScaleBehaviour? BounceBehaviour { get; }
    [FindBelow] public partial AudioSet? AudioSet { get; }

    public bool OnTouchBegan(TouchTrigger trigger, Touch touch)
    {
        BounceBehaviour?.Trigger();
        AudioSet?.Play("CloudSquish");
        return true;
    }

    public void OnTouchMoved(TouchTrigger trigger, Touch touch) => trigger.GiveBackHeld(touch);
    public void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    protected override void Wake()
    {
        m_Speed = Drift.DrawSpeed();
        // Without a TouchTrigger the cloud still drifts.
        Find<TouchTrigger>()?.Delegate = this;
    }

    /// <summary>
    /// Past Game.WidthInMeters, Step takes one width off X.
    /// </summary>
    protected override void Update() => Drift.Step(Wrap, WrapController, m_Speed);
}
