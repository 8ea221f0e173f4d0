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

    /// <summary>
    /// Whether any of the piece, without others that it carries, is drawn on a level line in the scene. Much of its box is empty: whoever is
    /// behind a pony looks out over its back.
    /// </summary>
    /// <param name="half">Half the length of the line.</param>
    public bool IsDrawnAcross(Vector2 middle, float half) =>
        IsAcross(Bounds, middle, half)
        && this.FindOwn<MeshRenderer, (Vector2 Middle, float Half)>((middle, half), static (part, line) => IsDrawnAcross(part, line.Middle, line.Half)) is not null;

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

    static bool IsAcross(in Bounds box, Vector2 middle, float half) =>
        Math.Abs(box.Center.Y - middle.Y) <= box.Extents.Y && Math.Abs(box.Center.X - middle.X) <= box.Extents.X + half;

    static bool IsDrawnAcross(MeshRenderer part, Vector2 middle, float half)
    {
        if (!part.IsOn || !IsAcross(part.Bounds, middle, half) || part.Find<MeshFilter>()?.SharedMesh is not { } mesh)
            return false;
        ReadOnlySpan<Vector3> corners = mesh.Vertices;
        (float left, float right) = (float.PositiveInfinity, float.NegativeInfinity);
        for (int i = 0; i < mesh.Indices.Length; i++)
        {
            if (i % 3 == 0)
                (left, right) = (float.PositiveInfinity, float.NegativeInfinity);
            // One side of a triangle.
            Vector3 from = part.Transform.ToScenePoint(corners[mesh.Indices[i]]), to = part.Transform.ToScenePoint(corners[mesh.Indices[i % 3 == 2 ? i - 2 : i + 1]]);
            if (from.Y < middle.Y == to.Y < middle.Y)
                continue;
            float x = from.X + (to.X - from.X) * (middle.Y - from.Y) / (to.Y - from.Y);
            (left, right) = (Math.Min(left, x), Math.Max(right, x));
            if (left <= middle.X + half && right >= middle.X - half)
                return true;
        }
        return false;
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
