using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>A piece of coloured paper with round corners; its thickness shows along the lower edge.</summary>
public sealed partial class PaperBox : Graphic
{
    const int CornerSteps = 10;

    [SceneData] public float Radius { get; set => Change(ref field, value); } = 18;
    [SceneData] public float Thickness { get; set => Change(ref field, value); } = 4;

    protected override void Fill(GraphicMesh mesh)
    {
        Rect rect = Transform.Rect;
        Span<Vector2> outline = stackalloc Vector2[4 * (CornerSteps + 1)];
        Trace(rect with { Y = rect.Y + Thickness, Height = rect.Height - Thickness }, outline);
        Color32 color = (Color32)Color, shade = (Color32)PaperCutter.Shade(Color);
        Span<GraphicVertex> corners = stackalloc GraphicVertex[outline.Length];
        Span<int> indices = stackalloc int[3 * (corners.Length - 2)];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new(new(outline[i], 0), color);
        for (int i = 0; i < indices.Length / 3; i++)
        {
            indices[3 * i] = 0;
            indices[3 * i + 1] = i + 1;
            indices[3 * i + 2] = i + 2;
        }
        mesh.Add(corners, indices);
        // Only what stands out below: paper that fades must not show two layers.
        for (int i = outline.Length / 2; Thickness > 0 && i + 1 < outline.Length; i++)
        {
            Vector3 from = new(outline[i], 0), to = new(outline[i + 1], 0), down = new(0, Thickness, 0);
            mesh.Add([new(from, shade), new(to, shade), new(to - down, shade), new(from - down, shade)], [0, 1, 2, 2, 3, 0]);
        }
    }

    /// <summary>Fills in the outline of the paper, counter-clockwise from the right end of the upper right corner; the second half is the lower one.</summary>
    void Trace(in Rect rect, Span<Vector2> outline)
    {
        float radius = MathF.Min(Radius, MathF.Min(rect.Width, rect.Height) / 2);
        for (int i = 0; i < outline.Length; i++)
        {
            int corner = i / (CornerSteps + 1), step = i % (CornerSteps + 1);
            (float sin, float cos) = MathF.SinCos((corner + (float)step / CornerSteps) * MathF.PI / 2);
            Vector2 center = new(corner is 0 or 3 ? rect.Max.X - radius : rect.X + radius, corner < 2 ? rect.Max.Y - radius : rect.Y + radius);
            outline[i] = center + new Vector2(cos, sin) * radius;
        }
    }
}
