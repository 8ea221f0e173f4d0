using DezoMesh;

namespace Gorwen.TitleScreen;

/// <summary>Plays a greeting, and is idle afterwards.</summary>
public sealed partial class TitleScreenAnimationController : Component
{
    bool m_IsGreeting;

    [SceneData] internal MeshAnimatorMultiplexer m_Multiplexer;
    [SceneData] internal MeshAnimator m_Animator_Intro;
    [SceneData] internal MeshAnimator m_Animator_Idle;

    /// <summary>Plays the greeting once more, in answer to a touch.</summary>
    public void Play_React()
    {
        m_Multiplexer.Play(m_Animator_Intro, 0);
        m_IsGreeting = true;
        EndGreeting();
    }

    public void Play_Idle()
    {
        m_IsGreeting = false;
        m_Multiplexer.Play(m_Animator_Idle, 0);
    }

    protected override void Start() => Play_React();

    protected override void Update() => EndGreeting();

    void EndGreeting()
    {
        if (m_IsGreeting && !m_Animator_Intro.IsPlaying)
            Play_Idle();
    }
}
