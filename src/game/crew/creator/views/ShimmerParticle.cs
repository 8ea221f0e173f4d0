namespace DezoCrew.Creator.Views;

/// <summary>A sparkle that grows and shrinks once, wherever it is put, and goes home again.</summary>
public sealed partial class ShimmerParticle : Component
{
    float m_Tracker;
    bool m_IsInitialized;
    bool m_IsActive;

    public event Action<ShimmerParticle>? OnParticleHidden;
    public event Action<ShimmerParticle>? OnParticleShown;

    /// <summary>The sparkle's size over its life, which goes from 0 to 1.</summary>
    [SceneData] public Curve ScaleCurve { get; set; } = new();

    /// <summary>How long the sparkle lives, in seconds.</summary>
    [SceneData] public float ScaleTime { get; set; } = 1;

    /// <summary>Where the sparkle is while nobody sees it.</summary>
    [SceneData] public partial Transform? BaseParent { get; set; }

    /// <summary>Makes the place where the sparkle is now its home.</summary>
    public void Init()
    {
        BaseParent = Transform.Parent;
        m_IsInitialized = true;
    }

    public void ShowParticle(Transform target)
    {
        Transform.SetParent(target);
        Transform.LocalPosition = Vector3.Zero;
        m_Tracker = 0;
        SceneObject.IsActive = m_IsActive = true;
        OnParticleShown?.Invoke(this);
    }

    public void HideParticle()
    {
        Transform.SetParent(BaseParent);
        SceneObject.IsActive = m_IsActive = false;
        SetSize(0);
        OnParticleHidden?.Invoke(this);
    }

    protected override void Update()
    {
        if (!m_IsInitialized || !m_IsActive)
            return;
        m_Tracker += Clock.Delta;
        if (m_Tracker > ScaleTime)
            HideParticle();
        else
            SetSize(m_Tracker / ScaleTime);
    }

    void SetSize(float life) => Transform.LocalScale = new(ScaleCurve.Evaluate(Math.Clamp(life, 0, 1)));
}
