namespace DezoMesh;

/// <summary>Hands an animation to the animator on the same object, which asks the first one that it finds.</summary>
public interface IMeshAnimatorSource
{
    MeshAnimation? Animation { get; }
}

public sealed partial class MeshAnimationSource : Component, IMeshAnimatorSource
{
    [SceneData] MeshAnimation? m_Animation;

    /// <summary>The animation for the animator on the same object, which shows another one at once.</summary>
    public MeshAnimation? Animation
    {
        get => m_Animation.OrNull();
        set
        {
            if (m_Animation == value)
                return;
            m_Animation = value;
            Find<MeshAnimator>()?.Pull(false);
        }
    }
}
