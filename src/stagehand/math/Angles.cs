namespace Stagehand;

/// <summary>Turns as people write them: degrees about x, y and z, applied in the order z, x, y.</summary>
public static class Angles
{
    public const float ToRadians = MathF.PI / 180f;
    public const float ToDegrees = 180f / MathF.PI;

    public static Quaternion ToRotation(Vector3 degrees)
    {
        if (degrees is not { X: 0, Y: 0 })
            return Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);
        // Nearly everything only turns in the plane of the screen, and much of it in every frame.
        (float sin, float cos) = MathF.SinCos(degrees.Z * ToRadians / 2);
        return new(0, 0, sin, cos);
    }

    public static Quaternion ToRotation(float x, float y, float z) => ToRotation(new Vector3(x, y, z));

    /// <summary>The angles of a rotation in degrees, each from 0 up to 360.</summary>
    public static Vector3 FromRotation(Quaternion q)
    {
        if (q is { X: 0, Y: 0 })
            return new(0, 0, Turn(2 * MathF.Atan2(q.Z, q.W)));
        float sinX = 2 * (q.W * q.X - q.Y * q.Z);
        float x, y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // Looking straight up or down, y and z turn about the same line; all of it is told as y.
            x = MathF.CopySign(MathF.PI / 2, sinX);
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            x = MathF.Asin(sinX);
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new(Turn(x), Turn(y), Turn(z));
    }

    /// <summary>The shortest turn that brings one direction to another; between opposite ones it goes through the picture's plane.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        float lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        if (!(lengths > 0))
            return Quaternion.Identity;
        float cosine = Vector3.Dot(from, to) / lengths;
        if (cosine > -0.999999f)
            return Quaternion.Normalize(new(Vector3.Cross(from, to) / lengths, 1 + cosine));
        Vector3 axis = Vector3.Cross(from, Vector3.Cross(Vector3.UnitZ, from));
        return new(axis.LengthSquared() > 1e-6f * from.LengthSquared() * from.LengthSquared() ? Vector3.Normalize(axis) : Vector3.UnitY, 0);
    }

    /// <summary>The shorter way from one angle to another, from -180 to 180.</summary>
    public static float Difference(float from, float to)
    {
        float delta = Repeat(to - from, 360);
        return delta > 180 ? delta - 360 : delta;
    }

    public static float Repeat(float value, float length) => Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    static float Turn(float radians)
    {
        float degrees = Repeat(radians * ToDegrees, 360);
        return degrees >= 360 ? 0 : degrees;
    }
}
