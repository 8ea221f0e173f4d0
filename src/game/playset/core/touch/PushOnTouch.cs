using DezoPlayset.Audio;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Lets a thing answer a finger that takes it, or that comes down on its sensor, in the same frame: with a push, and a sound.</summary>
public sealed partial class PushOnTouch : Component
{
    PassiveTouchSensor? m_Sensor;
    Grabbable? m_Grabbable;

    [SceneData] public IForceable? Target { get; set; }
    [SceneData] public Vector2 Force { get; set; }

    /// <summary>For a target that can be twisted, too.</summary>
    [SceneData] public float Torque { get; set; }
    [SceneData] public SceneObject? Audio { get; set; }

    protected override void Enabled()
    {
        (m_Sensor = Find<PassiveTouchSensor>())?.OnTrigger += Push;
        (m_Grabbable = Find<Grabbable>())?.OnGrab += OnGrab;
    }

    protected override void Disabled()
    {
        m_Sensor.OrNull()?.OnTrigger -= Push;
        m_Grabbable.OrNull()?.OnGrab -= OnGrab;
    }

    void OnGrab(Grabbable grabbable, Touch touch) => Push();

    void Push()
    {
        Target.OrNull()?.ApplyForce(Force);
        (Target.OrNull() as ITorqueable)?.ApplyTorque(Torque);
        AudioUtil.PlayAudio(Audio);
    }
}
