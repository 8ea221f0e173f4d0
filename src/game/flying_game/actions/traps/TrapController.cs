using System.Collections;
using DezoEngine;
using DezoTouch;
using Quillory.Actions.Traps.Conditions;
using Quillory.Audio;
using Quillory.Flows;
using Quillory.Players;
using Quillory.Triggers;

namespace Quillory.Actions.Traps;

public enum TrapState
{
    Unknown,
    /// <summary>The trap is ready to catch.</summary>
    Idle,
    /// <summary>The flyer and the camera are on their way to the trap.</summary>
    Snap,
    /// <summary>The trap has the flyer, and shows what happens to it.</summary>
    Trapped,
    /// <summary>The flyer is out; what is shown plays on to its end.</summary>
    Released,
    /// <summary>The play is over. The flyer can still be inside, if there is another place to go on to.</summary>
    Done,
}

/// <summary>
/// An action that catches the flyer, plays with it and lets it go: a swing, a slide, a house. Where it catches, when it lets go and
/// when it is ready again is up to the conditions below it.
///
/// Whatever happens, the flyer comes out again: what can't be played counts as finished, and a way that is broken off ends in freedom.
/// </summary>
public partial class TrapController : ActionController<TrapState>, ITouchTriggerDelegate
{
    /// <summary>How long a finger may rest on the flyer and still only tap it, and how long the flyer is out at least, so that it is seen, in seconds.</summary>
    const float LongestTap = 0.7f, ShortestTap = 0.2f;

    /// <summary>How far a tap on the edge of the flyer can move it at most, in metres. Whoever sends it farther wants it elsewhere.</summary>
    const float Aside = 0.8f;

    readonly List<AudioSourceController> m_Fading = [];

    /// <summary>The flyer went in and hasn't come out.</summary>
    bool m_HasPlayer;

    /// <summary>The finger that has taken the flyer out on the way, as long as it may only tap it, and the picture at which it did so.</summary>
    (Touch? Finger, int Picture) m_Tap;

    public Flow? Flow { get => field.OrNull(); private set; }
    public MeshSet? MeshSet { get => field.OrNull(); private set; }
    public MeshAnimator? IdleAnimator { get => field.OrNull(); private protected set; }
    public MeshAnimator? PosterAnimator { get => field.OrNull(); private set; }
    public ActionLoader? Loader { get => field.OrNull(); private set; }
    public SnapCondition[] SnapConditions { get; private set; } = [];
    public ReleaseCondition[] ReleaseConditions { get; private set; } = [];
    public ContinueCondition[] ContinueConditions { get; private set; } = [];

    /// <summary>Whether the flyer is on its way to the trap, or in it.</summary>
    public bool HoldsPlayer => State is TrapState.Snap or TrapState.Trapped || State == TrapState.Done && m_HasPlayer;

    /// <summary>The picture at which a finger has taken the flyer out on the way, as long as it may only tap it.</summary>
    internal int? TappedAt => m_Tap.Finger is null ? null : m_Tap.Picture;

    /// <summary>Whether what the current place shows is over, or can't be shown.</summary>
    public bool HasHitEnded => IsOver(Flow?.Current?.HitAnimator);

    /// <summary>Whether there is another place, and a condition that will take the flyer there.</summary>
    bool LeadsOn => Flow?.Next is not null && Array.Exists(ContinueConditions, static condition => condition is { IsOn: true, LeadsOn: true });

    public virtual bool ShouldApplySnapConditions => Loader is { IsVisible: true };

    public T[] FindConditions<T>() where T : Condition => FindConditionsBelow<T>();

    /// <summary>Asks one condition after another. Returns whether one of them has moved the trap on.</summary>
    public virtual bool ApplyConditions(Condition[] conditions) => ApplyFirst(conditions, this);

    public virtual void Idle()
    {
        State = TrapState.Idle;
        PlayIdleAnimation();
        Flow?.RewindUnlessNextExists();
    }

    /// <summary>Calls the flyer and the camera to the present place.</summary>
    public virtual void Snap()
    {
        FlowElement place = Place(nameof(Snap));
        State = TrapState.Snap;
        CallTo(place, Trap);
    }

    /// <summary>Takes the flyer in: it vanishes, and the animation of the current place shows it.</summary>
    public virtual void Trap()
    {
        FlowElement place = Place(nameof(Trap));
        State = TrapState.Trapped;
        m_HasPlayer = true;
        Hold(place);
        PlayHitAnimation();
    }

