using System.Runtime.InteropServices;
using Clipper2Lib;
using DezoPolygon;
using DezoPolygon.Meshes;

namespace Packer.Art;

/// <summary>Lays flat shapes over each other into one mesh, with smooth borders.</summary>
sealed class MeshPainter(float pixelsPerUnit)
{
    /// <summary>Half the width in which a border fades, in pixels. With four samples a pixel this comes closest to a perfect edge.</summary>
    const float HalfEdge = 0.55f;

    /// <summary>How much further than its edges a corner may step, so that thin tips don't grow spikes.</summary>
    const float MiterLimit = 2;

    /// <summary>The steps in a scene unit to which places are rounded, and those in a pixel to which borders are. Finer differences can't be seen, but would double what a bundle needs.</summary>
    const float PlaceSteps = 8192, EdgeSteps = 64;

    /// <summary>The thickness of a shape, in pixels, and the missing area, in square pixels, up to which nobody sees that a piece is missing.</summary>
    const double ThinnestSeen = 0.25, MostMissing = 0.05;

    readonly List<Vector3> m_Vertices = [];
    readonly List<Color32> m_Colors = [];
    readonly List<MeshEdge> m_Edges = [];
    readonly List<int> m_Indices = [];

    public void Fill(Paths64 contours, FillRule rule, Color32 color)
    {
        if (color.A == 0)
            return;
        // Points that stray by less than a hundredth of a pixel only make slivers.
        Paths64 shape = Clipper.SimplifyPaths(DezoClipper.Simplify(contours, rule), DezoClipper.FixedPointScale / 100.0);
        Dictionary<Point64, int> border = [];
        List<int> fading = [];
        foreach (Path64 contour in shape)
            AddBorder(contour, color, border, fading);
        foreach (Path64 area in DezoClipper.MergeHoles(shape))
        {
            int[] triangles = Triangulator.Triangulate(area);
            if (Thickness(area) > ThinnestSeen && Math.Abs(Clipper.Area(area)) - AreaOf(triangles, area) > MostMissing * DezoClipper.FixedPointScale * DezoClipper.FixedPointScale)
                throw new FormatException("a piece of this shape would be missing, because two of its holes touch at a corner; move them apart or let them overlap");
            foreach (int index in triangles)
                m_Indices.Add(border.TryGetValue(area[index], out int vertex) ? vertex : AddBridge(area[index], shape, color, border));
        }
        m_Indices.AddRange(fading);
    }

    public Mesh? ToMesh(string name)
    {
        if (m_Indices.Count == 0)
            return null;
        Mesh mesh = new(name);
        mesh.SetVertices(CollectionsMarshal.AsSpan(m_Vertices));
        mesh.SetColors(CollectionsMarshal.AsSpan(m_Colors));
        mesh.SetEdges(CollectionsMarshal.AsSpan(m_Edges));
        mesh.SetIndices(CollectionsMarshal.AsSpan(m_Indices));
        return mesh;
    }

    static double AreaOf(int[] triangles, Path64 points) =>
        triangles.Chunk(3).Sum(corners => Math.Abs(Clipper.Area([.. corners.Select(corner => points[corner])])));

    /// <summary>Adds an inner and an outer vertex for each point, and the triangles that fade between them.</summary>
    void AddBorder(Path64 contour, Color32 color, Dictionary<Point64, int> border, List<int> fading)
    {
        float half = Math.Min(HalfEdge, Thickness(contour) / 3);
        int first = m_Vertices.Count, count = contour.Count;
        Vector2 before = Outwards(contour[^1], contour[0]);
        for (int i = 0; i < count; i++)
        {
            Vector2 after = Outwards(contour[i], contour[(i + 1) % count]);
            // Long enough to move both edges by the same width, whatever the angle between them.
            Vector2 step = (before + after) * (2 / MathF.Max((before + after).LengthSquared(), 1e-6f));
            step *= half * MathF.Min(1, MiterLimit / step.Length());
            before = after;

            int inner = AddVertex(contour[i], color, new(-step, false)), outer = AddVertex(contour[i], color, new(step, true));
            int nextInner = first + (i + 1) % count * 2;
            border[contour[i]] = inner;
            fading.AddRange([inner, outer, nextInner, nextInner, outer, nextInner + 1]);
        }
    }

    /// <summary>Finds or adds the vertex at the end of a bridge to a hole. It lies on an edge, and has to move as that does.</summary>
    int AddBridge(Point64 point, Paths64 shape, Color32 color, Dictionary<Point64, int> border)
    {
        // The way back lies beside the way there. Both have to end at the same vertices, or a gap shows between them.
        for (int x = -1; x <= 1; x++)
        {
            for (int y = -1; y <= 1; y++)
            {
                if (border.TryGetValue(new(point.X + x, point.Y + y), out int beside))
                    return border[point] = beside;
            }
        }
        double nearest = double.MaxValue;
        Vector2 outwards = default;
        foreach (Path64 contour in shape)
        {
            for (int i = 0; i < contour.Count; i++)
            {
                Point64 from = contour[i], to = contour[(i + 1) % contour.Count];
                double distance = Clipper.DistanceSqr(point, InternalClipper.GetClosestPtOnSegment(point, from, to));
                if (distance < nearest)
                    (nearest, outwards) = (distance, Outwards(from, to));
            }
        }
        return border[point] = AddVertex(point, color, new(-HalfEdge * outwards, false));
    }

    int AddVertex(Point64 point, Color32 color, MeshEdge edge)
    {
        m_Vertices.Add(Rounded(DezoClipper.ToVector3(point) / pixelsPerUnit, PlaceSteps));
        m_Colors.Add(color);
        m_Edges.Add(edge with { Step = Rounded(new(edge.Step, 0), EdgeSteps).AsVector2() });
        return m_Vertices.Count - 1;
    }

    static Vector3 Rounded(Vector3 value, float steps) => Vector3.Round(value * steps) / steps;

    /// <summary>How thick a shape is, in pixels, as if it were a strip. Borders may not fade over more than there is of it.</summary>
    static float Thickness(Path64 contour)
    {
        double length = 0;
        for (int i = 0; i < contour.Count; i++)
            length += Math.Sqrt(Clipper.DistanceSqr(contour[i], contour[(i + 1) % contour.Count]));
        return (float)(2 * Math.Abs(Clipper.Area(contour)) / length / DezoClipper.FixedPointScale);
    }

    /// <summary>The direction out of the shape at an edge. Borders run counter-clockwise and holes clockwise, so it is always to the right.</summary>
    static Vector2 Outwards(Point64 from, Point64 to) => Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X));
}
