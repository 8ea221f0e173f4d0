namespace DezoAudio;

public enum AudioSetElementType
{
    /// <summary>Plays the element's own clip.</summary>
    AudioClip,
    /// <summary>Plays a copy of a source that serves as a template.</summary>
    AudioSource,
}

public enum AudioSetElementPlaybackMode { PlayOnce, Loop }

/// <summary>One sound of a set. It has voices of its own, which live as long as it does.</summary>
public sealed partial class AudioSetElement : Component, IAudioSetSound
{
    readonly List<AudioPlayer> m_AudioPlayers = [];

    [SceneData] public AudioSetElementType Type { get; set; }
    [SceneData] public partial SoundClip? AudioClip { get; set; }
    [SceneData] public partial SoundSource? AudioSource { get; set; }
    [SceneData] public bool Loop { get; set; }
    [SceneData] public float Volume { get; set; }

    /// <summary>
    /// How many voices the element may have at a time, and always at least one. When all of them play, the next sound takes the one that
    /// began first.
    /// </summary>
    [SceneData] public int MaxChannels { get; set; }

    /// <summary>Whether the clip is that of the template, if there is one, and not the element's own.</summary>
    [SceneData] public bool UseSourceClip { get; set; }
    [SceneData] public bool UseSourceLoop { get; set; }
    [SceneData] public bool UseSourceVolume { get; set; }

    /// <summary>The element's voices. The one that began first comes first.</summary>
    public IReadOnlyList<AudioPlayer> AudioPlayers => m_AudioPlayers;

    public bool IsSourceType => Type == AudioSetElementType.AudioSource;
    public bool IsPlaying => m_AudioPlayers.Exists(static player => player.Exists() && player.IsPlaying);

    public SoundClip? PlaybackClip
    {
        get => IsSourceType && UseSourceClip ? Template?.Clip : AudioClip;
        set => AudioClip = value;
    }

    public AudioSetElementPlaybackMode PlaybackMode
    {
        get => (IsSourceType && UseSourceLoop ? Template?.Loops ?? false : Loop) ? AudioSetElementPlaybackMode.Loop : AudioSetElementPlaybackMode.PlayOnce;
        set => Loop = value == AudioSetElementPlaybackMode.Loop;
    }

    public float PlaybackVolume
    {
        get => IsSourceType && UseSourceVolume ? Template?.Volume ?? 1 : Volume;
        set => Volume = value;
    }

    SoundSource? Template => AudioSource;

    public static void ReplaceSourceAudioClip(SoundSource source, SoundClip? clip) => source.Clip = clip;
    public static void ReplaceSourceLoop(SoundSource source, AudioSetElementPlaybackMode mode) => source.Loops = mode == AudioSetElementPlaybackMode.Loop;
    public static void ReplaceSourceVolume(SoundSource source, float value) => source.Volume = value;

    /// <summary>Plays the sound and returns its voice: null when there is nothing to play, or the game quits.</summary>
    public AudioPlayer? Play()
    {
        if (AudioManager.Instance is not { } manager || !PlaybackClip.Exists())
            return null;
        AudioPlayer? player = TakeFreePlayer();
        SoundSource source = player?.Source ?? MakeSource();
        ReplaceSourceAudioClip(source, PlaybackClip);
        ReplaceSourceLoop(source, PlaybackMode);
        ReplaceSourceVolume(source, PlaybackVolume);
        if (player is null)
            player = manager.Play(source, Transform)!;
        else
            player.Play();
        player.DontPool = true;
        m_AudioPlayers.Add(player);
        return player;
    }

    public AudioPlayer? FadeIn(float duration)
    {
        AudioPlayer? player = Play();
        player?.FadeVolume(0, Volume, duration, null);
        return player;
    }

    public void FadeOut(float duration)
    {
        foreach (AudioPlayer player in m_AudioPlayers)
        {
            if (player.Exists() && player.IsPlaying)
                player.FadeVolume(-1, 0, duration, OnFadeOutComplete);
        }
    }

    public void Stop()
    {
        foreach (AudioPlayer player in m_AudioPlayers)
            player.OrNull()?.Stop();
    }

    protected override void Reset()
    {
        UseSourceVolume = false;
        MaxChannels = 1;
        Volume = 1;
    }

    protected override void Wake()
    {
        if (Find<AudioSetElementCollection>() is null && FindAll<AudioSetElement>().Length > 1)
            SceneObject.Add<AudioSetElementCollection>();
    }

    static void OnFadeOutComplete(AudioPlayer? player) => player?.Stop();

    /// <summary>Takes a voice for the next sound off the list: a silent one or, when there may be no more, the one that began first. Null when a new one is to be made.</summary>
    AudioPlayer? TakeFreePlayer()
    {
        m_AudioPlayers.RemoveAll(static player => !player.Exists() || player.SceneObject.IsMarkedForRemoval);
        AudioPlayer? player;
        if (m_AudioPlayers.Count < Math.Max(1, MaxChannels))
        {
            player = m_AudioPlayers.Find(static player => !player.IsPlaying);
        }
        else
        {
            player = m_AudioPlayers[0];
            if (player.IsPlaying)
                Log.Warning($"Exceeding MaxChannels for AudioSetElement: {this}. Max Channels: {MaxChannels}. AudioPlayers: {m_AudioPlayers.Count + 1}", this, isUsual: true);
        }
        if (player is null)
            return null;
        player.Stop();
        m_AudioPlayers.Remove(player);
        return player;
    }

    SoundSource MakeSource()
    {
        SoundSource made = IsSourceType && Template is { } template
            ? template.CopyOffStage()
            : SceneObject.OffStage(Name).Add<SoundSource>();
        // A template that stands beside the element has all voices below it.
        made.SceneObject.IsLeftOutOfCopies = true;
        return made;
    }
}
