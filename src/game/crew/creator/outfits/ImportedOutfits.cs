using DezoCrew.Identifiers;

namespace DezoCrew.Creator.Outfits;

/// <summary>Collections that one content lends to another. What isn't registered counts as empty.</summary>
public static class ImportedOutfitCollectionMap
{
    static readonly PerSession<Dictionary<string, IOutfitCollection>> s_Collections = new(static () => []);
    static readonly PerSession<Dictionary<string, IColoredPartOutfitCollectionSet>> s_Sets = new(static () => []);

    public static void AddOutfitCollection(string? identifier, IOutfitCollection? collection) => Add(s_Collections.Value, identifier, collection);
    /// <summary>
    /// Takes out whatever stands under the identifier, no matter who added it, and returns false if
    /// there was nothing. The check comes first because a dictionary throws on a null key.
    /// </summary>
    public static bool RemoveOutfitCollection(string? identifier) => identifier is not null && s_Collections.Value.Remove(identifier);
    public static bool TryGetOutfitCollection(string? identifier, out IOutfitCollection? collection) => TryGet(s_Collections.Value, identifier, out collection);

    public static void AddColoredPartOutfitCollectionSet(string? identifier, IColoredPartOutfitCollectionSet? set) => Add(s_Sets.Value, identifier, set);
    public static bool RemoveColoredPartOutfitCollectionSet(string? identifier) => identifier is not null && s_Sets.Value.Remove(identifier);
    public static bool TryGetColoredPartOutfitCollectionSet(string? identifier, out IColoredPartOutfitCollectionSet? set) => TryGet(s_Sets.Value, identifier, out set);

    static void Add<T>(Dictionary<string, T> map, string? identifier, T? target) where T : class
    {
        // A later target replaces an earlier one under the same identifier. A missing identifier
        // or a target that is gone changes nothing, so an earlier entry stays.
        if (identifier is not null && target.Exists())
            map[identifier] = target;
    }

    /// <summary>Finds what is lent under an identifier. What went with its content is no longer lent.</summary>
    static bool TryGet<T>(Dictionary<string, T> map, string? identifier, out T? target) where T : class
    {
        // OrNull hides a target that is gone, but its entry stays in the map until it is removed
        // or replaced.
        target = identifier is null ? null : map.GetValueOrDefault(identifier).OrNull();
        return target is not null;
    }
}

public sealed partial class ImportedOutfitCollectionInfo : DataAsset, IImportedOutfitCollection
{
    [SceneData, AssetGuid] public string? Identifier { get; internal set; }

    /// <summary>
    /// Looked up anew on each call and not kept, so a collection that is registered, replaced or
    /// removed later takes effect at once. Counts and indexes from before such a change no longer
    /// hold.
    /// </summary>
    public IOutfitCollection? Collection => ImportedOutfitCollectionMap.TryGetOutfitCollection(Identifier, out IOutfitCollection? collection) ? collection : null;

    public int GetOutfitCount(IOutfitFilter? filter) => Collection?.GetOutfitCount(filter) ?? 0;
    public IOutfit? GetOutfit(int index, IOutfitFilter? filter) => Collection?.GetOutfit(index, filter);
}

public sealed partial class ImportedColoredPartOutfitCollectionSetInfo : DataAsset, IImportedColoredPartOutfitCollectionSet
{
    [SceneData, AssetGuid] public string? Identifier { get; internal set; }

    /// <summary>
    /// Like the outfit collection, looked up on each call, but in the map of sets.
    /// </summary>
    public IColoredPartOutfitCollectionSet? CollectionSet =>
        ImportedOutfitCollectionMap.TryGetColoredPartOutfitCollectionSet(Identifier, out IColoredPartOutfitCollectionSet? set) ? set : null;

    public int GetColoredPartOutfitCollectionCount(IOutfitFilter? filter) => CollectionSet?.GetColoredPartOutfitCollectionCount(filter) ?? 0;
    public IColoredPartOutfitCollection? GetColoredPartOutfitCollection(int index, IOutfitFilter? filter) => CollectionSet?.GetColoredPartOutfitCollection(index, filter);
}

[SceneData]
public partial record struct OutfitCollectionRemap(IImportedOutfitCollection? ImportedOutfitCollection, IOutfitCollection? OutfitCollection);

[SceneData]
public partial record struct ColoredPartOutfitCollectionSetRemap(
    IImportedColoredPartOutfitCollectionSet? ImportedColoredPartOutfitCollectionSet, IColoredPartOutfitCollectionSet? ColoredPartOutfitCollectionSet);

/// <summary>Says which collections stand behind the imported ones, once whoever hosts the creator calls it.</summary>
public sealed partial class ImportedOutfitCollectionSetup : Component
{
    [SceneData] public OutfitCollectionRemap[] RemappedOutfitCollections { get; internal set; } = [];
    [SceneData] public ColoredPartOutfitCollectionSetRemap[] RemappedColoredPartOutfitCollectionSets { get; internal set; } = [];

    /// <summary>
    /// The order of the two calls doesn't matter, as they fill different maps. Calling this again
    /// only writes the same entries once more.
    /// </summary>
    public void AddAll()
    {
        AddAllOutfitCollections();
        AddAllColoredPartOutfitCollectionSets();
    }

    /// <summary>
    /// Goes by the arrays as they are now: an entry taken out of them since AddAll would stay
    /// registered.
    /// </summary>
    public void RemoveAll()
    {
        RemoveAllOutfitCollections();
        RemoveAllColoredPartOutfitCollectionSets();
    }

    public void AddAllOutfitCollections()
    {
        // Entries are added in order, so of two for the same imported collection the later one
        // counts. One without an imported collection has no identifier, and Add passes over it.
        foreach (OutfitCollectionRemap remap in RemappedOutfitCollections)
            ImportedOutfitCollectionMap.AddOutfitCollection(remap.ImportedOutfitCollection.OrNull()?.Identifier, remap.OutfitCollection);
    }

    public void AddAllColoredPartOutfitCollectionSets()
    {
        foreach (ColoredPartOutfitCollectionSetRemap remap in RemappedColoredPartOutfitCollectionSets)
            ImportedOutfitCollectionMap.AddColoredPartOutfitCollectionSet(remap.ImportedColoredPartOutfitCollectionSet.OrNull()?.Identifier, remap.ColoredPartOutfitCollectionSet);
    }

    public void RemoveAllOutfitCollections()
    {
        // Needs only the identifier, so an entry is removed even when the collection behind it has
        // already gone.
        foreach (OutfitCollectionRemap remap in RemappedOutfitCollections)
            ImportedOutfitCollectionMap.RemoveOutfitCollection(remap.ImportedOutfitCollection.OrNull()?.Identifier);
    }

    public void RemoveAllColoredPartOutfitCollectionSets()
    {
        foreach (ColoredPartOutfitCollectionSetRemap remap in RemappedColoredPartOutfitCollectionSets)
            ImportedOutfitCollectionMap.RemoveColoredPartOutfitCollectionSet(remap.ImportedColoredPartOutfitCollectionSet.OrNull()?.Identifier);
    }
}
