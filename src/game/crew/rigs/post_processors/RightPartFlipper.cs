using DezoCrew.Identifiers;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Mirrors a part in the slots of the right side, so that one drawing serves for both sleeves.</summary>
public sealed partial class RightPartFlipper : Component, ICrewCharacterFactoryPostProcessor
{
    static readonly Quaternion s_HalfTurn = Angles.ToRotation(0, 180, 0);
    HashSet<string>? m_RightSlotsLookup;

    [SceneData] public partial SlotListInfo? RightSlots { get; set; }

    /// <summary>What is mirrored, each about its own origin.</summary>
    [SceneData] public List<Transform?> Transforms { get; internal set; } = [];

    /// <summary>The slot that decides whether the part is mirrored. Unless it is set: the one that the part is in.</summary>
    public CrewSlot? CurrentSlot
    {
        get => field.OrNull();
        set;
    }

    public bool IsInRightSideSlot => (CurrentSlot ?? FindAbove<CrewSlot>())?.Identifier is { } slot && RightSlotsLookup.Contains(slot);

    HashSet<string> RightSlotsLookup => m_RightSlotsLookup ??= FindRightSlots();

    public void OnAssemblyWillComplete(CrewCharacter character) => ApplyAllFlips();

    public void ApplyAllFlips()
    {
        Quaternion rotation = IsInRightSideSlot ? s_HalfTurn : Quaternion.Identity;
        foreach (Transform? transform in Transforms)
            transform.OrNull()?.LocalRotation = rotation;
    }

    /// <summary>Has all renderers below it mirrored, but not the part itself: its place belongs to whoever puts it somewhere.</summary>
    public void FindTransformsOfChildRenderers()
    {
        Transforms.Clear();
        foreach (Stagehand.Renderer renderer in FindAllBelow<Stagehand.Renderer>(includeInactive: true))
        {
            if (renderer.Transform != Transform && !Transforms.Contains(renderer.Transform))
                Transforms.Add(renderer.Transform);
        }
    }

    protected override void Reset() => FindTransformsOfChildRenderers();
    protected override void Enabled() => ApplyAllFlips();

    HashSet<string> FindRightSlots()
    {
        HashSet<string> slots = [];
        if (RightSlots is null)
            Log.Warning($"{Name} has no right-hand slots configured", this);
        foreach (SlotIdentifierInfo? slot in RightSlots?.Slots ?? [])
        {
            if (slot.OrNull()?.Identifier is { Length: > 0 } identifier)
                slots.Add(identifier);
        }
        return slots;
    }
}
