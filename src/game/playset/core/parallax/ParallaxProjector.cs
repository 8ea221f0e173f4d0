namespace DezoPlayset.Parallax;

/// <summary>
/// Gives the scenery its depth: what lies farther away slides less when the view moves. It stands on the root of the scenery.
/// </summary>
public sealed partial class ParallaxProjector : Component
{
    const float SmallestDistance = 0.001f;

    Cached<ParallaxTransform> m_ParallaxTransform;

    /// <summary>The distance from the eye to depth 0, where things move as far as the view.</summary>
    [SceneData] public float FocalLength { get; set; } = 1;

    /// <summary>The vanishing point.</summary>
    [SceneData] public Vector2 FocalPoint { get; set; }

    public ParallaxTransform ParallaxTransform =>
        m_ParallaxTransform.Get(this, static projector => projector.Find<ParallaxTransform>() ?? projector.SceneObject.Add<ParallaxTransform>())!;

    /// <summary>Where the view is; the scenery goes the other way.</summary>
    public Vector2 ParallaxPosition
    {
        get => -ParallaxTransform.ParallaxPosition;
        set
        {
            ParallaxTransform.ParallaxPosition = -value;
            ParallaxTransform.ApplyParallaxPosition();
        }
    }

    public float CalculateDistance(float depth) => Math.Max(SmallestDistance, FocalLength + depth);
    public float CalculateParallaxRatio(float depth) => FocalLength / CalculateDistance(depth);
    public float CalculateInverseParallaxRatio(float depth) => CalculateDistance(depth) / FocalLength;

    public Vector2 ProjectPoint(Vector2 point, float depth) => FocalPoint + ProjectVector(point, depth);
    public Vector2 InverseProjectPoint(Vector2 point, float depth) => InverseProjectVector(point - FocalPoint, depth);
    public Vector2 ProjectVector(Vector2 vector, float depth) => vector * CalculateParallaxRatio(depth);
    public Vector2 InverseProjectVector(Vector2 vector, float depth) => vector * CalculateInverseParallaxRatio(depth);

    protected override void Reset() => FocalLength = 1;
}
