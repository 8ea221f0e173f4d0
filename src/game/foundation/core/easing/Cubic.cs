/*
 * Moves a value from a to b by the cube of progress t. The Vector3 overloads ease from 0 to 1 once
 * and scale the whole way by the result, so their components keep in step.
 */
namespace DezoEasing;

/// <summary>An easing like <see cref="Quadratic"/>, more marked.</summary>
public static class Cubic
{
    public static float EaseIn(float a, float b, float t) => (b - a) * t * t * t + a;

    public static float EaseOut(float a, float b, float t)
    {
        t -= 1;
        return (b - a) * (t * t * t + 1) + a;
    }

    public static float EaseInOut(float a, float b, float t)
    {
        float half = (b - a) / 2, u = 2 * t, v = u - 2;
        // The second half measures v back from the end: at t = 0.75 it is -0.5, which gives half *
        // 1.875, or 0.9375 of the way.
        return u < 1 ? half * u * u * u + a : half * (v * v * v + 2) + a;
    }

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseIn(0, 1, t);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseOut(0, 1, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseInOut(0, 1, t);
}
