/*
 * Changes the copy of the preview from which options are made, before they are made. One processor
 * empties slots of the body, the other takes the body out of the slot that holds it. Both look up
 * the body in the definition, find the live part with the same identifier, and change the two
 * alike, since options come from both.
 */
using DezoCore.Depth;
using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using DezoCrew.Utils;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator.Processors;

/// <summary>Takes off what would hide an option: no hat on somebody who shows hair.</summary>
public sealed partial class SlotFilterPreviewProcessor : Component, ICreatorPreviewProcessor
{
    /// <summary>
    /// Filled on first read and kept, so later changes to the arrays have no effect.
    /// </summary>
    HashSet<string>? m_SlotsToKeepLookup, m_SlotsToEmptyLookup;

    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }

    /// <summary>The slots that keep their parts. When there are any, everything else is taken off.</summary>
    [SceneData] public SlotIdentifierInfo?[] SlotsToKeep { get; internal set; } = [];
    [SceneData] public SlotIdentifierInfo?[] SlotsToEmpty { get; internal set; } = [];

    public HashSet<string> SlotsToKeepLookup => m_SlotsToKeepLookup ??= NamesOf(SlotsToKeep);
    public HashSet<string> SlotsToEmptyLookup => m_SlotsToEmptyLookup ??= NamesOf(SlotsToEmpty);

    public void ProcessPreviewCharacter(CrewCharacter character, CrewCharacterDefinition definition)
    {
        if (CharacterCreator?.GetCharacterPart(definition) is not { } body)
            return;
        CrewPart? part = character.FindPart(body.Identifier);
        foreach (CrewSlot slot in part.GetComponentsInChildrenUntilAnother<CrewSlot, CrewPart>(includeInactive: true))
        {
            if (!IsEmptied(slot.Identifier))
                continue;
            slot.ChildPart?.SceneObject.Destroy();
            slot.Layer?.IsEnabled = false;
        }
        // The definition loses the same parts, or options assembled from it would bring them back.
        foreach (CrewSlotDefinition slot in body.Slots ?? [])
        {
            if (IsEmptied(slot.Identifier))
                slot.Part = null;
        }
    }

    /// <summary>
    /// Emptying wins over keeping: with hair and hat to keep and hat to empty, only hair stays. A
    /// slot without an identifier is emptied as soon as any name is to be kept.
    /// </summary>
    bool IsEmptied(string? slot) => SlotsToKeepLookup.Count > 0 && !SlotsToKeepLookup.Contains(slot!) || SlotsToEmptyLookup.Contains(slot!);

    /// <summary>
    /// Entries without a name drop out, so a list of nothing else counts as empty and takes nothing
    /// off.
    /// </summary>
    static HashSet<string> NamesOf(SlotIdentifierInfo?[] slots) => [.. slots.Select(static slot => slot.OrNull()?.Identifier).OfType<string>().Where(static name => name.Length > 0)];
}

/// <summary>Takes the character out of its wheelchair, which would need too much room in a list.</summary>
public sealed partial class UnmountPreviewProcessor : Component, ICreatorPreviewProcessor
{
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }

    public void ProcessPreviewCharacter(CrewCharacter character, CrewCharacterDefinition definition)
    {
        // All three are looked up before anything changes: a body that sits in no slot leaves
        // definition and character as they were.
        if (CharacterCreator?.GetCharacterPart(definition) is not { } body || character.FindPart(body.Identifier) is not { } part
            || part.GetComponentInParentUntil<CrewSlot, CrewCharacter>() is not { } slot)
            return;
        CrewCharacterDefinitionUtil.UnmountPart(definition, body.Identifier);
        slot.RemovePart(part);
        if (part.Layer is { } layer)
            character.GetOrAddComponent<Layer>()!.Add(layer);
    }
}

static class PreviewParts
{
    /// <summary>The first active part with that identifier.</summary>
    public static CrewPart? FindPart(this CrewCharacter character, string? identifier) =>
        Array.Find(character.FindAllBelow<CrewPart>(), part => part.Identifier == identifier);
}
