namespace DezoPlayset.Pieces;

/// <summary>Gets pieces of the kinds in a list.</summary>
public sealed partial class ListPieceSpawner : Component
{
    [SceneData] public partial PieceSKUList? SKUList { get; set; }

    public IPiece? SpawnNextPiece() => SKUList is { } list ? FindValidPiece(list, list.GetNext()) : WarnSKUListMissing();
    public IPiece? SpawnRandomPiece() => SKUList is { } list ? FindValidPiece(list, list.GetRandom()) : WarnSKUListMissing();

    /// <summary>A piece of that kind or, when there is no more of it, of the next in the list that there is.</summary>
    public static IPiece? FindValidPiece(PieceSKUList list, string? sku)
    {
        IPiece? piece = PieceManager.Instance?.GetPiece(sku);
        for (int attempt = 1; piece is null && attempt < list.Count; attempt++)
            piece = PieceManager.Instance?.GetPiece(list.GetNext());
        return piece;
    }

    IPiece? WarnSKUListMissing()
    {
        Log.Warning($"No PieceSKUList provided for PieceSpawner {Name}", this);
        return null;
    }
}

/// <summary>Gets pieces from one list and, every now and then, a special one from another.</summary>
public sealed partial class PieceSpawnerLists : Component
{
    public enum Modes { Cycle = 0, Random = 1 }

    [SceneData] public Modes Mode { get; set; }
    [SceneData] public partial ListPieceSpawner? RegularSpawner { get; set; }
    [SceneData] public partial ListPieceSpawner? SpecialSpawner { get; set; }

    /// <summary>How many regular pieces come between two special ones.</summary>
    [SceneData] public int SpecialRarity { get; set; }

    /// <summary>How many regular pieces still come before a special one. One that is due but has run out stays due.</summary>
    public int SpawnsUntilSpecial { get; set; }

    public IPiece? Spawn()
    {
        if (SpawnsUntilSpecial < 1 && SpawnFrom(SpecialSpawner) is { } special)
        {
            SpawnsUntilSpecial = SpecialRarity;
            return special;
        }
        IPiece? regular = SpawnFrom(RegularSpawner);
        if (regular is not null)
            SpawnsUntilSpecial--;
        return regular;
    }

    protected override void Wake() => SpawnsUntilSpecial = SpecialRarity;

    IPiece? SpawnFrom(ListPieceSpawner? spawner) => Mode == Modes.Random ? spawner?.SpawnRandomPiece() : spawner?.SpawnNextPiece();
}
