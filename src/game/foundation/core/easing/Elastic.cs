/*
 * Eases from a to b along a sine wave whose height grows or shrinks by powers of two. The easing
 * methods answer the two ends themselves and leave the rest to a Swing, which settles amplitude,
 * period and shift once and then gives the wave's offset at a time. The Vector3 overloads ease
 * from 0 to 1 and scale the way by that.
 */
namespace DezoEasing;

/// <summary>An easing that swings like a plucked string. An amplitude of 0 means the whole way from a to b, a period of 0 the usual one.</summary>
public static class Elastic
{
    const float Close = 0.0001f;

    public static float EaseIn(float a, float b, float t) => EaseIn(a, b, t, 0, 0);
    public static float EaseOut(float a, float b, float t) => EaseOut(a, b, t, 0, 0);
    public static float EaseInOut(float a, float b, float t) => EaseInOut(a, b, t, 0, 0);

    public static float EaseIn(float a, float b, float t, float amplitude, float period)
    {
        // The wave never dies out fully: at t = 0 its height is still 1/1024 of the amplitude, so
        // the ends are answered directly.
        if (MathF.Abs(t) < Close)
            return a;
        if (MathF.Abs(t - 1) < Close)
            return b;
        return a - new Swing(b - a, amplitude, period, 0.3f).At(t - 1, 10);
    }

    public static float EaseOut(float a, float b, float t, float amplitude, float period)
    {
        if (MathF.Abs(t) < Close)
            return a;
        if (MathF.Abs(t - 1) < Close)
            return b;
        return new Swing(b - a, amplitude, period, 0.3f).At(t, -10) + b;
    }

    public static float EaseInOut(float a, float b, float t, float amplitude, float period)
    {
        float v = 2 * t - 1;
        if (MathF.Abs(t) < Close)
            return a;
        if (MathF.Abs(v - 1) < Close)
            return b;
        Swing swing = new(b - a, amplitude, period, 0.45f);
        // Both halves meet in the middle: at v = 0 the swing is -(b - a), so either formula gives
        // (a + b) / 2.
        return v < 0 ? a - 0.5f * swing.At(v, 10) : 0.5f * swing.At(v, -10) + b;
    }

    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t) => EaseIn(a, b, t, 0, 0);
    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t) => EaseOut(a, b, t, 0, 0);
    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t) => EaseInOut(a, b, t, 0, 0);

    /// <summary>
    /// The amplitude counts in whole ways here, as the inner easing runs from 0 to 1: 2 is twice
    /// the distance. In the float overload it is in the units of a and b.
    /// </summary>
    public static Vector3 EaseIn(Vector3 a, Vector3 b, float t, float amplitude, float period) =>
        a + (b - a) * EaseIn(0, 1, t, amplitude, period);

    public static Vector3 EaseOut(Vector3 a, Vector3 b, float t, float amplitude, float period) =>
        a + (b - a) * EaseOut(0, 1, t, amplitude, period);

    public static Vector3 EaseInOut(Vector3 a, Vector3 b, float t, float amplitude, float period) =>
        a + (b - a) * EaseInOut(0, 1, t, amplitude, period);

    readonly struct Swing
    {
        readonly float m_Amplitude, m_Period, m_Shift;

        public Swing(float change, float amplitude, float period, float usualPeriod)
        {
            m_Period = MathF.Abs(period) < Close ? usualPeriod : period;
            // A swing smaller than the way could never reach its end.
            bool isWholeWay = MathF.Abs(amplitude) < Close || MathF.Abs(change) > amplitude;
            m_Amplitude = isWholeWay ? change : amplitude;
            // The shift makes the swing equal -change at time 0, which is what lets the curves
            // meet their ends. A full-way swing needs a quarter period. Otherwise, change 1,
            // amplitude 2 and period 0.3 give 0.3 / 12 = 0.025. The test above keeps the ratio
            // within -1 to 1, where Asin has a value.
            m_Shift = isWholeWay ? m_Period / 4 : m_Period / MathF.Tau * MathF.Asin(change / amplitude);
        }

        public float At(float time, float growth) =>
            m_Amplitude * MathF.Pow(2, growth * time) * MathF.Sin((time - m_Shift) * MathF.Tau / m_Period);
    }
}
