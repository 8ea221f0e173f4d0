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
        FaceAnchor? head = AlignableUtil.GetAnchor<FaceAnchor>(piece);
        if (head?.Elsewhere is { } face)
            return body.ToLocalPoint(face.Position).AsVector2();
        float x = head is null ? area.Center.X : body.ToLocalPoint(head.Transform.Position).X;
        return new(x, area.Center.Y + Height * area.Extents.Y);
    }
}
