namespace DezoPlayset.Pieces;

/// <summary>
/// Where pieces come from and where they go. No piece is made from nothing or destroyed during play: the inventory hands it out,
/// and takes it back when it has been eaten, thrown away or turned into another.
/// </summary>
public sealed partial class PieceManager : Component
{
    static readonly SceneService<PieceManager> s_Instance = new();
    readonly HashSet<IPiece> m_ActivePieces = [];

    public event Action<IPiece>? OnStashed;

    public static PieceManager? Instance => s_Instance.Instance;

    /// <summary>The pieces that it has handed out and not got back.</summary>
    public IReadOnlySet<IPiece> ActivePieces => m_ActivePieces;

    [FindBelow] public partial PieceInventory? Inventory { get; }

    /// <summary>Hands out a piece, which isn't in the scene before a socket takes it; none when the supply of its kind has run out.</summary>
    public IPiece? GetPiece(string? sku)
    {
        IPiece? piece = Inventory?.GetPiece(sku);
        if (piece is not null)
            m_ActivePieces.Add(piece);
        return piece;
    }

    /// <summary>Takes a piece out of play. False for one whose kind the inventory doesn't know: it stays where it is.</summary>
    public bool StashPiece(IPiece piece)
    {
        if (PiecePool.IsReady(piece))
            return true;
        if (Inventory?.StashPiece(piece) != true)
            return false;
        m_ActivePieces.Remove(piece);
        OnStashed?.Invoke(piece);
        return true;
    }

    public int GetInventorySupply(string? sku) => Inventory?.GetSupply(sku) ?? 0;

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);
}
