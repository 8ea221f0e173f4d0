namespace DezoAudio;

/// <summary>One voice: a sound source that tells when its sound has ended, and then goes back to the pool.</summary>
public class AudioPlayer : Component
{
    SoundSource? m_Source;

    public delegate void Delegate(AudioPlayer? player);

    /// <summary>Whether the voice belongs to somebody who plays it again, so that it doesn't go back to the pool.</summary>
    public bool DontPool { get; set; }

    /// <summary>Called when the sound has ended by itself, not when it was stopped.</summary>
    public Delegate? PlaybackCompleteDelegate { get; set; }

    public bool ApplicationIsPaused { get; private set; }

    /// <summary>Whether the end of a sound is still to be told.</summary>
    public bool PlaybackCompleteEnabled { get; private set; }

    public SoundSource Source => m_Source = m_Source.OrNull() ?? Find<SoundSource>() ?? SceneObject.Add<SoundSource>();

    public bool IsPlaying => Source.IsPlaying;

    public float Volume
    {
        get => Source.Volume;
        set => Source.Volume = value;
    }

    public void Play()
    {
        StopRoutines(VolumeFadeParameters.RoutineName);
        Source.Play();
        PlaybackCompleteEnabled = true;
    }

    /// <summary>Stops the sound. The voice stays where it is; whoever stopped it plays it again or gives it back.</summary>
    public void Stop()
    {
        if (!IsPlaying)
            return;
        Source.Stop();
        PlaybackCompleteEnabled = false;
    }

    /// <summary>
    /// Fades the voice; a negative "from" begins at the present volume. Does nothing, and completes nothing, while the object is inactive.
    /// </summary>
    public void FadeVolume(float from, float to, float duration, Delegate? completion)
    {
        if (!SceneObject.IsActiveInTree)
            return;
        VolumeFadeParameters fade = new(from < 0 ? Volume : from, to, duration, completion);
        StopRoutines(VolumeFadeParameters.RoutineName);
        StartRoutine(fade.Run(volume => Volume = volume, this), VolumeFadeParameters.RoutineName);
    }

    public void ResetAudioSource()
    {
        Stop();
        SoundSource source = Source;
        source.Clip = null;
        source.PlaysOnWake = false;
        source.Loops = false;
        source.GivesWay = true;
        source.StereoPan = 0;
        source.Pitch = 1;
        source.SpatialBlend = 0;
        source.Volume = 1;
    }

    public void Cleanup()
    {
        StopAllRoutines();
        if (DontPool)
            return;
        if (AudioManager.Instance is { } manager)
            manager.PoolAudioPlayer(this);
        else
            SceneObject.Destroy();
    }

    protected virtual void OnPlaybackComplete()
    {
        Log.GuardEach(PlaybackCompleteDelegate, this, static (handler, voice) => handler(voice));
        Cleanup();
    }

    protected override void Update()
    {
        if (ApplicationIsPaused || !PlaybackCompleteEnabled || IsPlaying)
            return;
        PlaybackCompleteEnabled = false;
        OnPlaybackComplete();
    }

    protected override void Paused(bool isPaused) => ApplicationIsPaused = isPaused;

    /// <summary>Forgets that the game is paused: nobody tells a voice in the pool that the game is back, and the end of its next sound would never be noticed.</summary>
    protected override void Disabled() => ApplicationIsPaused = false;
}
