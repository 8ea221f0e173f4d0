namespace Quillory.Tools;

/// <summary>Lets particles that turn in all directions spin about one axis only.</summary>
public sealed partial class ConstrainParticleRotationAxis : Component
{
    public enum Axis { X, Y, Z }

    [SceneData] internal Axis m_Axis = Axis.Z;

    [FindOnce] internal partial ParticleSystem? ParticleSystem { get; }

    protected override void Update()
    {
        if (ParticleSystem is not { IsPlaying: true } system)
            return;
        Vector3 axis = m_Axis switch { Axis.X => Vector3.UnitX, Axis.Y => Vector3.UnitY, _ => Vector3.UnitZ };
        foreach (ref Particle particle in system.Living)
            particle.Axis = axis;
    }
}
