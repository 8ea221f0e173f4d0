using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew;

/// <summary>
/// Finds, changes and compares what is in a definition. Searches go down before they go on, and the first that fits is the
/// answer. What is absent has no parts, and changing it does nothing.
/// </summary>
public static class CrewCharacterDefinitionUtil
{
    public const int SlotWeight = 10;
    public const int PropertyWeight = 1;

    /// <summary>Changes slots of a part: each is copied in place of the part's slot of that name, or added to them.</summary>
    public static void UpdateDefinition(CrewPartDefinition? part, IEnumerable<CrewSlotDefinition>? slotChanges)
    {
        if (part is null || slotChanges is null)
            return;
        part.Slots ??= [];
        // All are copied first, since the changes may come from the very list that is changed.
        foreach (CrewSlotDefinition change in slotChanges.Select(static slot => new CrewSlotDefinition(slot)).ToArray())
        {
            int index = part.Slots.FindIndex(slot => slot.Identifier == change.Identifier);
            if (index < 0)
                part.Slots.Add(change);
            else
                part.Slots[index] = change;
        }
    }

    /// <summary>Puts a part into a new one that takes its place: a body into a wheelchair.</summary>
    public static void MountPart(CrewCharacterDefinition? definition, string? partId, string? mountPartId, string? mountSlotId, Dictionary<string, string?>? mountProperties)
    {
        if (string.IsNullOrEmpty(mountPartId) || string.IsNullOrEmpty(mountSlotId) || FindPart(definition, partId, out CrewSlotDefinition? holder) is not { } part)
            return;
        CrewPartDefinition mount = new()
        {
            Identifier = mountPartId,
            Note = "Mount Part",
            // Its own: the given ones may belong to what the child can choose from.
            Properties = mountProperties is null ? [] : new(mountProperties),
            Slots = [new() { Identifier = mountSlotId, Note = "Mount Slot", Part = part }],
        };
        if (holder is not null)
            holder.Part = mount;
        else
            definition!.Parts![definition.Parts.IndexOf(part)] = mount;
    }

    /// <summary>Takes a part out of what it is mounted in, which goes with all else that it holds.</summary>
    public static void UnmountPart(CrewCharacterDefinition? definition, string? partId)
    {
        if (definition?.Parts is not { } roots || string.IsNullOrEmpty(partId))
            return;
        for (int i = 0; i < roots.Count && roots[i].Identifier != partId; i++)
        {
            if (FindChildPart(roots[i], partId) is not { } part)
                continue;
            roots[i] = part;
            return;
        }
    }

    public static CrewPartDefinition? FindPart(CrewCharacterDefinition? definition, string? partId) => FindPart(definition, partId, out _);

    /// <summary>Finds a part, and the slot that holds it: none for a root.</summary>
    public static CrewPartDefinition? FindPart(CrewCharacterDefinition? definition, string? partId, out CrewSlotDefinition? slot)
    {
        slot = null;
        if (definition?.Parts is null || string.IsNullOrEmpty(partId))
            return null;
        foreach (CrewPartDefinition root in definition.Parts)
        {
            if (root.Identifier == partId)
                return root;
            if (FindChildPart(root, partId, out slot) is { } part)
                return part;
        }
        return null;
    }

    public static CrewPartDefinition? FindChildPart(CrewPartDefinition? partDefinition, string? childPartId) => FindChildPart(partDefinition, childPartId, out _);

    public static CrewPartDefinition? FindChildPart(CrewPartDefinition? partDefinition, string? childPartId, out CrewSlotDefinition? slot)
    {
        slot = null;
        if (partDefinition?.Slots is null || string.IsNullOrEmpty(childPartId))
            return null;
        foreach (CrewSlotDefinition holder in partDefinition.Slots)
        {
            if (holder.Part?.Identifier == childPartId)
            {
                slot = holder;
                return holder.Part;
            }
            if (FindChildPart(holder.Part, childPartId, out slot) is { } part)
                return part;
        }
        return null;
    }

