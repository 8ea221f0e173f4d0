using System.Collections;

namespace DezoPlayset.Effects;

/// <summary>Removes its object as soon as all particles on it and below it have died.</summary>
public sealed partial class WaitAndDestroyParticleSystem : Component
{
    [Find] partial ParticleSystem? System { get; }

    /// <summary>Removes the object at once when it is switched off: its particles are gone with that.</summary>
    protected override void Disabled() => SceneObject.Destroy();

    [ListensTo(nameof(System))]
    void Stopped() => StartRoutine(WaitAndDestroy());

    IEnumerator WaitAndDestroy()
    {
        ParticleSystem[] systems = FindAllBelow<ParticleSystem>();
        while (Array.Exists(systems, static system => system.Exists() && system.Count > 0))
            yield return null;
        SceneObject.Destroy();
    }
}
