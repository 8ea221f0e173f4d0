namespace Quillory.Actions.Sensors;

/// <summary>A sensor that throws something into the air when it reacts.</summary>
public sealed partial class SensorWithParticleSystemsController : SensorController
{
    [SceneData] internal float m_ParticleSystemSpeed = 1;

    /// <summary>The sounds of the reaction. One of them is heard each time.</summary>
    [SceneData] internal SoundClip[] m_SFX = [];

    ParticleSystem[] m_ParticleSystems = [];

    [FindOnce] internal partial SoundSource? AudioSource { get; }

    public override void Hit()
    {
        Burst();
        base.Hit();
    }

    protected override void Wake()
    {
        base.Wake();
        m_ParticleSystems = FindAllBelow<ParticleSystem>();
        foreach (ParticleSystem system in m_ParticleSystems)
            system.Speed = m_ParticleSystemSpeed;
    }

    protected override void Update()
    {
        // A single picture never comes to an end by itself.
        if (State == SensorState.Hit && Flow?.Current?.HitAnimator is { IsLoaded: true, LastIndex: 0 })
            State = SensorState.Done;
        base.Update();
    }

    void Burst()
    {
        if (Array.Exists(m_ParticleSystems, static system => system.IsPlaying))
            return;
        foreach (ParticleSystem system in m_ParticleSystems)
        {
            system.Speed = m_ParticleSystemSpeed;
            system.Play();
        }
        if (m_SFX.Length == 0 || AudioSource is not { } source)
            return;
        source.Clip = Chance.Pick(m_SFX);
        source.Play();
    }
}
