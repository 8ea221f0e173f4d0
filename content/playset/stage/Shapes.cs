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

    /// <summary>The same shapes in other colours.</summary>
    public static Mesh Paint(Mesh mesh, Func<Color, Color> paint)
    {
        Mesh painted = new(mesh.Name);
        painted.SetVertices(mesh.Vertices);
        painted.SetIndices(mesh.Indices);
        painted.SetEdges(mesh.Edges);
        painted.SetColors([.. mesh.Colors.ToArray().Select(color => (Color32)paint(color))]);
        return painted;
    }

    /// <summary>Gives an object the outlines of its drawing. They decide whether a finger means it, and what it hides.</summary>
    public static void AddHulls(SceneObject placed, Mesh drawn)
    {
        foreach (Vector2[] hull in Hulls(drawn))
            Author.Add<PolygonCollider2D>(placed).Paths = [hull];
    }

    /// <summary>The outlines of all shapes in a drawing: each is the line that a thread would take around the shape.</summary>
    static IEnumerable<Vector2[]> Hulls(Mesh drawn)
    {
        List<Vector2[]> hulls = [];
        foreach (Vector2[] shape in Pieces(drawn).Select(Hull).OrderByDescending(static hull => hull.Max(static point => point.X) - hull.Min(static point => point.X)))
        {
            // Patches lie on others.
            if (shape.Length > 2 && !hulls.Exists(other => shape.All(point => Contains(other, point))))
                hulls.Add(shape);
        }
        return hulls;
    }

    /// <summary>The corners of a drawing, in groups whose triangles hang together.</summary>
    static IEnumerable<IEnumerable<Vector2>> Pieces(Mesh drawn)
    {
        int[] group = [.. Enumerable.Range(0, drawn.Vertices.Length)];
        int Find(int corner) => group[corner] == corner ? corner : group[corner] = Find(group[corner]);
        for (int i = 0; i < drawn.Indices.Length; i++)
            group[Find(drawn.Indices[i])] = Find(drawn.Indices[i - i % 3]);
        Vector3[] corners = drawn.Vertices.ToArray();
        return Enumerable.Range(0, corners.Length).GroupBy(Find, corner => corners[corner].AsVector2()).ToArray();
    }

    static Vector2[] Hull(IEnumerable<Vector2> corners)
    {
        Vector2[] points = [.. corners.Distinct().OrderBy(static point => point.X).ThenBy(static point => point.Y)];
        List<Vector2> line = [];
        // Below, from left to right, and then above, all the way back.
        foreach (IEnumerable<Vector2> way in (IEnumerable<Vector2>[])[points, Enumerable.Reverse(points)])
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
    }

    static bool Contains(Vector2[] hull, Vector2 point) => !hull.Index().Any(corner => Turn(corner.Item, hull[(corner.Index + 1) % hull.Length], point) < -0.001f);

    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - b.Y) - (b.Y - a.Y) * (c.X - b.X);
}
