namespace DezoUI;

// How the mesh lies in the rectangle.
partial class MeshGraphic
{
    void FillVertices(Mesh mesh)
    {
        Vector2 scale = GetScale(mesh.Bounds.Size.AsVector2());
        Vector2 offset = GetOffset(Rect.FromMinMax(mesh.Bounds.Min.AsVector2() * scale, mesh.Bounds.Max.AsVector2() * scale));
        ReadOnlySpan<Vector3> vertices = mesh.Vertices;
        bool hasColors = mesh.Colors.Length >= vertices.Length, hasUvs = mesh.Uvs.Length >= vertices.Length, hasEdges = mesh.Edges.Length >= vertices.Length;
        Color32 plain = ColorMode == MeshGraphicColorMode.Color ? (Color32)Color : Color32.White;
        for (int i = 0; i < vertices.Length; i++)
        {
            Vector2 place = vertices[i].AsVector2() * scale + offset;
            Color32 color = ColorMode == MeshGraphicColorMode.VertexColor && hasColors ? mesh.Colors[i] : plain;
            m_Vertices.Add(new(new(place, 0), color, hasUvs ? mesh.Uvs[i] : default, hasEdges ? mesh.Edges[i] : default));
        }
    }

    Vector2 GetScale(Vector2 size)
    {
        // A mesh without width must not take the whole page with it.
        Vector2 fill = Transform.Rect.Size / Vector2.Max(size, new(1e-5f));
        return ScaleMode switch
        {
            MeshGraphicScaleMode.AspectFill => new(MathF.Max(fill.X, fill.Y)),
            MeshGraphicScaleMode.AspectFit => new(MathF.Min(fill.X, fill.Y)),
            MeshGraphicScaleMode.Fill => fill,
            MeshGraphicScaleMode.FillHorizontal => fill with { Y = PixelsPerUnit },
            MeshGraphicScaleMode.FillVertical => fill with { X = PixelsPerUnit },
            _ => new(PixelsPerUnit),
        };
    }

    Vector2 GetOffset(in Rect scaled)
    {
        Rect rect = Transform.Rect;
        if (AlignMode == MeshGraphicAlignMode.None)
            return rect.Center;
        (int row, int column) = Math.DivRem((int)AlignMode - (int)MeshGraphicAlignMode.UpperLeft, 3);
        return rect.Center - scaled.Center + (scaled.Size - rect.Size) / 2 * new Vector2(1 - column, row - 1);
    }
}
