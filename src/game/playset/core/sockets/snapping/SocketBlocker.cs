using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Hides the sockets behind its colliders: nothing snaps onto what a child can't see.</summary>
public sealed partial class SocketBlocker : Component
{
    Collider2D[]? m_Colliders;
    Socket[]? m_Places;

    /// <summary>Whether those who stand behind it can eat all the same.</summary>
    [SceneData] public bool AllowsEating { get; set; }

    /// <summary>Whether it will be elsewhere soon, so that whatever is behind it already stays there.</summary>
    [SceneData] public bool IsPassing { get; set; }

    /// <summary>Whether those who are in its places hide others as well, with all that they carry.</summary>
    [SceneData] public bool CountsRiders { get; set; }

    [FindAbove] public partial Layer? Layer { get; }
    [FindAbove] public partial SocketBlockerMap? Map { get; }

    /// <summary>The colliders on its object and below it, as they were at the first look, but none of a piece that is there.</summary>
    public IReadOnlyList<Collider2D> Colliders => m_Colliders ??= this.FindAllOwn<Collider2D>();

    public bool IsBlocking(Socket? socket) => socket.Exists() && IsBlocking(socket.Position, socket.Layer?.Rank ?? 0);

    /// <summary>Whether the blocker hides what lies at a point of the scene on a layer of that rank.</summary>
    public bool IsBlocking(Vector2 point, int rank)
    {
        if (rank >= (Layer?.Rank ?? 0))
            return false;
        for (int i = 0; i < Colliders.Count; i++)
        {
            if (Colliders[i] is var collider && collider.Exists() && collider.Contains(point))
                return true;
        }
        if (!CountsRiders)
            return false;
        foreach (Socket place in m_Places ??= this.FindAllOwn<Socket>())
        {
            if (IsCovering(place, point))
                return true;
        }
        return false;
    }

    /// <summary>Whether anything in the place, or carried there, is drawn at that point. The corners of its box are empty, and show what is behind.</summary>
    static bool IsCovering(Socket? place, Vector2 point)
    {
        if (!place.Exists())
            return false;
        foreach (ISocketable piece in place.Contents)
        {
            if (MoveableUtil.GetMoveable(piece)?.Find<PieceTouchArea>()?.IsDrawnAcross(point, 0) == true || IsCovering(SocketUtil.GetSocket(piece), point))
                return true;
        }
        return false;
    }

    protected override void Enabled()
    {
        // Colliders answer when they are off, too, and so take no part in anything else.
        foreach (Collider2D collider in Colliders)
            collider.IsEnabled = false;
        Map?.Add(this);
    }

    protected override void Disabled() => Map?.Remove(this);
}

/// <summary>Knows the blockers below it.</summary>
public sealed class SocketBlockerMap : Component
{
    readonly HashSet<SocketBlocker> m_Blockers = [];

    /// <summary>Whether pieces can snap onto places behind blockers as well. Mouths stay hidden.</summary>
    public bool IsDisabled { get; set; }

    public IReadOnlySet<SocketBlocker> Blockers => m_Blockers;

    public void Add(SocketBlocker blocker) => m_Blockers.Add(blocker);
    public void Remove(SocketBlocker blocker) => m_Blockers.Remove(blocker);

    public bool IsBlocked(Socket? socket) => socket.Exists() && IsBlocked(socket.Position, socket.Layer?.Rank ?? 0);

    public bool IsBlocked(Vector2 point, int rank) => !IsDisabled && m_Blockers.Any(blocker => blocker.IsBlocking(point, rank));

    /// <summary>Whether what lies at a point of the scene on a layer of that rank is hidden for good, and not only until a blocker has passed.</summary>
    public bool IsHidden(Vector2 point, int rank)
    {
        if (IsDisabled)
            return false;
        foreach (SocketBlocker blocker in m_Blockers)
        {
            if (!blocker.IsPassing && blocker.IsBlocking(point, rank))
                return true;
        }
        return false;
    }

    public bool IsEaterBlocked(Vector2 point, int rank) => m_Blockers.Any(blocker => !blocker.AllowsEating && blocker.IsBlocking(point, rank));
}
