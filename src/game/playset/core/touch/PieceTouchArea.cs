using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>
/// Where a finger finds a piece. Few pieces fill the corners of their box: there, a finger that comes down on another piece means
/// that one. The box of a hat also reaches over the face of whoever wears it: there, below the hat, a finger means the wearer.
/// </summary>
public sealed class PieceTouchArea : TouchArea
{
    static readonly PerSession<List<PieceTouchArea>> s_On = new(static () => []);

    /// <summary>The touch areas of all pieces that are on stage.</summary>
    public static IReadOnlyList<PieceTouchArea> All => s_On.Value;

    public override bool HitTest(Vector3 screenPoint)
    {
        if (!base.HitTest(screenPoint))
            return false;
        if (TouchAnywhere)
            return true;
        if (IsBelowBrim(screenPoint))
            return false;
        if (IsOnMiddle(screenPoint))
            return true;
        foreach (PieceTouchArea other in s_On.Value)
        {
            if (other != this && other.IsOnMiddle(screenPoint) && !other.IsBelowBrim(screenPoint))
                return false;
        }
        return true;
    }

    protected override void Enabled()
    {
        s_On.Value.Add(this);
        base.Enabled();
    }

    protected override void Disabled()
    {
        s_On.Value.Remove(this);
        base.Disabled();
    }

    /// <summary>Whether a point of the screen lies within the ellipse that fills the box of the piece.</summary>
    bool IsOnMiddle(Vector3 screenPoint)
    {
        if (Camera is not { } camera)
            return false;
        Bounds bounds = Bounds;
        Vector3 point = camera.ScreenToScene(screenPoint with { Z = bounds.Center.Z - camera.Transform.Position.Z });
        return ((point - bounds.Center).AsVector2() / bounds.Extents.AsVector2()).LengthSquared() <= 1;
    }

    /// <summary>Whether a point of the screen lies on somebody who wears the piece, and below all that is drawn of that there.</summary>
    bool IsBelowBrim(Vector3 screenPoint)
    {
        if (FindWearer() is not { } wearer || !wearer.IsInBox(screenPoint) || Camera is not { } camera)
            return false;
        Bounds bounds = Bounds;
        Vector2 point = camera.ScreenToScene(screenPoint with { Z = bounds.Center.Z - camera.Transform.Position.Z }).AsVector2();
        foreach (MeshFilter part in this.FindAllOwn<MeshFilter>())
        {
            // Its shadow lies on the ground.
            if (part.SharedMesh is { } mesh && FindLowest(mesh, part.Transform, point.X, bounds.Min.Y) <= point.Y)
                return false;
        }
        return true;
    }

    bool IsInBox(Vector3 screenPoint) => base.HitTest(screenPoint);

    /// <summary>Finds who has the piece on the head, be it on top of other hats.</summary>
    PieceTouchArea? FindWearer()
    {
        Socketable? below = Find<Socketable>()?.Socket?.Socketable;
        while (below is not null && AlignableUtil.GetAnchor<FaceAnchor>(below.Find<IPiece>()) is null)
            below = below.Socket?.Socketable;
        return below?.Find<PieceTouchArea>();
    }

    /// <summary>Finds how far down a mesh reaches at that x, but not below the least height; infinity where there is nothing of it.</summary>
    static float FindLowest(Mesh mesh, Transform place, float x, float least)
    {
        float lowest = float.PositiveInfinity;
        ReadOnlySpan<Vector3> corners = mesh.Vertices;
        for (int i = 0; i < mesh.Indices.Length; i++)
        {
            // One side of a triangle.
            Vector3 from = place.ToScenePoint(corners[mesh.Indices[i]]), to = place.ToScenePoint(corners[mesh.Indices[i % 3 == 2 ? i - 2 : i + 1]]);
            if (from.X < x == to.X < x)
                continue;
            float y = from.Y + (to.Y - from.Y) * (x - from.X) / (to.X - from.X);
            if (y >= least)
                lowest = Math.Min(lowest, y);
        }
        return lowest;
    }
}
