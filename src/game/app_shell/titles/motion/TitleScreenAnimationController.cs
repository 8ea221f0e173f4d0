using System.Collections;
using DezoMesh;

namespace Gorwen.TitleScreen;

/// <summary>Plays a greeting, and is idle afterwards.</summary>
public sealed partial class TitleScreenAnimationController : Component
{
    [SceneData] internal MeshAnimatorMultiplexer m_Multiplexer;
    [SceneData] internal MeshAnimator m_Animator_Intro;
    [SceneData] internal MeshAnimator m_Animator_Idle;

    /// <summary>Plays the greeting once more, in answer to a touch.</summary>
    public void Play_React() => StartRoutine(PlayIntro());

    public void Play_Idle() => m_Multiplexer.Play(m_Animator_Idle, 0);

    protected override void Start() => StartRoutine(PlayIntro());

    IEnumerator PlayIntro()
    {
        m_Multiplexer.Play(m_Animator_Intro, 0);
        while (m_Animator_Intro.IsPlaying)
            yield return null;
        Play_Idle();
    }
}