    /// <summary>Lets the flyer out. The animation plays on.</summary>
    public virtual void Release()
    {
        FlowElement place = Place(nameof(Release));
        State = TrapState.Released;
        m_HasPlayer = false;
        LetOut(place);
    }

    /// <summary>Lets the flyer out for a finger on it, and takes it on again if that only taps it.</summary>
    internal void ReleaseTo(Touch finger)
    {
        m_Tap = (finger, Flow?.Current?.HitAnimator?.CurrentIndex ?? 0);
        ReleaseEarly();
        Flow?.Current?.CameraBlocking?.Tracking.Motion?.Stop();
    }

    /// <summary>Lets the flyer out before its time, for a finger that pulls it out.</summary>
    public virtual void ReleaseEarly()
    {
        FlowElement place = Place(nameof(ReleaseEarly));
        State = TrapState.Released;
        m_HasPlayer = false;
        CameraController?.ReleaseEarly(place.CameraBlocking);
        if (place.PlayerBlocking is { } forPlayer)
            PlayerController?.ReleaseEarly(forPlayer);
        FastForwardHitAnimation();
        StopRoutines(nameof(ReleaseEarlyAudioFadeOut));
        StartRoutine(ReleaseEarlyAudioFadeOut());
        Done();
    }

    public virtual void Done()
    {
        FlowElement place = Place(nameof(Done));
        State = TrapState.Done;
        PlayElement(MeshSet, place.DoneAnimator, place.DoneKey, "Done");
    }

    public virtual void PlayIdleAnimation() => PlayIdle(MeshSet);

    public virtual bool OnTouchBegan(TouchTrigger trigger, Touch touch) => State switch
    {
        TrapState.Idle => Flow?.Next is { IsLoaded: true } next && PlayerController is { IsAllowedToSnap: true } && ElementOf(trigger) == next,
        TrapState.Done => Flow?.Current is { } current && PlayerController is { State: PlayerState.Trapped } && ElementOf(trigger) == current,
        _ => false,
    };

    public virtual void OnTouchMoved(TouchTrigger trigger, Touch touch) { }
    public virtual void OnTouchEnded(TouchTrigger trigger, Touch touch) { }
    public virtual void OnTouchCancelled(TouchTrigger trigger, Touch touch) { }

