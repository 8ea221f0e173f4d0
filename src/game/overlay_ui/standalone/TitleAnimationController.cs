using DezoApp.Titles;
using DezoMesh;

namespace Standalone.Branding
{
    /// <summary>The artwork of a title: it arrives once, and then goes on for as long as it is seen.</summary>
    public sealed partial class TitleAnimationController : Component
    {
        MeshAnimatorMultiplexer? m_Mux;

        [SceneData] public MeshAnimator? IntroClip { get => field.OrNull(); internal set; }
        [SceneData] public MeshAnimator? LoopedClip { get => field.OrNull(); internal set; }

        MeshAnimatorMultiplexer? Mux => m_Mux = m_Mux.OrNull() ?? FindBelow<MeshAnimatorMultiplexer>();

        protected override void Enabled()
        {
            if (Mux is { Animator: not { IsPlaying: true } } mux)
                mux.Play(IntroClip);
        }

        protected override void Start()
        {
            foreach (MeshAnimator animator in Mux?.Animators ?? [])
                animator.SceneObject.Add<MeshAnimatorObserver>().StopDelegate = _ => GoOn();
        }

        /// <summary>Once: the looped one may be stopped.</summary>
        void GoOn()
        {
            if (Mux is not { } mux)
                return;
            foreach (MeshAnimator animator in mux.Animators)
                animator.Find<MeshAnimatorObserver>()?.StopDelegate = null;
            if (mux.Animator is not { IsPlaying: true })
                mux.Play(LoopedClip);
        }
    }

    public sealed partial class MeshAudioAnimator : AbstractMeshAudioAnimator;
}

namespace Standalone.Title.Effect
{
    public sealed partial class BoatRock : AbstractRotateAndBob;
}
