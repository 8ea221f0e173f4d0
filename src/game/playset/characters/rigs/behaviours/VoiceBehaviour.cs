using DezoAudio;
using DezoPlayset.Audio;
using DezoPlayset.Core;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Is heard while it is active, as loud as its character is near. It holds a voice only until the sound has ended; from then
/// on the voice belongs to others.
/// </summary>
public abstract partial class VoiceBehaviour : Component, IRigBehaviour, IAudioProximityPoint
{
    readonly AudioPlayer.Delegate m_Forget;
    AudioPlayer? m_AudioPlayer;
    float m_LastHeard;

    protected VoiceBehaviour() => m_Forget = Forget;

    [SceneData] public AudioProximityPoint ProximityAudio { get; set; } = new();

    /// <summary>How long it is silent until it is heard again, in seconds; with 0, it is heard only once.</summary>
    [SceneData] public float Pause { get; set; }

    public Moveable? Moveable => ProximityAudio.Moveable;
    public float AudioRolloffDistance => ProximityAudio.AudioRolloffDistance;
    public float Volume { get => ProximityAudio.Volume; set => ProximityAudio.Volume = value; }
    public Curve RolloffCurve => ProximityAudio.RolloffCurve;

    /// <summary>The voice that is heard now; none once the sound has ended, or the voice belongs to others.</summary>
    public AudioPlayer? AudioPlayer => m_AudioPlayer.OrNull() is { } voice && voice.PlaybackCompleteDelegate == m_Forget ? voice : null;

    public float EvaluateVolume(float position) => ProximityAudio.EvaluateVolume(position);

    /// <summary>Begins the sound. Begun again while it is heard, it goes on as it is.</summary>
    public virtual void Activate()
    {
        if (AudioPlayer is { IsPlaying: true })
            return;
        Deactivate();
        if (Begin() is { } voice)
            Keep(voice);
    }

    /// <summary>Takes over the voice of the other one: what that is saying is heard to its end, and nothing else is begun.</summary>
    public void TakeOver(IRigBehaviour other)
    {
        VoiceBehaviour theirs = (VoiceBehaviour)other;
        if (theirs.AudioPlayer is not { } voice)
            return;
        theirs.Forget(voice);
        Keep(voice);
    }

    public void Deactivate()
    {
        AudioPlayer? voice = AudioPlayer;
        Forget(voice);
        if (voice is null)
            return;
        voice.Stop();
        // A source of the scene is only borrowed.
        if (!voice.DontPool)
            AudioManager.Instance?.PoolAudioPlayer(voice);
    }

    public virtual void UpdateBehaviour()
    {
        if (Pause == 0)
            return;
        if (AudioPlayer is not null)
            m_LastHeard = Clock.Now;
        else if (Clock.Now - m_LastHeard > Pause)
            Activate();
    }

    protected abstract AudioPlayer? Begin();

    protected override void Disabled() => Deactivate();

    protected override void Reset() => ProximityAudio.Moveable = FindAbove<Moveable>();

    private protected static AudioPlayer? Play(SoundClip? clip, bool isLoop)
    {
        AudioPlayer? voice = AudioManager.Instance?.Play(clip);
        if (voice is not null)
            (voice.Source.Loops, voice.Source.GivesWay) = (isLoop, false);
        return voice;
    }

    void Keep(AudioPlayer voice)
    {
        (m_AudioPlayer, voice.PlaybackCompleteDelegate) = (voice, m_Forget);
        MusicManager.Instance?.PlayMusic(voice, this);
    }

    void Forget(AudioPlayer? voice)
    {
        MusicManager.Instance?.RemoveProximityPoint(this);
        voice?.PlaybackCompleteDelegate = null;
        m_AudioPlayer = null;
    }
}

/// <summary>Lets the face that is being made be heard.</summary>
public sealed partial class FaceAudioBehaviour : VoiceBehaviour
{
    [SceneData, Find] public partial FaceBehaviour? FaceBehaviour { get; set; }

    protected override AudioPlayer? Begin() => FaceBehaviour?.Expression is { } expression ? Play(expression.NextAudio().AudioClip, expression.IsLoop) : null;
}

/// <summary>Lets a sound of its own be heard while it is active.</summary>
public sealed partial class ProximityAudioBehaviour : VoiceBehaviour
{
    /// <summary>The object with the sound, or with the name of one in the set of sounds above it. Unless it is set, <see cref="AudioClip"/> is heard.</summary>
    [SceneData] public partial SceneObject? AudioObject { get; set; }
    [SceneData] public partial SoundClip? AudioClip { get; set; }
    [SceneData] public bool IsLoop { get; set; }

    protected override AudioPlayer? Begin() => AudioObject is not { } audio ? Play(AudioClip, IsLoop) : MusicManager.IsEnabled ? AudioUtil.PlayAudio(audio) : null;
}
