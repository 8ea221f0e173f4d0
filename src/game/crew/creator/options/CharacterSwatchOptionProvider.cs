using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Creator.Providers;

/// <summary>Offers the colours of a palette for something that has one colour all over the character: its skin, its hair.</summary>
public sealed partial class CharacterSwatchOptionProvider : Component
{
    [SceneData] public partial CharacterPropertyIdentifierInfo? CharacterProperty { get; set; }
    [SceneData] public partial ColorPaletteInfo? ColorPalette { get; set; }

    public string? CharacterPropertyIdentifier => CharacterProperty?.Identifier;

    /// <summary>The swatches of the palette, without its gaps: nobody can choose those.</summary>
    ColorSwatchInfo[] Swatches => [.. (ColorPalette?.Swatches ?? []).OfType<ColorSwatchInfo>().Where(static swatch => swatch.Exists() && !string.IsNullOrEmpty(swatch.Identifier))];

    /// <summary>Gives the view all colours and the index of the one that the character has, else the first.</summary>
    public void Initialize(CrewCharacterDefinition? definition, Action<Color[], int> viewColorInitializer)
    {
        if (ColorPalette is null)
            return;
        ColorSwatchInfo[] swatches = Swatches;
        string? worn = CharacterPropertyIdentifier is { } name ? definition?.Properties?.GetValueOrDefault(name) : null;
        int selected = worn is null ? -1 : Array.FindIndex(swatches, swatch => swatch.Identifier == worn);
        viewColorInitializer(Array.ConvertAll(swatches, static swatch => ColorPaletteInfo.ColorOf(swatch)), Math.Max(0, selected));
    }

    public void ApplyProperty(int index, Action<Dictionary<string, string?>> applyProperties)
    {
        if (CharacterPropertyIdentifier is { } name && Swatches.ElementAtOrDefault(index) is { } swatch)
            applyProperties(new() { [name] = swatch.Identifier });
    }
}
