using DezoEasing;
using DezoPlayset.Core;
using DezoUtils;

namespace DezoPlayset.Panning;

/// <summary>
/// Lets the view follow things that are carried to the sides of the screen. The push begins where a thing leaves the safe area
/// in the middle, and only once it has moved away from where it was nearest to the middle.
/// </summary>
public sealed partial class PanTargetTracker : Component
{
    readonly Dictionary<Moveable, Vector2> m_Targets = [];
    readonly Dictionary<Moveable, Vector2> m_Anchors = [];

    public event Action<Moveable, Vector2>? DidAddTarget;
    public event Action<Moveable>? DidRemoveTarget;
    public event Action? DidApplyTrackingForce;
    public event Action? DidRecalculateAnchors;

    [SceneData, Find] public partial PanBounds? Bounds { get; set; }
    [SceneData, FindBelow] public partial Camera? Camera { get; set; }
    [SceneData, Find] public partial PanDamper? Damper { get; set; }

    /// <summary>The scenery that is moved.</summary>
    [SceneData, FindBelow] public partial Moveable? Moveable { get; set; }

    /// <summary>The force of a full push.</summary>
    [SceneData] public float Strength { get; set; }

    /// <summary>The part of the screen's width, around the middle, in which things don't push.</summary>
    [SceneData] public float SafeArea { get; set; }

    /// <summary>How far a thing moves away until it pushes fully, in scene units.</summary>
    [SceneData] public float ResponseFade { get; set; }

    /// <summary>The things that the view follows, each with the offset of the point that is kept in view.</summary>
    public IReadOnlyDictionary<Moveable, Vector2> Targets => m_Targets;

    /// <summary>Where each target was nearest to the middle.</summary>
    public IReadOnlyDictionary<Moveable, Vector2> Anchors => m_Anchors;

    public Vector2 AnchorOrigin => Transform.Position.AsVector2();

    public void Add(Moveable? target, Vector2 offset)
    {
        if (!target.Exists() || !m_Targets.TryAdd(target, offset))
            return;
        m_Anchors[target] = CalculateAnchor(target);
        DidAddTarget?.Invoke(target, offset);
    }

    public void Remove(Moveable? target)
    {
        if (target is null || !m_Targets.Remove(target))
            return;
        m_Anchors.Remove(target);
        DidRemoveTarget?.Invoke(target);
    }

    /// <summary>Finds all anchors anew, so that whatever is at a side now doesn't push until it moves on.</summary>
    public void RecalculateAnchors()
    {
        m_Anchors.Clear();
        foreach (Moveable target in m_Targets.Keys)
            m_Anchors[target] = CalculateAnchor(target);
        DidRecalculateAnchors?.Invoke();
    }

    public Vector2 GetOffset(Moveable target) => m_Targets.GetValueOrDefault(target);
    public Vector2 GetPosition(Moveable target) => target.Position + GetOffset(target);

    public void ApplyTrackingForce()
    {
        float response = 0;
        foreach (Moveable target in m_Targets.Keys)
        {
            if (target.Exists())
                response += GetTrackingResponse(target);
        }
        if (Moveable is { } moveable)
            moveable.Velocity += ClampTrackingForce(new(response * Strength, 0));
        DidApplyTrackingForce?.Invoke();
    }

    /// <summary>How strongly a thing pushes the scenery; 0 for one that would push the view farther past an end.</summary>
    public float GetTrackingResponse(Moveable target)
    {
        float response = CalculateTrackingResponse(target);
        return Moveable is { } moveable && Bounds?.GetBleed(moveable.Position).X * response > 0 ? 0 : response;
    }

    /// <summary>
    /// How strongly a thing pushes the scenery: not at all in the safe area, fully at the side of the screen. A thing to the left pushes it
    /// right.
    /// </summary>
    public float CalculateTrackingResponse(Moveable target)
    {
        float halfWidth = Camera is { } camera ? camera.Aspect * camera.OrthographicSize : 0;
        float safe = SafeArea * halfWidth, distance = GetDistance(target);
        float edge = Sine.EaseInOut(0, 1, MathUtil.PartOf(Math.Abs(distance) - safe, halfWidth - safe));
        return (distance > 0 ? -1 : 1) * edge * CalculateAnchorResponse(target);
    }

    public float CalculateAnchorResponse(Moveable target)
    {
        Vector2 anchor = m_Anchors[target] = CalculateAnchor(target);
        return Sine.EaseInOut(0, 1, MathUtil.PartOf(Math.Abs(GetDistance(target) - anchor.X), ResponseFade));
    }

    public Vector2 CalculateAnchor(Moveable target)
    {
        float distance = GetDistance(target);
        return m_Anchors.TryGetValue(target, out Vector2 anchor) && Math.Abs(distance) >= Math.Abs(anchor.X) ? anchor : new(distance, 0);
    }

    /// <summary>Trims a force whose glide would carry the scenery past an end.</summary>
    public Vector2 ClampTrackingForce(Vector2 force) => Moveable is { } moveable && Bounds is { } bounds
        ? force with { X = Clamp(force.X, moveable.Velocity.X, moveable.Position.X, bounds.MarginLeft.X, bounds.MarginRight.X) }
        : force;

    /// <summary>Trims a force along one axis whose glide would end below the least or above the greatest position.</summary>
    internal float Clamp(float force, float velocity, float position, float least, float most)
    {
        // Without damping no glide ever ends; the limiter brings the view back.
        if (force == 0 || Damper is not { Damping: > 0 and float damping })
            return force;
        float travel = (velocity + force) / damping, gap = (travel < 0 ? least : most) - position;
        return Math.Abs(gap) < Math.Abs(travel) ? force + Math.Clamp(gap * damping - velocity - force, -2 * Math.Abs(force), 2 * Math.Abs(force)) : force;
    }

    float GetDistance(Moveable target) => GetPosition(target).X - AnchorOrigin.X;
}
