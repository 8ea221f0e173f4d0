using System.Collections;
using DezoEngine;
using DezoTouch;
using Quillory.Cameras;
using Quillory.Flows;
using Quillory.Triggers;

namespace Quillory.Actions.Portals;

public enum PortalState
{
    Unknown,
    /// <summary>The portal is ready to swallow the flyer.</summary>
    Idle,
    /// <summary>The camera is on its way to where the flyer will come out.</summary>
    AppearSnap,
    AppearTrapped,
    AppearReleased,
    AppearDone,
    /// <summary>Flyer and camera are on their way to the portal.</summary>
    DisappearSnap,
    DisappearTrapped,
    DisappearReleased,
    DisappearDone,
}

/// <summary>
/// Swallows the flyer and lets it come out of the portal that it is linked to. One without a link is only a way out. What it swallows
/// always comes out: what can't be played or loaded counts as finished.
/// </summary>
public sealed partial class PortalController : ActionController<PortalState>, ITouchTriggerDelegate
{
    /// <summary>How many seconds the camera has to arrive at the way out. After that the flyer comes out anyway.</summary>
    const float GlidePatience = 5;

    float m_GlideElapsed;
    bool m_HasArrived;

    [SceneData] internal PortalController? _otherPortalController;

    public PortalController? OtherPortalController { get => _otherPortalController.OrNull(); set => _otherPortalController = value; }

    public MeshSet? MeshSet { get => field.OrNull(); private set; }
    public MeshAnimator? IdleAnimator { get => field.OrNull(); private set; }
    public Flow? AppearFlow { get => field.OrNull(); private set; }
    public Flow? DisappearFlow { get => field.OrNull(); private set; }

    /// <summary>Loads the animations of the portal; null for one without a link.</summary>
    public ActionLoader? Loader { get => field.OrNull(); private set; }

    /// <summary>Whether the flyer is on its way to the portal, or in it.</summary>
    public bool HoldsPlayer => State is PortalState.DisappearSnap or PortalState.DisappearTrapped or PortalState.AppearSnap or PortalState.AppearTrapped;

    /// <summary>The place where the portal has the flyer, or had it last.</summary>
    FlowElement? Held => (PortalLoader.IsDisappearState(State) ? DisappearFlow : AppearFlow)?.Current;

    public bool ShouldApplyDisappearSnapConditions => Loader is { IsVisible: true };

    public void Idle()
    {
        State = PortalState.Idle;
        PlayIdle(MeshSet);
        AppearFlow?.RewindUnlessNextExists();
        DisappearFlow?.RewindUnlessNextExists();
    }

    /// <summary>Calls flyer and camera to where they go in.</summary>
    public void DisappearSnap()
    {
        FlowElement place = Place(DisappearFlow, nameof(DisappearSnap));
        State = PortalState.DisappearSnap;
        CallTo(place, DisappearTrap);
    }

    public void DisappearTrap()
    {
        FlowElement place = Place(DisappearFlow, nameof(DisappearTrap));
        State = PortalState.DisappearTrapped;
        Hold(place);
        PlayElement(MeshSet, place.HitAnimator, place.HitKey, "Hit");
    }

    public void DisappearRelease()
    {
        FlowElement place = Place(DisappearFlow, nameof(DisappearRelease));
        State = PortalState.DisappearReleased;
        LetOut(place);
    }

    /// <summary>Sends the flyer on to where it will come out.</summary>
    public void DisappearDone()
    {
        FlowElement place = Place(DisappearFlow, nameof(DisappearDone));
        State = PortalState.DisappearDone;
        PlayElement(MeshSet, place.DoneAnimator, place.DoneKey, "Done");
        PortalController exit = OtherPortalController ?? this;
        exit.AppearFlow?.RewindUnlessNextExists();
        if (exit.AppearFlow?.Next?.PlayerBlocking is null || !exit.IsOn)
        {
            // There is no way out but the way in.
            LetOut(place);
            return;
        }
        if (OtherPortalController is null)
            DisappearFlow?.Advance();
        exit.AppearSnap();
    }

    /// <summary>Hides the flyer where it will come out, and lets the camera glide there.</summary>
    public void AppearSnap()
    {
        AppearFlow?.RewindUnlessNextExists();
        if (AppearFlow is not { Next: not null } flow)
            throw new InvalidOperationException("Cannot call PortalController.AppearSnap() when AppearFlow.Next is null");
        State = PortalState.AppearSnap;
        (m_GlideElapsed, m_HasArrived) = (0, false);
        flow.Advance();
        // While the camera glides there is time to load.
        flow.Current?.Load(1);
        if (flow.Current?.PlayerBlocking is { } forPlayer)
            PlayerController?.Trap(forPlayer);
        if (flow.Current?.CameraBlocking is { } forCamera && CameraController is { } camera)
            camera.Snap(forCamera, Arrive);
        else
            AppearTrap();
    }

    public void AppearTrap()
    {
        _ = Place(AppearFlow, nameof(AppearTrap));
        if (m_HasArrived)
            return;
        m_HasArrived = true;
        StartRoutine(WaitUntilCurrentElementIsLoaded());
    }

    /// <summary>Lets the flyer out, and the child steers it again.</summary>
    public void AppearRelease()
    {
        FlowElement place = Place(AppearFlow, nameof(AppearRelease));
        State = PortalState.AppearReleased;
        LetOut(place);
    }

    public void AppearDone()
    {
        FlowElement place = Place(AppearFlow, nameof(AppearDone));
        State = PortalState.AppearDone;
        PlayElement(MeshSet, place.DoneAnimator, place.DoneKey, "Done");
    }

