using DezoAudio;
using DezoNavigation;

namespace DezoApp.Pastimes;

/// <summary>Controls the scene of a small content that runs by itself, and plays its music for as long as it is seen.</summary>
public partial class PastimeSceneController : SceneController
{
    /// <summary>How long the music takes to come in and to go, in seconds. It is gone when the curtain has closed.</summary>
    const float FadeIn = 0.4f, FadeOut = 0.7f;

    AudioPlayer? m_Voice;

    [SceneData] public partial SoundClip? Music { get; set; }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        m_Voice = AudioManager.Instance?.Play(Music, Transform);
        if (m_Voice is null)
            return;
        (m_Voice.DontPool, m_Voice.Source.Loops) = (true, true);
        m_Voice.FadeVolume(0, 1, FadeIn, null);
    }

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) =>
        m_Voice.OrNull()?.FadeVolume(-1, 0, FadeOut, null);
}
