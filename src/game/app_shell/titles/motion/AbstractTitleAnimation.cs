using DezoMesh;

namespace DezoApp.Titles;

/// <summary>Plays one animation of a title once, and then another for as long as the title is seen.</summary>
public abstract partial class AbstractTitleAnimation : Component
{
    [SceneData] public partial MeshAnimator? IntroClip { get; set; }
    [SceneData] public partial MeshAnimator? LoopedClip { get; set; }

    [FindBelow] partial MeshAnimatorMultiplexer? Multiplexer { get; }

    protected override void Enabled() => PlayUnlessPlaying(IntroClip);

    protected override void Start()
    {
        // A copy has the observers already, but they tell nobody yet.
        foreach (MeshAnimator animator in Multiplexer?.Animators ?? [])
            (animator.Find<MeshAnimatorObserver>() ?? animator.SceneObject.Add<MeshAnimatorObserver>()).StopDelegate += OnStop;
    }

    /// <summary>Goes over to the looped animation when one has ended, but only once: the looped one may be stopped.</summary>
    void OnStop(MeshAnimator stopped)
    {
        foreach (MeshAnimator animator in Multiplexer?.Animators ?? [])
            animator.Find<MeshAnimatorObserver>()?.StopDelegate -= OnStop;
        PlayUnlessPlaying(LoopedClip);
    }

    void PlayUnlessPlaying(MeshAnimator? clip)
    {
        if (Multiplexer is { } multiplexer && multiplexer.Animator is not { IsPlaying: true })
            multiplexer.Play(clip);
    }
}
