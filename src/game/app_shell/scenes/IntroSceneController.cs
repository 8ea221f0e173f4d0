using System.Collections;
using DezoAudio;
using DezoMesh;
using DezoTouch;

namespace DezoApp;

/// <summary>Shows the maker's little film with its jingle. The next scene comes at its end or, for those who know it, at the first touch.</summary>
public partial class IntroSceneController : BaseSceneController
{
    // Stored as it is: while a scene is being loaded, the film doesn't know its length yet.
    [SceneData] int m_BrandAudioFrame;

    [SceneData] public partial MeshAnimator? IntroAnimator { get; set; }
    [SceneData] public partial SoundClip? BrandAudio { get; set; }

    /// <summary>The frame of the film with which the sound begins.</summary>
    public int BrandAudioFrame { get => m_BrandAudioFrame; set => m_BrandAudioFrame = Math.Clamp(value, 0, IntroAnimator?.LastIndex ?? 0); }

    /// <summary>The voice of the jingle; none until it has begun.</summary>
    public AudioPlayer? BrandAudioPlayer { get; private set; }

    /// <summary>Leaves for the next scene. The touch stays free for others.</summary>
    public override bool OnTouchBegan(Touch touch)
    {
        if (NavigateToNextScene())
        {
            DeregisterFromTouchDispatcher();
            FadeMasterVolumeOut();
        }
        return false;
    }

    protected override void Start()
    {
        Log.Info($"this.NextScene.Guid: {NextScene.Guid}", this);
        base.Start();
        if (!IntroAnimator.Exists())
            return;
        MeshAnimatorObserver observer = IntroAnimator.Find<MeshAnimatorObserver>() ?? IntroAnimator.SceneObject.Add<MeshAnimatorObserver>();
        (observer.PlayDelegate, observer.JumpDelegate) = (PlayBrandAudioOnFrame, PlayBrandAudioOnFrame);
        observer.StopDelegate = _ => StartRoutine(NavigateToNextSceneAsync());
        IntroAnimator.Play();
    }

    protected override void Reset()
    {
        base.Reset();
        IntroAnimator = FindBelow<MeshAnimator>();
    }

    void PlayBrandAudioOnFrame(MeshAnimator animator)
    {
        if (!BrandAudio.Exists() || animator.CurrentIndex != BrandAudioFrame || BrandAudioPlayer is not null || AudioManager.Instance is not { } audio)
            return;
        BrandAudioPlayer = audio.Play(BrandAudio, new SceneObject("BrandAudio", SceneObject) { IsLeftOutOfCopies = true }.Transform);
    }

    IEnumerator NavigateToNextSceneAsync()
    {
        while (!NavigateToNextScene())
            yield return null;
        // The last tones ring on over the first ones of the next scene.
        if (BrandAudioPlayer.OrNull() is { IsPlaying: true } voice && AudioManager.Instance is { } audio)
            voice.Transform.SetParent(audio.Transform);
    }
}
