namespace Quillory.Actions.ParticleSystemTrigger;

/// <summary>For whoever has something to throw into the air.</summary>
public sealed partial class ParticleSystemTrigger : Component
{
    [SceneData] internal ParticleSystem? m_ParticleSystem;

    public void TriggerParticleSystem()
    {
        if (m_ParticleSystem.OrNull() is { IsStopped: true } system)
            system.Play();
    }
}
