using DezoPlayset.Audio;

namespace DezoPlayset.Core;

/// <summary>Lets scenery answer a finger that comes down on it: with a push, and a sound.</summary>
public sealed partial class PushOnPassiveTouch : Component
{
    PassiveTouchSensor? m_Followed;

    /// <summary>Unless it is set, the one on this very object.</summary>
    [SceneData] public PassiveTouchSensor? Sensor { get => field = field.OrNull() ?? Find<PassiveTouchSensor>(); set; }
    [SceneData] public IForceable? Target { get; set; }
    [SceneData] public Vector2 Force { get; set; }

    /// <summary>For a target that can be twisted, too.</summary>
    [SceneData] public float Torque { get; set; }
    [SceneData] public SceneObject? Audio { get; set; }

    protected override void Enabled() => (m_Followed = Sensor)?.OnTrigger += OnTrigger;
    protected override void Disabled() => m_Followed.OrNull()?.OnTrigger -= OnTrigger;

    void OnTrigger()
    {
        Target.OrNull()?.ApplyForce(Force);
        (Target.OrNull() as ITorqueable)?.ApplyTorque(Torque);
        AudioUtil.PlayAudio(Audio);
    }
}
