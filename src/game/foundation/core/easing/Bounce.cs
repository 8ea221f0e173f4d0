namespace DezoEasing;

/// <summary>An easing that falls and bounces like a ball, touching the end value several times.</summary>
public static class Bounce
{
    public static float EaseIn(float a, float b, float t) => (b - a) * (1 - Fall(1 - t)) + a;
    public static float EaseOut(float a, float b, float t) => (b - a) * Fall(t) + a;

    public static float EaseInOut(float a, float b, float t) =>
        t < 0.5f ? (b - a) * (1 - Fall(1 - 2 * t)) * 0.5f + a : (b - a) * (Fall(2 * t - 1) + 1) * 0.5f + a;

    /// <summary>Four arcs, each lower than the one before.</summary>
    static float Fall(float x) => x switch
    {
        < 1 / 2.75f => Arc(x, 0, 0),
        < 2 / 2.75f => Arc(x, 1.5f / 2.75f, 0.75f),
        < 2.5f / 2.75f => Arc(x, 2.25f / 2.75f, 0.9375f),
        _ => Arc(x, 2.625f / 2.75f, 0.984375f),
    };

    static float Arc(float x, float middle, float height) => 7.5625f * (x - middle) * (x - middle) + height;

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseIn(0, 1, t);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseOut(0, 1, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseInOut(0, 1, t);
}
