namespace DezoPlayset.Utils.Renderer;

/// <summary>Tells when the renderer beside it comes into view, and when it goes. Whatever is switched off or gone can't be seen.</summary>
public sealed partial class VisibilityObserver : Component
{
    public event Action<VisibilityObserver>? OnVisibilityChange;

    [SceneData, Find] public partial Stagehand.Renderer? Renderer { get; set; }

    public bool IsVisible => IsOn && Renderer is { IsVisible: true };

    public void Notify() => OnVisibilityChange?.Invoke(this);

    protected override void BecameVisible() => Notify();
    protected override void BecameInvisible() => Notify();

    /// <summary>Tells at once that the renderer may be seen again: one that is back before the next picture has nothing new to tell by itself.</summary>
    protected override void Enabled() => Notify();
    protected override void Disabled() => Notify();
}
