using System.Collections;
using DezoCore.Depth;
using DezoCrew.Content;
using DezoCrew.Rigs.PostProcessors;
using DezoCrew.Utils;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Rigs;

// How a character is built: part by part, from the body outwards. It sleeps until it is complete. A definition can change while
// its parts are loading, so each list is taken as it was when its turn came.
partial class CrewCharacterFactory
{
    IEnumerator AssembleAsync(string handle, Options options)
    {
        yield return Begin(handle, options);
        if (!m_Jobs.ContainsKey(handle))
            yield break;
        CrewCharacterDefinition? definition = options.Definition;
        SceneObject root = BaseCharacterTemplate?.CopyOffStage() ?? SceneObject.OffStage();
        root.Name = $"CrewCharacter-v{definition?.Version}";
        root.IsActive = false;
        Layer layer = root.GetOrAddComponent<Layer>()!;
        CrewCharacter character = root.GetOrAddComponent<CrewCharacter>()!;
        character.Properties = definition?.Properties ?? [];
        m_ActiveAssemblyRoots[handle] = root;
        // Another scene may still be the active one, and take it along when it goes.
        (SceneObject.Scene ?? Scene.Active).Add(root);

        yield return ApplyProperties(handle, character);
        foreach (CrewPartDefinition part in Now(definition?.Parts))
            yield return AssembleRootPart(handle, layer, part, options);
        Complete(handle, character, options);
    }

    /// <summary>Begins a job of either kind: tells its handle, and stops the job before it.</summary>
    IEnumerator Begin(string handle, Options options)
    {
        options.HandleAssigned?.Invoke(handle);
        if (string.IsNullOrEmpty(options.PreviousHandle))
            yield break;
        Cancel(options.PreviousHandle, options.ShouldDestroyPreviousHandle);
        yield return null;
    }

    void Complete(string handle, CrewCharacter character, in Options options)
    {
        DoAssemblyWillComplete(character);
        Report(handle, character, options);
    }

    static void DoAssemblyWillComplete(CrewCharacter character)
    {
        foreach (ICrewCharacterFactoryPostProcessor processor in character.SceneObject.FindAllLasting<ICrewCharacterFactoryPostProcessor>())
        {
            try
            {
                processor.OnAssemblyWillComplete(character);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, processor);
            }
        }
    }

    void Report(string handle, CrewCharacter character, in Options options)
    {
        // Somebody may have cancelled it in the very step that completes it.
        if (!m_Jobs.Remove(handle))
            return;
        // From now on it belongs to whoever is told, who may start the next job within the call and cancel this one.
        m_ActiveAssemblyRoots.Remove(handle);
        options.Assembled?.Invoke(options.Definition, character);
    }

    IEnumerator ApplyProperties(string handle, CrewCharacter character)
    {
        yield return PropertyRoutines.ApplyAsync(character.SceneObject.FindAllLasting<ICrewCharacterProperty>(), character.Properties);
        StopIfLost(handle);
    }

    IEnumerator AssembleRootPart(string handle, Layer rootLayer, CrewPartDefinition definition, Options options)
    {
        if (!IsPartIncluded(definition.Identifier, options))
            yield break;
        Answer<CrewPart> made = new();
        yield return MakePart(handle, definition.Identifier, made);
        if (made.Value is not { } part)
            yield break;
        Transform place = part.Transform.Root;
        place.SetParent(rootLayer.Transform, keepScenePosition: false);
        (place.LocalPosition, place.LocalRotation) = (default, Quaternion.Identity);
        if (place.Find<Layer>() is { } layer)
            rootLayer.Add(layer);
        place.SceneObject.IsActive = true;
        yield return Assemble(handle, definition, part, options);
    }

    IEnumerator Assemble(string handle, CrewPartDefinition definition, CrewPart part, Options options)
    {
        yield return TakeOver(handle, definition, part, options);
        if (!IsPartIncluded(part.Identifier, options))
            yield break;
        foreach (CrewSlotDefinition held in Now(definition.Slots))
        {
            if (!part.SlotLookup.TryGetValue(held.Identifier ?? "", out CrewSlot? slot))
                Log.Warning($"Slot not found.  Part:{part.Identifier}, Slot:{held.Identifier}", part);
            else if (IsSlotIncluded(held.Identifier, options))
                yield return Assemble(handle, held, slot, options);
        }
    }

    /// <summary>The part gets its name and its colours.</summary>
    IEnumerator TakeOver(string handle, CrewPartDefinition definition, CrewPart part, Options options)
    {
        part.Identifier = definition.Identifier;
        part.Properties = definition.Properties ?? [];
        if (!IsPartIncluded(part.Identifier, options))
            yield break;
        Answer<CrewPart> done = new();
        part.Assemble(definition, done.Give);
        yield return done;
        StopIfLost(handle);
    }

    IEnumerator Assemble(string handle, CrewSlotDefinition definition, CrewSlot slot, Options options)
    {
        if (!IsSlotDefPartValid(definition) || !IsPartIncluded(definition.Part!.Identifier, options))
            yield break;
        CrewPartDefinition held = definition.Part;
        Answer<CrewPart> made = new();
        yield return MakePart(handle, held.Identifier, made);
        if (made.Value is not { } part)
            yield break;
        SceneObject top = part.Transform.Root.SceneObject;
        // Without a layer it would lie nowhere.
        part.Layer = top.GetOrAddComponent<Layer>();
        slot.SetPart(part);
        top.IsActive = true;
        yield return Assemble(handle, held, part, options);
    }

    /// <summary>Answers with a new part that sleeps and is nowhere yet, or with none when there is no template of it.</summary>
    IEnumerator MakePart(string handle, string? partId, Answer<CrewPart> made)
    {
        Answer<SceneObject> template = new();
        CrewAssetCatalog.Load<SceneObject>(partId, template.Give);
        yield return template;
        StopIfLost(handle);
        if (!template.Value.Exists())
        {
            Log.Warning($"Part prefab not found.  Part:{partId}", this);
            Log.Error($"No part prefab found for partId:{partId}", this);
            yield break;
        }
        SceneObject copy = template.Value.CopyOffStage();
        copy.IsActive = false;
        CrewPart part = copy.GetOrAddComponentInChildren<CrewPart>(includeInactive: true)!;
        part.Layer = copy.Find<Layer>();
        made.Give(part);
    }

    /// <summary>Stops the job if its character has gone with its scene, while something was loading.</summary>
    void StopIfLost(string handle)
    {
        if (m_ActiveAssemblyRoots.TryGetValue(handle, out SceneObject? root) && root.IsGone)
            Cancel(handle, destroy: false);
    }

    static T[] Now<T>(List<T>? items) => items is null ? [] : [.. items];
}
