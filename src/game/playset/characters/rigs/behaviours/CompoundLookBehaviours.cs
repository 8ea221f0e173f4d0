using DezoPlayset.Looking;
using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Lets several behaviours look at the same target. Those that don't look just take part.</summary>
public sealed partial class CompoundLookBehaviour : CompoundBehaviour, ILookBehaviour
{
    public ILookTarget? Target
    {
        get => LookedAt;
        set
        {
            LookedAt = value;
            foreach (IRigBehaviour? behaviour in Behaviours)
                (behaviour.OrNull() as ILookBehaviour)?.Target = value;
        }
    }

    [SceneData] partial ILookTarget? LookedAt { get; set; }

    /// <summary>Takes out the first behaviour of that class, and returns it.</summary>
    public override T? RemoveBehaviour<T>() where T : class
    {
        T? removed = Behaviours.OfType<T>().FirstOrDefault();
        if (removed is not null)
            RemoveBehaviour(removed);
        return removed;
    }
}

/// <summary>Decides whether there is something special to do for a target.</summary>
public interface IConditionalLookBehaviourProvider
{
    IRigBehaviour? GetBehaviour(ILookTarget? target);
}

/// <summary>Makes a face at food, or at everything else.</summary>
public sealed partial class EdibleLookBehaviourProvider : Component, IConditionalLookBehaviourProvider
{
    [SceneData] public bool IsTargetEdible { get; set; }
    [SceneData] public partial FaceBehaviour? FaceBehaviour { get; set; }

    public IRigBehaviour? GetBehaviour(ILookTarget? target) => LookTargetFocusMessage.IsTargetEdible(target) == IsTargetEdible ? FaceBehaviour : null;
}

/// <summary>
/// Does what the providers below it offer for the target. When the target changes on the way, behaviours that are no longer offered are
/// just left out, and new ones join in without a beginning.
/// </summary>
public sealed partial class ConditionalLookBehaviour : Component, ILookBehaviour
{
    readonly List<IRigBehaviour> m_CurrentBehaviours = [];

    public ILookTarget? Target
    {
        get => LookedAt;
        set
        {
            // Who looks is told again and again.
            if (value == LookedAt && m_CurrentBehaviours.Count > 0)
                return;
            LookedAt = value;
            ChooseBehaviours();
        }
    }

    [SceneData] partial ILookTarget? LookedAt { get; set; }

    public void Activate()
    {
        ChooseBehaviours();
        foreach (IRigBehaviour behaviour in m_CurrentBehaviours)
            behaviour.Activate();
    }

    public void Deactivate()
    {
        foreach (IRigBehaviour behaviour in m_CurrentBehaviours)
            behaviour.Deactivate();
    }

    public void UpdateBehaviour()
    {
        // By number: a step can end in a message that changes the target.
        for (int i = 0; i < m_CurrentBehaviours.Count; i++)
            m_CurrentBehaviours[i].UpdateBehaviour();
    }

    void ChooseBehaviours()
    {
        m_CurrentBehaviours.Clear();
        foreach (IConditionalLookBehaviourProvider provider in this.FindAllOwn<IConditionalLookBehaviourProvider>())
        {
            if (provider.GetBehaviour(LookedAt) is { } behaviour)
                m_CurrentBehaviours.Add(behaviour);
        }
    }
}