    public override void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        FlowElement? current = Flow?.Current;
        bool isHit = current is not null && animator == current.HitAnimator;
        if (State switch
        {
            TrapState.Idle or TrapState.Snap => animator == IdleAnimator,
            TrapState.Trapped or TrapState.Released => isHit,
            TrapState.Done => current is not null && animator == current.DoneAnimator,
            _ => false,
        })
        {
            base.OnMeshAnimatorFrame(animator);
        }
        if (State != TrapState.Trapped || !isHit)
            return;
        current!.PlayerBlocking?.GoAlong(animator.CurrentFrame);
        ApplyConditions(ReleaseConditions);
    }

    public override void OnMeshAnimatorStop(MeshAnimator animator)
    {
        OnMeshAnimatorFrame(animator);
        if (State is TrapState.Trapped or TrapState.Released && animator.IsComplete && animator == Flow?.Current?.HitAnimator)
            EndHit();
    }

    protected override void Wake()
    {
        Flow = FindBelow<Flow>();
        MeshSet = Flow?.Find<MeshSet>();
        (IdleAnimator, PosterAnimator) = (MeshSet?.FindAnimator("Idle"), MeshSet?.FindAnimator("Poster"));
        Loader = FindBelow<ActionLoader>();
        ContinueConditions = FindConditions<ContinueCondition>();
        ReleaseConditions = FindConditions<ReleaseCondition>();
        SnapConditions = FindConditions<SnapCondition>();
    }

    protected override void Start()
    {
        base.Start();
        if (Flow is { } flow)
            ListenToTouches(flow.SceneObject, this);
        Idle();
    }

    protected override void Disabled() => GiveUp();

    protected override void Update()
    {
        if (HoldsPlayer && Flow?.Current is null)
            GiveUp();
        HasHeldPlayer &= ShouldApplySnapConditions;
        if (State == TrapState.Idle && PlayerController is { IsAllowedToSnap: true } && ShouldApplySnapConditions)
            ApplyConditions(SnapConditions);
        else if (State == TrapState.Snap && !IsComing(Flow?.Current))
            Idle();
        else if (State is TrapState.Trapped or TrapState.Released && HasHitEnded)
            EndHit();
        if (State != TrapState.Done)
            return;
        if (m_HasPlayer && !LeadsOn && Flow?.Current is { } place)
        {
            m_HasPlayer = false;
            LetOut(place);
        }
        if (!IsTapped())
            ApplyConditions(ContinueConditions);
    }

    /// <summary>Sets the flyer free when the trap has it and is switched off or taken out of the land, in whole or in part.</summary>
    void GiveUp()
    {
        m_Tap = default;
        if (!HoldsPlayer)
            return;
        (State, m_HasPlayer) = (TrapState.Done, false);
        // The picture that it shows now has the flyer in it, too.
        if (SetFree())
            PlayIdleAnimation();
    }

    /// <summary>Whether a finger on the flyer may only tap it. When it has done so, the flyer rides on.</summary>
    bool IsTapped()
    {
        if (m_Tap.Finger is not { IsPull: false, Duration: < LongestTap } finger || Flow?.Current is not { } place)
        {
            m_Tap = default;
            return false;
        }
        if (finger is { IsCancelledOrEnded: true, Duration: > ShortestTap } && PlayerController is { IsAllowedToSnap: true } player
            && place.PlayerBlocking is { } seat && Vector3.Distance(player.PositionTarget, seat.OutPosition) < Aside)
        {
            RideOn(place);
        }
        return true;
    }

    /// <summary>Takes the flyer in again where a finger has taken it out.</summary>
    void RideOn(FlowElement place)
    {
        // What the one before sounds like was heard already.
        int picture = m_Tap.Picture + 1;
        m_Tap = default;
        (State, m_HasPlayer) = (TrapState.Trapped, true);
        if (place.CameraBlocking is { } forCamera)
            CameraController?.GoOn(forCamera);
        if (place.PlayerBlocking is { } forPlayer)
            PlayerController?.Trap(forPlayer);
        MeshSet?.Play(place.HitKey, picture);
    }

    /// <summary>Goes on when the current place has nothing more to show. The flyer stays in only where a condition will take it on to the next one.</summary>
    void EndHit()
    {
        // An animator that was unloaded still believes that it plays.
        Flow?.Current?.HitAnimator?.Stop();
        if (State == TrapState.Trapped)
            ApplyConditions(ReleaseConditions);
        if (State == TrapState.Trapped && !LeadsOn)
            Release();
        if (State is TrapState.Trapped or TrapState.Released)
            Done();
    }

    void PlayHitAnimation()
    {
        if (MeshSet is not { } set || Flow?.Current is not { HitAnimator: { } animator } place)
            return;
        if (set.ActiveElement?.Animator.OrNull() is { } before)
            StartRoutine(StopAnimatorAudio(before));
        PlayElement(set, animator, place.HitKey, "Hit");
    }

    void FastForwardHitAnimation()
    {
        if (Flow?.Current?.HitAnimator is { } animator && animator == MeshSet?.ActiveElement?.Animator)
            animator.Stop(animator.LastIndex);
    }

    static IEnumerator StopAnimatorAudio(MeshAnimator animator)
    {
        yield return null;
        foreach (SoundSource source in animator.Exists() ? animator.FindAllBelow<SoundSource>() : [])
            source.Stop();
    }

    /// <summary>Fades the sounds of the trap when the flyer has been pulled out of it, and brings them back when it rides on.</summary>
    IEnumerator ReleaseEarlyAudioFadeOut()
    {
        m_Fading.Clear();
        FindAllBelow(m_Fading);
        while (m_Fading.Count > 0)
        {
            for (int i = m_Fading.Count - 1; i >= 0; i--)
            {
                // One that has ended may serve somebody else soon.
                if (m_Fading[i].OrNull()?.Source is not { IsPlaying: true } source)
                {
                    m_Fading.RemoveAt(i);
                    continue;
                }
                source.Volume *= m_HasPlayer ? 1.4f : 0.9f;
                if (source.Volume is >= 0.01f and < 1)
                    continue;
                if (!m_HasPlayer)
                    source.Stop();
                source.Volume = 1;
                m_Fading.RemoveAt(i);
            }
            yield return null;
        }
    }

    FlowElement Place(string operation) => Flow?.Current ?? throw new InvalidOperationException($"Cannot call TrapController.{operation}() when Flow.Current is null");
}
