namespace DezoApp;

/// <summary>
/// Turns in its joint like a pendulum. Whoever touches it again while it swings sends it further, until it goes right round.
/// Left alone it sways a little.
/// </summary>
public sealed partial class Swing : Component
{
    float m_Angle, m_Speed, m_Since;

    /// <summary>The speed that a touch gives it, in degrees a second.</summary>
    [SceneData] public float Push { get; set; } = 200;

    /// <summary>How fast it swings; <see cref="Damping"/> is how soon that fades.</summary>
    [SceneData] public float Stiffness { get; set; } = 60;
    [SceneData] public float Damping { get; set; } = 0.9f;

    /// <summary>How far it sways by itself, in degrees; <see cref="SwaySeconds"/> is the time for once there and back.</summary>
    [SceneData] public float Sway { get; set; }
    [SceneData] public float SwaySeconds { get; set; } = 3;

    /// <summary>How far it has turned, in radians. Once round stays counted.</summary>
    public float Angle => m_Angle;

    public void Trigger() => m_Speed += (m_Speed < 0 ? -Push : Push) * Angles.ToRadians;

    protected override void Update()
    {
        m_Since += Clock.Delta;
        m_Speed += (-Stiffness * MathF.Sin(m_Angle) - Damping * m_Speed) * Clock.Delta;
        m_Angle += m_Speed * Clock.Delta;
        float sway = Sway * Angles.ToRadians * MathF.Sin(m_Since / SwaySeconds * MathF.Tau);
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, m_Angle + sway);
    }
}
