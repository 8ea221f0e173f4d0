namespace Stagehand;

/// <summary>
/// One of a system's many. Code can change whatever it likes; places and ways are those of the space in which the system
/// moves them.
/// </summary>
public struct Particle
{
    public Vector3 Position;

    /// <summary>In units a second, before the system's curve slows it down.</summary>
    public Vector3 Velocity;

    /// <summary>What it turns about; z unless the system lets them tumble.</summary>
    public Vector3 Axis;

    /// <summary>In degrees.</summary>
    public float Angle;

    /// <summary>In degrees a second.</summary>
    public float Spin;

    public float Size;
    public Color Color;

    /// <summary>Seconds since it appeared, and how many it has in all.</summary>
    public float Age, Life;

    /// <summary>A number from 0 to 1 that it keeps, by which it differs from the others.</summary>
    public float Nature;
}
