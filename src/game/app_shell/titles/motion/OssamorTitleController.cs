using DezoMesh;

/// <summary>Plays one animation once, and then another for as long as the title is seen.</summary>
public sealed partial class OssamorTitleController : Component
{
    Cached<MeshAnimatorMultiplexer> m_Multiplexer;

    [SceneData] public MeshAnimator? IntroClip { get; set; }
    [SceneData] public MeshAnimator? LoopedClip { get; set; }

    MeshAnimatorMultiplexer? Multiplexer => m_Multiplexer.Get(this, static self => self.FindBelow<MeshAnimatorMultiplexer>());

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
