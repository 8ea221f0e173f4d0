using DezoPlayset.Core;

namespace DezoPlayset.Walking;

/// <summary>
/// Two bones that reach from this object to a point, with a knee between them. What is too far away they point at; what is too
/// close they fold up for.
/// </summary>
public sealed partial class IKLeg : Component
{
    [SceneData] Vector2 m_LocalEndPoint = -Vector2.UnitY;

    /// <summary>Raised when the foot has moved, with its way in the scene.</summary>
    public event Action<IKLeg, Vector2>? EndPointDidMove;

    [SceneData] public partial Rotatable? Thigh { get; set; }
    [SceneData] public partial Rotatable? Shin { get; set; }

    /// <summary>Whether the knee bends the other way.</summary>
    [SceneData] public bool IsKneeInverted { get; set; }

    /// <summary>Where the foot is, seen from the leg.</summary>
    public Vector2 LocalEndPoint { get => m_LocalEndPoint; set => SetLocalEndPoint(value); }

    public Vector2 EndPoint
    {
        get => Transform.ToScenePoint(m_LocalEndPoint.AsVector3()).AsVector2();
        set => SetLocalEndPoint(Transform.ToLocalPoint(value.AsVector3()).AsVector2());
    }

    /// <summary>The length of the leg when it is stretched out.</summary>
    public float Length => (Thigh?.Length ?? 0) + (Shin?.Length ?? 0);

    public Vector2 Position => Transform.Position.AsVector2();

    public void SetLocalEndPoint(Vector2 point)
    {
        if (Thigh is { } thigh && Shin is { } shin)
            Reach(point, thigh, shin);
        Vector2 way = point - m_LocalEndPoint;
        m_LocalEndPoint = point;
        if (way != Vector2.Zero)
            EndPointDidMove?.Invoke(this, Transform.ToSceneVector(way.AsVector3()).AsVector2());
    }

    void Reach(Vector2 point, Rotatable thigh, Rotatable shin)
    {
        // All of it is seen from the leg, so that it may be turned and have any size.
        float upper = LengthOf(thigh), lower = LengthOf(shin), both = 2 * upper * lower;
        float knee = both > 0 ? MathF.Acos(Math.Clamp((point.LengthSquared() - upper * upper - lower * lower) / both, -1, 1)) : 0;
        if (IsKneeInverted)
            knee = -knee;
        float along = upper + lower * MathF.Cos(knee), aside = lower * MathF.Sin(knee);
        Point(thigh, Transform.ToSceneVector(Vector3.UnitX), MathF.Atan2(along * point.Y - aside * point.X, along * point.X + aside * point.Y));
        shin.Transform.Position = new(thigh.EndPoint, shin.Transform.Position.Z);
        Point(shin, thigh.RadialVector.AsVector3(), knee);
    }

    float LengthOf(Rotatable bone) => Transform.ToLocalVector(bone.RadialVector.AsVector3()).Length();

    /// <summary>Turns a bone so that its end lies at an angle from a direction in the scene.</summary>
    static void Point(Rotatable bone, Vector3 from, float radians)
    {
        Vector3 seen = bone.Transform.Parent?.ToLocalVector(from) ?? from;
        bone.Radians = MathF.Atan2(seen.Y, seen.X) + radians - MathF.Atan2(bone.LocalEndPoint.Y, bone.LocalEndPoint.X);
    }
}
