using DezoPlayset.Pieces;

namespace Content.Playset;

/// <summary>Lists of kinds of pieces, and what becomes of them.</summary>
static class Kinds
{
    public static PieceSKUList AddList(SceneObject below, params ReadOnlySpan<string> kinds)
    {
        SceneObject list = Author.Object("kinds", below);
        foreach (string kind in kinds)
            Author.Add<SerializedPieceSKU>(list).SKU = kind;
        return Author.Add<PieceSKUList>(list);
    }

    /// <summary>Adds a spawner that gives out these kinds.</summary>
    public static ListPieceSpawner AddSpawner(SceneObject below, params ReadOnlySpan<string> kinds)
    {
        ListPieceSpawner spawner = Author.Add<ListPieceSpawner>(Author.Object("spawner", below));
        spawner.SKUList = AddList(spawner.SceneObject, kinds);
        return spawner;
    }

    /// <summary>Lets one kind become another.</summary>
    public static void Map(SceneObject map, string from, string to)
    {
        PieceSKUMapping mapping = Author.Add<PieceSKUMapping>(Author.Object($"{from} to {to}", map));
        (mapping.InputSKU, mapping.OutputSKU) = (from, to);
    }

    /// <summary>Lets one kind become any of several, one after the other.</summary>
    public static void MapToAny(SceneObject map, string from, params ReadOnlySpan<string> to)
    {
        PieceSKUMapping mapping = Author.Add<PieceSKUMapping>(Author.Object($"{from} to any", map));
        mapping.InputSKU = from;
        mapping.HasMultipleOutput = true;
        mapping.OutputList = AddList(mapping.SceneObject, to);
    }

    /// <summary>Lets each of these kinds become another one: the next that isn't in play.</summary>
    public static void MapAround(SceneObject map, params ReadOnlySpan<string> kinds)
    {
        for (int i = 0; i < kinds.Length; i++)
            MapToAny(map, kinds[i], [.. kinds[(i + 1)..], .. kinds[..i]]);
    }
}
