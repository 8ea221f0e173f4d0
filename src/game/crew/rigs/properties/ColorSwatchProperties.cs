using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Rigs;

/// <summary>Colours that a child can choose. Who shows them is a <see cref="ColorSwatchApplier"/>.</summary>
public abstract partial class AbstractColorSwatchCrewProperty : AbstractCrewProperty<ColorSwatchInfo, IColorSwatch>
{
    [SceneData] public partial ColorSwatchInfo? Swatch { get; set; }

    /// <summary>A copy of the swatch's colours, or null without a swatch.</summary>
    public Color[]? Colors => Swatch?.Colors;

    private protected sealed override ColorSwatchInfo? Asset { get => Swatch; set => Swatch = value; }
    private protected sealed override (string, string) Terms => ("swatch", "SwatchId");
}

/// <summary>Colours of the whole character: its skin, its hair.</summary>
public sealed partial class ColorSwatchCrewCharacterProperty : AbstractColorSwatchCrewProperty, ICrewCharacterProperty<IColorSwatch>
{
    [SceneData] public partial CharacterPropertyIdentifierInfo? PropertyIdentifier { get; set; }

    public override string? PropertyName => PropertyIdentifier?.Identifier;
}

/// <summary>Colours of one part, such as a hat.</summary>
public sealed partial class ColorSwatchCrewPartProperty : AbstractColorSwatchCrewProperty, ICrewPartProperty<IColorSwatch>
{
    [SceneData] public partial PartPropertyIdentifierInfo? PropertyIdentifier { get; set; }

    public override string? PropertyName => PropertyIdentifier?.Identifier;
}
