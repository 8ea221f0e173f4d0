namespace Stagehand;

/// <summary>
/// Plays one clip at a time. It falls silent when its object or the component is switched off. All times are those of the
/// game's clock, and everything can be changed while it plays.
/// </summary>
public sealed partial class SoundSource : Component
{
    /// <summary>Up to this distance from the listener, in scene units, a spatial sound has its full volume; twice as far away it has half.</summary>
    const float NearDistance = 1;

    SoundClip? m_Clip;

    // The desk moves these on while the source plays.
    internal PlayHead Head;
    internal int Place = -1;
    internal bool NeedsVoice;
    internal bool HasBegun;

    /// <summary>The share of its loudness that is left when it has to make way for newer ones.</summary>
    internal float Presence = 1;

    /// <summary>
    /// The clip that the source plays. Another clip ends the one that is playing. Of a sound with several takes, it is the one that was
    /// heard last.
    /// </summary>
    [SceneData]
    public SoundClip? Clip
    {
        get => m_Clip;
        set
        {
            if (m_Clip == value)
                return;
            Stop();
            m_Clip = value;
        }
    }

    [SceneData] public bool Loops { get; set; }

    /// <summary>The volume of the source, from 0 to 1; what is set beyond counts as the nearer of the two.</summary>
    [SceneData] public float Volume { get; set => field = SoundDesk.ClampVolume(value); } = 1;

    /// <summary>How fast the clip is played, and so how high it sounds. 2 is an octave up and takes half the time; at 0 it stands still.</summary>
    [SceneData] public float Pitch { get; set => field = float.IsNaN(value) ? 1 : Math.Clamp(value, 0, 8); } = 1;

    /// <summary>Where the sound comes from: from -1, only left, to 1, only right.</summary>
    [SceneData] public float StereoPan { get; set => field = float.IsNaN(value) ? 0 : Math.Clamp(value, -1, 1); }

    /// <summary>How much the place of the object counts: at 0 it is heard as it is, at 1 it fades with distance and comes from its side.</summary>
    [SceneData] public float SpatialBlend { get; set => field = SoundDesk.ClampVolume(value); }

    /// <summary>Whether the sound fades out when too many newer ones have begun. Whoever speaks shouldn't: he is heard to the end.</summary>
    [SceneData] public bool GivesWay { get; set; } = true;

    /// <summary>Whether the source begins by itself whenever it is switched on.</summary>
    [SceneData] public bool PlaysOnWake { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Where in the clip the source is, or will begin: in seconds at a pitch of 1.</summary>
    public float Time
    {
        get => Clip is null ? 0 : (float)((double)Head.Position / PlayHead.One / Clip.SampleRate);
        set
        {
            if (Clip is null)
                return;
            double frame = float.IsNaN(value) ? 0 : Math.Clamp((double)value * Clip.SampleRate, 0, Clip.FrameCount - 1);
            bool wasPlaying = IsPlaying;
            Halt();
            Head = new PlayHead(Clip, (long)frame << 32, 0);
            if (wasPlaying)
                Go();
        }
    }

    /// <summary>
    /// Begins at <see cref="Time"/>: after <see cref="Pause"/> where it was, else at the beginning. One that is playing
    /// starts over. Does nothing without a clip, or on a source that is switched off.
    /// </summary>
    public void Play()
    {
        if (IsPlaying)
            Stop();
        if (Clip.Exists() && CanBegin)
            Go();
    }

    public void Pause() => Halt();

    public void Stop()
    {
        Halt();
        Rewind();
    }

    protected override void Enabled()
    {
        if (PlaysOnWake && !IsPlaying)
            Play();
    }

    protected override void Disabled() => Stop();

    /// <summary>Chooses one of the recordings, where a sound has several, just before it is heard. A source that begins in the middle keeps its clip.</summary>
    internal void ChooseTake()
    {
        if (Head.Position == 0 && m_Clip?.Takes is { } takes)
            m_Clip = takes.Next();
    }

    /// <summary>Stops the source because its clip has been heard to the end.</summary>
    internal void End()
    {
        IsPlaying = false;
        Rewind();
    }

    /// <summary>How loud the source itself is on the left and on the right, as heard from the listener.</summary>
    internal Vector2 GainFor(Transform? listener)
    {
        float pan = StereoPan, volume = Volume * Clip!.Volume;
        if (SpatialBlend > 0)
        {
            Vector3 way = Transform.Position - (listener?.Position ?? Vector3.Zero);
            float distance = Math.Max(way.Length(), NearDistance);
            // What has been thrown out of the world must not take the sound of all others with it.
            if (!float.IsFinite(distance))
                return default;
            float side = Vector3.Dot(way, listener?.Right ?? Vector3.UnitX) / distance;
            volume *= float.Lerp(1, NearDistance / distance, SpatialBlend);
            pan = Math.Clamp(pan + side * SpatialBlend, -1, 1);
        }
        // The near side keeps its level, so that a sound in the middle is no quieter than without any pan.
        return volume * new Vector2(MathF.Cos(Math.Max(pan, 0) * MathF.PI / 2), MathF.Cos(Math.Min(pan, 0) * MathF.PI / 2));
    }

    void Go()
    {
        IsPlaying = NeedsVoice = true;
        Presence = 1;
        Session.Current.Sound.Add(this);
    }

    void Halt()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        Session.Current.Sound.Remove(this);
    }

    void Rewind()
    {
        HasBegun = false;
        Head = default;
    }
}
