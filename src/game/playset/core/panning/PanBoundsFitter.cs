using DezoPlayset.Parallax;

namespace DezoPlayset.Panning;

/// <summary>
/// Sets how far the view may go by how much of the scenery there is and how much of it the window shows: at an end, the edge of
/// the scenery lies on the edge of the picture. Scenery that is narrower than the window stays in the middle.
/// </summary>
public sealed partial class PanBoundsFitter : Component
{
    Vector2 m_Fitted = new(float.NaN);

    [SceneData, Find] public partial PanBounds? Bounds { get; set; }
    [SceneData, FindBelow] public partial ParallaxProjector? Projector { get; set; }

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>Where the scenery ends to the left, at depth 0.</summary>
    [SceneData] public float Left { get; set; }
    [SceneData] public float Right { get; set; }

    /// <summary>Where the view is when the scene begins.</summary>
    [SceneData] public float FirstView { get; set; }

    protected override void Start()
    {
        Projector?.ParallaxPosition = new(FirstView, 0);
        Fit();
    }

    protected override void Update() => Fit();

    void Fit()
    {
        if (Camera is not { } camera || Bounds is not { } bounds)
            return;
        float reach = Math.Min(camera.OrthographicSize * camera.Aspect, (Right - Left) / 2);
        Vector2 margins = new(Left + reach, Right - reach);
        if (margins == m_Fitted)
            return;
        m_Fitted = margins;
        (bounds.ViewMarginLeft, bounds.ViewMarginRight) = (margins.X, margins.Y);
        // A wider window must not show what is beyond the end, not even for the moment in which the view would spring back.
        if (Projector is { } projector)
            projector.ParallaxPosition = projector.ParallaxPosition with { X = Math.Clamp(projector.ParallaxPosition.X, margins.X, margins.Y) };
    }
}
