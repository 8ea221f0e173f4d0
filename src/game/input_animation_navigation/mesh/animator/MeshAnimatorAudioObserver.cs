using DezoAudio;

namespace DezoMesh.Audio;

/// <summary>Beside an animator, plays the sounds of every frame that it comes to while it plays.</summary>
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
