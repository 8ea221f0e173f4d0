using DezoEngine;
using Quillory.Flows;
using Quillory.Players;
using Quillory.Triggers;

namespace Quillory.Actions;

/// <summary>
/// Something in the land that plays with the flyer. It is in one state at a time, shows one animation of its <see cref="MeshSet"/> at
/// a time, and hears of every picture that these show.
/// </summary>
public abstract class ActionController<StateEnum> : AbstractController, IMeshAnimatorDelegate where StateEnum : struct, Enum
{
    static readonly MeshSet.Block s_PlayFromStart = static element =>
    {
        if (element.Animator.OrNull() is { IsPlaying: false } animator)
            animator.Play(0);
    };

    /// <summary>How many seconds flyer and camera have to arrive. Whoever is still held up then is fetched.</summary>
    const float SnapPatience = 5;

    /// <summary>The way from what the flyer sits on to its middle, in metres.</summary>
    static readonly Vector3 s_Seat = new(0, 0.48f, 0);

    StateEnum m_State;
    ActionSnap? m_Snap;
    float m_SnapElapsed;

    public StateEnum State
    {
        get => m_State;
        set
        {
            if (EqualityComparer<StateEnum>.Default.Equals(value, m_State))
                return;
            OnStateWillChange();
            m_State = value;
            OnStateDidChange();
        }
    }

    /// <summary>Whether the flyer has been in the action since that was last out of sight.</summary>
    private protected bool HasHeldPlayer { get; set; }

    public virtual void OnStateWillChange() { }
    public virtual void OnStateDidChange() { }

    public virtual void OnMeshAnimatorPlay(MeshAnimator animator) { }

