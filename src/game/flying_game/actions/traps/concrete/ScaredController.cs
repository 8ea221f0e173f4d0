using System.Collections;
using DezoEngine;
using Quillory.Environment;

namespace Quillory.Actions.Traps.Concrete;

/// <summary>Somebody in a hole whom the flyer startles. All its eyes open, and it stays awake until the flyer is far away.</summary>
public sealed partial class ScaredController : TrapController
{
    const int OpensAfter = 17;
    static readonly Wait s_Moment = Wait.Seconds(0.25f);

    /// <summary>Half the width and height, in metres, of the area in which the flyer keeps it awake.</summary>
    static readonly Vector2 s_Sight = new(2.75f, 2);

    [FindBelow] internal partial TrackingEyesContainer? TrackingEyesContainer { get; }

    public override void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        base.OnMeshAnimatorFrame(animator);
        if (animator.Name == "Hit" && animator.CurrentFrame > OpensAfter && TrackingEyesContainer is { HasBeenTriggered: false } eyes)
            eyes.TriggerEyes();
    }

    public override void Done()
    {
        base.Done();
        WaitForReset();
    }

    /// <summary>Waits anew for the flyer to be far away: while it was switched off, nothing waited.</summary>
    protected override void Enabled()
    {
        if (State == TrapState.Done)
            WaitForReset();
    }

    void WaitForReset()
    {
        StopRoutines(nameof(CheckIfNeedsReset));
        StartRoutine(CheckIfNeedsReset());
    }

    IEnumerator CheckIfNeedsReset()
    {
        // The hole can move while this waits: it may be drawn in another lap by then.
        Transform center = SceneObject.FindChild("Underlay")?.Transform ?? Transform;
        while (HoldsPlayer || IsNear(center.Position))
            yield return s_Moment;
        TrackingEyesContainer?.HideEyes();
        Idle();
    }

    bool IsNear(Vector3 center) => PlayerController is { } player
        && MathF.Abs(player.Transform.Position.X - center.X) <= s_Sight.X && MathF.Abs(player.Transform.Position.Y - center.Y) <= s_Sight.Y;
}
