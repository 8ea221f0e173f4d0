/*
 * Joins outfit collections, colour styles and sets of styles into larger ones that answer the same
 * calls as a single one. No result is kept: each count and lookup goes through the listed members
 * again with the caller's filter. The compounds use EndToEnd.Find to turn an index into the whole
 * into a member and an index within it. An index therefore holds only for the filter that it was
 * counted with.
 */
namespace DezoCrew.Creator.Outfits;

/// <summary>Several collections end to end. One that lists itself leaves itself out.</summary>
public sealed partial class CompoundOutfitCollectionInfo : DataAsset, IOutfitCollection
{
    [SceneData] internal IOutfitCollection?[] Members { get; set; } = [];

    /// <summary>
    /// OfType drops empty entries, and without the check for itself a count would call itself
    /// without end.
    /// </summary>
    public IEnumerable<IOutfitCollection> OutfitCollections => Members.OfType<IOutfitCollection>().Where(member => member != this && member.Exists());

    public int GetOutfitCount(IOutfitFilter? filter) => OutfitCollections.Sum(member => member.GetOutfitCount(filter));

    /// <summary>
    /// Find runs before the arguments of GetOutfit are read, so the member already gets its own
    /// index.
    /// </summary>
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) =>
        EndToEnd.Find(OutfitCollections, member => member.GetOutfitCount(filter), ref index)?.GetOutfit(index, filter);
}

/// <summary>Several styles end to end, as if they were the colours of one.</summary>
public sealed partial class CompoundColoredPartOutfitCollectionInfo : DataAsset, IColoredPartOutfitCollection
{
    [SceneData] internal IColoredPartOutfitCollection?[] Members { get; set; } = [];

    public IEnumerable<IColoredPartOutfitCollection> OutfitCollections => Members.OfType<IColoredPartOutfitCollection>().Where(member => member != this && member.Exists());

    public int GetOutfitCount(IOutfitFilter? filter) => OutfitCollections.Sum(member => member.GetOutfitCount(filter));
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => GetColoredPartOutfit(index, filter).Outfit;

    /// <summary>
    /// An index kept in the result counts within the member, not the compound. When no member takes
    /// the index, the result is the default value.
    /// </summary>
    public ColoredPartOutfit GetColoredPartOutfit(int index, IOutfitFilter? filter) =>
        EndToEnd.Find(OutfitCollections, member => member.GetOutfitCount(filter), ref index)?.GetColoredPartOutfit(index, filter) ?? default;
}

/// <summary>The styles that a step offers.</summary>
public sealed partial class ColoredPartOutfitCollectionSetInfo : DataAsset, IColoredPartOutfitCollectionSet
{
    [SceneData] public List<IColoredPartOutfitCollection?> ColoredPartOutfitCollections { get; internal set; } = [];

    public int GetColoredPartOutfitCollectionCount(IOutfitFilter? filter) => Filled(filter).Count();
    public IColoredPartOutfitCollection? GetColoredPartOutfitCollection(int index, IOutfitFilter? filter) => Filled(filter).ElementAtOrDefault(index);

    /// <summary>
    /// A style is one entry, however many colours it has, and takes no place when the filter
    /// empties it: with counts of 2, 0 and 3, index 1 gives the third.
    /// </summary>
    IEnumerable<IColoredPartOutfitCollection> Filled(IOutfitFilter? filter) =>
        ColoredPartOutfitCollections.OfType<IColoredPartOutfitCollection>().Where(member => member.Exists() && member.GetOutfitCount(filter) > 0);
}

/// <summary>Several sets end to end.</summary>
public sealed partial class CompoundColoredPartOutfitCollectionSetInfo : DataAsset, IColoredPartOutfitCollectionSet
{
    [SceneData] public List<IColoredPartOutfitCollectionSet?> ColoredPartOutfitCollectionSets { get; internal set; } = [];

    public int GetColoredPartOutfitCollectionCount(IOutfitFilter? filter) => Members.Sum(member => member.GetColoredPartOutfitCollectionCount(filter));

    public IColoredPartOutfitCollection? GetColoredPartOutfitCollection(int index, IOutfitFilter? filter) =>
        EndToEnd.Find(Members, member => member.GetColoredPartOutfitCollectionCount(filter), ref index)?.GetColoredPartOutfitCollection(index, filter);

    IEnumerable<IColoredPartOutfitCollectionSet> Members => ColoredPartOutfitCollectionSets.OfType<IColoredPartOutfitCollectionSet>().Where(static member => member.Exists());
}

static class EndToEnd
{
    /// <summary>The member that an index into all of them falls into; the index becomes that in the member.</summary>
    public static T? Find<T>(IEnumerable<T> members, Func<T, int> countOf, ref int index) where T : class
    {
        // A negative index would count as lying within the first member.
        if (index < 0)
            return null;
        foreach (T member in members)
        {
            int count = countOf(member);
            if (index < count)
                return member;
            // With counts of 3, 0 and 2, index 4 becomes 1, passes the empty member unchanged and
            // falls into the third. Index 5 is down to 0 after the last and gives null.
            index -= count;
        }
        return null;
    }
}
