using DezoEasing;
using DezoPlayset.Core;
using DezoUtils;

namespace DezoPlayset.Panning;

/// <summary>Lets the view follow what is carried to the upper or lower edge of the screen: the same things that it follows to the sides.</summary>
public sealed partial class TiltTargetTracker : Component
{
    readonly Dictionary<Moveable, Vector2> m_Targets = [];
    readonly Dictionary<Moveable, Vector2> m_Anchors = [];

    [SceneData] public partial PanTargetTracker? PanTargetTracker { get; set; }
    [SceneData] public partial TiltBounds? Bounds { get; set; }

    /// <summary>The part of the screen's height, around the middle, in which things don't push.</summary>
    [SceneData] public float SafeArea { get; set; }

    /// <summary>The things that the view follows, each with the offset of the point that is kept in view.</summary>
    public IReadOnlyDictionary<Moveable, Vector2> Targets => m_Targets;

    /// <summary>Where each target was nearest to the middle.</summary>
    public IReadOnlyDictionary<Moveable, Vector2> Anchors => m_Anchors;

    public Vector2 GetOffset(Moveable target) => m_Targets.GetValueOrDefault(target);

    public Vector2 CalculateAnchor(Moveable target)
    {
        float distance = GetDistance(target);
        return m_Anchors.TryGetValue(target, out Vector2 anchor) && Math.Abs(distance) >= Math.Abs(anchor.Y) ? anchor : new(0, distance);
    }

    public float CalculateAnchorResponse(Moveable target)
    {
        Vector2 anchor = m_Anchors[target] = CalculateAnchor(target);
        return Sine.EaseInOut(0, 1, MathUtil.PartOf(Math.Abs(GetDistance(target) - anchor.Y), PanTargetTracker?.ResponseFade ?? 0));
    }

    /// <summary>
    /// How strongly a thing pushes the scenery: not at all in the safe area, fully at the edge of the screen. A thing above pushes it down.
    /// </summary>
    public float GetTrackingResponse(Moveable target)
    {
        float halfHeight = PanTargetTracker?.Camera?.OrthographicSize ?? 0, safe = SafeArea * halfHeight, distance = GetDistance(target);
        float edge = Sine.EaseInOut(0, 1, MathUtil.PartOf(Math.Abs(distance) - safe, halfHeight - safe));
        return (distance > 0 ? -1 : 1) * edge * CalculateAnchorResponse(target);
    }

    /// <summary>Trims a force whose glide would carry the scenery past an end.</summary>
    public Vector2 ClampTrackingForce(Vector2 force) => PanTargetTracker is { Moveable: { } moveable } tracker && Bounds is { } bounds
        ? new(0, tracker.Clamp(force.Y, moveable.Velocity.Y, moveable.Position.Y, bounds.MarginDown.Y, bounds.MarginUp.Y))
        : force;

    float GetDistance(Moveable target) => PanTargetTracker is { } tracker ? (target.Position + GetOffset(target) - tracker.AnchorOrigin).Y : 0;

    [ListensTo(nameof(PanTargetTracker), nameof(PanTargetTracker.DidAddTarget))]
    void Add(Moveable target, Vector2 offset)
    {
        if (m_Targets.TryAdd(target, offset))
            m_Anchors[target] = CalculateAnchor(target);
    }

    [ListensTo(nameof(PanTargetTracker), nameof(PanTargetTracker.DidRemoveTarget))]
    void Remove(Moveable target)
    {
        m_Targets.Remove(target);
        m_Anchors.Remove(target);
    }

    [ListensTo(nameof(PanTargetTracker), nameof(PanTargetTracker.DidApplyTrackingForce))]
    void ApplyTrackingForce()
    {
        if (PanTargetTracker is not { Moveable: { } moveable } tracker)
            return;
        float response = 0;
        foreach (Moveable target in m_Targets.Keys)
        {
            if (target.Exists())
                response += GetTrackingResponse(target);
        }
        moveable.Velocity += ClampTrackingForce(new(0, response * tracker.Strength));
    }

    [ListensTo(nameof(PanTargetTracker), nameof(PanTargetTracker.DidRecalculateAnchors))]
    void RecalculateAnchors()
    {
        m_Anchors.Clear();
        foreach (Moveable target in m_Targets.Keys)
            m_Anchors[target] = CalculateAnchor(target);
    }

    protected override void Enabled()
    {
        if (PanTargetTracker is not { } tracker)
            return;
        foreach ((Moveable target, Vector2 offset) in tracker.Targets)
            Add(target, offset);
    }

    /// <summary>Forgets its targets: while it is off, it doesn't even hear that a thing was let go.</summary>
    protected override void Disabled()
    {
        m_Targets.Clear();
        m_Anchors.Clear();
    }
}
