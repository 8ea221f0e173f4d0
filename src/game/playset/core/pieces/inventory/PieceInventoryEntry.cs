using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Hands out pieces of one kind, or of several that share a supply.</summary>
public sealed partial class PieceInventoryEntry : Component
{
    Dictionary<string, PiecePool>? m_Pools;

    public event Action<int>? OnSupplyUpdate;

    /// <summary>How many more it can hand out, of all its kinds together. With 1 from the start it hands out the piece below it, otherwise copies.</summary>
    [SceneData]
    public int Supply
    {
        get;
        set
        {
            value = Math.Max(0, value);
            if (field == value)
                return;
            field = value;
            OnSupplyUpdate?.Invoke(value);
        }
    } = 1;

    /// <summary>The pools by their kind of piece, as they were at the first look.</summary>
    public IReadOnlyDictionary<string, PiecePool> Pools => m_Pools ??= CreatePools();

    public IPiece? GetPiece(string sku)
    {
        if (Supply < 1 || !Pools.TryGetValue(sku, out PiecePool? pool) || pool.Depool() is not { } piece)
            return null;
        Supply--;
        return piece;
    }

    public bool StashPiece(IPiece piece)
    {
        if (!Pools.TryGetValue(piece.SKU, out PiecePool? pool))
        {
            Log.Warning($"No PiecePool found for SKU {piece.SKU}", this);
            return false;
        }
        if (PiecePool.IsReady(piece))
            return true;
        DetachPiece(piece);
        DetacherUtil.DetachRiders(piece);
        pool.Pool(piece);
        Supply++;
        return true;
    }

    public static void DetachPiece(IPiece piece)
    {
        SocketableUtil.GetSocketable(piece)?.Socket?.Detach(piece);
        // It comes back as if it were new.
        FloorableUtil.GetFloorable(piece)?.ClearFloor();
        MoveableUtil.GetMoveable(piece)?.Velocity = Vector2.Zero;
    }

    Dictionary<string, PiecePool> CreatePools()
    {
        Dictionary<string, PiecePool> pools = [];
        foreach (IPiece piece in FindAllBelow<IPiece>())
        {
            if (string.IsNullOrEmpty(piece.SKU))
                Log.Warning($"No SKU found on {MoveableUtil.GetTransform(piece)?.Name}", piece);
            else if (pools.ContainsKey(piece.SKU))
                Log.Warning($"{Name} already contains Piece with SKU {piece.SKU}", this);
            else
                pools.Add(piece.SKU, CreatePool(piece));
        }
        return pools;
    }

    PiecePool CreatePool(IPiece piece)
    {
        PiecePool pool = new SceneObject($"{MoveableUtil.GetTransform(piece)?.Name}Pool", SceneObject) { IsActive = false }.Add<PiecePool>();
        pool.Initialize(piece, single: Supply == 1);
        return pool;
    }
}
