using System.Collections;
using DezoEasing;
using DezoEngine;

namespace Quillory.Actions.Sensors.Concrete;

/// <summary>A train that runs to the other end of its track whenever the flyer or a finger meets it.</summary>
public sealed partial class TrainController : SensorController
{
    public enum TrainState { IdleLeft, IdleRight, Moving }

    const float Duration = 4, HitAfter = 0.1f, TurnDuration = 0.4f;
    static readonly Vector3 s_OutOfReach = new(0, -1000, 0);

    /// <summary>The end of the track to which it runs, or ran last.</summary>
    Transform? m_Target;

    public TrainState CurrentState { get; private set; }

    [FindBelow] internal partial BoxCollider? Box { get; }

    Transform? RightStart => Marker("RightStart");
    Transform? LeftStart => Marker("LeftStart");
    MeshAnimator? CargoAnimator => SceneObject.FindChild("Cargo")?.Find<MeshAnimator>();

    public override void Hit()
    {
        if (CurrentState == TrainState.Moving || (CurrentState == TrainState.IdleLeft ? RightStart : LeftStart) is not { } target)
            return;
        // Nobody can meet it while it runs.
        Box?.Center = s_OutOfReach;
        CargoAnimator?.Play();
        StartRoutine(MoveToTarget(target));
    }

    protected override void Start()
    {
        base.Start();
        CurrentState = TrainState.IdleLeft;
    }

    /// <summary>Lets the train stand up when it is switched on: whoever has cleared the rails sees that.</summary>
    protected override void Enabled() => StartRoutine(Unfold(new(1, 0, 1)));

    /// <summary>Puts the train where it was going, if it is switched off on its way.</summary>
    protected override void Disabled()
    {
        if (CurrentState == TrainState.Moving && m_Target.OrNull() is { } target)
            Arrive(target);
    }

    IEnumerator MoveToTarget(Transform target)
    {
        (CurrentState, m_Target) = (TrainState.Moving, target);
        Vector3 start = Transform.LocalPosition;
        bool hasHit = false;
        for (float elapsed = 0; elapsed < Duration && target.Exists(); elapsed += Clock.Delta)
        {
            float done = elapsed / Duration;
            if (!hasHit && done > HitAfter)
            {
                hasHit = true;
                // Out of sight, it has forgotten whom it met. It arrives all the same.
                if (Flow?.Current is not null)
                    base.Hit();
            }
            Transform.LocalPosition = Vector3.Lerp(start, target.LocalPosition, Sine.EaseInOut(0, 1, done));
            yield return null;
        }
        Arrive(target);
    }

    void Arrive(Transform target)
    {
        if (target.Exists())
            Transform.LocalPosition = target.LocalPosition;
        CurrentState = target == RightStart ? TrainState.IdleRight : TrainState.IdleLeft;
        Transform.LocalAngles = new(0, Transform.LocalRotation == Quaternion.Identity ? 180 : 0, 0);
        Box?.Center = Vector3.Zero;
        CargoAnimator?.Stop();
        if (IsOn)
            StartRoutine(Unfold(new(-1, 1, 1)));
    }

    /// <summary>Lets the train, which is of paper, stand up or turn round where it is.</summary>
    IEnumerator Unfold(Vector3 from)
    {
        for (float elapsed = 0; elapsed < TurnDuration; elapsed += Clock.Delta)
        {
            Transform.LocalScale = Vector3.Lerp(from, Vector3.One, Sine.EaseInOut(0, 1, elapsed / TurnDuration));
            yield return null;
        }
        Transform.LocalScale = Vector3.One;
    }

    Transform? Marker(string name) => SceneObject.Parent?.FindChild(name)?.Transform;
}
