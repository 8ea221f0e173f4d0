using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Utils;
using DezoUtils;

namespace DezoCrew.Creator.Outfits;

/// <summary>Tells authors and their tools which field of an asset holds its release date.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OutfitReleaseAfterAttribute(string fieldName) : Attribute
{
    public string FieldName { get; } = fieldName;
}

/// <summary>A part in a slot, in the colours that it comes with.</summary>
[SceneData]
public readonly partial record struct PlainOutfitPart(SlotIdentifierInfo? Slot, PartInfo? Part) : IOutfitPart
{
    public string? PartIdentifier => Part.OrNull()?.Identifier;
    public string? SlotIdentifier => Slot.OrNull()?.Identifier;
    public Dictionary<string, string?>? Properties => null;
}

/// <summary>Parts that are released together.</summary>
[OutfitReleaseAfter(nameof(ReleaseDate))]
public abstract partial class PlainOutfitAsset : DataAsset
{
    /// <summary>When the parts are released; empty for what was always there.</summary>
    [SceneData, DateTime(2010, 2050, true)] public string? ReleaseDate { get; internal set; }
    [SceneData] public PlainOutfitPart[] PlainOutfitParts { get; internal set; } = [];

    public DateTime ReleaseAfter
    {
        get => DateTimeUtil.ToDateTime(ReleaseDate);
        set => ReleaseDate = DateTimeUtil.ToString(value);
    }
}

/// <summary>One outfit, and a collection of nothing else.</summary>
public sealed partial class OutfitInfo : PlainOutfitAsset, IOutfit, IOutfitCollection
{
    public IReadOnlyList<IOutfitPart> OutfitParts => Array.ConvertAll(PlainOutfitParts, static part => (IOutfitPart)part);

    public int GetOutfitCount(IOutfitFilter? filter) => filter?.IsOutfitIncluded(this) != false ? 1 : 0;

    /// <summary>Returns this outfit, whatever the index, or null when the filter doesn't include it.</summary>
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => GetOutfitCount(filter) > 0 ? this : null;
}
