/*
 * Starts the elements of one audio animation at the index its animator has reached. Play and jump
 * end in one check, so an animator that has no animation or isn't playing starts nothing.
 */
using DezoApp.Titles;
using DezoAudio;
using DezoMesh;

namespace Branding.Merrowin;

/// <summary>Gives one sound track to the animator beside it, always the same.</summary>
public sealed partial class MeshAnimatorAudioPlayer : Component, IMeshAnimatorObserver
{
    [SceneData] public partial AudioAnimation? AudioAnimation { get; set; }

    public void OnMeshAnimatorPlay(MeshAnimator animator) => OnMeshAnimatorJump(animator);

    public void OnMeshAnimatorJump(MeshAnimator animator)
    {
        if (animator is { Animation: not null, IsPlaying: true })
            AudioAnimation?.PlayElementsAt(animator.CurrentIndex, Transform);
    }

    public void OnMeshAnimatorStop(MeshAnimator animator) { }
}
