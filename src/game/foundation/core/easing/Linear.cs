namespace DezoEasing;

/// <summary>An easing at even speed. It is the only one that stops at its ends: progress is held between 0 and 1.</summary>
public static class Linear
{
    public static float EaseIn(float a, float b, float t) => (b - a) * Math.Clamp(t, 0, 1) + a;
    public static float EaseOut(float a, float b, float t) => EaseIn(a, b, t);
    public static float EaseInOut(float a, float b, float t) => EaseIn(a, b, t);

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => EaseIn(a, b, t);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => EaseIn(a, b, t);
}
