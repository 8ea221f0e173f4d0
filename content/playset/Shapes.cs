using Packer.Art;

namespace Content.Playset;

static class Shapes
{
    /// <summary>The box around parts of a drawing, seen from the part to which they belong.</summary>
    public static Bounds Around(IEnumerable<ArtPart> parts)
    {
        Bounds? all = null;
        foreach (ArtPart part in parts)
        {
            if (part.ToSingleMesh()?.Bounds.Transformed(part.Matrix) is { } bounds)
                all = all?.Including(bounds) ?? bounds;
        }
        return all ?? default;
    }

    /// <summary>The line that a thread would take around the drawing.</summary>
    public static Vector2[] Hull(Mesh drawn)
    {
        Vector2[] points = [.. drawn.Vertices.ToArray().Select(static vertex => vertex.AsVector2()).Distinct().OrderBy(static point => point.X).ThenBy(static point => point.Y)];
        List<Vector2> line = [];
        // Below, from left to right, and then above, all the way back.
        foreach (IEnumerable<Vector2> way in (IEnumerable<Vector2>[])[points, points.Reverse()])
        {
            int begin = line.Count;
            foreach (Vector2 point in way)
            {
                while (line.Count >= begin + 2 && Turn(line[^2], line[^1], point) <= 0)
                    line.RemoveAt(line.Count - 1);
                line.Add(point);
            }
            line.RemoveAt(line.Count - 1);
        }
        return [.. line];

        static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - b.Y) - (b.Y - a.Y) * (c.X - b.X);
    }
}
