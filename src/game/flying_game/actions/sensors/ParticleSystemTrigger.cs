namespace Quillory.Actions.ParticleSystemTrigger;

/// <summary>Throws something into the air whenever somebody asks for it.</summary>
public sealed partial class ParticleSystemTrigger : Component
{
    [SceneData] internal ParticleSystem? m_ParticleSystem;

    public void TriggerParticleSystem()
    {
        if (m_ParticleSystem.OrNull() is { IsStopped: true } system)
            system.Play();
    }
}
