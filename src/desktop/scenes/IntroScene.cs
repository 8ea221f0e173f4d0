using DezoMesh;
using DezoMesh.Audio;

namespace Desktop.Scenes;

/// <summary>
/// The film that the game begins with, again and again, with its jingle. While somebody touches the picture, the place of the
/// finger from left to right is the frame that is shown.
/// </summary>
static class IntroScene
{
    public static void Open()
    {
        DeveloperScenes.OpenContent();
        DeveloperScenes.AddCamera("#D9E9DF");

        SceneObject film = new("film");
        film.Add<MeshAnimationSource>().Animation = Assets.Load<MeshAnimation>("content/intro/Film.asset");
        film.Add<SoundSource>().Clip = Assets.Load<SoundClip>("content/sounds/intro-jingle.ogg");
        film.Add<MeshAnimatorAudioObserver>();
        film.Add<MeshAnimator>();
        film.Add<FilmViewer>();
    }
}

sealed class FilmViewer : Component
{
    const float Width = 12.8f, Pause = 1.5f;

    MeshAnimator m_Animator = null!;
    SoundSource m_Sound = null!;
    float m_Waited = Pause;

    protected override void Wake() => (m_Animator, m_Sound) = (Find<MeshAnimator>()!, Find<SoundSource>()!);

    protected override void Update()
    {
        if (Input.Mouse.IsHeld || Input.Fingers.Length > 0)
        {
            Vector2 place = Input.Mouse.IsHeld ? Input.Mouse.Position : Input.Fingers[0].Position;
            m_Sound.Stop();
            m_Animator.Stop(m_Animator.RatioToIndex(Camera.Main!.ScreenToScene(new(place, 0)).X / Width + 0.5f));
            m_Waited = 0;
        }
        else if (!m_Animator.IsPlaying && (m_Waited += Clock.Delta) > Pause)
        {
            m_Waited = 0;
            m_Animator.Play(0);
            m_Sound.Play();
        }
    }
}
