using DezoCore.Depth;

namespace DezoTouch.Depth;

/// <summary>Keeps a touch area as far in front as the layer that it lies on: what is seen first is touched first.</summary>
public sealed partial class LayerRankedTouchPriority : Component
{
    /// <summary>Without one, the nearest on this object or above it.</summary>
    [SceneData] Layer? m_Layer;

    /// <summary>Without one, the nearest on this object or above it.</summary>
    [SceneData] TouchArea? m_TouchArea;

    Layer? Layer => m_Layer = m_Layer.OrNull() ?? FindAbove<Layer>();
    TouchArea? TouchArea => m_TouchArea = m_TouchArea.OrNull() ?? FindAbove<TouchArea>();

    protected override void Enabled()
    {
        if (Layer is not { } layer)
            return;
        FollowDepth(layer);
        layer.OnDepthDidChange += FollowDepth;
    }

    protected override void Disabled() => m_Layer?.OnDepthDidChange -= FollowDepth;

    void FollowDepth(Layer layer) => TouchArea?.Priority = layer.Rank;
}
