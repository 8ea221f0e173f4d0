namespace Stagehand;

/// <summary>Movements that start gently, and arrive without a jolt.</summary>
public static class Smoothing
{
    /// <summary>Turns an even progress from 0 to 1 into one that begins and ends at rest.</summary>
    public static float Step(float part) => part * part * (3 - 2 * part);

    /// <summary>
    /// Lets a value follow another as if on a spring that never swings. The velocity belongs to the caller, who keeps it from frame to
    /// frame.
    /// </summary>
    /// <param name="time">Roughly how many seconds it takes.</param>
    /// <param name="topSpeed">The greatest speed, in units a second; 0 lets the value come to rest where it is.</param>
    public static Vector3 Follow(Vector3 from, Vector3 to, ref Vector3 velocity, float time, float delta, float topSpeed = float.PositiveInfinity)
    {
        if (delta <= 0)
            return from;
        time = MathF.Max(time, 0.0001f);
        Vector3 way = from - to;
        float length = way.Length(), longest = topSpeed * time;
        if (length > longest)
            way *= longest / length;
        float pull = 2 / time, left = MathF.Exp(-pull * delta);
        Vector3 swing = (velocity + pull * way) * delta, place = from - way + (way + swing) * left;
        velocity = (velocity - pull * swing) * left;
        // Past its goal, it has arrived.
        if (Vector3.Dot(to - from, place - to) <= 0)
            return place;
        velocity = Vector3.Zero;
        return to;
    }

    public static float Follow(float from, float to, ref float velocity, float time, float delta)
    {
        Vector3 velocities = new(velocity, 0, 0);
        float place = Follow(new(from, 0, 0), new(to, 0, 0), ref velocities, time, delta).X;
        velocity = velocities.X;
        return place;
    }
}
