namespace DezoEasing;

/// <summary>An easing that is almost still, then very fast. Its curve never quite reaches the still end, so progress very close to that counts as being there.</summary>
public static class Exponential
{
    const float Close = 0.0001f;

    public static float EaseIn(float a, float b, float t) =>
        MathF.Abs(t) < Close ? a : (b - a) * MathF.Pow(2, 10 * (t - 1)) + a;

    public static float EaseOut(float a, float b, float t) =>
        MathF.Abs(t - 1) < Close ? b : (b - a) * (1 - MathF.Pow(2, -10 * t)) + a;

    public static float EaseInOut(float a, float b, float t)
    {
        if (MathF.Abs(t) < Close)
            return a;
        if (MathF.Abs(t - 1) < Close)
            return b;
        float half = (b - a) / 2, u = 2 * t;
        return u < 1 ? half * MathF.Pow(2, 10 * (u - 1)) + a : half * (2 - MathF.Pow(2, -10 * (u - 1))) + a;
    }

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseIn(0, 1, t);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseOut(0, 1, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseInOut(0, 1, t);
}
