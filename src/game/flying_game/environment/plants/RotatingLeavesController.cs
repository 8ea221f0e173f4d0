using DezoEasing;

namespace Quillory.Environment;

/// <summary>Leaves that rock in their place, each at another moment than its neighbours.</summary>
public sealed partial class RotatingLeavesController : Component
{
    public enum RotatingState { Forward, Reverse }

    RotatingState m_State;
    int m_RotationElapsed, m_RotationDuration;

    /// <summary>How fast the leaves rock, above 0 and 20 at most: a swing takes 20 frames divided by this.</summary>
    [SceneData] public float Speed { get; set; } = 1;

    /// <summary>How far the leaves rock, in degrees.</summary>
    [SceneData] public float RotationAmount { get; set; }

    protected override void Start()
    {
        m_RotationDuration = Math.Max(1, (int)(20 / Speed));
        m_RotationElapsed = Chance.Range(0, m_RotationDuration);
    }

    protected override void Update()
    {
        (float from, float to) = m_State == RotatingState.Forward ? (0f, RotationAmount) : (RotationAmount, 0f);
        float angle = Sine.EaseInOut(from, to, (float)m_RotationElapsed / m_RotationDuration);
        if (++m_RotationElapsed == m_RotationDuration)
        {
            angle = to;
            m_RotationElapsed = 0;
            m_State = m_State == RotatingState.Forward ? RotatingState.Reverse : RotatingState.Forward;
        }
        Transform.LocalAngles = new(0, 0, angle);
    }
}
