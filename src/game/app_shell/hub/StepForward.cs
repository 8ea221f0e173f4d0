using DezoUtils;

namespace DezoApp;

/// <summary>Lets whoever is chosen step out towards the child, over everything else, and back again when it comes to nothing.</summary>
public sealed partial class StepForward : Component
{
    const float Stiffness = 190, Damping = 17;

    /// <summary>How much nearer to the camera it steps: enough to be drawn over whatever surrounds it.</summary>
    const float Nearer = 1;

    Vector3 m_Home, m_Scale;
    float m_Part, m_Speed;

    /// <summary>Where it steps, seen from where it stands; <see cref="Size"/> is how much larger it is there.</summary>
    [SceneData] public Vector2 Way { get; set; }
    [SceneData] public float Size { get; set; } = 1.45f;

    public bool IsForward
    {
        get;
        set
        {
            if (value && !IsEnabled)
            {
                m_Home = Transform.LocalPosition;
                m_Scale = Transform.LocalScale;
                IsEnabled = true;
                // The bounce plays with the same scale.
                if (Find<BounceScaleBehaviour>() is { IsEnabled: true } bounce)
                    (m_Scale, bounce.IsEnabled) = (bounce.InitialScale, false);
            }
            field = value;
        }
    }

    protected override void Update()
    {
        m_Speed += ((IsForward ? 1 : 0) - m_Part) * Stiffness * Clock.Delta;
        m_Speed *= MathF.Exp(-Damping * Clock.Delta);
        m_Part += m_Speed * Clock.Delta;
        bool isHome = !IsForward && MathF.Abs(m_Part) + MathF.Abs(m_Speed) < 0.01f;
        if (isHome)
        {
            m_Part = 0;
            m_Speed = 0;
            IsEnabled = false;
        }
        Transform.LocalPosition = m_Home + new Vector3(Way * m_Part, isHome ? 0 : -Nearer);
        Transform.LocalScale = m_Scale * (1 + (Size - 1) * m_Part);
    }
}
