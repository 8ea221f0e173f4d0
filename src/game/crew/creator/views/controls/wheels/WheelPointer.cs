namespace DezoCrew.Creator.Views.Controls;

/// <summary>Hangs beside a wheel: each peg that passes pushes it aside, and it swings back.</summary>
public sealed partial class WheelPointer : Component
{
    const float Stiffness = 0.2f, Damping = 0.25f, Stillness = 0.001f;

    float m_Angle;
    float m_Velocity;

    [SceneData] public partial WheelView? Wheel { get; set; }

    /// <summary>How far a peg pushes the pointer, in degrees.</summary>
    [SceneData] public float Swing { get; set; } = 14;

    protected override void Update()
    {
        if (m_Angle == 0 && m_Velocity == 0)
            return;
        m_Velocity = (m_Velocity - m_Angle * Stiffness) * (1 - Damping);
        m_Angle += m_Velocity;
        if (Math.Abs(m_Angle) < Stillness && Math.Abs(m_Velocity) < Stillness)
            (m_Angle, m_Velocity) = (0, 0);
        Transform.LocalAngles = new(0, 0, m_Angle);
    }

    /// <summary>Pushes the pointer aside. It hangs outside the rim, so it turns against the wheel.</summary>
    [ListensTo(nameof(Wheel))]
    void SelectionDidChange(SceneObject selected) => (m_Angle, m_Velocity) = (Wheel!.Velocity > 0 ? -Swing : Swing, 0);
}
