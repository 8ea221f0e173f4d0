namespace Stagehand;

/// <summary>What particles move with once they have appeared.</summary>
public enum ParticleSpace
{
    /// <summary>Particles move with the system's object.</summary>
    Local,
    /// <summary>Particles move with nothing: they stay where they are when the object goes on.</summary>
    Scene,
    /// <summary>Particles move with the object that <see cref="ParticleSystem.CustomSpace"/> names.</summary>
    Custom,
}
