namespace DezoUtils;

/// <summary>Curves, angles in degrees, and values that go round.</summary>
public static class MathUtil
{
    /// <summary>The square root of 2π.</summary>
    public const float SQRT_TWO_PI = 2.5066283f;

    public static Vector3 Bezier(Vector3 p0, Vector3 p1, Vector3 p2, float t)
    {
        float s = 1 - t;
        return s * s * p0 + 2 * s * t * p1 + t * t * p2;
    }

    public static Vector3 Bezier(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        float s = 1 - t;
        return s * s * s * p0 + 3 * s * s * t * p1 + 3 * s * t * t * p2 + t * t * t * p3;
    }

    /// <summary>Where the curve heads at t, longer where it runs faster.</summary>
    public static Vector3 BezierTangent(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        float s = 1 - t;
        return -3 * s * s * p0 + (3 * s * s - 6 * s * t) * p1 + (6 * s * t - 3 * t * t) * p2 + 3 * t * t * p3;
    }

    public static float RandomSign() => Chance.Range(0, 2) == 0 ? 1 : -1;

    /// <summary>
    /// The angle between two directions, negative when the turn from one to the other runs against the axis. Opposite
    /// directions, like equal ones, have no side to turn to and give 0.
    /// </summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 positiveAxis)
    {
        Vector3 cross = Vector3.Cross(from, to);
        if (cross == Vector3.Zero)
            return 0;
        float angle = MathF.Atan2(cross.Length(), Vector3.Dot(from, to)) * Angles.ToDegrees;
        return Vector3.Dot(cross, positiveAxis) < 0 ? -angle : angle;
    }

    public static float SignedAngle(Vector3 from, Vector3 to) => SignedAngle(from, to, Vector3.UnitZ);

    public static Vector2 PolarToCartesian(Polar polar) => polar.Radius * new Vector2(MathF.Cos(polar.Theta), MathF.Sin(polar.Theta));

    public static Polar CartesianToPolar(Vector2 v) => new(v.Length(), MathF.Atan2(v.Y, v.X));

    public static Vector3 SphericalToCartesian(Spherical spherical) => SphericalToCartesian(spherical.Radius, spherical.Theta, spherical.Phi);

    public static Vector3 SphericalToCartesian(float r, float theta, float phi) =>
        r * new Vector3(MathF.Cos(theta) * MathF.Sin(phi), MathF.Sin(theta) * MathF.Sin(phi), MathF.Cos(phi));

    public static Spherical CartesianToSpherical(Vector3 v)
    {
        float length = v.Length();
        return new(length, MathF.Atan2(v.Y, v.X), length > 0 ? MathF.Acos(Math.Clamp(v.Z / length, -1, 1)) : 0);
    }

    /// <summary>The value that lies a whole number of periods from t and at most half a period from shift.</summary>
    public static float WrappedPeriodic(float t, float period, float shift)
    {
        period = MathF.Abs(period);
        float offset = (t - shift) % period;
        if (offset <= -period / 2)
            offset += period;
        else if (offset > period / 2)
            offset -= period;
        return offset + shift;
    }

    public static float WrappedPeriodic(float t, float period) => WrappedPeriodic(t, period, 0);

    /// <summary>The same angle above -180 and up to 180 degrees.</summary>
    public static float WrappedAngle(float degrees) => WrappedPeriodic(degrees, 360, 0);

    /// <summary>The same angle above 0 and up to 360 degrees: a full turn stands for none.</summary>
    public static float PositiveAngle(float degrees) => WrappedPeriodic(degrees, 360, 180);

    /// <summary>How much of a whole a part is, from 0 to 1. Any part of nothing counts as all of it.</summary>
    public static float PartOf(float part, float whole) => part <= 0 ? 0 : whole > 0 ? Math.Min(part / whole, 1) : 1;

    public static float Gaussian01(float x) => MathF.Exp(-x * x / 2) / SQRT_TWO_PI;

    public static float Gaussian(float mean, float standardDeviation, float x) => Gaussian01((x - mean) / standardDeviation) / standardDeviation;
}

/// <summary>A point of the plane by its distance and its angle in radians.</summary>
public record struct Polar(float Radius, float Theta);

/// <summary>A point in space by its distance and two angles in radians: about z, and away from z.</summary>
public record struct Spherical(float Radius, float Theta, float Phi);
