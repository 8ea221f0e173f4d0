namespace DezoUtils;

public enum GradientOrientation { Horizontal, Vertical }

/// <summary>A rectangle that goes from one colour to another, shown by the mesh filter on its object.</summary>
public sealed partial class Gradient : Component
{
    readonly Color32[] m_Colors = new Color32[4];
    Mesh? m_Mesh;

    /// <summary>Whether the colours go downwards, or to the right.</summary>
    [SceneData] public GradientOrientation Orientation { get; set; } = GradientOrientation.Vertical;

    [SceneData] public Color From { get; set; } = Color.Black;
    [SceneData] public Color To { get; set; } = Color.White;

    protected override void Update()
    {
        m_Mesh ??= MakeMesh();
        Color32 from = (Color32)From, to = (Color32)To;
        bool isVertical = Orientation == GradientOrientation.Vertical;
        // Clockwise from the upper left corner.
        ReadOnlySpan<Color32> colors = [from, isVertical ? from : to, to, isVertical ? to : from];
        if (colors.SequenceEqual(m_Colors))
            return;
        colors.CopyTo(m_Colors);
        m_Mesh.SetColors(m_Colors);
    }

    protected override void Destroyed() => m_Mesh?.Destroy();

    Mesh MakeMesh()
    {
        Mesh mesh = new("Gradient");
        mesh.SetVertices([new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0), new(-0.5f, -0.5f, 0)]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        mesh.SetNormals([-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ]);
        mesh.SetColors(m_Colors);
        if (Find<MeshFilter>() is { } filter)
            filter.SharedMesh = mesh;
        return mesh;
    }
}
