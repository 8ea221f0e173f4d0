using System.Runtime.InteropServices;

namespace Stagehand.UI;

/// <summary>Shows what lies below its object only inside the object's rectangle. Touches outside go past it as well.</summary>
public sealed class Mask : Component
{
    static readonly List<int> s_Kept = [];
    Placement m_Placement;
    int m_RectVersion = -1;

    /// <summary>The next mask above, which cuts as well.</summary>
    internal Mask? Outer { get; set; }

    internal bool Shows(Canvas canvas, Vector2 screenPoint) =>
        Transform.Rect.Contains(canvas.ToLocal(screenPoint, Transform)) && Outer?.Shows(canvas, screenPoint) != false;

    /// <summary>Takes up where the mask lies on the canvas now. True when it cuts elsewhere than the last time.</summary>
    internal bool Follow(Canvas canvas, in Matrix4x4 sceneToCanvas)
    {
        bool hasChanged = m_Placement.Follow(Transform, canvas, sceneToCanvas) | m_RectVersion != Transform.RectVersion | Outer?.Follow(canvas, sceneToCanvas) == true;
        m_RectVersion = Transform.RectVersion;
        return hasChanged;
    }

    /// <summary>Cuts the triangles from the first index on, which use the vertices from the first one on.</summary>
    internal void Cut(MeshDraft draft, int firstVertex, int firstIndex)
    {
        Rect rect = Transform.Rect;
        Matrix4x4 toCanvas = m_Placement.ToCanvas;
        Vector3 lowerLeft = Vector3.Transform(new(rect.Min, 0), toCanvas), upperRight = Vector3.Transform(new(rect.Max, 0), toCanvas);
        Vector3 right = Vector3.TransformNormal(Vector3.UnitX, toCanvas), up = Vector3.TransformNormal(Vector3.UnitY, toCanvas);
        // A mask that is turned below something stretched leans: its sides stand askew to each other.
        Vector3 fromLeft = Across(up, right), fromBelow = Across(right, up);
        foreach ((Vector3 inwards, Vector3 at) in (ReadOnlySpan<(Vector3, Vector3)>)[(fromLeft, lowerLeft), (fromBelow, lowerLeft), (-fromLeft, upperRight), (-fromBelow, upperRight)])
        {
            bool isInside = true;
            foreach (Vector3 vertex in draft.Vertices[firstVertex..])
                isInside &= Vector3.Dot(vertex - at, inwards) >= 0;
            if (!isInside)
                CutAt(inwards, at, draft, firstIndex);
        }
    }

    /// <summary>The part of a way that leads straight away from a side.</summary>
    static Vector3 Across(Vector3 side, Vector3 way) => way - side * (Vector3.Dot(way, side) / side.LengthSquared());

    static void CutAt(Vector3 inwards, Vector3 at, MeshDraft draft, int firstIndex)
    {
        List<int> indices = draft.Indices;
        s_Kept.Clear();
        Span<int> corners = stackalloc int[4];
        for (int i = firstIndex; i + 2 < indices.Count; i += 3)
        {
            int count = 0;
            for (int side = 0; side < 3; side++)
            {
                int from = indices[i + side], to = indices[i + (side + 1) % 3];
                float before = Vector3.Dot(draft.Vertices[from] - at, inwards), after = Vector3.Dot(draft.Vertices[to] - at, inwards);
                if (before >= 0)
                    corners[count++] = from;
                if (before >= 0 == after >= 0)
                    continue;
                corners[count++] = draft.AddBetween(from, to, before / (before - after));
            }
            for (int corner = 2; corner < count; corner++)
                s_Kept.AddRange((ReadOnlySpan<int>)[corners[0], corners[corner - 1], corners[corner]]);
        }
        indices.RemoveRange(firstIndex, indices.Count - firstIndex);
        indices.AddRange(CollectionsMarshal.AsSpan(s_Kept));
    }

    protected override void Enabled() => CanvasUpdates.Current.MarkStructure();
    protected override void Disabled() => CanvasUpdates.Current.MarkStructure();
}
