using DezoPlayset.Core;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>A cell of a list and what lies in it.</summary>
public sealed partial class Selectable : Component, IObjectElement
{
    MeshRenderer[]? m_Meshes;

    [SceneData] public partial Moveable? ContainerMoveable { get; set; }

    public SceneObject Cell { get => field.OrNull() ?? SceneObject; set; } = null!;
    public SceneObject Element { get => field.OrNull() ?? SceneObject; set; } = null!;

    /// <summary>The meshes in the cell, as they were when somebody first asked.</summary>
    public IReadOnlyList<MeshRenderer> Meshes => m_Meshes ??= FindAllBelow<MeshRenderer>();

    [FindAnyBelow] public partial IToggleControl? MeshToggle { get; }

    /// <summary>Whether the cell itself is switched on. What is above it doesn't count.</summary>
    internal bool IsCellOn { get => Cell.IsActive; set => Cell.IsActive = value; }

    public void SetMaterial(Material? material)
    {
        foreach (MeshRenderer mesh in Meshes)
            mesh.SharedMaterial = material;
    }
}
