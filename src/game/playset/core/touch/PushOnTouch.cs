using System.Collections;
using DezoPlayset.Audio;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Lets a thing answer a finger that takes it, or that comes down on its sensor, in the same frame: with a push, and a sound.</summary>
public sealed partial class PushOnTouch : GrabListener
{
    float m_Answered;

    [SceneData] public partial IForceable? Target { get; set; }
    [SceneData] public Vector2 Force { get; set; }

    /// <summary>The twist for a target that can be twisted, too.</summary>
    [SceneData] public float Torque { get; set; }
    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>How long the answer takes, in seconds: for somebody farther away, who answers once to all touches until then.</summary>
    [SceneData] public float Delay { get; set; }

    [Find] partial PassiveTouchSensor? Sensor { get; }

    protected override void OnGrab(Grabbable grabbable, Touch touch) => OnTouch();

    [ListensTo(nameof(Sensor), nameof(PassiveTouchSensor.OnTrigger))]
    void OnTouch()
    {
        if (Delay == 0)
        {
            Push();
        }
        else if (Clock.Now >= m_Answered)
        {
            m_Answered = Clock.Now + Delay;
            StartRoutine(PushLater());
        }
    }

    IEnumerator PushLater()
    {
        yield return Wait.Seconds(Delay);
        Push();
    }

    void Push()
    {
        Target?.ApplyForce(Force);
        (Target as ITorqueable)?.ApplyTorque(Torque);
        AudioUtil.PlayAudio(Audio);
    }
}
