using System.Collections;
using DezoCore.Depth;
using DezoCrew.Identifiers;
using DezoCrew.Utils;
using DezoCrew.Utils.Coroutines;
using DezoPlayset.Rigs;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Rigs;

/// <summary>One part of a character, such as a head or a sleeve: the top of what its template holds. It can have slots for further parts.</summary>
public sealed partial class CrewPart : Component
{
    [SceneData] string? m_Identifier;
    Layer? m_Layer;
    CrewCharacter? m_Character;
    Dictionary<string, CrewSlot>? m_SlotLookup;
    int m_LastAssembly;

    /// <summary>What holds for this part alone. Once assembled it is the definition's own map.</summary>
    public Dictionary<string, string?>? Properties { get; set; }

    /// <summary>Gives the part its identifier, unless it is told another one.</summary>
    [SceneData] public partial IIdentifiable? Identifiable { get; set; }

    /// <summary>The anchors that follow the dock of the slot that holds the part.</summary>
    [SceneData] public List<MoveableAnchor?> MoveableAnchors { get; internal set; } = [];

    /// <summary>What the catalogues know the part by.</summary>
    public string? Identifier
    {
        get => Identifiable is { } asset ? asset.Identifier : m_Identifier;
        set
        {
            if (Identifiable is { } asset && asset.Identifier == value)
                return;
            (Identifiable, m_Identifier) = (null, value);
        }
    }

    public Layer? Layer
    {
        get => m_Layer = m_Layer.OrNull() ?? Find<Layer>();
        set => m_Layer = value;
    }

    /// <summary>The character that the part belongs to. It is found only while the part is active.</summary>
    public CrewCharacter? Character => m_Character = m_Character.OrNull() ?? FindActiveAbove<CrewCharacter>();

    /// <summary>The slot that holds it; none for the body itself.</summary>
    public CrewSlot? ParentSlot => FindAbove<CrewSlot>();

    /// <summary>The part's own slots by their identifiers, as they were at the first look.</summary>
    public IReadOnlyDictionary<string, CrewSlot> SlotLookup => m_SlotLookup ??= FindSlots();

    /// <summary>Has the part take over what the definition says of it: its colours. What hangs in its slots isn't touched.</summary>
    public void Assemble(CrewPartDefinition? partDefinition, Action<CrewPart>? onAssemblyCompleted)
    {
        int assembly = ++m_LastAssembly;
        if (CoroutineRunner.Instance is { } runner)
        {
            runner.StartRoutine(ApplyPropertiesAsync(partDefinition?.Properties, assembly, onAssemblyCompleted));
            return;
        }
        Log.Warning($"No coroutine runner; not assembling part {Name}", this);
        onAssemblyCompleted?.Invoke(this);
    }

    public void Retrofit(CrewPartDefinition? partDefinition, Action<CrewPart>? onRetrofitCompleted) => Assemble(partDefinition, onRetrofitCompleted);

    /// <summary>Takes the part off: it is gone at the end of the frame, and not seen any more before that.</summary>
    internal void Discard()
    {
        SceneObject.Destroy();
        SceneObject.IsActive = false;
        // One that has slept all the time doesn't give up its depth by itself.
        if (Layer is { } layer)
            Layer.DeregisterFromParent(layer.Parent, layer);
    }

    protected override void Wake()
    {
        // A scarf keeps the slots for hair asleep until long after the head has begun to move.
        foreach (CrewSlot slot in this.GetComponentsInChildrenUntilAnother<CrewSlot, CrewPart>(includeInactive: true))
            slot.NotePlace();
        TellEnabled();
    }

    protected override void Enabled()
    {
        ParentSlot?.CatchUp(this);
        TellEnabled();
    }

    protected override void Disabled() => TellDisabled();
    protected override void Destroyed() => TellDisabled();

    void TellEnabled() => ParentSlot?.OnPartEnable(this);
    void TellDisabled() => ParentSlot?.OnPartDisable(this);

    IEnumerator ApplyPropertiesAsync(Dictionary<string, string?>? properties, int assembly, Action<CrewPart>? onCompleted)
    {
        // Whoever comes later knows better what the part should look like, and tells all of its properties.
        yield return PropertyRoutines.ApplyAsync(this.GetComponentsInChildrenUntilAnother<ICrewPartProperty, CrewPart>(includeInactive: true), properties, () => assembly != m_LastAssembly);
        onCompleted?.Invoke(this);
    }

    Dictionary<string, CrewSlot> FindSlots()
    {
        Dictionary<string, CrewSlot> slots = [];
        foreach (CrewSlot slot in this.GetComponentsInChildrenUntilAnother<CrewSlot, CrewPart>(includeInactive: true))
        {
            if (!string.IsNullOrEmpty(slot.Identifier) && !slots.TryAdd(slot.Identifier, slot))
                Log.Warning($"Duplicate slot found in {slot.Name} with ID {slot.Identifier}; ignoring", slot);
        }
        return slots;
    }
}
