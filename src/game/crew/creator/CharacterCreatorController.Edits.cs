/*
 * Changes the creator's one CharacterDefinition in place. Each edit checks its input, raises its
 * Will event, writes to the definition, raises its Did event and only then has the preview follow.
 * Outfits, properties and mounts retrofit the preview that is there, while another rig has it
 * assembled anew. An edit that is refused raises no event and leaves the preview alone.
 */
using DezoCrew.Creator.Outfits;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator;

// What the steps can change about a character.
partial class CharacterCreatorController
{
    /// <summary>
    /// Will and Did handlers get the same definition object, so one that needs the earlier state
    /// must copy it during Will. At Did the preview hasn't followed yet.
    /// </summary>
    public event Action<CrewCharacterDefinition, string>? WillApplyRig;
    public event Action<CrewCharacterDefinition, string>? DidApplyRig;
    public event Action<CrewCharacterDefinition, string?>? WillApplyMount;
    public event Action<CrewCharacterDefinition, string?>? DidApplyMount;
    public event Action<CrewCharacterDefinition, IOutfit>? WillApplyOutfit;
    public event Action<CrewCharacterDefinition, IOutfit>? DidApplyOutfit;
    public event Action<CrewCharacterDefinition, Dictionary<string, string?>>? WillApplyProperties;
    public event Action<CrewCharacterDefinition, Dictionary<string, string?>>? DidApplyProperties;

    public void ApplyOutfit(IOutfit? outfit)
    {
        // The outfit is checked first, so an empty one returns without the error that a missing
        // body logs.
        if (outfit?.OutfitParts is not { Count: > 0 } || FindPartToEdit() is not { } body)
            return;
        Log.GuardEach(WillApplyOutfit, handler => handler(CharacterDefinition, outfit));
        CrewCharacterDefinitionUtil.UpdateDefinition(body, OutfitUtil.GetDefinitions(outfit));
        Log.GuardEach(DidApplyOutfit, handler => handler(CharacterDefinition, outfit));
        RetrofitPreview();
    }

    public void ApplyProperties(Dictionary<string, string?>? properties)
    {
        if (properties is not { Count: > 0 })
            return;
        Log.GuardEach(WillApplyProperties, handler => handler(CharacterDefinition, properties));
        CharacterDefinition.Properties = CharacterCreatorUtil.Merge(CharacterDefinition.Properties, properties);
        Log.GuardEach(DidApplyProperties, handler => handler(CharacterDefinition, properties));
        RetrofitPreview();
    }

    public void ApplyMount(string? partId, string? slotId, Dictionary<string, string?>? properties)
    {
        if (FindPartToEdit() is not { } body)
            return;
        Log.GuardEach(WillApplyMount, handler => handler(CharacterDefinition, partId));
        CrewCharacterDefinitionUtil.UnmountPart(CharacterDefinition, body.Identifier);
        CrewCharacterDefinitionUtil.MountPart(CharacterDefinition, body.Identifier, partId, slotId, properties);
        Log.GuardEach(DidApplyMount, handler => handler(CharacterDefinition, partId));
        RetrofitPreview();
    }

    public void ApplyCharacterRig(string? rigId)
    {
        // Only a known rig may become the body's identifier, because GetCharacterPart finds the
        // body by that identifier; with any other, later edits would find none.
        if (rigId is null || !IsCharacterRigPart(rigId) || FindPartToEdit() is not { } body)
            return;
        Log.GuardEach(WillApplyRig, handler => handler(CharacterDefinition, rigId));
        body.Identifier = rigId;
        FitProperties(CharacterDefinition.Properties, rigId);
        FitSlots(body, rigId);
        Log.GuardEach(DidApplyRig, handler => handler(CharacterDefinition, rigId));
        // A retrofit would keep the present character, so the new body gets a newly assembled one.
        AssemblePreview();
    }

    CrewPartDefinition? FindPartToEdit()
    {
        // This is the definition's own part, not a copy: what callers write to it changes the
        // character.
        CrewPartDefinition? body = GetCharacterPart(CharacterDefinition);
        if (body is null)
            Log.Error($"No character part found in definition\n{CharacterDefinition.ToJson(isPrettyFormat: true)}", this);
        return body;
    }

    void FitProperties(Dictionary<string, string?>? properties, string rigId)
    {
        // Walks a copy, since the loop writes to the dictionary. Null properties give an empty
        // array, so the write below never meets null.
        foreach ((string name, string? value) in properties?.ToArray() ?? [])
        {
            // A value without an equivalent for the rig stays as it was, whereas FitSlots clears a
            // part that has none.
            if (ResourceEquivalenceInfo.IsPropertyRigEquivalenceResource(name) && ResourceEquivalenceInfo.TryGetResourceForRig(value, rigId, out string? equivalent))
                properties![name] = equivalent;
        }
    }

    /// <summary>
    /// Exchanges the parts that the holder wears for those that fit another body. A part that fits both stays, with all that it holds; one
    /// that has nothing to replace it is taken off.
    /// </summary>
    void FitSlots(CrewPartDefinition holder, string rigId)
    {
        foreach (CrewSlotDefinition slot in holder.Slots ?? [])
        {
            if (slot.Part is not { Identifier.Length: > 0 } part)
                continue;
            // Done before the part is looked up, so a part that stays has its properties fitted
            // too.
            FitProperties(part.Properties, rigId);
            if (!ResourceEquivalenceInfo.TryGetResourceForRig(part.Identifier, rigId, out string? equivalent))
            {
                Log.Warning($"No part found to replace {part.Identifier} in for rig {rigId}", this);
                // Only the identifier goes; the slot keeps the part's definition. The check above
                // then passes over it, so a hat lost in changing from rig A to B doesn't return on
                // changing back to A.
                part.Identifier = null;
            }
            else if (part.Identifier != equivalent)
            {
                part.Identifier = equivalent;
                // Goes deeper only below a part that was exchanged. If hat1 becomes hat2, the
                // feather in its slot is looked up as well; if hat1 fits both rigs, the feather is
                // left alone.
                FitSlots(part, rigId);
            }
        }
    }
}
