namespace DezoCrew.Rigs.Watchers;

/// <summary>While one slot shows its part, others hide theirs: under a helmet there is no bow. It has to come on before the parts do, so it belongs above their slots.</summary>
public sealed partial class CrewExclusiveSlotManager : Component
{
    CrewSlot? m_HeardPrimary;
    readonly List<CrewSlot> m_HeardSecondary = [];

    [SceneData] public partial CrewSlot? PrimarySlot { get; set; }
    [SceneData] public List<CrewSlot?> SecondarySlots { get; internal set; } = [];

    /// <summary>The last part that the primary slot told of.</summary>
    public CrewPart? PrimaryPart
    {
        get => field.OrNull();
        set;
    }

    public bool IsPrimaryActive => PrimaryPart is { SceneObject: { IsActive: true, IsMarkedForRemovalInTree: false } };

    public void UpdateAllSecondaryParts()
    {
        bool isPrimaryActive = IsPrimaryActive;
        foreach (CrewSlot? slot in SecondarySlots)
            SetActive(slot.OrNull()?.ChildPart, !isPrimaryActive);
    }

    public static void SetActive(CrewPart? part, bool active) => part.OrNull()?.SceneObject.IsActive = active;

    public void OnPartEnabledInPrimarySlot(CrewPart part, CrewSlot slot)
    {
        PrimaryPart = part;
        UpdateAllSecondaryParts();
    }

    public void OnPartDisabledInPrimarySlot(CrewPart part, CrewSlot slot)
    {
        // A part that was replaced goes at the end of the frame, when the new one has long been told of.
        if (!part.SceneObject.IsMarkedForRemovalInTree || PrimaryPart is null)
            PrimaryPart = part;
        UpdateAllSecondaryParts();
    }

    public void OnPartEnabledInSecondarySlot(CrewPart part, CrewSlot slot) => UpdateAllSecondaryParts();

    public void Subscribe()
    {
        Unsubscribe();
        m_HeardPrimary = PrimarySlot;
        if (m_HeardPrimary is not null)
        {
            m_HeardPrimary.PartEnabledInSlot += OnPartEnabledInPrimarySlot;
            m_HeardPrimary.PartDisabledInSlot += OnPartDisabledInPrimarySlot;
        }
        foreach (CrewSlot? slot in SecondarySlots)
        {
            if (!slot.Exists() || slot == m_HeardPrimary)
                continue;
            slot.PartEnabledInSlot += OnPartEnabledInSecondarySlot;
            m_HeardSecondary.Add(slot);
        }
    }

    public void Unsubscribe()
    {
        if (m_HeardPrimary is not null)
        {
            m_HeardPrimary.PartEnabledInSlot -= OnPartEnabledInPrimarySlot;
            m_HeardPrimary.PartDisabledInSlot -= OnPartDisabledInPrimarySlot;
        }
        foreach (CrewSlot slot in m_HeardSecondary)
            slot.PartEnabledInSlot -= OnPartEnabledInSecondarySlot;
        m_HeardPrimary = null;
        m_HeardSecondary.Clear();
    }

    protected override void Enabled()
    {
        UpdateAllSecondaryParts();
        Subscribe();
    }

    protected override void Disabled() => Unsubscribe();
}
