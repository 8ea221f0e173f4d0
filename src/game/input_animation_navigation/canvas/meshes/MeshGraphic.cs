using System.Runtime.InteropServices;
using Stagehand.UI;

namespace DezoUI;

/// <summary>
/// Shows a mesh in its rectangle. Where its triangles lie is worked out once: another size or colour of the graphic shows
/// only after <see cref="RebuildMesh"/>.
/// </summary>
public sealed partial class MeshGraphic : Graphic, ILayoutElement
{
    List<GraphicVertex> m_Vertices = ListPool<GraphicVertex>.Get();
    List<int> m_Indices = ListPool<int>.Get();

    [SceneData] public Mesh? Mesh { get => field.OrNull(); set => Reshape(ref field, value); }

    /// <summary>How many units of the canvas each unit of the mesh takes, where no mode fits it to the rectangle.</summary>
    [SceneData] public int PixelsPerUnit { get; set => Reshape(ref field, value); }

    [SceneData] public MeshGraphicColorMode ColorMode { get; set => Reshape(ref field, value); }
    [SceneData] public MeshGraphicAlignMode AlignMode { get; set => Reshape(ref field, value); }
    [SceneData] public MeshGraphicScaleMode ScaleMode { get; set => Reshape(ref field, value); }

    float ILayoutElement.PreferredWidth => Preferred(0);
    float ILayoutElement.PreferredHeight => Preferred(1);
    float ILayoutElement.MinWidth => ScaleMode == MeshGraphicScaleMode.None ? Preferred(0) : -1;
    float ILayoutElement.MinHeight => ScaleMode == MeshGraphicScaleMode.None ? Preferred(1) : -1;
    float ILayoutElement.FlexibleWidth => 1;
    float ILayoutElement.FlexibleHeight => 1;

    /// <summary>Has the triangles worked out again the next time that the graphic is filled.</summary>
    public void RebuildMesh()
    {
        m_Vertices.Clear();
        m_Indices.Clear();
    }

    /// <summary>For authors: makes the rectangle as large as the mesh.</summary>
    public void ResizeRectTransformToBounds()
    {
        Log.Info($"Resizing RectTransform to Bounds for {Name}", this);
        if (Mesh is { } mesh)
            Transform.Size = mesh.Bounds.Size.AsVector2() * PixelsPerUnit;
    }

    protected override void Fill(GraphicMesh mesh)
    {
        if (Mesh is null)
            return;
        if (m_Vertices.Count == 0 || m_Indices.Count == 0)
        {
            RebuildMesh();
            FillVertices(Mesh);
            m_Indices.AddRange(Mesh.Indices.ToArray());
        }
        mesh.Add(CollectionsMarshal.AsSpan(m_Vertices), CollectionsMarshal.AsSpan(m_Indices));
    }

    protected override void Destroyed()
    {
        ListPool<GraphicVertex>.Put(m_Vertices);
        ListPool<int>.Put(m_Indices);
        // Others use those now; somebody may still hold this one and give it another mesh.
        (m_Vertices, m_Indices) = ([], []);
    }

    float Preferred(int axis) => Mesh?.Bounds.Size[axis] is > 0 and float size ? size * PixelsPerUnit : -1;

    void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        RebuildMesh();
        MarkDirty();
    }
}
