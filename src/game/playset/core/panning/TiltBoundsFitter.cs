using DezoPlayset.Utils;

namespace DezoPlayset.Panning;

/// <summary>
/// Sets how far the view may go up and down by how much of the scenery the window shows: nothing beyond its edges is ever seen, not
/// even when a finger pulls the view past an end.
/// </summary>
public sealed partial class TiltBoundsFitter : Component
{
    Vector2 m_Fitted = new(float.NaN);

    [SceneData, Find] public partial TiltBounds? Bounds { get; set; }

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>Where the scenery ends above, at depth 0, while the view is at 0.</summary>
    [SceneData] public float Top { get; set; }
    [SceneData] public float Bottom { get; set; }

    /// <summary>How far a finger can pull the view past an end, where there is that much.</summary>
    [SceneData] public float Bleed { get; set; }

    protected override void Start() => Fit();
    protected override void Update() => Fit();

    void Fit()
    {
        if (Camera is not { } camera || Bounds is not { } bounds)
            return;
        Stagehand.Bounds seen = camera.BoundsAtZ(0);
        Vector2 hidden = new(Math.Max(0, Top - seen.Max.Y), Math.Max(0, seen.Min.Y - Bottom));
        if (hidden == m_Fitted)
            return;
        m_Fitted = hidden;
        bounds.BleedLimit = Math.Min(Bleed, Math.Min(hidden.X, hidden.Y));
        (bounds.ViewMarginUp, bounds.ViewMarginDown) = (hidden.X - bounds.BleedLimit, bounds.BleedLimit - hidden.Y);
    }
}
