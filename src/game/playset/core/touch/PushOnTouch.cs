using DezoPlayset.Audio;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Lets a thing answer a finger that takes it, or that comes down on its sensor, in the same frame: with a push, and a sound.</summary>
public sealed partial class PushOnTouch : GrabListener
{
    PassiveTouchSensor? m_Sensor;

    [SceneData] public IForceable? Target { get; set; }
    [SceneData] public Vector2 Force { get; set; }

    /// <summary>For a target that can be twisted, too.</summary>
    [SceneData] public float Torque { get; set; }
    [SceneData] public SceneObject? Audio { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        (m_Sensor = Find<PassiveTouchSensor>())?.OnTrigger += Push;
    }

    protected override void Disabled()
    {
        base.Disabled();
        m_Sensor.OrNull()?.OnTrigger -= Push;
    }

    protected override void OnGrab(Grabbable grabbable, Touch touch) => Push();

    void Push()
    {
        Target.OrNull()?.ApplyForce(Force);
        (Target.OrNull() as ITorqueable)?.ApplyTorque(Torque);
        AudioUtil.PlayAudio(Audio);
    }
}
