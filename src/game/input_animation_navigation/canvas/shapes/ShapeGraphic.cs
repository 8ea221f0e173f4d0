/*
 * Turns a shape into mesh triangles: Fill skips an unfilled or tiny rectangle, and otherwise has
 * the subclass's AddShape write vertices into a pooled list.
 */
using System.Runtime.InteropServices;
using Stagehand.UI;

namespace DezoUI;

/// <summary>A plain shape as large as its rectangle.</summary>
public abstract partial class ShapeGraphic : Graphic
{
    [SceneData] public FillType Type { get; set => Change(ref field, value); }

    protected sealed override bool HasPlainShapes => true;

    protected sealed override void Fill(GraphicMesh mesh)
    {
        Rect rect = Transform.Rect;
        if (Type == FillType.None || GraphicUtil.IsEmpty(rect))
            return;
        List<GraphicVertex> verts = ListPool<GraphicVertex>.Get();
        AddShape(verts, rect);
        // The span points into the list's own storage, so the list goes back to the pool only
        // after this call.
        mesh.AddTriangles(CollectionsMarshal.AsSpan(verts));
        ListPool<GraphicVertex>.Put(verts);
    }

    private protected abstract void AddShape(List<GraphicVertex> verts, in Rect rect);
}
