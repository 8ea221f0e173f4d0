/*
 * Walks down a character from its topmost parts and writes what it finds into a new definition.
 * SerializePart and SerializeSlot call each other, one level deeper each time, until a slot holds
 * no part. PropertiesOf gathers the values of the character and of each part on the way.
 */
using DezoCrew.Utils;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Rigs;

/// <summary>Makes a definition of a live character again, for developers.</summary>
public static class CrewCharacterSerializer
{
    public readonly record struct Options(bool IncludeEmptySlots)
    {
        public static Options Default => new(IncludeEmptySlots: true);
    }

    public static CrewCharacterDefinition Serialize(CrewCharacter character) => Serialize(character, Options.Default);

    public static CrewCharacterDefinition Serialize(CrewCharacter character, in Options options)
    {
        CrewCharacterDefinition definition = new();
        foreach (CrewPart part in GetParts(character.SceneObject))
            definition.Parts!.Add(SerializePart(part, options));
        definition.Properties = PropertiesOf<ICrewCharacterProperty, CrewCharacter>(character);
        return definition;
    }

    /// <summary>The object's own part or, if it is none, those on its children.</summary>
    public static List<CrewPart> GetParts(SceneObject thing)
    {
        if (thing.Find<CrewPart>() is { } own)
            return [own];
        List<CrewPart> parts = [];
        // Looks one level down only, whereas GetRootParts of the factory finds parts that lie
        // deeper, too.
        foreach (Transform child in thing.Transform.Children)
        {
            // A discarded part is still there until the end of the frame, and would otherwise be
            // written down together with the one that replaces it.
            if (!child.SceneObject.IsMarkedForRemoval && child.Find<CrewPart>() is { } part)
                parts.Add(part);
        }
        return parts;
    }

    public static CrewPartDefinition SerializePart(CrewPart part, in Options options)
    {
        CrewPartDefinition definition = new()
        {
            Identifier = part.Identifier,
            Properties = PropertiesOf<ICrewPartProperty, CrewPart>(part),
            Slots = [],
        };
        // A slot finds its ParentPart only while that part is active, so a part that has slept all
        // the time comes out without slots.
        foreach (CrewSlot slot in part.GetComponentsInChildrenUntilAnother<CrewSlot, CrewPart>(includeInactive: true))
        {
            // Without a name nobody could find it again.
            if (slot.ParentPart != part || string.IsNullOrEmpty(slot.Identifier))
                continue;
            CrewSlotDefinition held = SerializeSlot(slot, options);
            // Of slots with the same identifier the last one wins, at the place of the first. A
            // filled hat followed by an empty hat ends up empty; without IncludeEmptySlots the
            // empty one is skipped below, and the filled one stays.
            int index = definition.Slots.FindIndex(other => other.Identifier == held.Identifier);
            if (index >= 0)
                Log.Warning($"Duplicate Slot Found: {held.Identifier} in {slot.Name}", slot);
            if (!options.IncludeEmptySlots && held.Part is null)
                continue;
            if (index >= 0)
                definition.Slots[index] = held;
            else
                definition.Slots.Add(held);
        }
        return definition;
    }

    public static CrewSlotDefinition SerializeSlot(CrewSlot slot, in Options options) => new()
    {
        Identifier = slot.Identifier,
        Part = slot.ChildPart is { } part ? SerializePart(part, options) : null,
    };

    static Dictionary<string, string?> PropertiesOf<T, TOwner>(TOwner owner) where T : class, ICrewProperty where TOwner : Component
    {
        Dictionary<string, string?> values = [];
        foreach (T property in owner.GetComponentsInChildrenUntilAnother<T, TOwner>(includeInactive: true))
        {
            if (property.PropertyName is not { } name)
                continue;
            // The later value replaces the earlier one. A property whose value is null still gets
            // its entry.
            if (values.ContainsKey(name))
                Log.Warning($"Duplicated Property Name {name} in {owner.Name}", owner);
            values[name] = property.PropertyValue;
        }
        return values;
    }
}
