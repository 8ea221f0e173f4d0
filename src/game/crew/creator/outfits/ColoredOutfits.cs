using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Creator.Outfits;

/// <summary>Outfits of the same parts, one for each swatch of a palette.</summary>
public abstract partial class SwatchOutfitAsset : PlainOutfitAsset
{
    [SceneData] public ColorPaletteInfo? Palette { get; internal set; }

    protected IEnumerable<IOutfit> MakeOutfits(string? property) => (Palette.OrNull()?.Swatches ?? []).Select(swatch => new Outfit
    {
        Name = Name,
        ReleaseAfter = ReleaseAfter,
        OutfitParts = [.. PlainOutfitParts.Select(part => new OutfitPart
        {
            PartIdentifier = part.PartIdentifier,
            SlotIdentifier = part.SlotIdentifier,
            // A slot that the outfit leaves empty has no colour, or whoever wears it would seem to wear something else.
            Properties = property is null || part.PartIdentifier is null ? [] : new() { [property] = swatch.OrNull()?.Identifier },
        })],
    });
}

/// <summary>Outfits of the same parts, one for each swatch of a palette, which colours the parts themselves.</summary>
public sealed partial class ColoredPartOutfitCollectionInfo : SwatchOutfitAsset, IColoredPartOutfitCollection, IColoredPartOutfitCollectionSet
{
    FilteredOutfits m_Filtered;

    /// <summary>The property of the parts that takes the swatch. Without it, the parts keep their own colours.</summary>
    [SceneData] public PartPropertyIdentifierInfo? PropertyIdentifier { get; internal set; }

    string? PropertyName => PropertyIdentifier.OrNull()?.Identifier;

    public int GetOutfitCount(IOutfitFilter? filter) => Included(filter).Count;
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => Included(filter).ElementAtOrDefault(index);

    // All are released together, so a filter includes all or none, and the index is that of the swatch.
    public ColoredPartOutfit GetColoredPartOutfit(int index, IOutfitFilter? filter) => new(GetOutfit(index, filter), Palette.OrNull(), index, PropertyName);

    public int GetColoredPartOutfitCollectionCount(IOutfitFilter? filter) => GetOutfitCount(filter) > 0 ? 1 : 0;

    /// <summary>Returns this collection, whatever the index, or null when the filter includes nothing of it.</summary>
    public IColoredPartOutfitCollection? GetColoredPartOutfitCollection(int index, IOutfitFilter? filter) => GetOutfitCount(filter) > 0 ? this : null;

    List<IOutfit?> Included(IOutfitFilter? filter) => m_Filtered.Get(filter, MakeOutfits(PropertyName));
}

/// <summary>Outfits of the same parts, one for each swatch of a palette that colours the whole character, so they leave the colour alone.</summary>
public sealed partial class ColoredCharacterOutfitCollectionInfo : SwatchOutfitAsset, IOutfitCollection
{
    [SceneData] public CharacterPropertyIdentifierInfo? PropertyIdentifier { get; internal set; }

    public int GetOutfitCount(IOutfitFilter? filter) => Included(filter).Count();
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => Included(filter).ElementAtOrDefault(index);

    IEnumerable<IOutfit> Included(IOutfitFilter? filter) => MakeOutfits(null).Where(outfit => filter is null || filter.IsOutfitIncluded(outfit));
}
