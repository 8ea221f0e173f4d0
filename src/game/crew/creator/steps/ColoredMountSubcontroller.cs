using DezoCrew.Rigs;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator;

/// <summary>
/// Styles of what the character sits in. Only the first part of an outfit counts: the seat, whose slot holds the character. An outfit
/// without a part stands for no seat; the colour stays in mind for the next one.
/// </summary>
public sealed partial class ColoredMountSubcontroller : ColoredSubcontroller
{
    Color? m_PreferredColor;

    /// <summary>The last colour that the child has picked, else that of the seat in which the character came, else the first that there is.</summary>
    protected override Color SelectedColor => m_PreferredColor ?? Styles.FirstOrDefault()?[0].Color ?? Color.White;

    public override void ChooseColor(int index)
    {
        m_PreferredColor = SelectedStyle.ElementAtOrDefault(index)?.Color ?? m_PreferredColor;
        base.ChooseColor(index);
    }

    protected override void Begin(CrewCharacter preview, CrewCharacterDefinition definition)
    {
        m_PreferredColor = null;
        base.Begin(preview, definition);
        m_PreferredColor = SelectedOutfitData?.Color;
    }

    protected override OutfitData? FindWorn(CrewCharacterDefinition definition, out bool isToBeApplied)
    {
        isToBeApplied = false;
        CrewPartDefinition? root = definition.Parts?.FirstOrDefault();
        OutfitData? nearest = FindNearest(
            outfit => SeatOf(outfit) is { } seat ? CrewCharacterDefinitionUtil.CompareMountParts(root, CurrentRigIdentifier, seat.Part?.Identifier, seat.Part?.Properties) : int.MaxValue,
            out int distance);
        bool isSeated = distance == 0 && CharacterCreator?.IsCharacterRigPart(root?.Identifier) == false;
        return nearest is null || isSeated ? nearest : GetOutfitWithClosestColor(nearest.OutfitCollectionIndex, SelectedColor);
    }

    protected override void Dress(CrewCharacterDefinition definition, OutfitData outfit)
    {
        string? body = CharacterCreator?.GetCharacterPart(definition)?.Identifier;
        CrewSlotDefinition? seat = SeatOf(outfit);
        CrewCharacterDefinitionUtil.UnmountPart(definition, body);
        CrewCharacterDefinitionUtil.MountPart(definition, body, seat?.Part?.Identifier, seat?.Identifier, seat?.Part?.Properties);
    }

    protected override void Apply(OutfitData outfit)
    {
        CrewSlotDefinition? seat = SeatOf(outfit);
        CharacterCreator?.ApplyMount(seat?.Part?.Identifier, seat?.Identifier, seat?.Part?.Properties);
    }

    static CrewSlotDefinition? SeatOf(OutfitData outfit) => outfit.OutfitSlotDefinitions.FirstOrDefault();
}
