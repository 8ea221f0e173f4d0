using DezoPlayset.Utils;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Tells whether any camera sees the renderer beside it, so that a view loads only what somebody looks at.</summary>
public sealed partial class ViewVisibilityObserver : Component
{
    public event Action<ViewVisibilityObserver>? DidBecomeVisible;
    public event Action<ViewVisibilityObserver>? DidBecomeInvisible;

    [SceneData, Find] public partial Renderer? Renderer { get; set; }

    public bool IsVisible => Renderer is { IsVisible: true };

    protected override void BecameVisible() => DidBecomeVisible?.Invoke(this);
    protected override void BecameInvisible() => DidBecomeInvisible?.Invoke(this);

    protected override void Reset() => Renderer = Find<Renderer>() ?? SceneObject.AddDefaultRenderer();
}
