using System.Collections;
using DezoAudio;
using DezoPlayset.Core;

namespace DezoPlayset.Audio;

/// <summary>Plays a sound that lasts, for as long as it is switched on.</summary>
public sealed partial class MusicOnEnable : Component, ISignedAudioProximityPoint
{
    [SceneData] public partial SceneObject? Audio { get; set; }
    [SceneData] public partial Moveable? Moveable { get; set; }
    [SceneData] public float AudioRolloffDistance { get; set; }

    /// <summary>Whether the sound fades differently to each side: places to the left are then at positive times of the curve.</summary>
    [SceneData] public bool IsAsymmetricCurve { get; set; }
    [SceneData] public Curve RolloffCurve { get; set; } = new();
    [SceneData] public float Volume { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>The part of its volume that is heard now, for whoever fades it: the volume itself stays as it was authored.</summary>
    public float Loudness { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    // Switched off, the sound ends, unless one of these lets it go on later from where it is.
    [SceneData] public bool MuteOnDisable { get; set; }
    [SceneData] public bool PauseOnDisable { get; set; }

    public AudioPlayer? AudioPlayer { get => field.OrNull(); set; }

    public float EvaluateVolume(float position)
    {
        if (MuteOnDisable && !SceneObject.IsActiveInTree)
            return 0;
        float distance = IsAsymmetricCurve ? position : Math.Abs(position);
        return Volume * Loudness * Math.Clamp(RolloffCurve.Evaluate(distance / AudioRolloffDistance), 0, 1);
    }

    protected override void Enabled()
    {
        if (MusicManager.IsEnabled)
            Play();
        else
            StartRoutine(PlayWhenMusicMay());
    }

    protected override void Disabled()
    {
        if (AudioPlayer is not { } voice)
            return;
        if (MuteOnDisable)
            voice.Volume = 0;
        if (PauseOnDisable)
            voice.Source.Pause();
        if (MuteOnDisable || PauseOnDisable)
            return;
        MusicManager.Instance?.StopMusic(this);
        AudioPlayer = null;
    }

    IEnumerator PlayWhenMusicMay()
    {
        while (IsEnabled && !MusicManager.IsEnabled)
            yield return null;
        if (IsEnabled)
            Play();
    }

    void Play()
    {
        if (AudioPlayer is not { } voice)
        {
            AudioPlayer = MusicManager.Instance?.PlayMusic(Audio, this);
            return;
        }
        if (MuteOnDisable)
            voice.Volume = 1;
        if (PauseOnDisable)
            voice.Source.Play();
    }
}
