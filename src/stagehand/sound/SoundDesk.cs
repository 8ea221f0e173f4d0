namespace Stagehand;

/// <summary>
/// All that sounds in a session, by the game's clock: it alone decides how far a sound has come and when it ends, so a
/// run is the same with a device, with another one, or with none. Mixers only follow.
/// </summary>
sealed class SoundDesk
{
    /// <summary>Frames a second that are mixed. The sounds of the game have the same rate, and pass unchanged.</summary>
    public const int Rate = 44100;

    /// <summary>How many frames of the game it takes to fade out a sound that has to make way: a twentieth of a second.</summary>
    const int StepsToFade = 3;

    readonly List<SoundSource> m_Playing = [];
    readonly List<SoundListener> m_Listeners = [];
    readonly List<SoundGroup> m_Groups = [];
    readonly VoiceBoard m_Board = new();
    double m_FramesOwed;

    /// <summary>Whether anybody has a mixer. Without one, nothing is decoded or mixed.</summary>
    public bool IsHeard { get; private set; }

    public float Volume { get; set => field = ClampVolume(value); } = 1;

    public int MostOneShots { get; set; } = int.MaxValue;

    /// <summary>Whether the game has stopped all sound where it is.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The place that distances are measured from; the scene's origin while there is none.</summary>
    public SoundListener? Listener => m_Listeners.Count > 0 ? m_Listeners[^1] : null;

    /// <summary>Told when a source begins to play, in the frame in which it is first heard.</summary>
    public event Action<SoundSource>? Began;

    /// <summary>Told once in each frame of the game, when every voice has its order, with the number of frames of sound that it lasts.</summary>
    public event Action<int>? Advanced;

    public static float ClampVolume(float value) => value > 0 ? Math.Min(value, 1) : 0;

    public Mixer MakeMixer(bool waitsForSamples)
    {
        IsHeard = true;
        return new Mixer(m_Board, waitsForSamples);
    }

    public void Add(SoundListener listener) => m_Listeners.Add(listener);
    public void Remove(SoundListener listener) => m_Listeners.Remove(listener);
    public void Add(SoundGroup group) => m_Groups.Add(group);
    public void Remove(SoundGroup group) => m_Groups.Remove(group);
    public void Add(SoundSource source) => m_Playing.Add(source);

    public void Remove(SoundSource source)
    {
        m_Playing.Remove(source);
        Leave(source, VoiceState.GoingOut);
    }

    /// <summary>
    /// Silences everything at once, when no more frames are coming for a while. With the next frame, everything goes on from where it was.
    /// </summary>
    public void Suspend()
    {
        Silence();
        m_Board.Publish();
    }

    /// <summary>The part of the source's own volume, from 0 to 1, that is left by its groups, by the volume of all sound, and by newer sounds for which it makes way.</summary>
    public float ShareOf(SoundSource source)
    {
        float share = Volume * source.Presence;
        foreach (SoundGroup group in m_Groups)
        {
            if (source.Transform.IsPartOf(group.Transform))
                share *= group.Volume;
        }
        return share;
    }

    /// <summary>Moves all sounds on by one frame of the game.</summary>
    public void Advance()
    {
        EndUnwoken();
        m_FramesOwed += Clock.FrameLength * Rate;
        int frames = (int)Math.Round(m_FramesOwed);
        m_FramesOwed -= frames;
        if (IsPaused)
            Silence();
        else
        {
            LetOldestGo();
            foreach (SoundSource source in m_Playing)
                Direct(source);
        }
        if (IsHeard)
            m_Board.Publish();
        Advanced?.Invoke(frames);
        m_Board.Advance(frames);
        if (!IsPaused)
            MoveOn(frames);
    }

    /// <summary>Stops the sources that aren't on. One can begin just before it comes on; if it then never does, nothing else stops it.</summary>
    void EndUnwoken()
    {
        for (int i = m_Playing.Count - 1; i >= 0; i--)
        {
            if (!m_Playing[i].IsOn)
                m_Playing[i].Stop();
        }
    }

    void LetOldestGo()
    {
        int room = MostOneShots;
        foreach (SoundSource source in m_Playing)
        {
            if (IsHeardOnce(source) && !source.GivesWay)
                room--;
        }
        // However many speak, the newest sound answers a touch.
        room = Math.Max(room, 1);
        for (int i = m_Playing.Count - 1; i >= 0; i--)
        {
            SoundSource source = m_Playing[i];
            if (IsHeardOnce(source) && source.GivesWay && --room < 0)
                source.Presence -= 1f / StepsToFade;
        }
    }

    /// <summary>Whether the source counts among the sounds that end by themselves. One that the game has turned down to nothing, as for its distance, takes no room.</summary>
    static bool IsHeardOnce(SoundSource source) => !source.Loops && source.Volume > 0.01f && (source.Place >= 0 || source.NeedsVoice);

    void Direct(SoundSource source)
    {
        if (!source.HasBegun)
            source.ChooseTake();
        SoundClip clip = source.Clip!;
        long step = PlayHead.StepFor(source.Pitch, clip.SampleRate);
        if (source.NeedsVoice)
            source.Head = new PlayHead(clip, source.Head.Position, step);
        source.Head.Loops = source.Loops;
        source.Head.GlideTo(step);
        // Only loops come back when there was no room for them: half a sound is worse than none.
        if (source.Place < 0 && (source.NeedsVoice || source.Loops) && (!m_Board.IsFull || MakeRoom()))
            source.Place = m_Board.Take(clip.Samples, in source.Head);
        source.NeedsVoice = false;
        if (source.Presence < 0.01f)
            Leave(source, VoiceState.Stopped);
        if (source.Place >= 0)
        {
            ref VoiceOrder order = ref m_Board[source.Place];
            order.Head = source.Head;
            order.Step = step;
            order.Gain = source.GainFor(Listener?.Transform) * ShareOf(source);
        }
        if (!source.HasBegun)
        {
            source.HasBegun = true;
            Began?.Invoke(source);
        }
    }

    void MoveOn(int frames)
    {
        for (int i = m_Playing.Count - 1; i >= 0; i--)
        {
            SoundSource source = m_Playing[i];
            source.Head.Advance(frames);
            if (!source.Head.HasEnded && source.Clip.Exists())
                continue;
            m_Playing.RemoveAt(i);
            Leave(source, VoiceState.Ended);
            source.End();
        }
    }

    /// <summary>Takes the voice from the quietest sound that ends by itself, so that another one can have it; music and other loops keep theirs. False when there is none.</summary>
    bool MakeRoom()
    {
        SoundSource? quietest = null;
        float least = float.MaxValue;
        foreach (SoundSource source in m_Playing)
        {
            if (source.Place < 0 || source.Loops)
                continue;
            float gain = m_Board[source.Place].Gain.LengthSquared();
            if (gain < least)
                (quietest, least) = (source, gain);
        }
        if (quietest is null)
            return false;
        Leave(quietest, VoiceState.GoingOut);
        return true;
    }

    void Silence()
    {
        foreach (SoundSource source in m_Playing)
        {
            if (source.Place < 0)
                continue;
            Leave(source, VoiceState.Stopped);
            source.NeedsVoice = true;
        }
    }

    void Leave(SoundSource source, VoiceState state)
    {
        if (source.Place >= 0)
            m_Board.Leave(source.Place, state);
        source.Place = -1;
    }
}
