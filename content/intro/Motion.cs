namespace Content.Intro;

/// <summary>A moment of a motion. At a hit it arrives and leaves at full speed, like a foot on the floor.</summary>
readonly record struct Moment(float Time, float Value, bool IsHit = false)
{
    public static implicit operator Moment((float Time, float Value) moment) => new(moment.Time, moment.Value);
}

/// <summary>How things move from one moment to the next.</summary>
static class Motion
{
    public static Moment Hit(float time, float value) => new(time, value, IsHit: true);

    /// <summary>
    /// A smooth way through all moments that never goes further than they say: it comes to rest where it turns back, and
    /// between rest and a hit it falls as things fall.
    /// </summary>
    public static Curve Through(params ReadOnlySpan<Moment> moments)
    {
        CurveKey[] keys = new CurveKey[moments.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            float before = i > 0 ? Slope(moments[i - 1], moments[i]) : 0, after = i + 1 < keys.Length ? Slope(moments[i], moments[i + 1]) : 0;
            float slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
            keys[i] = moments[i].IsHit
                ? new(moments[i].Time, moments[i].Value, 2 * before, 2 * after)
                : new(moments[i].Time, moments[i].Value, slope, slope);
        }
        return new(keys);

        static float Slope(Moment from, Moment to) => (to.Value - from.Value) / (to.Time - from.Time);
    }

    /// <summary>How far something has come, from 0 to 1.</summary>
    public static float Through(this float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);

    /// <summary>How far something has come that begins and ends gently, from 0 to 1.</summary>
    public static float Ease(this float time, float from, float to) => Smoothing.Step(time.Through(from, to));

    /// <summary>
    /// How far something on a spring has come, from 0 to 1: it gets there after the seconds given, goes too far by the share given, and
    /// settles.
    /// </summary>
    public static float Spring(this float time, float from, float seconds, float overshoot = 0.1f)
    {
        float t = (time - from) / seconds;
        if (t <= 0)
            return 0;
        // Half a swing after it has first got there it is furthest beyond.
        float swing = MathF.PI * 0.62f, fading = -MathF.Log(overshoot) / MathF.PI * swing;
        return 1 - MathF.Exp(-fading * t) * (MathF.Cos(swing * t) + fading / swing * MathF.Sin(swing * t));
    }
}
