namespace Stagehand;

/// <summary>What particles move with once they have appeared.</summary>
public enum ParticleSpace
{
    /// <summary>With the system's object.</summary>
    Local,
    /// <summary>With nothing: they stay where they are when the object goes on.</summary>
    Scene,
    /// <summary>With the object that <see cref="ParticleSystem.CustomSpace"/> names.</summary>
    Custom,
}
