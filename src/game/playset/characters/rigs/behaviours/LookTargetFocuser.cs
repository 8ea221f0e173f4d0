using DezoCore.Assignables;
using DezoPlayset.Looking;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Something that looks round every now and then. Its first look comes a part of the interval after it began, by chance, so
/// that a crowd doesn't look round all at once.
/// </summary>
public abstract partial class Watcher : Component, IRigBehaviour, ISerializeFace, IAssignable<Face>
{
    float m_LastTime;

    [SceneData] public partial Face? Face { get; set; }

    /// <summary>The time from one look to the next, in seconds. What an author sets isn't limited, unlike <see cref="Interval"/>.</summary>
    [SceneData] internal float m_Interval;

    /// <summary>How far it sees to each side, in scene units.</summary>
    [SceneData] internal float m_ViewExtent;

    public float Interval { get => m_Interval; set => m_Interval = Math.Clamp(value, 0, 1); }
    public float ViewExtent { get => m_ViewExtent; set => m_ViewExtent = Math.Clamp(value, 0, 10); }

    public void Assign(Face value) => Face = value;

    public virtual void Activate() => m_LastTime = Interval > 0 ? Clock.FixedNow - Chance.Value * Interval : float.NegativeInfinity;
    public void Deactivate() { }

    public void UpdateBehaviour()
    {
        if (Clock.FixedNow - m_LastTime <= Interval || Face is not { } face)
            return;
        m_LastTime = Clock.FixedNow;
        LookRound(face);
    }

    private protected abstract void LookRound(Face face);
}

/// <summary>Tells its character about the nearest thing that is worth looking at.</summary>
public sealed partial class LookTargetFocuser : Watcher
{
    readonly List<ILookTarget> m_Seen = [];
    LookTargetFocusMessage? m_Message;

    /// <summary>The target at which it never looks: its own body.</summary>
    [SceneData] public partial ILookTarget? ExcludeTarget { get; set; }

    /// <summary>Whether it sees nothing but food, like somebody who is busy.</summary>
    [SceneData] public bool SeesOnlyFood { get; set; }

    /// <summary>How far away a target can be, above and below as well, in scene units; 0 is wherever it sees to each side.</summary>
    [SceneData] public float Reach { get; set; }

    [FindAbove] partial LookTargetMap? Map { get; }

    private protected override void LookRound(Face face)
    {
        if (Map is not { } map)
            return;
        Vector2 place = face.Position, extent = new(ViewExtent, 0);
        ILookTarget? nearest = null, excluded = ExcludeTarget;
        float least = Reach > 0 ? Reach * Reach : float.PositiveInfinity;
        m_Seen.Clear();
        map.GetTargets(place - extent, place + extent, m_Seen);
        foreach (ILookTarget target in m_Seen)
        {
            if (target == excluded || SeesOnlyFood && !LookTargetFocusMessage.IsTargetEdible(target) || Vector2.DistanceSquared(target.Position, place) is var distance && distance >= least)
                continue;
            (nearest, least) = (target, distance);
        }
        if (nearest is null)
            return;
        // As long as it sees the same thing, it says the same.
        if (m_Message?.Target != nearest)
            m_Message = new(nearest);
        RigBehaviourMessage.Dispatch(this, m_Message);
    }
}

/// <summary>Ends looking, once the target of the look behaviour beside it has been out of sight for a while.</summary>
public sealed partial class LookTargetDefocuser : Watcher
{
    static readonly LookTargetDefocusMessage s_Message = new();
    float m_AttentionTime;

    /// <summary>How long the target is out of sight before looking ends, in seconds. What an author sets isn't limited, unlike <see cref="AttentionSpan"/>.</summary>
    [SceneData] internal float m_AttentionSpan;

    public float AttentionSpan { get => m_AttentionSpan; set => m_AttentionSpan = Math.Clamp(value, 0, 10); }

    [Find] partial ILookBehaviour? LookBehaviour { get; }

    public override void Activate()
    {
        m_AttentionTime = 0;
        base.Activate();
    }

    private protected override void LookRound(Face face)
    {
        if (LookBehaviour?.Target is not { } target || m_AttentionTime > AttentionSpan)
            RigBehaviourMessage.Dispatch(this, s_Message);
        else if (target.IsActive && Math.Abs(target.Position.X - face.Position.X) < ViewExtent)
            m_AttentionTime = 0;
        else
            m_AttentionTime += Interval;
    }
}
