using DezoCrew.Content;
using DezoCrew.Identifiers;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator.Processors;

/// <summary>Gives all options the same colour or voice.</summary>
public sealed partial class CharacterPropertyPreviewProcessor : Component, ICreatorPreviewProcessor
{
    [SceneData] public partial CharacterPropertyIdentifierInfo? CharacterProperty { get; set; }

    /// <summary>The colour or voice that all options get. Without one the property has no value.</summary>
    [SceneData] public partial ICrewResource? NewCrewResource { get; set; }

    public void ProcessFinalPreviewDefinition(CrewCharacterDefinition definition)
    {
        if (CharacterProperty?.Identifier is { } name)
            (definition.Properties ??= [])[name] = NewCrewResource?.Identifier;
    }
}

/// <summary>Gives all options the same part, whatever the character has in that slot.</summary>
public sealed partial class FixedPartPreviewProcessor : Component, ICreatorPreviewProcessor
{
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }
    [SceneData] public partial SlotIdentifierInfo? SlotInfo { get; set; }

    /// <summary>The part that all options get. Without one the slot is empty.</summary>
    [SceneData] public partial PartInfo? PartInfo { get; set; }

    /// <summary>Whether options get the part even if the character has never had anything in the slot.</summary>
    [SceneData] public bool AddSlotIfMissing { get; set; }

    public string? PartIdentifier => PartInfo?.Identifier;

    public void ProcessFinalPreviewDefinition(CrewCharacterDefinition definition)
    {
        if (SlotInfo is not { } info)
            return;
        if ((CrewCharacterDefinitionUtil.FindSlot(definition, info.Identifier) ?? AddSlot(definition, info.Identifier)) is { } slot)
            slot.Part = new() { Identifier = PartIdentifier, Note = $"Swapped by preview processor: {PartInfo?.Name ?? "(none)"}" };
    }

    CrewSlotDefinition? AddSlot(CrewCharacterDefinition definition, string? identifier)
    {
        if (!AddSlotIfMissing || CharacterCreator?.GetCharacterPart(definition) is not { } body)
            return null;
        CrewSlotDefinition slot = new() { Identifier = identifier };
        (body.Slots ??= []).Add(slot);
        return slot;
    }
}
