using DezoEngine;
using DezoTouch;
using Quillory.Actions.Sensors.Conditions;
using Quillory.Flows;
using Quillory.Triggers;

namespace Quillory.Actions.Sensors;

public enum SensorState
{
    Unknown,
    /// <summary>The sensor appears.</summary>
    Appear,
    /// <summary>The sensor is ready to react.</summary>
    Idle,
    /// <summary>The sensor reacts.</summary>
    Hit,
    /// <summary>The reaction is over, and the sensor waits until whoever set it off has gone.</summary>
    Done,
    Hidden,
}

/// <summary>An action that reacts to the flyer, or to a finger, and catches nobody: a squirrel, an owl, a train.</summary>
public partial class SensorController : ActionController<SensorState>, ITouchTriggerDelegate
{
    public Flow? Flow { get => field.OrNull(); private set; }
    public SensorLoader? Loader { get => field.OrNull(); private set; }
    public MeshSet? MeshSet { get => field.OrNull(); private set; }
    public MeshAnimator? AppearAnimator { get => field.OrNull(); private set; }
    public MeshAnimator? IdleAnimator { get => field.OrNull(); private set; }
    public HitCondition[] HitConditions { get; private set; } = [];
    public ContinueCondition[] ContinueConditions { get; private set; } = [];

    public virtual bool ShouldApplyHitConditions => Loader is { IsVisible: true };

    public T[] FindConditions<T>() where T : Condition => FindConditionsBelow<T>();

    /// <summary>Asks one condition after another. Returns whether one of them has moved the sensor on.</summary>
    public virtual bool ApplyConditions(Condition[] conditions) => ApplyFirst(conditions, this);

    public virtual void Appear()
    {
        State = SensorState.Appear;
        if (AppearAnimator is null)
            Idle();
        else
            Play(MeshSet, "Appear");
    }

    public virtual void Idle()
    {
        State = SensorState.Idle;
        PlayIdleAnimation();
        Flow?.RewindUnlessNextExists();
    }

    /// <summary>Takes the sensor away until it has been out of sight.</summary>
    public virtual void Hide()
    {
        State = SensorState.Hidden;
        MeshSet?.Stop("");
    }

    public virtual void Hit()
    {
        FlowElement place = Place(nameof(Hit));
        State = SensorState.Hit;
        PlayElement(MeshSet, place.HitAnimator, place.HitKey, "Hit");
    }

    public virtual void Done()
    {
        FlowElement place = Place(nameof(Done));
        State = SensorState.Done;
        PlayElement(MeshSet, place.DoneAnimator, place.DoneKey, "Done");
    }

    public virtual void PlayIdleAnimation() => PlayIdle(MeshSet);

    public virtual bool OnTouchBegan(TouchTrigger trigger, Touch touch) => State == SensorState.Idle && Flow?.Next is { } next && ElementOf(trigger) == next;
    public virtual void OnTouchMoved(TouchTrigger trigger, Touch touch) => trigger.GiveBackHeld(touch);
    public virtual void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public virtual void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    public override void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        if (animator == State switch
        {
            SensorState.Appear => AppearAnimator,
            SensorState.Idle => IdleAnimator,
            SensorState.Hit => Flow?.Current?.HitAnimator,
            SensorState.Done => Flow?.Current?.DoneAnimator,
            _ => null,
        })
        {
            base.OnMeshAnimatorFrame(animator);
        }
    }

    public override void OnMeshAnimatorStop(MeshAnimator animator)
    {
        if (State == SensorState.Appear && animator == AppearAnimator)
            Idle();
        else if (State == SensorState.Hit && animator.IsComplete && animator == Flow?.Current?.HitAnimator)
            Done();
    }

    protected override void Wake()
    {
        Flow = FindBelow<Flow>();
        Loader = FindBelow<SensorLoader>();
        MeshSet = Flow?.Find<MeshSet>();
        ContinueConditions = FindConditions<ContinueCondition>();
        HitConditions = FindConditions<HitCondition>();
    }

    protected override void Start()
    {
        base.Start();
        if (Flow is { } flow)
            ListenToTouches(flow.SceneObject, this);
        (AppearAnimator, IdleAnimator) = (MeshSet?.FindAnimator("Appear"), MeshSet?.FindAnimator("Idle"));
        Appear();
    }

    protected override void Update()
    {
        // What can't be played is over: nobody sleeps for good.
        if (State == SensorState.Appear && AppearAnimator is null or { IsLoaded: true } && IsOver(AppearAnimator))
            Idle();
        else if (State == SensorState.Hit && IsOver(Flow?.Current?.HitAnimator))
            EndHit();
        if (State == SensorState.Done)
            ApplyConditions(ContinueConditions);
        if (State == SensorState.Idle && ShouldApplyHitConditions)
            ApplyConditions(HitConditions);
    }

    void EndHit()
    {
        if (Flow?.Current is null)
            Idle();
        else
            Done();
    }

    FlowElement Place(string operation) => Flow?.Current ?? throw new InvalidOperationException($"Cannot call SensorController.{operation}() when Flow.Current is null");
}
