namespace Stagehand;

/// <summary>
/// One of the many things that a <see cref="ParticleSystem"/> moves. Code can change whatever it likes; positions and directions are those
/// of the space in which the system moves them.
/// </summary>
public struct Particle
{
    public Vector3 Position;

    /// <summary>The particle's velocity in units a second, before the system's curve slows it down.</summary>
    public Vector3 Velocity;

    /// <summary>The line about which the particle turns; z unless the system lets them tumble.</summary>
    public Vector3 Axis;

    /// <summary>How far the particle has turned, in degrees.</summary>
    public float Angle;

    /// <summary>How fast the particle turns, in degrees a second.</summary>
    public float Spin;

    public float Size;
    public Color Color;

    /// <summary>The seconds since the particle appeared, and how many it has in all.</summary>
    public float Age, Life;

    /// <summary>A number from 0 to 1 that the particle keeps, by which it differs from the others.</summary>
    public float Nature;
}
