namespace PaperTheatre.Painting;

/// <summary>Keeps looking at the finger that paints: by turning, or by moving like a pupil.</summary>
public sealed partial class Onlooker : Component
{
    /// <summary>The part of the remaining way that its look goes in each frame.</summary>
    const float Haste = 0.12f;

    /// <summary>The distance of the finger, in units, at which the onlooker has turned or moved as far as it can.</summary>
    const float Far = 4;

    Vector3 m_Home;
    Vector2 m_Look;

    /// <summary>How far it turns to look at what lies high above it, in degrees.</summary>
    [SceneData] public float Turn { get; set; }

    /// <summary>How far it moves towards the finger at most, in units.</summary>
    [SceneData] public float Reach { get; set; }

    [FindAbove] partial Easel? Easel { get; }

    protected override void Wake() => m_Home = Transform.LocalPosition;

    protected override void Update()
    {
        Vector2 way = Easel?.Finger is { } finger ? (finger - Transform.Position.AsVector2()) / Far : default;
        m_Look = Vector2.Lerp(m_Look, way.LengthSquared() > 1 ? Vector2.Normalize(way) : way, Haste);
        Transform.LocalPosition = m_Home + new Vector3(m_Look * Reach, 0);
        Transform.LocalAngles = new(0, 0, m_Look.Y * Turn);
    }
}
