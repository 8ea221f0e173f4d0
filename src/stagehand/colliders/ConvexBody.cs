namespace Stagehand;

/// <summary>
/// A round-edged body: everything within a radius of the hull of some points. A sphere has one point, a capsule two, a box
/// eight; so one way of measuring serves all of them, also when they are flat.
/// </summary>
sealed class ConvexBody
{
    /// <summary>How near something has to come to touch the surface, in scene units.</summary>
    const float Touch = 1e-4f;

    const int MaxRounds = 64;
    Vector3[] m_Points = [];
    int m_Count;
    float m_Radius;

    public ReadOnlySpan<Vector3> Points => m_Points.AsSpan(0, m_Count);

    public Bounds Bounds
    {
        get
        {
            Bounds core = Bounds.Around(Points);
            return core with { Extents = core.Extents + new Vector3(m_Radius) };
        }
    }

    /// <summary>Gives the body new points, which the caller fills in, and the radius around them.</summary>
    public Span<Vector3> Set(int count, float radius)
    {
        if (m_Points.Length < count)
            m_Points = new Vector3[count];
        (m_Count, m_Radius) = (count, radius);
        return m_Points.AsSpan(0, count);
    }

    public bool Contains(Vector3 point) => m_Count > 0 && HullDistance.Between([point], Points).Length() <= m_Radius + Touch;

    public bool Overlaps(ConvexBody other) => m_Count > 0 && other.m_Count > 0
        && HullDistance.Between(Points, other.Points).Length() <= m_Radius + other.m_Radius;

    /// <summary>Whether the ray meets the surface within the reach, and how far away. A ray that begins inside never does.</summary>
    public bool IsHitBy(in Ray ray, float reach, out float distance)
    {
        distance = 0;
        for (int i = 0; i < MaxRounds && m_Count > 0 && distance <= reach; i++)
        {
            // The whole body lies behind the plane through its nearest point, so the ray can go on to there at once.
            Vector3 gap = HullDistance.Between([ray.At(distance)], Points);
            float length = gap.Length(), rest = length - m_Radius;
            if (rest < Touch)
                return distance > 0;
            float approach = -Vector3.Dot(ray.Direction, gap) / length;
            if (approach <= 0)
                return false;
            distance += rest / approach;
        }
        return false;
    }
}