    public bool OnTouchBegan(TouchTrigger trigger, Touch touch) =>
        State == PortalState.Idle && DisappearFlow?.Next is { IsLoaded: true } next && PlayerController is { IsAllowedToSnap: true } && ElementOf(trigger) == next;

    public void OnTouchMoved(TouchTrigger trigger, Touch touch) { }
    public void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    public override void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        if (animator == State switch
        {
            PortalState.Idle => IdleAnimator,
            PortalState.AppearTrapped or PortalState.AppearReleased => AppearFlow?.Current?.HitAnimator,
            PortalState.AppearDone => AppearFlow?.Current?.DoneAnimator,
            PortalState.DisappearTrapped or PortalState.DisappearReleased => DisappearFlow?.Current?.HitAnimator,
            PortalState.DisappearDone => DisappearFlow?.Current?.DoneAnimator,
            _ => null,
        })
        {
            base.OnMeshAnimatorFrame(animator);
        }
        if (State == PortalState.AppearTrapped && AppearFlow?.Current is { } place && animator == place.HitAnimator && animator.CurrentFrame == place.ExitFrame)
            AppearRelease();
    }

    public override void OnMeshAnimatorStop(MeshAnimator animator)
    {
        OnMeshAnimatorFrame(animator);
        if (animator.IsComplete)
            EndHit(animator);
    }

    protected override void Wake()
    {
        SceneObject? container = SceneObject.FindChild("Container");
        MeshSet = container?.Find<MeshSet>();
        IdleAnimator = MeshSet?.FindAnimator("Idle");
        AppearFlow = container?.FindChild("Appear")?.Find<Flow>();
        DisappearFlow = container?.FindChild("Disappear")?.Find<Flow>();
        Loader = OtherPortalController is null ? null : FindBelow<PortalLoader>();
    }

    protected override void Start()
    {
        base.Start();
        ListenToTouches(SceneObject, this);
        Idle();
    }

    protected override void Disabled() => GiveUp();

    protected override void Update()
    {
        if (HoldsPlayer && Held is null)
            GiveUp();
        switch (State)
        {
            case PortalState.DisappearSnap when !IsComing(DisappearFlow?.Current):
                Idle();
                break;
            case PortalState.DisappearTrapped or PortalState.DisappearReleased when IsOver(DisappearFlow?.Current?.HitAnimator):
                EndHit(DisappearFlow?.Current?.HitAnimator);
                break;
            case PortalState.AppearTrapped or PortalState.AppearReleased when IsOver(AppearFlow?.Current?.HitAnimator):
                EndHit(AppearFlow?.Current?.HitAnimator);
                break;
            case PortalState.AppearSnap when !m_HasArrived && (m_GlideElapsed += Clock.Delta) > GlidePatience:
                AppearTrap();
                break;
        }
        HasHeldPlayer &= ShouldApplyDisappearSnapConditions;
        if (State == PortalState.Idle && ShouldApplyDisappearSnapConditions && PlayerController is { IsAllowedToSnap: true } && DisappearFlow is { } flow && Catches(flow.Next))
        {
            flow.Advance();
            DisappearSnap();
        }
        if (State == PortalState.AppearDone && (AppearFlow?.Current is not { IsTriggered: true } || IsCalledBackTo(DisappearFlow)))
            Idle();
        if (State == PortalState.DisappearDone && (DisappearFlow?.Current is not { IsTriggered: true } || IsCalledBackTo(DisappearFlow)))
            Idle();
    }

    /// <summary>Goes on when the camera has arrived, unless the portal has given up meanwhile.</summary>
    void Arrive()
    {
        if (State == PortalState.AppearSnap)
            AppearTrap();
    }

    /// <summary>Sets the flyer free when the portal has it and is switched off or taken out of the land, in whole or in part.</summary>
    void GiveUp()
    {
        if (!HoldsPlayer)
            return;
        CameraBlocking? goal = State == PortalState.AppearSnap ? Held?.CameraBlocking : null;
        State = PortalLoader.IsDisappearState(State) ? PortalState.DisappearDone : PortalState.AppearDone;
        if (!SetFree())
            return;
        // The camera may still be far away from where the flyer is.
        if (goal is not null)
            CameraController?.Release(goal);
        // The picture that it shows now has the flyer in it, too.
        PlayIdle(MeshSet);
    }

    void EndHit(MeshAnimator? animator)
    {
        if (State is PortalState.AppearTrapped or PortalState.AppearReleased && animator == AppearFlow?.Current?.HitAnimator)
        {
            if (State == PortalState.AppearTrapped)
                AppearRelease();
            AppearDone();
        }
        else if (State is PortalState.DisappearTrapped or PortalState.DisappearReleased && animator == DisappearFlow?.Current?.HitAnimator)
        {
            DisappearDone();
        }
    }

    /// <summary>Waits for the animations of the way out, and then shows how the flyer appears. It loads them itself: the loader does so only for a portal that is seen.</summary>
    IEnumerator WaitUntilCurrentElementIsLoaded()
    {
        while (AppearFlow?.Current is { IsSettled: false } place)
            yield return place.Load(1);
        if (State != PortalState.AppearSnap || AppearFlow?.Current is not { } exit)
            yield break;
        State = PortalState.AppearTrapped;
        Hold(exit);
        PlayElement(MeshSet, exit.HitAnimator, exit.HitKey, "Hit");
    }

    static FlowElement Place(Flow? flow, string operation) => flow?.Current
        ?? throw new InvalidOperationException($"Cannot call PortalController.{operation}() when "
            + $"{(operation.StartsWith("Appear", StringComparison.Ordinal) ? nameof(AppearFlow) : nameof(DisappearFlow))}.Current is null");
}