    /// <summary>
    /// Plays the sounds of the picture that an animator shows. Each kind of action calls it only for the animation that belongs to its
    /// state. An animator that stops shows its picture for the second time, and that was heard already.
    /// </summary>
    public virtual void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        if (animator.IsPlaying)
            animator.Find<IMeshAnimatorDelegate>()?.OnMeshAnimatorFrame(animator);
    }

    public virtual void OnMeshAnimatorStop(MeshAnimator animator) { }

    protected override void Start()
    {
        FindBelow<MeshSet>()?.Each(element => element.Animator.OrNull()?.Delegate = this);
    }

    /// <summary>
    /// Whether a place takes the flyer in: a finger calls it there, once, however long it rests there; or the flyer is there itself. One that has
    /// been in before has to want to go there: if it were fetched back on its way past, a child that taps would never get away.
    /// </summary>
    internal bool Catches(FlowElement? place) =>
        place is { IsLoaded: true } && (IsCalledTo(place) || place.IsColliding && !HasHeldPlayer || IsWantedAt(place) && IsLeftAt(place));

    /// <summary>
    /// Whether the child has sent the flyer back to one of these places before it has left them. An action is ready again when nobody is at its
    /// places, so that the flyer would wait there for ever.
    /// </summary>
    internal bool IsCalledBackTo(Flow? flow)
    {
        if (flow is null || PlayerController is not { IsSentAnew: true })
            return false;
        foreach (FlowElement place in flow.Elements)
        {
            if (place.IsColliding && IsWantedAt(place))
                return true;
        }
        return false;
    }

    bool IsCalledTo(FlowElement place) => place.TouchTrigger?.Touch is { } touch && PlayerController?.IsNew(touch) == true;

    /// <summary>Whether the flyer is at a place or, where it has to stay for a while, anywhere on it, also where passers-by aren't taken in.</summary>
    bool IsLeftAt(FlowElement place) =>
        place.LeastStay == 0 ? place.IsColliding : PlayerController is { } player && player.IsLeftThere(place.LeastStay) && (place.IsColliding || player.IsSentAnew);

    /// <summary>Whether the child has sent the flyer to a place. On a track, where it seems to sit, a tap on it is enough.</summary>
    bool IsWantedAt(FlowElement place) => PlayerController is { } player && place.PlayerTrigger is { } trigger
        && (trigger.Contains(player.PositionTarget)
            || place.LeastStay > 0 && player.IsTapped && (place.IsColliding || trigger.Contains(player.PositionTarget - s_Seat)));

    /// <summary>Lets flyer and camera come to a place, and calls when both are there.</summary>
    private protected void CallTo(FlowElement place, Action arrived)
    {
        if (place.TouchTrigger?.Touch is { } caller)
            PlayerController?.NoteLeader(caller);
        ActionSnap snap = m_Snap ??= Find<ActionSnap>() ?? SceneObject.Add<ActionSnap>();
        m_SnapElapsed = 0;
        snap.Reset(arrived);
        if (place.CameraBlocking is { } forCamera && CameraController is { } camera)
            camera.Snap(forCamera, snap.CameraComplete);
        else
            snap.CameraComplete();
        if (place.PlayerBlocking is { } forPlayer && PlayerController is { } player)
            player.Snap(forPlayer, snap.PlayerComplete);
        else
            snap.PlayerComplete();
    }

    /// <summary>
    /// Whether flyer and camera are still on their way. False when somebody else has sent the flyer elsewhere, and it will never come.
    /// </summary>
    private protected bool IsComing(FlowElement? place)
    {
        if (place?.PlayerBlocking is not null && PlayerController is not { State: PlayerState.Snapping or PlayerState.Snapped })
        {
            m_Snap?.Reset(null);
            CameraController?.ReleaseEarly(place.CameraBlocking);
            return false;
        }
        m_SnapElapsed += Clock.Delta;
        if (m_SnapElapsed > SnapPatience && m_Snap is { } snap)
            (snap.CameraFlag, snap.PlayerFlag) = (true, true);
        return true;
    }

    private protected void Hold(FlowElement place)
    {
        HasHeldPlayer = true;
        // Whoever was on the way is here now.
        m_Snap?.Reset(null);
        if (place.CameraBlocking is { } forCamera)
            CameraController?.Trap(forCamera);
        if (place.PlayerBlocking is { } forPlayer)
            PlayerController?.Trap(forPlayer);
    }

    private protected void LetOut(FlowElement place)
    {
        if (place.CameraBlocking is { } forCamera)
            CameraController?.Release(forCamera);
        else
            CameraController?.ReleaseEarly(null);
        if (place.PlayerBlocking is { } forPlayer)
            PlayerController?.Release(forPlayer);
    }

    /// <summary>Lets the flyer go when the action itself goes: later nobody would. False when the whole season ends.</summary>
    private protected bool SetFree()
    {
        m_Snap.OrNull()?.Reset(null);
        if (PlayerController is not { CanBegin: true } player)
            return false;
        CameraController?.ReleaseEarly(null);
        player.SetFree();
        return true;
    }

    /// <summary>The conditions below the action, the most important first.</summary>
    private protected T[] FindConditionsBelow<T>() where T : ActionCondition => [.. FindAllBelow<T>().OrderByDescending(static condition => condition.Priority)];

    /// <summary>Asks one condition after another. Returns whether one of them has moved the action on.</summary>
    private protected static bool ApplyFirst<TAction>(ActionCondition<TAction>[] conditions, TAction action)
    {
        foreach (ActionCondition<TAction> condition in conditions)
        {
            if (condition.Exists() && condition.Apply(action))
                return true;
        }
        return false;
    }

    private protected void ListenToTouches(SceneObject below, ITouchTriggerDelegate listener)
    {
        foreach (TouchTrigger trigger in below.FindAllBelow<TouchTrigger>(includeInactive: true))
            trigger.Delegate = listener;
    }

    /// <summary>Plays one animation of the set and hides whatever else that shows.</summary>
    private protected static void Play(MeshSet? meshSet, string? key) => meshSet?.Activate(key, s_PlayFromStart);

    /// <summary>Shows the action at rest. The picture of the scene stands in until the animation is there.</summary>
    private protected static void PlayIdle(MeshSet? meshSet) => Play(meshSet, meshSet?.FindAnimator("Idle") is { IsLoaded: true } ? "Idle" : "Poster");

    private protected void PlayElement(MeshSet? meshSet, MeshAnimator? animator, string key, string kind)
    {
        if (meshSet is null || animator is null)
            return;
        if (!animator.IsEnabled)
            Log.Info($"{Name}: {kind} animator is disabled", this);
        Play(meshSet, key);
    }

    /// <summary>
    /// Whether an animation has come to its end, or never will: one that is missing, has a single picture or was stopped by somebody counts
    /// as finished, since the flyer may be waiting in it.
    /// </summary>
    private protected static bool IsOver(MeshAnimator? animator) =>
        !animator.Exists() || !animator.IsPlaying || !animator.IsOn || !animator.MeshRenderer.IsEnabled
        || animator.LastIndex == 0 || animator.Duration <= 0 || animator is { Loop: < 0 } && animator.CurrentIndex == animator.LastIndex;

    /// <summary>The place that the trigger belongs to.</summary>
    private protected static FlowElement? ElementOf(TouchTrigger trigger) => trigger.FindAbove<FlowElement>();
}

/// <summary>Decides when an action goes on. Content gives each action the conditions that it needs, on objects below it.</summary>
public abstract partial class ActionCondition : Component
{
    /// <summary>Conditions with a higher priority are asked first; the first that moves the action on is the last to be asked.</summary>
    [SceneData] public int Priority { get; set; }
}

/// <summary>A condition for one kind of action.</summary>
public abstract class ActionCondition<TAction> : ActionCondition
{
    readonly List<MeshAnimator> m_Animators = [];

    /// <summary>Tests the action and, when the test holds, moves it on.</summary>
    public abstract bool Apply(TAction action);

    private protected bool IsOnScreen(Component? pictures, Camera? camera)
    {
        m_Animators.Clear();
        pictures?.FindAllBelow(m_Animators);
        foreach (MeshAnimator animator in m_Animators)
        {
            if (Game.ScreenTest(camera, animator))
                return true;
        }
        return false;
    }
}
