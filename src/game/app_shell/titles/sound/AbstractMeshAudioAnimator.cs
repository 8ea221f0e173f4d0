using DezoAudio;
using DezoMesh;
using DezoUtils;

namespace DezoApp.Titles;

/// <summary>Gives sound to the animator beside it. Each time that begins to play, another of the sound tracks has its turn.</summary>
public abstract partial class AbstractMeshAudioAnimator : Component, IMeshAnimatorObserver
{
    int m_Count;

    [SceneData] public List<AudioAnimation> AudioAnimations { get; set; } = [];

    /// <summary>Whether all sounds stop with the animation. Otherwise those that have begun are heard to their end.</summary>
    [SceneData] public bool StopAudioWithAnimation { get; internal set; }

    /// <summary>The sound track whose turn it is.</summary>
    public AudioAnimation? Animation { get; set; }

    public RandomArrayIndex RandomIndex
    {
        get
        {
            // A bag for a longer list would draw tracks that aren't there any more.
            if (field is null || AudioAnimations.Count < m_Count)
                field = new(m_Count = AudioAnimations.Count);
            return field;
        }
    }

    public void OnMeshAnimatorPlay(MeshAnimator animator)
    {
        Animation = GetNextAudioAnimation();
        OnMeshAnimatorJump(animator);
    }

    public void OnMeshAnimatorJump(MeshAnimator animator)
    {
        if (animator.IsPlaying)
            Animation.OrNull()?.PlayElementsAt(animator.CurrentIndex, Transform);
    }

    public void OnMeshAnimatorStop(MeshAnimator animator)
    {
        if (!StopAudioWithAnimation)
            return;
        foreach (AudioPlayer voice in FindAllBelow<AudioPlayer>())
            voice.Source.Stop();
    }

    AudioAnimation? GetNextAudioAnimation() => AudioAnimations.Count == 0 ? null : AudioAnimations[RandomIndex.Advance()];
}
