using DezoCrew.Content;
using DezoCrew.Creator.Outfits;
using DezoCrew.Identifiers;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator;

/// <summary>Makes characters by chance: a body with colours, a voice and outfits that suit it.</summary>
public sealed partial class RandomCharacter : Component
{
    [SceneData] public RigRandomizationData[] RigConfigs { get; internal set; } = [];

    public CrewCharacterDefinition Generate()
    {
        RigRandomizationData rig = Chance.Pick(RigConfigs);
        CrewCharacterDefinition definition = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition(rig.Rig.Identifier, rig.Rig.Name);
        Dictionary<string, string?> properties = definition.Properties ??= [];
        foreach (CharacterPalette colors in rig.CharacterPalettes)
            Choose(properties, colors.CharacterProperty, colors.Palette?.Swatches);
        Choose(properties, rig.CharacterVoice.CharacterProperty, rig.CharacterVoice.Voices);

        CrewPartDefinition body = definition.Parts![0];
        foreach (RandomOutfitCollection outfits in rig.OutfitCollections)
            CrewCharacterDefinitionUtil.UpdateDefinition(body, OutfitUtil.GetDefinitions(outfits.GetRandomOutfit()));
        return definition;
    }

    /// <summary>Sets a property to one of the choices, by chance. What has nothing to choose from stays as the character's template has it.</summary>
    static void Choose(Dictionary<string, string?> properties, CharacterPropertyIdentifierInfo? property, IEnumerable<ICrewResource?>? choices)
    {
        ICrewResource[] existing = [.. (choices ?? []).OfType<ICrewResource>().Where(static choice => choice.Exists())];
        if (property.OrNull()?.Identifier is { Length: > 0 } name && existing.Length > 0)
            properties[name] = Chance.Pick(existing).Identifier;
    }
}

/// <summary>What chance may choose for one body.</summary>
[SceneData]
public readonly partial record struct RigRandomizationData(
    PartInfo Rig, CharacterPalette[] CharacterPalettes, RandomCharacterVoice CharacterVoice, RandomOutfitCollection[] OutfitCollections);

[SceneData]
public readonly partial record struct CharacterPalette(CharacterPropertyIdentifierInfo? CharacterProperty, ColorPaletteInfo? Palette);

[SceneData]
public readonly partial record struct RandomCharacterVoice(CharacterPropertyIdentifierInfo? CharacterProperty, VoiceInfo[] Voices);

/// <param name="Probability">How likely the character is to wear any of the outfits: 0 is never, 1 always.</param>
[SceneData]
public readonly partial record struct RandomOutfitCollection(float Probability, IOutfitCollection? OutfitCollection)
{
    /// <summary>Chooses an outfit by chance, also one that isn't released yet, or none.</summary>
    public IOutfit? GetRandomOutfit()
    {
        if (OutfitCollection.OrNull() is not { } outfits || !Chance.Happens(Probability))
            return null;
        return outfits.GetOutfit(Chance.Range(0, outfits.GetOutfitCount(null)), null);
    }
}
