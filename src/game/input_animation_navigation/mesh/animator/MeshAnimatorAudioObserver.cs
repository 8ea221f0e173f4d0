using DezoAudio;

namespace DezoMesh.Audio;

/// <summary>Plays the sounds of every frame to which the animator beside it comes while it plays.</summary>
public sealed partial class MeshAnimatorAudioObserver : Component, IMeshAnimatorObserver
{
    public void OnMeshAnimatorJump(MeshAnimator animator)
    {
        if (!animator.IsPlaying || animator.Animation?.GetFrame(animator.CurrentIndex) is not { } frame)
            return;
        foreach (SoundClip? clip in frame.AudioClips)
            AudioManager.Instance?.Play(clip, Transform);
    }

    public void OnMeshAnimatorPlay(MeshAnimator animator) => OnMeshAnimatorJump(animator);
    public void OnMeshAnimatorStop(MeshAnimator animator) { }
}
