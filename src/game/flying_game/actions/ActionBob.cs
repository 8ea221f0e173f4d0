using Quillory.Actions.Sensors;
using Quillory.Actions.Traps;

namespace Quillory.Actions;

/// <summary>Lets an action float gently, from when it has first come to rest.</summary>
public sealed partial class ActionBob : Component
{
    const float Easing = 0.01f;

    float m_Multiplier, m_MultiplierTarget, m_Radians;

    /// <summary>How far the action rises and sinks, in metres.</summary>
    [SceneData] internal float m_Amplitude = 0.1f;

    /// <summary>How far the action tilts to either side, in degrees.</summary>
    [SceneData] internal float m_Rotation = 3;

    /// <summary>How fast the action floats, in radians a frame: a full turn is once up and down.</summary>
    [SceneData] internal float m_Speed = 0.02f;

    [FindOnce] internal partial SensorController? SensorController { get; }
    [FindOnce] internal partial TrapController? TrapController { get; }
    [FindOnce] internal partial Wrap? Wrap { get; }

    protected override void Start() => m_Radians = Chance.Value * MathF.Tau;

    protected override void LateUpdate()
    {
        if (Wrap is not { } wrap)
            return;
        if (SensorController?.State is SensorState.Idle or SensorState.Done || TrapController?.State is TrapState.Idle or TrapState.Done)
            m_MultiplierTarget = 1;
        m_Multiplier += (m_MultiplierTarget - m_Multiplier) * Easing;
        m_Radians = m_MultiplierTarget == 0 && m_Multiplier < 0.01f ? 0 : (m_Radians + m_Speed) % MathF.Tau;
        (float sin, float cos) = MathF.SinCos(m_Radians);
        Transform.Position = wrap.DisplayPosition + new Vector3(0, sin * m_Amplitude * m_Multiplier, 0);
        Transform.LocalAngles = Transform.LocalAngles with { Z = cos * m_Rotation * m_Multiplier };
    }
}
