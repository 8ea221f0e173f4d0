/*
 * Moves a value from a to b by the square of progress, with the Vector3 overloads scaling the
 * whole way by one eased number.
 */
namespace DezoEasing;

/// <summary>A gentle easing: the speed grows evenly. Progress beyond 0 to 1 goes on along the curve.</summary>
public static class Quadratic
{
    public static float EaseIn(float a, float b, float t) => (b - a) * t * t + a;
    public static float EaseOut(float a, float b, float t) => (a - b) * t * (t - 2) + a;

    public static float EaseInOut(float a, float b, float t)
    {
        float half = (b - a) / 2, u = 2 * t;
        // At t = 0.75, u is 1.5 and the bracket is 0.5 * -1.5 - 1 = -1.75, so the value stands at
        // 0.875 of the way.
        return u < 1 ? half * u * u + a : -half * ((u - 1) * (u - 3) - 1) + a;
    }

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseIn(0, 1, t);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseOut(0, 1, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseInOut(0, 1, t);
}
