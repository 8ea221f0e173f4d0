namespace DezoMesh;

/// <summary>Follows what the animator on the same object shows.</summary>
public interface IMeshAnimatorObserver
{
    /// <summary>Called when the animator shows another frame.</summary>
    void OnMeshAnimatorJump(MeshAnimator animator);
    void OnMeshAnimatorPlay(MeshAnimator animator);
    void OnMeshAnimatorStop(MeshAnimator animator);
}

/// <summary>Lets code follow an animator without a component of its own.</summary>
public sealed partial class MeshAnimatorObserver : Component, IMeshAnimatorObserver
{
    public delegate void Delegate(MeshAnimator animator);

    public Delegate? JumpDelegate { get; set; }
    public Delegate? PlayDelegate { get; set; }
    public Delegate? StopDelegate { get; set; }

    public void OnMeshAnimatorJump(MeshAnimator animator) => Call(JumpDelegate, animator);
    public void OnMeshAnimatorPlay(MeshAnimator animator) => Call(PlayDelegate, animator);
    public void OnMeshAnimatorStop(MeshAnimator animator) => Call(StopDelegate, animator);

    void Call(Delegate? callback, MeshAnimator animator)
    {
        if (IsEnabled)
            callback?.Invoke(animator);
    }
}
