namespace Stagehand;

/// <summary>
/// Where a sound is in its clip, and how fast it goes on. The game's clock and the mixer move their heads by the same
/// whole numbers, so what the game is told is what is heard, to the sample.
/// </summary>
struct PlayHead
{
    /// <summary>
    /// The step by which the clip moves on by one frame for each frame that is heard. The lower 32 bits of positions and steps are
    /// fractions.
    /// </summary>
    public const long One = 1L << 32;

    /// <summary>How many frames of sound it takes to reach a new pitch: one frame of the game. A jump would click.</summary>
    const int GlideFrames = SoundDesk.Rate / 60;

    const int MaxStep = 16;

    readonly int m_Length;
    readonly int m_LoopStart;
    readonly int m_LoopEnd;
    long m_TargetStep;
    int m_GlideLeft;

    public PlayHead(SoundClip clip, long position, long step)
    {
        m_Length = clip.FrameCount;
        m_LoopStart = clip.LoopStart;
        m_LoopEnd = clip.LoopEnd;
        Position = position;
        Step = m_TargetStep = step;
    }

    public long Position { get; private set; }
    public long Step { get; private set; }

    /// <summary>How much <see cref="Step"/> changes with each frame.</summary>
    public long StepChange { get; private set; }

    public bool Loops { get; set; }

    /// <summary>Whether the sound has gone back to the start of its loop; what lies before the loop's first frame is then its last one.</summary>
    public bool HasLooped { get; private set; }

    public readonly int Frame => (int)(Position >> 32);
    public readonly int FramesLeft => m_Length - Frame;
    public readonly bool HasEnded => !Loops && Frame >= m_Length;

    /// <summary>For how many frames <see cref="StepChange"/> holds.</summary>
    public readonly int SteadyFrames => m_GlideLeft > 0 ? m_GlideLeft : int.MaxValue;

    public static long StepFor(float pitch, int sampleRate) =>
        (long)Math.Clamp((double)pitch * sampleRate / SoundDesk.Rate * One, 0, MaxStep * One);

    /// <summary>The most frames of the clip that so many heard frames can pass over.</summary>
    public static int MaxSpan(int frames) => frames * MaxStep + 1;

    public void GlideTo(long step)
    {
        if (step == m_TargetStep)
            return;
        m_TargetStep = step;
        StepChange = (step - Step) / GlideFrames;
        m_GlideLeft = GlideFrames;
    }

    public void Advance(int frames)
    {
        int gliding = Math.Min(frames, m_GlideLeft);
        if (gliding > 0)
        {
            Position += gliding * Step + StepChange * ((long)gliding * (gliding - 1) / 2);
            Step += gliding * StepChange;
            m_GlideLeft -= gliding;
            if (m_GlideLeft == 0)
                (Step, StepChange) = (m_TargetStep, 0);
        }
        Position += (frames - gliding) * Step;
        if (Loops && Frame >= m_LoopEnd)
        {
            long start = (long)m_LoopStart << 32;
            Position = start + (Position - start) % ((long)(m_LoopEnd - m_LoopStart) << 32);
            HasLooped = true;
        }
    }

    /// <summary>
    /// The frame of the clip that is heard at a place; -1 for silence. Places are numbers of frames that go on from the head's as if
    /// nothing looped, or lie a little before it. The run says for how many places the frames, or the silence, go on from there.
    /// </summary>
    public readonly int Locate(int place, out int run)
    {
        if (HasLooped && place < m_LoopStart)
        {
            run = m_LoopStart - place;
            return m_LoopEnd - run;
        }
        if (Loops && place >= m_LoopEnd)
            place = m_LoopStart + (place - m_LoopStart) % (m_LoopEnd - m_LoopStart);
        int end = Loops ? m_LoopEnd : m_Length;
        run = place < 0 ? -place : place < end ? end - place : int.MaxValue;
        return place >= 0 && place < end ? place : -1;
    }
}
