/*
 * Eases from a to b along parts of a sine or cosine wave. Progress beyond 0 to 1 turns back:
 * EaseOut is at a again when t = 2.
 */
namespace DezoEasing;

/// <summary>The softest easing, like a swing.</summary>
public static class Sine
{
    /// <summary>
    /// The cosine starts at 1 and falls to 0, hence b is added here, not a.
    /// </summary>
    public static float EaseIn(float a, float b, float t) => (a - b) * MathF.Cos(t * MathF.PI / 2) + b;
    public static float EaseOut(float a, float b, float t) => (b - a) * MathF.Sin(t * MathF.PI / 2) + a;
    public static float EaseInOut(float a, float b, float t) => (a - b) / 2 * (MathF.Cos(MathF.PI * t) - 1) + a;

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseIn(0, 1, t);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseOut(0, 1, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => a + (b - a) * EaseInOut(0, 1, t);
}
