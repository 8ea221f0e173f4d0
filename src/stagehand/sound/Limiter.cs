namespace Stagehand;

/// <summary>
/// Keeps the sum of many sounds below full level, where a device would cut off their tops with a crackle. It looks ahead
/// within what is mixed at a time and turns down before the peak comes. Quieter sound passes untouched.
/// </summary>
sealed class Limiter
{
    const float Ceiling = 0.98f;
    const int PartFrames = 32;

    /// <summary>How much gain comes back with each part: all of it within about a third of a second, so that music doesn't pump.</summary>
    const float Rise = 3f * PartFrames / SoundDesk.Rate;

    float m_Gain = 1;

    public void Apply(Span<Vector2> frames)
    {
        float now = GainFor(frames, 0);
        for (int from = 0; from < frames.Length; from += PartFrames)
        {
            float next = GainFor(frames, from + PartFrames);
            Span<Vector2> part = frames[from..Math.Min(from + PartFrames, frames.Length)];
            // What the next part needs must be reached in this one.
            float to = Math.Min(Math.Min(now, next), m_Gain + Rise);
            now = next;
            if (to == 1 && m_Gain == 1)
                continue;
            float gain = m_Gain, change = (to - gain) / part.Length;
            foreach (ref Vector2 frame in part)
            {
                gain += change;
                // Only a peak at the very beginning, which nobody could see coming, still gets this far.
                frame = Vector2.Clamp(frame * gain, new Vector2(-1), Vector2.One);
            }
            m_Gain = to;
        }
    }

    static float GainFor(ReadOnlySpan<Vector2> frames, int from)
    {
        Vector2 peak = Vector2.Zero;
        for (int i = from; i < Math.Min(from + PartFrames, frames.Length); i++)
            peak = Vector2.Max(peak, Vector2.Abs(frames[i]));
        return Math.Min(1, Ceiling / Math.Max(Math.Max(peak.X, peak.Y), Ceiling));
    }
}
