namespace Stagehand;

/// <summary>A point of a curve, with how steeply it is reached and left. An endless slope makes a step instead of a way.</summary>
[SceneData]
public readonly partial record struct CurveKey(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

/// <summary>A value over time, drawn smoothly through its keys. Before the first and after the last it stays as it is there.</summary>
[SceneData]
public sealed partial class Curve
{
    [SceneData] CurveKey[] m_Keys = [];

    public Curve() { }

    /// <summary>A curve through these keys, which can come in any order.</summary>
    public Curve(params ReadOnlySpan<CurveKey> keys)
    {
        m_Keys = keys.ToArray();
        m_Keys.AsSpan().Sort(static (a, b) => a.Time.CompareTo(b.Time));
    }

    /// <summary>The time of the first key; 0 for a curve without any.</summary>
    public float StartTime => m_Keys.Length > 0 ? m_Keys[0].Time : 0;
    public float EndTime => m_Keys.Length > 0 ? m_Keys[^1].Time : 0;

    /// <summary>A curve that goes from one value to the other in a straight line.</summary>
    public static Curve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
        return new(new CurveKey(startTime, startValue, slope, slope), new CurveKey(endTime, endValue, slope, slope));
    }

    /// <summary>A curve that goes from one value to the other, beginning and ending at rest.</summary>
    public static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue) =>
        new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    /// <summary>The value at a time; 0 for a curve without keys.</summary>
    public float Evaluate(float time)
    {
        CurveKey[] keys = m_Keys;
        if (keys.Length == 0)
            return 0;
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0 || next == keys.Length)
            return keys[Math.Max(next - 1, 0)].Value;

        ref readonly CurveKey from = ref keys[next - 1], to = ref keys[next];
        if (!float.IsFinite(from.SlopeOut) || !float.IsFinite(to.SlopeIn))
            return from.Value;
        float length = to.Time - from.Time, t = (time - from.Time) / length, rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * from.Value + t * length * from.SlopeOut)
            + t * t * ((1 + 2 * rest) * to.Value - rest * length * to.SlopeIn);
    }
}
