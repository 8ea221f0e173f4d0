using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Trashing;
using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>
/// Knows which pieces have been thrown off the screen, so that they can be brought back sooner. Despite its name it keeps them
/// all: it only remembers those that could have gone to the trash.
/// </summary>
public sealed partial class TossedPieceDiscarder : SocketWatcher
{
    readonly HashSet<IPiece> m_CheckedPieces = [];
    (int Frame, Rect Rect) m_Screen = (-1, default);

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>How far beyond the sides a piece still counts as on the screen.</summary>
    [SceneData] public float ScreenRectPadding { get; set; }

    public IReadOnlySet<IPiece> CheckedPieces => m_CheckedPieces;

    /// <summary>What the camera sees in this frame, in the scene. Every falling piece asks for it, so it is measured once.</summary>
    public Rect ScreenRect
    {
        get
        {
            if (m_Screen.Frame != Clock.Frame)
                m_Screen = (Clock.Frame, MeasureScreen());
            return m_Screen.Rect;
        }
    }

    public bool IsOffscreenSide(IPiece piece)
    {
        Rect screen = ScreenRect;
        return MoveableUtil.GetMoveable(piece)?.Position.X is { } x && (x < screen.X || x > screen.Max.X);
    }

    /// <summary>Whether a piece is above the screen. It is measured at its feet, so nothing of it can be seen any more.</summary>
    public bool IsOffscreenTop(IPiece piece) =>
        (AlignableUtil.GetAnchor<FootAnchor>(piece)?.Position ?? MoveableUtil.GetMoveable(piece)?.Position)?.Y > ScreenRect.Max.Y;

    public bool ShouldDiscardPiece(IPiece piece)
    {
        if (TrashableUtil.IsTrashable(piece) && IsOffscreenSide(piece))
            m_CheckedPieces.Add(piece);
        return false;
    }

    public bool ApplyDiscarder(IPiece piece) => ShouldDiscardPiece(piece);

    /// <summary>Does nothing: no piece is ever lost.</summary>
    public void DiscardPiece(IPiece piece) { }

    protected override void Unwatch(Socket socket, ISocketable piece)
    {
        if (piece is IPiece left)
            m_CheckedPieces.Remove(left);
    }

    Rect MeasureScreen()
    {
        if (Camera?.BoundsAtZ(0) is not { } seen)
            return default;
        Vector2 padding = new(ScreenRectPadding, 0);
        return Rect.FromMinMax(seen.Min.AsVector2() - padding, seen.Max.AsVector2() + padding);
    }
}
