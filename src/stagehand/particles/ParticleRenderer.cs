namespace Stagehand;

/// <summary>Shows the particles of the <see cref="ParticleSystem"/> on its object, all of them as one mesh.</summary>
public sealed partial class ParticleRenderer : Renderer
{
    static readonly Mesh[] s_Square = [Primitives.Create(Primitive.Quad)];
    readonly ParticleMesh m_Mesh = new();
    ParticleSystem? m_System;
    Matrix4x4 m_Placement = Matrix4x4.Identity;
    (int, int, int) m_Drawn = (-1, -1, -1);

    /// <summary>Each particle has one of these; without any, it is a square for a texture.</summary>
    [SceneData] public Mesh[] Shapes { get; set; } = [];

    /// <summary>Large enough for them however they turn.</summary>
    public override Bounds Bounds
    {
        get
        {
            if (Living is not { } system)
                return base.Bounds;
            float reach = 0, size = 0;
            foreach (Mesh shape in ShownShapes)
                reach = MathF.Max(reach, (Vector3.Abs(shape.Bounds.Center) + shape.Bounds.Extents).Length());
            Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
            foreach (ref readonly Particle particle in system.Shown)
            {
                size = MathF.Max(size, system.SizeOf(particle));
                (min, max) = (Vector3.Min(min, particle.Position), Vector3.Max(max, particle.Position));
            }
            Bounds places = Bounds.FromMinMax(min, max);
            return (places with { Extents = places.Extents + new Vector3(reach * size, reach * size, 0) }).Transformed(system.SpaceToScene);
        }
    }

    protected internal override bool ShowsAnything => Living is not null;

    protected internal override Mesh? VisibleMesh
    {
        get
        {
            if (Living is not { } system)
                return null;
            (int, int, int) now = (system.Version, Transform.Version, system.CustomSpace?.Version ?? 0);
            if (m_Drawn != now)
            {
                m_Drawn = now;
                m_Placement.Translation = Transform.Position;
                m_Mesh.Draw(system, ShownShapes, m_Placement.Translation);
            }
            return m_Mesh.Mesh;
        }
    }

    protected internal override ref readonly Matrix4x4 Placement => ref m_Placement;

    Mesh[] ShownShapes => Shapes.Length > 0 ? Shapes : s_Square;

    /// <summary>The system, while it has any particles.</summary>
    ParticleSystem? Living
    {
        get
        {
            if (!m_System.Exists())
                m_System = SceneObject.Find<ParticleSystem>();
            return m_System is { Count: > 0 } ? m_System : null;
        }
    }
}
