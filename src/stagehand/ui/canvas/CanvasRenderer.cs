namespace Stagehand.UI;

/// <summary>One mesh of a canvas that a camera sees.</summary>
sealed class CanvasRenderer : Renderer
{
    Mesh? m_Mesh;

    protected internal override Mesh? VisibleMesh => m_Mesh;

    public void Show(Mesh? mesh, Material? material) => (m_Mesh, SharedMaterial) = (mesh, material);
}
