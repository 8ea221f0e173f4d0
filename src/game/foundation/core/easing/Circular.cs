namespace DezoEasing;

/// <summary>An easing along a quarter of a circle. It has no value for progress outside 0 to 1: the answer there is not a number.</summary>
public static class Circular
{
    public static float EaseIn(float a, float b, float t) => (a - b) * (MathF.Sqrt(1 - t * t) - 1) + a;
    public static float EaseOut(float a, float b, float t) => (b - a) * MathF.Sqrt(1 - (t - 1) * (t - 1)) + a;

    public static float EaseInOut(float a, float b, float t)
    {
        float half = (b - a) / 2, u = 2 * t, v = u - 2;
        return u < 1 ? -half * (MathF.Sqrt(1 - u * u) - 1) + a : half * (MathF.Sqrt(1 - v * v) + 1) + a;
    }

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseIn(0, 1, t);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseOut(0, 1, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseInOut(0, 1, t);
}
