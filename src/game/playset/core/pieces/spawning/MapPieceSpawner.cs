namespace DezoPlayset.Pieces;

/// <summary>Gets the piece into which another one turns.</summary>
public sealed partial class MapPieceSpawner : Component
{
    public enum Modes { Cycle = 0, Random = 1 }

    /// <summary>How a piece is chosen when another one can turn into several.</summary>
    [SceneData] public Modes Mode { get; set; } = Modes.Random;

    [FindBelow] public partial PieceSKUMap? Map { get; }

    public ListPieceSpawner Spawner => OwnSpawner ?? SceneObject.Add<ListPieceSpawner>();

    [Find] partial ListPieceSpawner? OwnSpawner { get; }

    public bool IsMapped(IPiece? source) => Map?.GetMapping(source?.SKU) is not null;

    public IPiece? Spawn(IPiece? source)
    {
        if (Map?.GetMapping(source?.SKU) is not { } mapping)
            return null;
        if (!mapping.HasMultipleOutput)
            return PieceManager.Instance?.GetPiece(mapping.OutputSKU);
        Spawner.SKUList = mapping.OutputList;
        return Mode == Modes.Cycle ? Spawner.SpawnNextPiece() : Spawner.SpawnRandomPiece();
    }
}
