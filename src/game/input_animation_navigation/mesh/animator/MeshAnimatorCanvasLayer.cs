using DezoUI;

namespace DezoMesh;

/// <summary>Shows a layer on a canvas.</summary>
public sealed partial class MeshAnimatorCanvasLayer : AbstractMeshAnimatorLayer
{
    /// <summary>For an animation that doesn't say how large it was drawn.</summary>
    const int UsualPixelsPerUnit = 100;

    [Find] public partial MeshGraphic? Graphic { get; }

    public override bool IsVisible => SceneObject.IsActive;

    /// <summary>The box around the mesh itself, wherever it is shown.</summary>
    public override Bounds Bounds => Graphic?.Mesh?.Bounds ?? default;

    public override void ApplyMesh(Mesh? mesh) => Graphic?.Mesh = mesh;

    public static MeshAnimatorCanvasLayer CreateLayer(Transform parent, int layerIndex, bool raycastTarget)
    {
        SceneObject home = new(IndexToName(layerIndex)!, parent.SceneObject) { Layer = parent.SceneObject.Layer };
        MeshGraphic graphic = home.Add<MeshGraphic>();
        graphic.ColorMode = MeshGraphicColorMode.VertexColor;
        graphic.PixelsPerUnit = UsualPixelsPerUnit;
        graphic.IsTouchable = raycastTarget;
        return home.Add<MeshAnimatorCanvasLayer>();
    }
}
