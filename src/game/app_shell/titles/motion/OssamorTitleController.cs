using DezoMesh;

/// <summary>Plays one animation once, and then another for as long as the title is seen.</summary>
public sealed partial class OssamorTitleController : Component
{
    [SceneData] public partial MeshAnimator? IntroClip { get; set; }
    [SceneData] public partial MeshAnimator? LoopedClip { get; set; }

    [FindBelow] partial MeshAnimatorMultiplexer? Multiplexer { get; }

    protected override void Enabled() => PlayUnlessPlaying(IntroClip);

    protected override void Start()
    {
        foreach (MeshAnimator animator in Multiplexer?.Animators ?? [])
            animator.SceneObject.Add<MeshAnimatorObserver>().StopDelegate = OnStop;
    }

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
