using DezoPlayset.Parallax;

namespace DezoPlayset.Core.Parallax;

/// <summary>
/// Pins a body to a layer of the scenery that isn't its parent. When the layer slides, the body goes along and feels it as
/// velocity, so that what hangs on it swings.
/// </summary>
public sealed partial class ParallaxAnchor : Component, IMoveable
{
    public event Action<ParallaxAnchor>? OnDidApplyAnchor;

    [SceneData] public partial ParallaxTransform? Dock { get; set; }

    /// <summary>How much of each step of its layer of scenery the body feels as velocity; 1 is all of it.</summary>
    [SceneData] public float MotionScale { get; set; } = 1;

    /// <summary>The point to which the body is pinned, seen from the layer.</summary>
    public Vector2 AnchorPoint { get; set; }

    [Find] public partial Moveable? Moveable { get; }

    /// <summary>Pins the body to the place of the layer where it is now.</summary>
    public void RefreshAnchorPoint()
    {
        if (Dock is { } dock && Moveable is { } moveable)
            AnchorPoint = dock.Transform.ToLocalPoint(moveable.Transform.Position).AsVector2();
    }

    public void ApplyAnchor()
    {
        if (!Dock.Exists() || Moveable is not { } moveable)
            return;
        moveable.Velocity = CalculateVelocity(MotionScale);
        moveable.Position += CalculateVelocity(1);
        OnDidApplyAnchor?.Invoke(this);
    }

    public Vector2 CalculateVelocity(float scale) =>
        Dock is { } dock && Moveable is { } moveable
            ? scale * (dock.Transform.ToScenePoint(AnchorPoint.AsVector3()).AsVector2() - moveable.Position)
            : Vector2.Zero;

    protected override void Enabled() => RefreshAnchorPoint();

    [ListensTo(nameof(Dock))]
    void OnDidParallax(ParallaxTransform dock) => ApplyAnchor();
}
