using System.Runtime.InteropServices;
using Clipper2Lib;
using DezoPolygon;
using DezoPolygon.Meshes;

namespace Packer.Art;

/// <summary>
/// Lays flat shapes over each other into one mesh. Each fades out over a narrow band along its border, which smooths
/// edges further than the samples of a screen do.
/// </summary>
sealed class MeshPainter(float pixelsPerUnit)
{
    /// <summary>How much further than the edge itself a corner may reach out, so that thin tips don't grow spikes.</summary>
    const float MiterLimit = 2;

    readonly List<Vector3> m_Vertices = [];
    readonly List<Color32> m_Colors = [];
    readonly List<int> m_Indices = [];
    readonly Dictionary<Point64, int> m_Inner = [];

    /// <summary>The width of the edge is in pixels, like the contours.</summary>
    public void Fill(Paths64 contours, FillRule rule, Color32 color, float edgeWidth)
    {
        if (color.A == 0)
            return;
        // Points closer than a hundredth of a pixel only make slivers.
        Paths64 shape = Clipper.SimplifyPaths(DezoClipper.Simplify(contours, rule), DezoClipper.FixedPointScale / 100.0);
        Paths64 inner = [], outer = [];
        foreach (Path64 contour in shape)
        {
            (Path64 inside, Path64 outside) = Border(contour, edgeWidth);
            inner.Add(inside);
            outer.Add(outside);
        }

        m_Inner.Clear();
        foreach (Path64 area in DezoClipper.MergeHoles(DezoClipper.Simplify(inner, FillRule.Positive)))
        {
            foreach (int index in Triangulator.Triangulate(area))
                m_Indices.Add(InnerVertex(area[index], color));
        }
        for (int i = 0; i < inner.Count; i++)
            Fade(inner[i], outer[i], color);
    }

    public Mesh? ToMesh(string name)
    {
        if (m_Indices.Count == 0)
            return null;
        Mesh mesh = new(name);
        mesh.SetVertices(CollectionsMarshal.AsSpan(m_Vertices));
        mesh.SetColors(CollectionsMarshal.AsSpan(m_Colors));
        mesh.SetIndices(CollectionsMarshal.AsSpan(m_Indices));
        return mesh;
    }

    void Fade(Path64 inner, Path64 outer, Color32 color)
    {
        Color32 clear = color with { A = 0 };
        int firstOuter = m_Vertices.Count;
        foreach (Point64 point in outer)
            Vertex(point, clear);
        for (int i = 0; i < inner.Count; i++)
        {
            int next = (i + 1) % inner.Count;
            int a = InnerVertex(inner[i], color), b = InnerVertex(inner[next], color);
            m_Indices.AddRange([a, firstOuter + i, b, b, firstOuter + i, firstOuter + next]);
        }
    }

    /// <summary>The contour moved in and out by half the width of the edge, point by point.</summary>
    (Path64 Inner, Path64 Outer) Border(Path64 contour, float edgeWidth)
    {
        float half = Math.Min(edgeWidth / 2, Thickness(contour) / 3) * DezoClipper.FixedPointScale;
        Path64 inner = new(contour.Count), outer = new(contour.Count);
        Vector2 before = Outwards(contour[^1], contour[0]);
        for (int i = 0; i < contour.Count; i++)
        {
            Vector2 after = Outwards(contour[i], contour[(i + 1) % contour.Count]);
            Vector2 both = before + after;
            // Long enough to keep both edges where they belong, whatever the angle between them.
            float lengthSquared = MathF.Max(both.LengthSquared(), 1e-6f);
            Vector2 step = both * (2 / lengthSquared);
            if (step.Length() > MiterLimit)
                step *= MiterLimit / step.Length();
            step *= half;
            inner.Add(new Point64((double)contour[i].X - step.X, (double)contour[i].Y - step.Y));
            outer.Add(new Point64((double)contour[i].X + step.X, (double)contour[i].Y + step.Y));
            before = after;
        }
        return (inner, outer);
    }

    /// <summary>In pixels, as if the shape were a strip.</summary>
    static float Thickness(Path64 contour)
    {
        double length = 0;
        for (int i = 0; i < contour.Count; i++)
            length += Math.Sqrt(Clipper.DistanceSqr(contour[i], contour[(i + 1) % contour.Count]));
        return (float)(2 * Math.Abs(Clipper.Area(contour)) / length / DezoClipper.FixedPointScale);
    }

    /// <summary>Borders run counter-clockwise and holes clockwise, so outwards is always to the right.</summary>
    static Vector2 Outwards(Point64 from, Point64 to) => Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X));

    int InnerVertex(Point64 point, Color32 color)
    {
        ref int index = ref CollectionsMarshal.GetValueRefOrAddDefault(m_Inner, point, out bool isKnown);
        if (!isKnown)
            index = Vertex(point, color);
        return index;
    }

    int Vertex(Point64 point, Color32 color)
    {
        m_Vertices.Add(DezoClipper.ToVector3(point) / pixelsPerUnit);
        m_Colors.Add(color);
        return m_Vertices.Count - 1;
    }
}
