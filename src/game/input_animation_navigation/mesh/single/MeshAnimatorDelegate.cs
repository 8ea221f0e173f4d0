using DezoAudio;

namespace DezoEngine;

/// <summary>Plays the sounds that belong to the frames of an animator.</summary>
public sealed partial class MeshAnimatorDelegate : Component, IMeshAnimatorDelegate
{
    public void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        foreach (SoundClip clip in animator.Animation.OrNull()?.Audio.OrNull()?.GetAudioClips(animator.CurrentIndex) ?? [])
            AudioManager.Instance?.Play(clip, Transform);
    }

    public void OnMeshAnimatorPlay(MeshAnimator animator) { }
    public void OnMeshAnimatorStop(MeshAnimator animator) { }
}
