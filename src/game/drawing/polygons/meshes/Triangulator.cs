using Clipper2Lib;

namespace DezoPolygon.Meshes;

/// <summary>Turns polygons into flat meshes by cutting off one ear after another. Exact, so the same polygon gives the same triangles everywhere.</summary>
public static class Triangulator
{
    /// <summary>
    /// Three indices for each triangle, clockwise with y up. An outline that crosses itself can run out of ears;
    /// the triangles found until then come counter-clockwise.
    /// </summary>
    public static int[] Triangulate(Path64 polygon)
    {
        if (polygon.Count < 3)
            return [];
        List<int> rest = CounterClockwise(polygon);
        List<int> triangles = new((polygon.Count - 2) * 3);
        int v = rest.Count - 1;
        for (int tries = 2 * rest.Count; rest.Count > 2; tries--)
        {
            if (tries == 0)
                return [.. triangles];
            int u = v >= rest.Count ? 0 : v;
            v = u + 1 >= rest.Count ? 0 : u + 1;
            int w = v + 1 >= rest.Count ? 0 : v + 1;
            if (!IsEar(polygon, rest, u, v, w))
                continue;
            triangles.AddRange([rest[u], rest[v], rest[w]]);
            rest.RemoveAt(v);
            tries = 2 * rest.Count + 1;
        }
        triangles.Reverse();
        return [.. triangles];
    }

    public static Mesh CreateMesh(Path64 polygon)
    {
        Mesh mesh = new("polygon mesh");
        UpdateMesh(mesh, polygon);
        return mesh;
    }

    /// <summary>
    /// Makes one mesh of all polygons; null without any. Several are read as areas with holes, unless their holes have been merged before.
    /// </summary>
    public static Mesh? CreateMesh(Paths64? polygons, bool mergeHoles = true)
    {
        if (polygons is not { Count: > 0 })
            return null;
        if (polygons.Count == 1)
            return CreateMesh(polygons[0]);
        if (mergeHoles)
            polygons = DezoClipper.MergeHoles(polygons);
        return CombineMeshes(polygons.Select(CreateMesh));
    }

    public static Mesh? CreateMesh(PolyTree64 polyTree) => CreateMesh(DezoClipper.MergeHoles(polyTree), mergeHoles: false);

    /// <summary>Replaces the shape of the mesh, and nothing else of it.</summary>
    public static void UpdateMesh(Mesh mesh, Path64 mergedPolygon)
    {
        mesh.SetVertices(DezoClipper.ToVector3(mergedPolygon));
        mesh.SetIndices(Triangulate(mergedPolygon));
    }

    /// <summary>Joins all meshes that exist into one, in their order; null when there is none.</summary>
    public static Mesh? CombineMeshes(IEnumerable<Mesh?> meshes)
    {
        Mesh[] parts = [.. meshes.Where(static mesh => mesh.Exists())!];
        if (parts.Length == 0)
            return null;
        List<Vector3> vertices = [];
        List<int> triangles = [];
        foreach (Mesh part in parts)
        {
            int first = vertices.Count;
            vertices.AddRange(part.Vertices);
            foreach (int index in part.Indices)
                triangles.Add(first + index);
        }
        Mesh combined = new("combined mesh");
        combined.SetVertices([.. vertices]);
        combined.SetIndices([.. triangles]);
        combined.SetColors(Join(parts, static part => part.Colors, Color32.White));
        combined.SetNormals(Join(parts, static part => part.Normals, default));
        combined.SetUvs(Join(parts, static part => part.Uvs, default));
        combined.SetEdges(Join(parts, static part => part.Edges, default));
        return combined;
    }

    /// <summary>Joins one list of all parts, such as their colours. Where only some parts have it, it is filled up for the others.</summary>
    static T[] Join<T>(Mesh[] parts, Func<Mesh, ReadOnlySpan<T>> list, T missing)
    {
        if (Array.TrueForAll(parts, part => list(part).IsEmpty))
            return [];
        List<T> joined = [];
        foreach (Mesh part in parts)
        {
            ReadOnlySpan<T> items = list(part);
            if (items.Length == part.Vertices.Length)
                joined.AddRange(items);
            else
                joined.AddRange(Enumerable.Repeat(missing, part.Vertices.Length));
        }
        return [.. joined];
    }

    static List<int> CounterClockwise(Path64 polygon)
    {
        Int128 doubled = 0;
        Point64 p = polygon[^1];
        foreach (Point64 q in polygon)
        {
            doubled += DezoClipper.Cross(p, q);
            p = q;
        }
        IEnumerable<int> indices = Enumerable.Range(0, polygon.Count);
        return [.. doubled / 2 >= 1 ? indices : indices.Reverse()];
    }

    static bool IsEar(Path64 polygon, List<int> rest, int u, int v, int w)
    {
        Point64 a = polygon[rest[u]], b = polygon[rest[v]], c = polygon[rest[w]];
        if (Turn(a, b, c) < 1)
            return false;
        long left = Math.Min(Math.Min(a.X, b.X), c.X), right = Math.Max(Math.Max(a.X, b.X), c.X);
        long bottom = Math.Min(Math.Min(a.Y, b.Y), c.Y), top = Math.Max(Math.Max(a.Y, b.Y), c.Y);
        for (int i = 0; i < rest.Count; i++)
        {
            Point64 p = polygon[rest[i]];
            if (p.X < left || p.X > right || p.Y < bottom || p.Y > top || i == u || i == v || i == w)
                continue;
            if (Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0 && Turn(a, b, p) >= 0)
                return false;
        }
        return true;
    }

    /// <summary>How the way from a over b to c turns: above 0 for left, below 0 for right.</summary>
    static Int128 Turn(Point64 a, Point64 b, Point64 c) => DezoClipper.Cross(DezoClipper.Subtract(b, a), DezoClipper.Subtract(c, a));
}
