namespace Tests;

/// <summary>Notes which sounds are stopped before they have ended, or make way for others, from now on. Loops have no end.</summary>
public sealed class SoundsCutShort : IDisposable
{
    /// <summary>In seconds: the last frame of a sound isn't missed.</summary>
    const float Frame = 0.05f;

    readonly SoundDesk m_Desk;
    readonly Dictionary<SoundSource, (SoundClip Clip, float Time)> m_Heard = [];
    readonly List<string> m_Cut = [];

    public SoundsCutShort(Session session)
    {
        m_Desk = session.Sound;
        m_Desk.Began += Note;
        m_Desk.Advanced += Check;
    }

    /// <summary>The names of the sounds that were cut short, with the part of them that was heard.</summary>
    public IReadOnlyList<string> All => m_Cut;

    public void Dispose()
    {
        m_Desk.Began -= Note;
        m_Desk.Advanced -= Check;
    }

    void Note(SoundSource source)
    {
        End(source);
        if (!source.Loops)
            m_Heard[source] = (source.Clip!, 0);
    }

    void Check(int frames)
    {
        foreach ((SoundSource source, (SoundClip clip, float time)) in m_Heard.ToArray())
        {
            if (source is { IsPlaying: true, Presence: 1 } && source.Clip == clip && source.Time >= time)
                m_Heard[source] = (clip, source.Time);
            else
                End(source);
        }
    }

    void End(SoundSource source)
    {
        if (m_Heard.Remove(source, out (SoundClip Clip, float Time) heard) && heard.Time < heard.Clip.Length - Frame * Math.Max(source.Pitch, 1))
            m_Cut.Add($"{heard.Clip.Name} after {heard.Time:0.00} of {heard.Clip.Length:0.00} s");
    }
}
