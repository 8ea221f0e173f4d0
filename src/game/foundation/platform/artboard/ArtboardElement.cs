using DezoUtils;

namespace DezoLayout;

/// <summary>Something on an artboard that has an extent: that of everything it shows, or one that the author has drawn.</summary>
public abstract partial class ArtboardElement : LayoutComponent
{
    readonly List<Renderer> m_Renderers = [];
    Cached<Artboard> m_Artboard;

    /// <summary>The middle of the box that the author has drawn, in the object's own space.</summary>
    [SceneData] public Vector2 Center { get; set; }
    [SceneData] public Vector2 Extents { get; set; }
    [SceneData] public bool UseRendererBounds { get; set; }

    public Artboard Artboard => m_Artboard.Get(this, static element => element.FindArtboard())!;

    public virtual Bounds Bounds
    {
        get
        {
            if (UseRendererBounds)
                return this.GetRendererBounds(m_Renderers);
            Vector3 center = Transform.ToScenePoint(new(Center, 0));
            return new(center, Transform.ToScenePoint(new(Center + Extents, 0)) - center);
        }
    }

    public Bounds LocalBounds
    {
        get
        {
            Bounds bounds = Bounds;
            Vector3 center = Transform.ToLocalPoint(bounds.Center);
            return new(center, Transform.ToLocalPoint(bounds.Max) - center);
        }
    }

    public float ArtboardHeight => Artboard.Bounds.Size.Y;

    public Artboard FindArtboard() => SceneObject.Parent?.FindAbove<Artboard>()
        ?? throw new InvalidOperationException($"{this} must be a child of Artboard component");

    protected override void Reset()
    {
        base.Reset();
        UseRendererBounds = true;
    }
}
