using System.Runtime.InteropServices;

namespace Stagehand.UI;

/// <summary>
/// Lets plain triangles fade at their borders, as drawings do from the start: see <see cref="MeshEdge"/>. Every side of a triangle is a
/// border beyond which its colour doesn't go on.
/// </summary>
/// <remarks>Each side is compared with all triangles, so this is for shapes with a few hundred of them, and only when they change.</remarks>
sealed class SmoothBorders
{
    /// <summary>Half the width in which a border fades, in pixels, as in drawings.</summary>
    const float HalfEdge = 0.55f;

    /// <summary>What counts as the same place, and how far beyond a side its neighbour is looked for, in units of the canvas.</summary>
    const float Same = 0.01f, Beyond = 0.05f;

    static readonly PerSession<SmoothBorders> s_Current = new(static () => new SmoothBorders());

    readonly List<int> m_Triangles = [];
    readonly List<Side> m_Sides = [];

    readonly record struct Side(Vector2 From, Vector2 To, Vector2 Outwards);

    public static void AddTo(List<GraphicVertex> vertices, List<int> indices) => s_Current.Value.Add(vertices, indices);

    void Add(List<GraphicVertex> vertices, List<int> indices)
    {
        m_Triangles.Clear();
        m_Triangles.AddRange(indices);
        indices.Clear();
        ReadOnlySpan<int> all = CollectionsMarshal.AsSpan(m_Triangles);
        // What lies over another colour has a border there. It fades before the next colour comes, which may cover it.
        for (int first = 0, next; first < all.Length; first = next)
        {
            Color32 color = vertices[all[first]].Color;
            for (next = first; next < all.Length && vertices[all[next]].Color == color; next += 3) { }
            ReadOnlySpan<int> triangles = all[first..next];
            indices.AddRange(triangles);
            FindSides(CollectionsMarshal.AsSpan(vertices), triangles);
            foreach (int index in triangles)
                vertices[index] = vertices[index] with { Edge = new(-StepAt(At(vertices[index])), false) };
            foreach (Side side in m_Sides)
                AddFading(side, color, vertices, indices);
        }
    }

    void FindSides(ReadOnlySpan<GraphicVertex> vertices, ReadOnlySpan<int> triangles)
    {
        m_Sides.Clear();
        for (int i = 0; i < triangles.Length; i++)
        {
            int corner = i % 3, first = i - corner;
            Vector2 from = At(vertices[triangles[i]]), to = At(vertices[triangles[first + (corner + 1) % 3]]), third = At(vertices[triangles[first + (corner + 2) % 3]]);
            Vector2 way = to - from;
            if (way.Length() < Same)
                continue;
            Vector2 outwards = Vector2.Normalize(new(way.Y, -way.X));
            float height = Vector2.Dot(third - from, outwards);
            if (MathF.Abs(height) < Same)
                continue;
            outwards *= -MathF.Sign(height);
            if (!Cover(vertices, triangles, (from + to) / 2 + outwards * Beyond))
                m_Sides.Add(new(from, to, outwards));
        }
    }

    static bool Cover(ReadOnlySpan<GraphicVertex> vertices, ReadOnlySpan<int> triangles, Vector2 point)
    {
        for (int i = 0; i + 2 < triangles.Length; i += 3)
        {
            Vector2 a = At(vertices[triangles[i]]) - point, b = At(vertices[triangles[i + 1]]) - point, c = At(vertices[triangles[i + 2]]) - point;
            float ab = Cross(a, b), bc = Cross(b, c), ca = Cross(c, a);
            // A point on the seam between two triangles lies in both.
            if (MathF.Abs(ab + bc + ca) > Same && (MathF.Min(ab, MathF.Min(bc, ca)) > -Same || MathF.Max(ab, MathF.Max(bc, ca)) < Same))
                return true;
        }
        return false;
    }

    /// <summary>How far a corner steps outwards, in pixels, so that the borders on both sides of it move by the same width.</summary>
    Vector2 StepAt(Vector2 corner)
    {
        Vector2 sum = default;
        int count = 0;
        foreach (Side side in m_Sides)
        {
            if (Vector2.DistanceSquared(side.From, corner) > Same * Same && Vector2.DistanceSquared(side.To, corner) > Same * Same)
                continue;
            sum += side.Outwards;
            count++;
        }
        return count == 0 || sum.Length() < Same ? default : sum * (HalfEdge * count / sum.LengthSquared());
    }

    void AddFading(in Side side, Color32 color, List<GraphicVertex> vertices, List<int> indices)
    {
        int at = vertices.Count;
        foreach (Vector2 end in (ReadOnlySpan<Vector2>)[side.From, side.To])
        {
            Vector2 step = StepAt(end);
            vertices.Add(new(new(end, 0), color, default, new(-step, false)));
            vertices.Add(new(new(end, 0), color, default, new(step, true)));
        }
        indices.AddRange((ReadOnlySpan<int>)[at, at + 1, at + 2, at + 2, at + 1, at + 3]);
    }

    static Vector2 At(in GraphicVertex vertex) => new(vertex.Position.X, vertex.Position.Y);
    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
