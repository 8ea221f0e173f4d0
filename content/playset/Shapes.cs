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
}