    public static CrewSlotDefinition? FindSlot(CrewCharacterDefinition? definition, string? slotId)
    {
        foreach (CrewPartDefinition root in definition?.Parts ?? [])
        {
            if (FindSlot(root, slotId) is { } slot)
                return slot;
        }
        return null;
    }

    public static CrewSlotDefinition? FindSlot(CrewPartDefinition? partDef, string? slotId)
    {
        foreach (CrewSlotDefinition slot in partDef?.Slots ?? [])
        {
            if (slot.Identifier == slotId)
                return slot;
            if (FindSlot(slot.Part, slotId) is { } deeper)
                return deeper;
        }
        return null;
    }

    /// <summary>The part's own slots by name; of several with one name the last.</summary>
    public static Dictionary<string, CrewSlotDefinition> CreateSlotLookup(CrewPartDefinition? partDefinition)
    {
        Dictionary<string, CrewSlotDefinition> lookup = [];
        foreach (CrewSlotDefinition slot in partDefinition?.Slots ?? [])
        {
            if (!string.IsNullOrEmpty(slot?.Identifier))
                lookup[slot.Identifier] = slot;
        }
        return lookup;
    }

    /// <summary>How far a part is from having these slots: 0 when it has them all.</summary>
    public static int CompareSlottedParts(CrewPartDefinition? basePartDefinition, IEnumerable<CrewSlotDefinition>? slotDefinitions) =>
        basePartDefinition is null ? int.MaxValue : CompareSlottedParts(CreateSlotLookup(basePartDefinition), slotDefinitions);

    public static int CompareSlottedParts(Dictionary<string, CrewSlotDefinition>? baseSlotLookup, IEnumerable<CrewSlotDefinition>? slotDefinitions)
    {
        if (baseSlotLookup is null || slotDefinitions is null)
            return int.MaxValue;
        int distance = 0;
        foreach (CrewSlotDefinition slot in slotDefinitions)
        {
            CrewPartDefinition? worn = baseSlotLookup.GetValueOrDefault(slot.Identifier!)?.Part;
            if (worn?.Identifier != slot.Part?.Identifier)
                distance += SlotWeight;
            distance += CompareProperties(worn?.Properties, slot.Part?.Properties);
        }
        return distance;
    }

    /// <summary>The identifier of what the character's own part is mounted in, if it is.</summary>
    public static string? GetMountPartId(CrewCharacterDefinition? definition, CrewPartDefinition? characterPart) =>
        definition?.Parts is not { Count: > 0 } roots || roots.Contains(characterPart!) ? null : roots[0].Identifier;

    /// <summary>How far a root part is from being mounted like that; without a mount, from being the body itself.</summary>
    public static int CompareMountParts(CrewPartDefinition? basePartDefinition, string? rigId, string? mountPartId, Dictionary<string, string?>? mountProperties)
    {
        if (basePartDefinition is null)
            return int.MaxValue;
        if (string.IsNullOrEmpty(mountPartId))
            return basePartDefinition.Identifier == rigId ? 0 : 2 * SlotWeight;
        return basePartDefinition.Identifier == mountPartId ? CompareProperties(basePartDefinition.Properties, mountProperties) : SlotWeight;
    }

    /// <summary>How far a part's properties are from those that are wanted. Only these count; a part may have more.</summary>
    static int CompareProperties(Dictionary<string, string?>? has, Dictionary<string, string?>? wanted)
    {
        int distance = 0;
        foreach ((string name, string? value) in wanted ?? [])
        {
            if (has is null || !has.TryGetValue(name, out string? other) || other != value)
                distance += PropertyWeight;
        }
        return distance;
    }

    public static CrewCharacterDefinition CreateEmptyRigDefinition(string? rigId, string? note) => new() { Parts = [new() { Identifier = rigId, Note = note }] };
}
