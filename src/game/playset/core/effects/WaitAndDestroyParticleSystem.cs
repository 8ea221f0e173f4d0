using System.Collections;

namespace DezoPlayset.Effects;

/// <summary>Removes its object as soon as all particles on it and below it have died.</summary>
public sealed partial class WaitAndDestroyParticleSystem : Component
{
    [Find] partial ParticleSystem? System { get; }

    /// <summary>Whoever switches the object off has taken the particles away.</summary>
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
