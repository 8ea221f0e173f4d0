namespace Stagehand;

/// <summary>Holds the mesh that the renderer on the same object shows.</summary>
public sealed partial class MeshFilter : Component
{
    /// <summary>The mesh that is shown. It can be another one in every frame: that is how faces and flip-books move.</summary>
    [SceneData]
    public Mesh? SharedMesh
    {
        get => field.OrNull();
        set;
    }
}

/// <summary>Shows the mesh of the <see cref="MeshFilter"/> on its object.</summary>
public sealed class MeshRenderer : Renderer
{
    MeshFilter? m_Filter;

    protected internal override Mesh? VisibleMesh
    {
        get
        {
            if (!m_Filter.Exists())
                m_Filter = SceneObject.Find<MeshFilter>();
            return m_Filter?.SharedMesh;
        }
    }
}
