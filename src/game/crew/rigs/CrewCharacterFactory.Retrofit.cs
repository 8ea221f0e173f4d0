/*
 * Changes a living character in place, as a job that can run over several frames. RetrofitAsync
 * pairs the character's root parts with the definition's, hands each pair to Retrofit and builds
 * what is left over. Retrofit does the same slot by slot, and calls itself for parts that can
 * stay. The sets in the options can leave parts and slots out of this.
 */
using System.Collections;
using DezoCore.Depth;
using DezoCrew.Utils;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Rigs;

// How a living character is changed: whatever has the right identifier at the right place stays, and all else is made anew.
partial class CrewCharacterFactory
{
    IEnumerator RetrofitAsync(string handle, CrewCharacter character, Options options)
    {
        yield return Begin(handle, options);
        // Cancel takes the handle out of m_Jobs. A job stopped during Begin has to end here, or it
        // would enter a root below after Cancel has already looked for one.
        if (!m_Jobs.ContainsKey(handle))
            yield break;
        CrewCharacterDefinition? definition = options.Definition;
        // The character itself is the root of this job, so Cancel with destroy set destroys the
        // living character.
        m_ActiveAssemblyRoots[handle] = character.SceneObject;
        StopIfLost(handle);
        character.Properties = definition?.Properties ?? [];
        yield return ApplyProperties(handle, character);

        Layer layer = character.GetOrAddComponent<Layer>()!;
        List<CrewPartDefinition> toBuild = [.. Now(definition?.Parts)];
        foreach (CrewPart part in GetRootParts(character))
        {
            if (string.IsNullOrEmpty(part.Identifier))
            {
                Log.Warning($"Existing part {part.Name} has no ID; removing it", part);
                part.Discard();
                continue;
            }
            if (!IsPartIncluded(part.Identifier, options))
                continue;
            // Each definition is used up by one part. With two parts called arm and one such
            // definition, the first stays, and the second gets index -1 and is discarded.
            int index = toBuild.FindIndex(wanted => wanted.Identifier == part.Identifier);
            if (index < 0)
            {
                part.Discard();
                continue;
            }
            CrewPartDefinition found = toBuild[index];
            toBuild.RemoveAt(index);
            yield return Retrofit(handle, part, found, options);
        }
        foreach (CrewPartDefinition part in toBuild)
            yield return AssembleRootPart(handle, layer, part, options);
        DoAssemblyWillComplete(character);
        // What was taken off is gone by then.
        yield return null;
        StopIfLost(handle);
        Report(handle, character, options);
    }

    IEnumerator Retrofit(string handle, CrewPart part, CrewPartDefinition definition, Options options)
    {
        yield return TakeOver(handle, definition, part, options);
        if (!IsPartIncluded(part.Identifier, options))
            yield break;
        Dictionary<string, CrewSlot> toEmpty = new(part.SlotLookup);
        foreach (CrewSlotDefinition held in Now(definition.Slots))
        {
            if (part.IsGone || part.SceneObject.IsMarkedForRemovalInTree)
            {
                Log.Error($"Part {definition.Identifier} destroyed while retrofitting it, handle:{handle}");
                break;
            }
            if (!part.SlotLookup.TryGetValue(held.Identifier ?? "", out CrewSlot? slot))
            {
                Log.Warning($"Slot not found.  Part:{part.Identifier}, Slot:{held.Identifier}", part);
                continue;
            }
            // Taken out before the options are asked, so that a slot which is named but left out
            // keeps what it holds.
            toEmpty.Remove(held.Identifier!);
            if (!IsSlotIncluded(held.Identifier, options))
                continue;
            // A slot whose definition has no part is emptied, while one whose wanted part is left
            // out by the options keeps what it has.
            if (!IsSlotDefPartValid(held))
                slot.DestroyAllParts();
            else if (!IsPartIncluded(held.Part!.Identifier, options))
                continue;
            else if (slot.ChildPart is { } child && CanBecome(child, held.Part))
                yield return Retrofit(handle, child, held.Part, options);
            else
                yield return Assemble(handle, held, slot, options);
        }
        // These are the slots that the definition doesn't name, or that the loop hadn't reached at
        // its break. Then they can be gone with the part, hence OrNull.
        foreach (CrewSlot slot in toEmpty.Values)
            slot.OrNull()?.DestroyAllParts();
    }

    /// <summary>Whether a part can stay and be changed into what the definition says. It keeps the colour that it once was given, so one that is to have its author's again is made anew.</summary>
    static bool CanBecome(CrewPart part, CrewPartDefinition definition) =>
        part.Identifier == definition.Identifier && (part.Properties is null || part.Properties.Keys.All(name => definition.Properties?.ContainsKey(name) == true));
}
