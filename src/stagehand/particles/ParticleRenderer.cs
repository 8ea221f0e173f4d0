namespace Stagehand;

/// <summary>Shows the particles of the <see cref="ParticleSystem"/> on its object.</summary>
public sealed partial class ParticleRenderer : Renderer
{
    static readonly Mesh[] s_Square = [Primitives.Create(Primitive.Quad)];
    ParticleSystem? m_System;

    /// <summary>The meshes of which each particle has one; without any, it is a square for a texture.</summary>
    [SceneData] public Mesh[] Shapes { get; set; } = [];

    /// <summary>A box in the scene that is large enough for all particles, however they turn.</summary>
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
            foreach (ref readonly Particle particle in system.Living)
            {
                size = MathF.Max(size, system.SizeOf(particle));
                (min, max) = (Vector3.Min(min, particle.Position), Vector3.Max(max, particle.Position));
            }
            Bounds places = Bounds.FromMinMax(min, max);
            return (places with { Extents = places.Extents + new Vector3(reach * size, reach * size, 0) }).Transformed(system.SpaceToScene);
        }
    }

    protected internal override bool ShowsAnything => Living is not null;

    /// <summary>None: the particles are drawn one by one.</summary>
    protected internal override Mesh? VisibleMesh => null;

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

    /// <summary>Adds each particle by itself: put together into one mesh first, they would take ten times as long.</summary>
    internal override void AddTo(MeshBatch batch, Vector4 tint)
    {
        if (Living is not { } system)
            return;
        (Mesh[] shapes, Material material) = (ShownShapes, SharedMaterial!);
        ref readonly Matrix4x4 toScene = ref system.SpaceToScene;
        foreach (ref readonly Particle particle in system.Living)
        {
            Matrix4x4 place = Matrix4x4.CreateFromAxisAngle(particle.Axis, particle.Angle * Angles.ToRadians) * system.SizeOf(particle);
            // However they tumble, all stay in the layer that their system stands in.
            place.M13 = 0;
            place.M23 = 0;
            place.W = new(particle.Position, 1);
            Mesh shape = shapes[Math.Clamp((int)(particle.Nature * shapes.Length), 0, shapes.Length - 1)];
            batch.Add(shape, place * toScene, material, Properties, tint * system.ColorOf(particle));
        }
    }
}
