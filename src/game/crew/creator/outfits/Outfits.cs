using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Creator.Outfits;

/// <summary>Something to put on: parts, each in a slot of the body.</summary>
public interface IOutfit
{
    IReadOnlyList<IOutfitPart>? OutfitParts { get; }

    /// <summary>When the outfit is released: nobody sees it before. The first day of year 1 stands for one that was always there.</summary>
    DateTime ReleaseAfter { get; }

    string? Name { get; }
}

public interface IOutfitPart
{
    string? PartIdentifier { get; }
    string? SlotIdentifier { get; }
    Dictionary<string, string?>? Properties { get; }
}

/// <summary>Decides which outfits a child gets to see.</summary>
public interface IOutfitFilter
{
    bool IsOutfitIncluded(IOutfit? outfit);
}

/// <summary>Outfits to choose from. Only those that the filter includes are counted; without one, all.</summary>
public interface IOutfitCollection
{
    int GetOutfitCount(IOutfitFilter? filter);
    IOutfit? GetOutfit(int index, IOutfitFilter? filter);
}

/// <summary>One style in several colours.</summary>
public interface IColoredPartOutfitCollection : IOutfitCollection
{
    ColoredPartOutfit GetColoredPartOutfit(int index, IOutfitFilter? filter);
}

/// <summary>Several styles. One without an outfit that the filter includes isn't counted.</summary>
public interface IColoredPartOutfitCollectionSet
{
    int GetColoredPartOutfitCollectionCount(IOutfitFilter? filter);
    IColoredPartOutfitCollection? GetColoredPartOutfitCollection(int index, IOutfitFilter? filter);
}

/// <summary>Stands for the collection that <see cref="ImportedOutfitCollectionMap"/> has under its identifier.</summary>
public interface IImportedOutfitCollection : IOutfitCollection, IIdentifiable;

public interface IImportedColoredPartOutfitCollectionSet : IColoredPartOutfitCollectionSet, IIdentifiable;

public sealed class Outfit : IOutfit
{
    public List<IOutfitPart>? OutfitParts { get; set; }
    public DateTime ReleaseAfter { get; set; }
    public string? Name { get; set; }

    IReadOnlyList<IOutfitPart>? IOutfit.OutfitParts => OutfitParts;
}

public sealed class OutfitPart : IOutfitPart
{
    public string? PartIdentifier { get; set; }
    public string? SlotIdentifier { get; set; }
    public Dictionary<string, string?>? Properties { get; set; } = [];
}

/// <summary>An outfit and the swatch that colours it. The empty value stands for none.</summary>
public readonly record struct ColoredPartOutfit(IOutfit? Outfit, IColorPalette? Palette, int SwatchIndex, string? PartPropertyIdentifier);
