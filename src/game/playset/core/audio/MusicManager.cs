using System.Collections;
using DezoAudio;

namespace DezoPlayset.Audio;

/// <summary>Mixes the music of a playset and the sounds that last: the nearer the place of a sound, the louder it is. All of them together fade in with the scene, and out when it is left.</summary>
public sealed partial class MusicManager : Component
{
    const float FadeOutDuration = 0.5f;

    static readonly SceneService<MusicManager> s_Instance = new();
    static readonly PerSession<bool> s_IsEnabled = new();
    readonly Dictionary<IAudioProximityPoint, AudioPlayer> m_AudioProximityPoints = [];

    /// <summary>Whether new music may begin. The playset's controller sets it.</summary>
    public static new bool IsEnabled { get => s_IsEnabled.Value; set => s_IsEnabled.Value = value; }

    public static MusicManager? Instance => s_Instance.Instance;

    /// <summary>How long all sounds together take to fade in with the scene, in seconds.</summary>
    [SceneData] public float StartFadeDuration { get; set; }

    /// <summary>The part of the way to its new volume that a voice goes in a frame.</summary>
    [SceneData] public float VolumeResponse { get; set; } = 0.5f;
    [SceneData] public float PitchResponse { get; set; } = 0.5f;

    public float MasterVolume { get; set; }
    public IReadOnlyDictionary<IAudioProximityPoint, AudioPlayer> AudioProximityPoints => m_AudioProximityPoints;

    public void FadeIn() => StartRoutine(FadeMasterVolume(0, 1, StartFadeDuration));
    public void FadeOut() => StartRoutine(FadeMasterVolume(1, 0, FadeOutDuration));

    public AudioPlayer? PlayMusic(SceneObject? audio, IAudioProximityPoint point)
    {
        if (!IsEnabled)
            return null;
        AudioPlayer? voice = AudioUtil.PlayAudio(audio);
        PlayMusic(voice, point);
        return voice;
    }

    /// <summary>Takes over a voice that is playing. It begins in silence, and the mix brings it up.</summary>
    public void PlayMusic(AudioPlayer? voice, IAudioProximityPoint point)
    {
        if (!IsEnabled || !voice.Exists())
            return;
        m_AudioProximityPoints[point] = voice;
        voice.Volume = 0;
    }

    public void StopMusic(IAudioProximityPoint point)
    {
        if (m_AudioProximityPoints.Remove(point, out AudioPlayer? voice))
            voice.OrNull()?.Stop();
    }

    /// <summary>Takes a sound out of the mix. Its voice plays on, as loud as it is.</summary>
    public void RemoveProximityPoint(IAudioProximityPoint point) => m_AudioProximityPoints.Remove(point);

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);

    protected override void Update()
    {
        IAudioProximityPoint? silent = null;
        foreach ((IAudioProximityPoint point, AudioPlayer voice) in m_AudioProximityPoints)
        {
            if (!voice.Exists())
                continue;
            if (!voice.SceneObject.IsActiveInTree)
                silent = point;
            Mix(point, voice);
        }
        if (silent is not null)
            RemoveProximityPoint(silent);
    }

    void Mix(IAudioProximityPoint point, AudioPlayer voice)
    {
        float volume = 0;
        if (point.Moveable.OrNull() is { } moveable)
        {
            float x = moveable.Position.X;
            volume = point.EvaluateVolume(point is ISignedAudioProximityPoint ? -x : Math.Abs(x));
            float pitch = float.Lerp(1, 2.5f, Math.Clamp(moveable.Velocity.Length() - 0.5f, 0, 1));
            voice.Source.Pitch += PitchResponse * (pitch - voice.Source.Pitch);
        }
        voice.Volume = Math.Clamp(voice.Volume + VolumeResponse * (volume - voice.Volume), 0, MasterVolume);
    }

    IEnumerator FadeMasterVolume(float from, float to, float duration)
    {
        for (float passed = 0; passed < duration;)
        {
            passed += Clock.Delta;
            MasterVolume = float.Lerp(from, to, Math.Min(passed / duration, 1));
            yield return null;
        }
    }
}
