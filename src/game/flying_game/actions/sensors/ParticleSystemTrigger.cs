namespace Quillory.Actions.ParticleSystemTrigger;

/// <summary>Starts a particle system whenever somebody asks for it, but not again before its last particle has gone.</summary>
public sealed partial class ParticleSystemTrigger : Component
{
    [SceneData] internal ParticleSystem? m_ParticleSystem;

    public void TriggerParticleSystem()
    {
        if (m_ParticleSystem.OrNull() is { IsStopped: true } system)
            system.Play();
    }
}
