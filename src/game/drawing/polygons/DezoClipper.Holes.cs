using Clipper2Lib;

namespace DezoPolygon;

// A polygon with holes as one outline, which is all that a simple triangulator understands: a narrow bridge leads from
// the border to each hole and back.
partial class DezoClipper
{
    internal sealed class Hole
    {
        public readonly Path64 Polygon;
        public readonly long MaxX = long.MinValue;
        public readonly int MaxXIndex;

        public Hole(Path64 polygon)
        {
            Polygon = polygon;
            for (int i = 0; i < polygon.Count; i++)
            {
                if (polygon[i].X <= MaxX)
                    continue;
                MaxX = polygon[i].X;
                MaxXIndex = i;
            }
        }
    }

    public static Paths64 MergeHoles(Paths64 polygons) => MergeHoles(ToPolyTree(polygons));

    /// <summary>
    /// Returns one outline for each area, with its holes joined to it by narrow bridges; islands inside holes are areas of their own.
    /// </summary>
    public static Paths64 MergeHoles(PolyTree64 tree)
    {
        Paths64 result = [];
        for (int i = 0; i < tree.Count; i++)
            MergeHoles(tree[i], result);
        return result;
    }

    public static void MergeHoles(Path64 outerPolygon, Paths64 holePolygons, Paths64 result)
    {
        if (holePolygons.Count == 0)
        {
            result.Add(outerPolygon);
            return;
        }
        Path64 merged = [.. outerPolygon];
        // From the right: whatever a hole's ray meets has been merged already.
        foreach (Hole hole in holePolygons.Select(static polygon => new Hole(polygon)).OrderByDescending(static hole => hole.MaxX))
            Bridge(merged, hole);
        result.Add(merged);
    }

    static void MergeHoles(PolyPath64 area, Paths64 result)
    {
        Paths64 holes = new(area.Count);
        for (int i = 0; i < area.Count; i++)
            holes.Add(area[i].Polygon!);
        MergeHoles(area.Polygon!, holes, result);
        for (int i = 0; i < area.Count; i++)
        {
            for (int island = 0; island < area[i].Count; island++)
                MergeHoles(area[i][island], result);
        }
    }

    static void Bridge(Path64 merged, Hole hole)
    {
        Point64 from = hole.Polygon[hole.MaxXIndex], to = default;
        int after = -1;
        for (int i = 0; i < merged.Count; i++)
        {
            if (IntersectRay(from, new Point64(1, 0), merged[i], merged[(i + 1) % merged.Count], out Point64 hit) && (after < 0 || hit.X < to.X))
                (to, after) = (hit, i);
        }
        if (after < 0)
            return;

        Path64 bridge = new(hole.Polygon.Count + 3);
        int vertex = merged.IndexOf(to);
        if (vertex >= 0)
            after = vertex;
        else
            bridge.Add(to);
        for (int i = 0; i < hole.Polygon.Count; i++)
            bridge.Add(hole.Polygon[(hole.MaxXIndex + i) % hole.Polygon.Count]);
        // The way back runs one unit beside the way there, so that the two edges never coincide.
        bridge.Add(new Point64(from.X - 1, from.Y + 1));
        bridge.Add(new Point64(to.X + 1, to.Y + 1));
        merged.InsertRange((after + 1) % merged.Count, bridge);
    }
}
