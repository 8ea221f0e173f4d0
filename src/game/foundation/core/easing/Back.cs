namespace DezoEasing;

/// <summary>An easing that takes a run-up, or shoots past the end and comes back. An overshoot of 0 asks for the usual tenth of the way.</summary>
public static class Back
{
    public static float EaseIn(float a, float b, float t) => EaseIn(a, b, t, 0);
    public static float EaseOut(float a, float b, float t) => EaseOut(a, b, t, 0);
    public static float EaseInOut(float a, float b, float t) => EaseInOut(a, b, t, 0);

    public static float EaseIn(float a, float b, float t, float overshoot)
    {
        float s = OrDefault(overshoot);
        return (b - a) * t * t * ((s + 1) * t - s) + a;
    }

    public static float EaseOut(float a, float b, float t, float overshoot)
    {
        float s = OrDefault(overshoot), v = t - 1;
        return (b - a) * (v * v * ((s + 1) * v + s) + 1) + a;
    }

    public static float EaseInOut(float a, float b, float t, float overshoot)
    {
        // Each half covers half the way, so it has to overshoot by more to look the same.
        float s = OrDefault(overshoot) * 1.525f, half = (b - a) / 2, u = 2 * t, v = u - 2;
        return u < 1 ? half * (u * u * ((s + 1) * u - s)) + a : half * (v * v * ((s + 1) * v + s) + 2) + a;
    }

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => EaseIn(a, b, t, 0);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => EaseOut(a, b, t, 0);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => EaseInOut(a, b, t, 0);

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t, float overshoot) => a + (b - a) * EaseIn(0, 1, t, overshoot);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t, float overshoot) => a + (b - a) * EaseOut(0, 1, t, overshoot);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t, float overshoot) => a + (b - a) * EaseInOut(0, 1, t, overshoot);

    static float OrDefault(float overshoot) => MathF.Abs(overshoot) < 0.0001f ? 1.70158f : overshoot;
}
