using DezoEngine;

namespace Quillory.Audio;

/// <summary>Plays the sounds that belong to the pictures of an animation.</summary>
public sealed partial class MeshAudioPlayer : Component, IMeshAnimatorDelegate
{
    [FindAbove] public partial GameController? GameController { get; }

    public void OnMeshAnimatorFrame(MeshAnimator animator) => GameController?.AudioController?.Play(animator, Transform);
    public void OnMeshAnimatorPlay(MeshAnimator animator) { }
    public void OnMeshAnimatorStop(MeshAnimator animator) { }
}
