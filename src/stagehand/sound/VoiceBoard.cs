namespace Stagehand;

/// <summary>
/// The one thing that the game's thread and the sound device share: a board with an order for each voice. The game writes
/// it once a frame, mixers read it before they mix; neither ever waits for more than a copy of it.
/// </summary>
sealed class VoiceBoard
{
    /// <summary>How many sounds are heard at once.</summary>
    public const int MaxHeard = 64;

    // More places than voices: a sound that fades out, or ends a little late, keeps its place to itself for a while.
    public const int Places = MaxHeard + 32;

    readonly VoiceOrder[] m_Draft = new VoiceOrder[Places];
    readonly VoiceOrder[] m_Orders = new VoiceOrder[Places];
    readonly Queue<int> m_Free = new(Enumerable.Range(0, Places));
    readonly Lock m_Gate = new();
    long m_Published;
    int m_LastSoundNumber, m_LastTidied;

    /// <summary>How many frames of sound the session has lasted.</summary>
    public long Now { get; private set; }

    public bool IsFull => Places - m_Free.Count >= MaxHeard;

    public ref VoiceOrder this[int place] => ref m_Draft[place];

    public int Take(SoundSamples samples, in PlayHead start)
    {
        int place = m_Free.Dequeue();
        m_Draft[place] = new VoiceOrder { SoundNumber = ++m_LastSoundNumber, State = VoiceState.Playing, Since = Now, Samples = samples, Start = start };
        return place;
    }

    public void Leave(int place, VoiceState state)
    {
        (m_Draft[place].State, m_Draft[place].Since) = (state, Now);
        m_Free.Enqueue(place);
    }

    public void Advance(int frames)
    {
        Now += frames;
        // A place remembers its last sound for a device that is late, but not for ever: music takes megabytes.
        m_LastTidied = (m_LastTidied + 1) % Places;
        ref VoiceOrder order = ref m_Draft[m_LastTidied];
        if (order.State != VoiceState.Playing && Now - order.Since > Voice.MaxLateness)
            order.Samples = null;
    }

    public void Publish()
    {
        lock (m_Gate)
        {
            m_Draft.CopyTo(m_Orders);
            m_Published = Now;
        }
    }

    public void Tell(Voice[] voices)
    {
        lock (m_Gate)
        {
            for (int i = 0; i < voices.Length; i++)
                voices[i].Follow(in m_Orders[i], m_Published);
        }
    }
}
