using DezoPlayset.Core;

namespace DezoPlayset.Pieces;

/// <summary>Keeps the pieces of a kind that are out of play. Its object is switched off, so nothing in them runs.</summary>
public sealed class PiecePool : Component
{
    const string ContainerName = "Pool Container";

    /// <summary>The piece of which copies are made.</summary>
    public SceneObject? Source { get; private set; }

    /// <summary>Holds the pieces that can be handed out.</summary>
    public Transform? PoolContainer { get; private set; }

    /// <summary>Whether the piece lies in a pool and waits to be handed out.</summary>
    public static bool IsReady(IPiece piece) =>
        MoveableUtil.GetTransform(piece)?.Parent is { } parent && parent.Parent?.Find<PiecePool>()?.PoolContainer == parent;

    /// <param name="single">Whether the piece itself is handed out; otherwise it stays, and copies of it are.</param>
    public void Initialize(IPiece piece, bool single)
    {
        CreatePoolContainer();
        Source = MoveableUtil.GetTransform(piece)!.SceneObject;
        Move(piece, single ? PoolContainer! : Transform);
    }

    /// <summary>Hands out a piece. It stays switched off until a socket takes it, but nobody else gets it any more.</summary>
    public IPiece? Depool()
    {
        if (PoolContainer?.Children.Count == 0)
            InflatePool();
        IPiece? piece = PoolContainer?.SceneObject.FindBelow<IPiece>(includeInactive: true);
        if (piece is not null)
            Move(piece, Transform);
        return piece;
    }

    public void Pool(IPiece piece) => Move(piece, PoolContainer!);

    public void InflatePool() => Source.OrNull()?.Copy(PoolContainer!.SceneObject);

    void CreatePoolContainer() => PoolContainer = new SceneObject(ContainerName, SceneObject).Transform;

    static void Move(IPiece piece, Transform to) => MoveableUtil.GetMoveable(piece)?.SetParent(to);
}
