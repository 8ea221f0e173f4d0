using DezoPlayset.Audio;

namespace DezoPlayset.Core;

/// <summary>Lets something that is too large to give way answer a finger: where it comes down, small things fly up, with a sound.</summary>
public sealed partial class BurstOnTouch : Component
{
    [SceneData] public partial ParticleSystem? Burst { get; set; }
    [SceneData] public partial SceneObject? Audio { get; set; }

    [Find] partial PassiveTouchSensor? Sensor { get; }

    [ListensTo(nameof(Sensor))]
    void OnTrigger()
    {
        if (Burst is { } burst && Sensor is { } sensor)
        {
            burst.Transform.Position = sensor.TouchedPlace.AsVector3() with { Z = burst.Transform.Position.Z };
            burst.Stop();
            burst.Play();
        }
        AudioUtil.PlayAudio(Audio);
    }
}
