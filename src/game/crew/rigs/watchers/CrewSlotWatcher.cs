namespace DezoCrew.Rigs.Watchers;

/// <summary>Shows objects only while a slot holds something, or only while it doesn't: a bare head has other hair than one with a hat.</summary>
public sealed partial class CrewSlotWatcher : Component
{
    CrewSlot? m_Heard, m_HeardRequired;

    [SceneData] public partial CrewSlot? Slot { get; set; }
    [SceneData] public List<SceneObject?> TargetObjects { get; internal set; } = [];

    /// <summary>Whether the objects are shown while the slot is empty.</summary>
    [SceneData] public bool IsInverted { get; set; }

    /// <summary>A second slot, which has to hold something in any case if it is set.</summary>
    [SceneData] public partial CrewSlot? RequiredFilledSlot { get; set; }

    /// <summary>The identifier of the only part that counts in the slot, or null if any does.</summary>
    [SceneData] public string? OnlyPart { get; set; }

    public CrewPart? Part => Slot?.ChildPart;
    public CrewPart? RequiredFilledPart => RequiredFilledSlot?.ChildPart;
    public bool IsSlotActive => Part is { SceneObject.IsActive: true };
    public bool IsRequiredFilledPartActive => RequiredFilledPart is { SceneObject.IsActive: true };

    public void UpdateAllTargets()
    {
        bool isWorn = IsSlotActive && (OnlyPart is null || Part!.Identifier == OnlyPart);
        bool isShown = isWorn != IsInverted && (RequiredFilledSlot is null || IsRequiredFilledPartActive);
        foreach (SceneObject? target in TargetObjects)
            target.OrNull()?.IsActive = isShown;
    }

    public void OnSlotUpdated(CrewPart part, CrewSlot slot) => UpdateAllTargets();

    public void Subscribe()
    {
        Unsubscribe();
        Hear(m_Heard = Slot, isOn: true);
        Hear(m_HeardRequired = RequiredFilledSlot, isOn: true);
    }

    public void Unsubscribe()
    {
        Hear(m_Heard, isOn: false);
        Hear(m_HeardRequired, isOn: false);
        (m_Heard, m_HeardRequired) = (null, null);
    }

    protected override void Wake()
    {
        UpdateAllTargets();
        Subscribe();
    }

    protected override void Enabled() => UpdateAllTargets();

    // It may be among what it hides, so it goes on listening while it is off.
    protected override void Destroyed() => Unsubscribe();

    void Hear(CrewSlot? slot, bool isOn)
    {
        if (slot is null)
            return;
        slot.PartEnabledInSlot -= OnSlotUpdated;
        slot.PartDisabledInSlot -= OnSlotUpdated;
        if (!isOn)
            return;
        slot.PartEnabledInSlot += OnSlotUpdated;
        slot.PartDisabledInSlot += OnSlotUpdated;
    }
}
