using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Pieces;

/// <summary>Finds the face of a piece, or on a toy the part that tells what it is: a child looks for that first. Heads nod and swing, so the place is taken from the touch area of the piece.</summary>
public static class FaceUtil
{
    /// <summary>How high the face is above the middle of the touch area, as a part of the way to its top.</summary>
    const float Height = 0.35f;

    public static Vector2 GetFace(ISocketable piece) => MoveableUtil.GetTransform(piece)?.ToScenePoint(GetLocalFace(piece).AsVector3()).AsVector2() ?? default;

    /// <summary>The way to the face from one of the piece's anchors, seen from the piece.</summary>
    public static Vector2 GetFaceFrom(ISocketable piece, AlignableAnchor anchor) =>
        GetLocalFace(piece) - (MoveableUtil.GetTransform(piece)?.ToLocalPoint(anchor.Transform.Position).AsVector2() ?? default);

    static Vector2 GetLocalFace(ISocketable piece)
    {
        if (MoveableUtil.GetTransform(piece) is not { } body || body.Find<TouchArea>() is not { } area)
            return default;
        float x = AlignableUtil.GetAnchor<FaceAnchor>(piece) is { } head ? body.ToLocalPoint(head.Transform.Position).X : area.Center.X;
        return new(x, area.Center.Y + Height * area.Extents.Y);
    }
}
