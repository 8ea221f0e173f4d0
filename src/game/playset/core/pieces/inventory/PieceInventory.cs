using DezoPlayset.Core;

namespace DezoPlayset.Pieces;

/// <summary>All kinds of pieces that a playset has. Below it stand its entries, and below each entry one piece of every kind that it hands out.</summary>
public sealed partial class PieceInventory : Component
{
    Dictionary<string, PieceInventoryEntry>? m_Catalog;

    /// <summary>The object for single pieces: each that stands below it becomes an entry of its own.</summary>
    [SceneData] public partial Transform? Singles { get; set; }

    /// <summary>The entries by the kinds of pieces that they hand out, as they were at the first look.</summary>
    public IReadOnlyDictionary<string, PieceInventoryEntry> Catalog => m_Catalog ??= FindEntries();

    /// <summary>How many more of the kind it can hand out.</summary>
    public int GetSupply(string? sku) => FindEntry(sku)?.Supply ?? 0;

    public IPiece? GetPiece(string? sku) => FindEntry(sku)?.GetPiece(sku!);

    public bool StashPiece(IPiece piece)
    {
        if (FindEntry(piece.SKU) is { } entry)
            return entry.StashPiece(piece);
        Log.Warning($"No PieceInventoryEntry found for SKU {piece.SKU}", piece);
        return false;
    }

    protected override void Enabled() => m_Catalog ??= FindEntries();

    PieceInventoryEntry? FindEntry(string? sku) => sku is null ? null : Catalog.GetValueOrDefault(sku).OrNull();

    Dictionary<string, PieceInventoryEntry> FindEntries()
    {
        foreach (IPiece single in Singles?.SceneObject.FindAllBelow<IPiece>() ?? [])
            AddSingle(MoveableUtil.GetTransform(single)!);
        Dictionary<string, PieceInventoryEntry> catalog = [];
        foreach (PieceInventoryEntry entry in FindAllBelow<PieceInventoryEntry>())
        {
            foreach (string sku in entry.Pools.Keys)
            {
                if (!catalog.TryAdd(sku, entry))
                    Log.Warning($"Inventory already contains PieceSKU {sku}", entry);
            }
        }
        return catalog;
    }

    static void AddSingle(Transform piece)
    {
        SceneObject entry = new(piece.Name, piece.Parent!.SceneObject);
        entry.Add<PieceInventoryEntry>();
        piece.SetParent(entry.Transform, keepScenePosition: false);
    }
}
