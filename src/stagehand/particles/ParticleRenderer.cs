namespace Stagehand;

/// <summary>Shows the particles of the <see cref="ParticleSystem"/> on its object, all of them as one mesh.</summary>
public sealed partial class ParticleRenderer : Renderer
{
    readonly ParticleMesh m_Mesh = new();
    ParticleSystem? m_System;
    Matrix4x4 m_Placement = Matrix4x4.Identity;
    (int, int, int) m_Drawn = (-1, -1, -1);

    /// <summary>Each particle has one of these; without any, it is a square for a texture.</summary>
    [SceneData] public Mesh[] Shapes { get; set; } = [];

    protected internal override Mesh? VisibleMesh
    {
        get
        {
            if (!m_System.Exists())
                m_System = SceneObject.Find<ParticleSystem>();
            if (m_System is null or { Count: 0 })
                return null;
            (int, int, int) now = (m_System.Version, Transform.Version, m_System.CustomSpace?.Version ?? 0);
            if (m_Drawn != now)
            {
                m_Drawn = now;
                m_Placement.Translation = Transform.Position;
                m_Mesh.Draw(m_System, Shapes, m_Placement.Translation);
            }
            return m_Mesh.Mesh;
        }
    }

    protected internal override ref readonly Matrix4x4 Placement => ref m_Placement;
}
