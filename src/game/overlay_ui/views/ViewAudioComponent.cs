using DezoAudio;

namespace DezoStore;

/// <summary>Plays a sound for as long as its view is open.</summary>
public sealed partial class ViewAudioComponent : Component
{
    AudioPlayer? m_AudioPlayer;

    [SceneData] public SoundClip? AudioClip { get; internal set; }
    [SceneData] public bool Loop { get; internal set; } = true;

    public AudioPlayer? AudioPlayer => m_AudioPlayer.OrNull();

    protected override void Wake()
    {
        ViewListener listener = Find<ViewListener>() ?? SceneObject.Add<ViewListener>();
        listener.ViewDidAppearImpl += (_, _) => FadeIn();
        listener.ViewWillDisappearImpl += (_, _) => FadeOut();
    }

    protected override void Destroyed() => GiveBack();

    void FadeIn()
    {
        if (AudioManager.Instance is not { } manager)
            return;
        // Kept also when its sound is over: by the time the view goes, somebody else might speak with it.
        if (AudioPlayer is null && (m_AudioPlayer = manager.Play(AudioClip)) is { } voice)
            (voice.Source.Loops, voice.DontPool) = (Loop, true);
        AudioPlayer?.FadeVolume(0, 1, 1, null);
    }

    void FadeOut() => AudioPlayer?.FadeVolume(-1, 0, 0.5f, _ => GiveBack());

    void GiveBack()
    {
        if (AudioPlayer is { } voice)
            AudioManager.Instance?.PoolAudioPlayer(voice);
        m_AudioPlayer = null;
    }
}
