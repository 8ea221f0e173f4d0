namespace DezoEngine;

/// <summary>Follows one animator.</summary>
public interface IMeshAnimatorDelegate
{
    /// <summary>Called when the animator shows another frame while it plays, or the first one of a play.</summary>
    void OnMeshAnimatorFrame(MeshAnimator animator);
    void OnMeshAnimatorPlay(MeshAnimator animator);
    void OnMeshAnimatorStop(MeshAnimator animator);
}
