namespace DezoMesh;

/// <summary>Hands out its animators by chance, each once before any comes again, and never one twice in a row.</summary>
public sealed partial class MeshAnimatorPool : Component
{
    List<MeshAnimator> m_UnusedAnimators = [];

    [SceneData]
    public List<MeshAnimator> AllAnimators
    {
        get;
        set => (field, m_UnusedAnimators) = (value, []);
    } = [];

    /// <summary>The animators that haven't had their turn yet.</summary>
    public List<MeshAnimator> UnusedAnimators
    {
        get
        {
            if (m_UnusedAnimators.Count == 0)
                m_UnusedAnimators.AddRange(AllAnimators.Where(static animator => animator.Exists()));
            return m_UnusedAnimators;
        }
    }

    /// <summary>Draws the next animator. None when there is none at all.</summary>
    public MeshAnimator? NextAnimator
    {
        get
        {
            if (UnusedAnimators.Count == 0)
                return null;
            MeshAnimator next = Chance.Pick(UnusedAnimators);
            m_UnusedAnimators.Remove(next);
            // The last one of a round must not begin the next.
            if (m_UnusedAnimators.Count == 0)
                UnusedAnimators.Remove(next);
            return next;
        }
    }
}
