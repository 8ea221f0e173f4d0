namespace Stagehand;

/// <summary>One sound inside a mixer. Whatever it is told, its loudness and pitch change without a jump.</summary>
sealed class Voice
{
    /// <summary>The length of the shortest fade, in frames of sound: long enough not to click, short enough not to be noticed.</summary>
    const int CutFrames = SoundDesk.Rate / 200;

    const int GoingOutFrames = SoundDesk.Rate / 10;

    /// <summary>The length of a fade to another volume, in frames of sound. Changes that come once a frame of the game join up to one smooth line.</summary>
    const int FadeFrames = SoundDesk.Rate / 60;

    /// <summary>How late a device may be, in frames of sound, and still begin a sound at its beginning; later it joins in where the game is.</summary>
    public const int MaxLateness = SoundDesk.Rate / 10;

    /// <summary>The most frames of sound that are mixed in one go.</summary>
    const int PartFrames = 256;

    static readonly int s_WindowFrames = PlayHead.MaxSpan(PartFrames) + SampleCurve.Taps;

    SoundSamples? m_Samples;
    PlayHead m_Head;
    Vector2 m_Gain, m_GainChange, m_TargetGain;
    int m_FadeLeft;
    int m_SoundNumber;
    bool m_IsLeaving;

    /// <summary>Room for the samples that the voices of one mixer work on, one voice after the other: left, then right.</summary>
    public static float[] MakeWindow() => new float[2 * s_WindowFrames];

    public void Follow(in VoiceOrder order, long now)
    {
        bool isLate = now - order.Since > MaxLateness;
        if (order.SoundNumber != m_SoundNumber)
        {
            m_SoundNumber = order.SoundNumber;
            m_Samples = order.State == VoiceState.Playing || order.State == VoiceState.Ended && !isLate ? order.Samples : null;
            m_Head = isLate ? order.Head : order.Start;
            m_IsLeaving = false;
            // From the middle of a clip it would begin with a jump.
            m_Gain = m_Head.Position == 0 ? order.Gain : Vector2.Zero;
            m_TargetGain = m_Gain;
            m_GainChange = Vector2.Zero;
            m_FadeLeft = 0;
            FadeTo(order.Gain, CutFrames);
            m_Samples?.Prepare();
        }
        if (m_Samples is null || m_IsLeaving)
            return;
        if (order.State is VoiceState.Stopped or VoiceState.GoingOut || order.State == VoiceState.Ended && m_Head.FramesLeft > MaxLateness)
        {
            FadeTo(Vector2.Zero, order.State == VoiceState.GoingOut ? GoingOutFrames : CutFrames);
            m_IsLeaving = true;
            return;
        }
        m_Head.Loops = order.Head.Loops;
        m_Head.GlideTo(order.Step);
        FadeTo(order.Gain, FadeFrames);
    }

    /// <summary>Waits until the samples are decoded, for a mixer that can't come back later.</summary>
    public void WaitForSamples() => m_Samples?.Prepare().Wait();

    public void Mix(Span<Vector2> into, Span<float> window)
    {
        while (into.Length > 0 && m_Samples is not null)
        {
            int count = Math.Min(Math.Min(into.Length, PartFrames), m_Head.SteadyFrames);
            if (m_FadeLeft > 0)
                count = Math.Min(count, m_FadeLeft);
            if (!MixPart(m_Samples, into[..count], window))
                return;
            into = into[count..];
            m_Head.Advance(count);
            if (m_FadeLeft > 0 && (m_FadeLeft -= count) == 0)
                (m_Gain, m_GainChange) = (m_TargetGain, Vector2.Zero);
            if (m_Head.HasEnded || m_IsLeaving && m_FadeLeft == 0)
                m_Samples = null;
        }
    }

    /// <summary>Mixes frames in which pitch and loudness change evenly. False when the samples aren't decoded yet.</summary>
    bool MixPart(SoundSamples samples, Span<Vector2> into, Span<float> window)
    {
        long at = (m_Head.Position & (PlayHead.One - 1)) + SampleCurve.Rounding;
        long step = m_Head.Step, stepChange = m_Head.StepChange;
        long end = at + step * into.Length + stepChange * ((long)into.Length * (into.Length - 1) / 2);
        int span = (int)(end >> 32) + SampleCurve.Taps;
        if (samples.Ready < m_Head.Frame + Math.Min(span, m_Head.FramesLeft))
            return false;

        Span<float> left = window[..span], right = left;
        samples.Read(in m_Head, -SampleCurve.Before, 0, left);
        if (samples.Channels == 2)
            samples.Read(in m_Head, -SampleCurve.Before, 1, right = window.Slice(s_WindowFrames, span));

        Vector2 gain = m_Gain, gainChange = m_GainChange;
        if (at == SampleCurve.Rounding && step == PlayHead.One && stepChange == 0)
        {
            left = left.Slice(SampleCurve.Before, into.Length);
            right = right.Slice(SampleCurve.Before, into.Length);
            for (int i = 0; i < into.Length; i++, gain += gainChange)
                into[i] += new Vector2(left[i], right[i]) * gain;
        }
        else
        {
            bool isStereo = samples.Channels == 2;
            for (int i = 0; i < into.Length; i++, gain += gainChange)
            {
                int frame = (int)(at >> 32);
                float value = SampleCurve.Read(ref left[frame], (uint)at);
                into[i] += new Vector2(value, isStereo ? SampleCurve.Read(ref right[frame], (uint)at) : value) * gain;
                at += step;
                step += stepChange;
            }
        }
        m_Gain = gain;
        return true;
    }

    void FadeTo(Vector2 gain, int frames)
    {
        if (gain == m_TargetGain)
            return;
        m_TargetGain = gain;
        m_GainChange = (gain - m_Gain) / frames;
        m_FadeLeft = frames;
    }
}
