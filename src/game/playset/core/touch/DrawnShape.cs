namespace DezoPlayset.Core;

/// <summary>Tells where something is drawn in the scene, and not only where its box is.</summary>
static class DrawnShape
{
    /// <summary>Whether a box reaches across any of a level line in the scene.</summary>
    /// <param name="half">Half the length of the line.</param>
    public static bool IsAcross(in Bounds box, Vector2 middle, float half) =>
        Math.Abs(box.Center.Y - middle.Y) <= box.Extents.Y && Math.Abs(box.Center.X - middle.X) <= box.Extents.X + half;

    /// <summary>Whether any of a part is drawn on such a line.</summary>
    public static bool IsAcross(MeshRenderer part, Vector2 middle, float half)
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
    public static float FindLowest(Mesh mesh, Transform place, float x, float least)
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
