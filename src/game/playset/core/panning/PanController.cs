using DezoPlayset.Core;
using DezoPlayset.Parallax;

namespace DezoPlayset.Panning;

/// <summary>
/// Moves the view sideways, a step in every frame of the scene. The camera stands still: it is the scenery that moves, the
/// other way. Drag, tracking and limits only change its velocity; the last stage applies it.
/// </summary>
public sealed partial class PanController : Component
{
    Cached<ParallaxTransform> m_ParallaxTransform;

    [SceneData, Find] public partial PanDamper? Damper { get; set; }
    [SceneData, Find] public partial PanDragger? Dragger { get; set; }
    [SceneData, Find] public partial PanLimiter? Limiter { get; set; }
    [SceneData, Find] public partial PanTargetTracker? Tracker { get; set; }

    /// <summary>How far the view may go up and down; set only where it does.</summary>
    [SceneData] public partial TiltBounds? TiltBounds { get; set; }

    /// <summary>The body of the scenery, which moves in place of the camera.</summary>
    public Moveable? Moveable => Dragger?.Moveable;

    public ParallaxTransform? ParallaxTransform => m_ParallaxTransform.Get(this, static pan => pan.Moveable?.Find<ParallaxTransform>());

    /// <summary>Whether the view can glide to rest: without damping no glide ends, and with all of it none begins.</summary>
    public bool CanGlide => Damper?.Damping is > 0 and < 1;

    /// <summary>The velocity from which the scenery comes to rest with the view at that place.</summary>
    public Vector2 CalculateGlide(Vector2 view) => CanGlide && ParallaxTransform?.Projector is { } projector
        ? (projector.ParallaxPosition - view) * Dragger!.MotionScale * Damper!.Damping / (1 - Damper.Damping)
        : Vector2.Zero;

    /// <summary>Returns the place nearest to the given one at which the view shows nothing beyond the ends.</summary>
    public Vector2 ClampView(Vector2 view) => Limiter?.Bounds is { } bounds ? view + bounds.GetBleed(-view) : view;

    public void UpdatePan()
    {
        if (Moveable is not { } moveable)
            return;
        Tracker?.ApplyTrackingForce();
        Damper?.ApplyDamping(moveable);
        Dragger!.ApplyDragForce();
        Limiter?.ApplyLimiter();
        ApplyPan();
    }

    public void ApplyPan()
    {
        if (Moveable is not { } moveable || ParallaxTransform is not { Projector: { } projector } scenery)
            return;
        // The limiter only slows down what is past an end already; a hard fling would get there, and too far, in one step.
        Vector2 next = Dragger!.ClampedTargetPosition(moveable.Position + moveable.Velocity / Dragger.MotionScale);
        next -= TiltBounds?.GetOverbleed(next) ?? Vector2.Zero;
        scenery.ParallaxPosition = projector.InverseProjectPoint(next, scenery.ParallaxDepth);
        scenery.ApplyParallaxPosition();
    }
}

/// <summary>Lets the view come to rest.</summary>
public sealed partial class PanDamper : Component
{
    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float Damping { get => Math.Clamp(field, 0, 1); set; }

    public void ApplyDamping(Moveable moveable) => moveable.Velocity *= 1 - Damping;
}
