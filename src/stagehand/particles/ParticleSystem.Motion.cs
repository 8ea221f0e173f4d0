namespace Stagehand;

// What becomes of particles.
partial class ParticleSystem
{
    Particle[] m_Particles = [];
    Matrix4x4 m_LocalToSpace, m_SpaceToScene = Matrix4x4.Identity;
    Vector3 m_Pull;

    [SceneData] public ParticleSpace Space { get; set; }

    /// <summary>
    /// The object with which particles move in <see cref="ParticleSpace.Custom"/>; while there is none, they move with the system's object.
    /// </summary>
    [SceneData]
    public Transform? CustomSpace
    {
        get => field.OrNull();
        set;
    }

    /// <summary>What pulls at the particles all the time: how much their velocity changes in each second, in the scene's units and directions.</summary>
    [SceneData] public Vector2 Gravity { get; set; }

    /// <summary>The greatest speed at which particles drift to the sides and back, in units a second. Each does so in its own time.</summary>
    [SceneData] public float Sway { get; set; }

    /// <summary>What the speed of a particle is multiplied with, from the beginning of its life (0) to its end (1).</summary>
    [SceneData] public Curve? SpeedOverLife { get; set; }
    [SceneData] public Curve? SizeOverLife { get; set; }
    [SceneData] public ColorGradient? ColorOverLife { get; set; }

    public int Count { get; private set; }

    /// <summary>The living particles, oldest first, to read and to change. Valid until the next frame.</summary>
    public Span<Particle> Living => m_Particles.AsSpan(0, Count);

    internal ref readonly Matrix4x4 SpaceToScene
    {
        get
        {
            if (Space == ParticleSpace.Scene)
                m_SpaceToScene = Matrix4x4.Identity;
            else
                m_SpaceToScene = (Space == ParticleSpace.Custom ? CustomSpace ?? Transform : Transform).LocalToScene;
            return ref m_SpaceToScene;
        }
    }

    internal float SizeOf(in Particle particle) => particle.Size * (SizeOverLife?.Evaluate(particle.Age / particle.Life) ?? 1);

    internal Color ColorOf(in Particle particle) => ColorOverLife is { } colors ? particle.Color * colors.Evaluate(particle.Age / particle.Life) : particle.Color;

    void Advance(float seconds)
    {
        if (seconds <= 0)
            return;
        Matrix4x4 sceneToSpace = Matrix4x4.Invert(SpaceToScene, out Matrix4x4 inverse) ? inverse : default;
        m_LocalToSpace = Transform.LocalToScene * sceneToSpace;
        m_Pull = Vector3.TransformNormal(new(Gravity, 0), sceneToSpace);
        int kept = 0;
        foreach (ref Particle particle in Living)
        {
            Move(ref particle, seconds);
            if (particle.Age < particle.Life)
                m_Particles[kept++] = particle;
        }
        Count = kept;
        if (IsEmitting)
            Emit(seconds);
    }

    void Move(ref Particle particle, float seconds)
    {
        particle.Velocity += m_Pull * seconds;
        Vector3 way = particle.Velocity;
        if (SpeedOverLife is { } curve)
            way *= curve.Evaluate(particle.Age / particle.Life);
        if (Sway != 0)
            way.X += Sway * MathF.Cos((particle.Nature + particle.Age * (0.3f + particle.Nature * 0.3f)) * MathF.Tau);
        particle.Position += way * seconds;
        particle.Angle += particle.Spin * seconds;
        particle.Age += seconds;
    }
}
