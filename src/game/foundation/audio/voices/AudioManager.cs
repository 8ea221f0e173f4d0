namespace DezoAudio;

public enum AudioManagerState { Unknown, Quit }

/// <summary>
/// Plays every sound of the game on voices that it keeps in a pool, and holds the volume of all of them. There is one, from
/// the first use until the game quits.
/// </summary>
public sealed class AudioManager : Component
{
    /// <summary>How many sounds that end by themselves are heard at once. More would be only noise.</summary>
    const int MostSoundsAtOnce = 6;

    static readonly PerSession<AudioManager?> s_Instance = new();
    static readonly PerSession<AudioManagerState> s_State = new();
    SceneObject? m_AudioPlayerPool;

    /// <summary>The only manager; null once the game quits.</summary>
    public static AudioManager? Instance
    {
        get
        {
            if (State == AudioManagerState.Quit)
                return null;
            s_Instance.Value = s_Instance.Value.OrNull() ?? Scene.FindAnywhere<AudioManager>();
            return s_Instance.Value ?? Make();
        }
    }

    public static AudioManagerState State
    {
        get => s_State.Value;
        set => s_State.Value = value;
    }

    /// <summary>The volume of all sound, from 0 to 1. Whoever sets it has the last word: a fade that runs is over.</summary>
    public float Volume
    {
        get => SoundListener.Volume;
        set
        {
            StopRoutines(VolumeFadeParameters.RoutineName);
            SoundListener.Volume = value;
        }
    }

    /// <summary>Where voices wait. It is switched off, so none of them can be heard.</summary>
    public Transform AudioPlayerPool
    {
        get
        {
            if (!m_AudioPlayerPool.Exists())
                m_AudioPlayerPool = new SceneObject("AudioPlayerPool", SceneObject) { IsActive = false };
            return m_AudioPlayerPool.Transform;
        }
    }

    public static void InitializeOnLoad() => _ = Instance;

    /// <summary>Fades all sound; a negative "from" begins at the present volume. A fade that runs is replaced and never completes.</summary>
    public void FadeVolume(float from, float to, float duration, AudioPlayer.Delegate? completion)
    {
        VolumeFadeParameters fade = new(from < 0 ? Volume : from, to, duration, completion);
        StopRoutines(VolumeFadeParameters.RoutineName);
        StartRoutine(fade.Run(static volume => SoundListener.Volume = volume, null), VolumeFadeParameters.RoutineName);
    }

    public void FadeOut() => FadeVolume(-1, 0, 0.5f, null);
    public void FadeIn() => FadeVolume(0, 1, 1, null);

    /// <summary>
    /// Plays the clip where the parent is, and ends with it. Loop, pitch and volume can be set on the voice afterwards; it
    /// goes back to the pool by itself when the sound has ended.
    /// </summary>
    public AudioPlayer? Play(SoundClip? clip, Transform? parent = null)
    {
        if (!clip.Exists())
            return null;
        AudioPlayer voice = TakeVoice();
        MoveTo(parent, voice.Transform);
        voice.Transform.LocalRotation = Quaternion.Identity;
        voice.Transform.LocalScale = Vector3.One;
        voice.Source.Clip = clip;
        voice.Source.Time = 0;
        voice.Play();
        return voice;
    }

    /// <summary>Plays somebody's own source, with its settings, and moves it to the parent. It stays there.</summary>
    public AudioPlayer? Play(SoundSource? source, Transform? parent)
    {
        if (!source.Exists() || !source.Clip.Exists())
            return null;
        AudioPlayer voice = source.Find<AudioPlayer>() ?? source.SceneObject.Add<AudioPlayer>();
        MoveTo(parent, voice.Transform);
        voice.DontPool = true;
        voice.Play();
        return voice;
    }

    /// <summary>Takes back a voice that its owner needs no more.</summary>
    public void PoolAudioPlayer(AudioPlayer voice)
    {
        voice.ResetAudioSource();
        // Whoever plays it next has nothing to do with the one who kept it, or waited for its sound.
        (voice.PlaybackCompleteDelegate, voice.DontPool) = (null, false);
        voice.Transform.SetParent(AudioPlayerPool, keepScenePosition: false);
    }

    protected override void Wake()
    {
        SoundListener.MostOneShots = MostSoundsAtOnce;
        if (Instance != this)
            SceneObject.Destroy();
        else if (Find<SoundListener>() is null)
            SceneObject.Add<SoundListener>();
    }

    protected override void Quitting() => State = AudioManagerState.Quit;

    static AudioManager Make()
    {
        SceneObject holder = new("AudioManager");
        AudioManager manager = holder.Add<AudioManager>();
        holder.KeepAcrossLoads();
        return s_Instance.Value = manager;
    }

    AudioPlayer TakeVoice()
    {
        foreach (Transform waiting in AudioPlayerPool.Children)
        {
            if (!waiting.SceneObject.IsMarkedForRemoval && waiting.Find<AudioPlayer>() is { } voice)
                return voice;
        }
        return new SceneObject("AudioPlayer", AudioPlayerPool.SceneObject) { IsLeftOutOfCopies = true }.Add<AudioPlayer>();
    }

    void MoveTo(Transform? parent, Transform voice)
    {
        voice.SetParent(parent.OrNull() ?? Transform, keepScenePosition: false);
        voice.LocalPosition = Vector3.Zero;
    }
}
