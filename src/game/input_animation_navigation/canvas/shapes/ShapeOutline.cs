using System.Runtime.InteropServices;
using Stagehand.UI;

namespace DezoUI;

/// <summary>Draws a band along the edge of the shape beside it, over the fill. It is drawn whenever the shape is, whether it is on or not.</summary>
public abstract partial class ShapeOutline : Component, IGraphicModifier
{
    Cached<Graphic> m_Graphic;

    [SceneData] public Color Color { get; set => Change(ref field, value); }

    /// <summary>How wide the outline is.</summary>
    [SceneData] public int Size { get; set => Change(ref field, value); }

    [SceneData] public OutlineType Type { get; set => Change(ref field, value); }

    public Graphic? Graphic => m_Graphic.Get(this, static self => self.FindGraphic());

    public void Modify(GraphicMesh mesh)
    {
        if (Graphic is not { } graphic || Type == OutlineType.None || GraphicUtil.IsEmpty(graphic.Transform.Rect))
            return;
        List<GraphicVertex> verts = ListPool<GraphicVertex>.Get();
        AddOutline(verts, graphic, graphic.Transform.Rect);
        mesh.AddTriangles(CollectionsMarshal.AsSpan(verts));
        ListPool<GraphicVertex>.Put(verts);
    }

    private protected virtual Graphic? FindGraphic() => Find<Graphic>();

    /// <summary>Adds the triangles of the band, but none for a graphic of another shape.</summary>
    private protected abstract void AddOutline(List<GraphicVertex> verts, Graphic graphic, in Rect rect);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Graphic?.MarkDirty();
    }
}
