namespace DezoCrew.Creator.Outfits;

/// <summary>
/// The outfits that a filter let through, kept until another filter asks: the creator counts a collection and then goes through it, several
/// times for each step. A filter that changes its mind isn't asked again.
/// </summary>
struct FilteredOutfits
{
    /// <summary>The filter that the outfits are for. It is a part of a scene, which may go while the asset with the outfits stays.</summary>
    WeakReference? m_Filter;
    List<IOutfit?>? m_Outfits;

    public List<IOutfit?> Get(IOutfitFilter? filter, IEnumerable<IOutfit?> source)
    {
        if (m_Outfits is null || !IsFor(filter))
            (m_Filter, m_Outfits) = (filter is null ? null : new(filter), [.. source.Where(outfit => filter is null || filter.IsOutfitIncluded(outfit))]);
        return m_Outfits;
    }

    readonly bool IsFor(IOutfitFilter? filter) => filter is null ? m_Filter is null : m_Filter?.Target == filter;
}

/// <summary>Outfits that lie in assets of their own.</summary>
public sealed partial class OutfitCollectionInfo : DataAsset, IOutfitCollection
{
    FilteredOutfits m_Filtered;

    [SceneData] public IOutfit?[] Outfits { get; internal set; } = [];

    public int GetOutfitCount(IOutfitFilter? filter) => m_Filtered.Get(filter, Outfits).Count;
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => m_Filtered.Get(filter, Outfits).ElementAtOrDefault(index);
}

/// <summary>Outfits that code puts together.</summary>
public sealed class OutfitCollection : IOutfitCollection
{
    public List<IOutfit>? Outfits { get; set; }

    public int GetOutfitCount(IOutfitFilter? filter) => Included(filter).Count();
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => Included(filter).ElementAtOrDefault(index);

    IEnumerable<IOutfit> Included(IOutfitFilter? filter) => (Outfits ?? []).Where(outfit => filter is null || filter.IsOutfitIncluded(outfit));
}
