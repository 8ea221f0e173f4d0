namespace DezoCrew.Creator;

/// <summary>Styles that the body wears: clothes, glasses, head coverings.</summary>
public sealed partial class ColoredPartSubcontroller : ColoredSubcontroller
{
    /// <summary>Whether somebody who comes into the step wearing nothing of it is given what is most like it.</summary>
    [SceneData] public bool ForceSelection { get; set; } = true;

    protected override OutfitData? FindWorn(CrewCharacterDefinition definition, out bool isToBeApplied)
    {
        isToBeApplied = false;
        var worn = CrewCharacterDefinitionUtil.CreateSlotLookup(CharacterCreator?.GetCharacterPart(definition));
        int DistanceTo(OutfitData outfit) => CrewCharacterDefinitionUtil.CompareSlottedParts(worn, outfit.OutfitSlotDefinitions);
        // Without glasses, every colour of no glasses fits: the one that the child has turned to stays.
        if (SelectedOutfitData is { } selected && DistanceTo(selected) == 0)
            return selected;
        OutfitData? nearest = FindNearest(DistanceTo, out int distance);
        if (nearest is null || distance == 0)
            return nearest;
        // Only on coming in: later on, the character is what the child makes of it.
        isToBeApplied = ForceSelection && !AreOptionsInitialized;
        return isToBeApplied ? GetOutfitWithClosestColor(nearest.OutfitCollectionIndex, Color.White) : null;
    }

    protected override void Dress(CrewCharacterDefinition definition, OutfitData outfit) =>
        CrewCharacterDefinitionUtil.UpdateDefinition(CharacterCreator?.GetCharacterPart(definition), outfit.OutfitSlotDefinitions);

    protected override void Apply(OutfitData outfit) => CharacterCreator?.ApplyOutfit(outfit.ColoredPartOutfit.Outfit);
}
