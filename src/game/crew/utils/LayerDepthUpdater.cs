using DezoCore.Depth;

namespace DezoCrew.Utils;

/// <summary>Lifts its object into another layer, and puts it back where it was.</summary>
public sealed partial class LayerDepthUpdater : Component
{
    [SceneData] public partial Layer? TargetLayerDepth { get; set; }

    /// <summary>Whether the object keeps to the depth of the target layer, without being on it.</summary>
    [SceneData] public bool UpdateAutomatically { get; set; }

    public Layer? PreviousLayerParent
    {
        get => field.OrNull();
        private set;
    }

    [Find] public partial Layer? Layer { get; }

    public void SetDepthTarget(Layer? target) => TargetLayerDepth = target;

    public void AddToTargetLayer()
    {
        if (TargetLayerDepth is not { } target || Layer is not { } layer)
            return;
        PreviousLayerParent = layer.Parent;
        target.Add(layer);
    }

    public void AddToPreviousLayer()
    {
        if (Layer is { } layer)
            PreviousLayerParent?.Add(layer);
    }

    public void UpdateDepth()
    {
        if (TargetLayerDepth is not { } target || Layer is not { } layer)
            return;
        float depth = target.Transform.Position.Z;
        if (layer.Transform.Position.Z != depth)
            layer.Transform.Position = layer.Transform.Position with { Z = depth };
    }

    /// <summary>Moves the object back to the depth of the target layer, if it is to keep to that. Whatever else moves the object has done so by now, so no picture shows it elsewhere.</summary>
    protected override void LateUpdate()
    {
        if (UpdateAutomatically)
            UpdateDepth();
    }
}
