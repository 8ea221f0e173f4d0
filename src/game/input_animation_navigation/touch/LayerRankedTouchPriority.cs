using DezoCore.Depth;

namespace DezoTouch.Depth;

/// <summary>Keeps a touch area as far in front as the layer that it lies on: what is seen first is touched first.</summary>
public sealed partial class LayerRankedTouchPriority : Component
{
    [SceneData, FindAbove] internal partial Layer? Layer { get; set; }
    [SceneData, FindAbove] internal partial TouchArea? TouchArea { get; set; }

    protected override void Enabled()
    {
        if (Layer is { } layer)
            FollowDepth(layer);
    }

    [ListensTo(nameof(Layer), nameof(Layer.OnDepthDidChange))]
    void FollowDepth(Layer layer) => TouchArea?.Priority = layer.Rank;
}
