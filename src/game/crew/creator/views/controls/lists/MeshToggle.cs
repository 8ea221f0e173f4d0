namespace DezoCrew.Creator.Views.Controls;

/// <summary>A toggle that shows one thing while it is chosen, and another while it isn't.</summary>
public sealed partial class MeshToggle : Component, IToggleControl
{
    [SceneData] public partial SceneObject? OnMesh { get; set; }
    [SceneData] public partial SceneObject? OffMesh { get; set; }

    public bool IsToggleable => OnMesh is not null && OffMesh is not null;

    /// <summary>Whether it is chosen, also while it is scrolled out of sight.</summary>
    public bool IsSelected => IsToggleable && OnMesh!.IsActive;

    public void Toggle()
    {
        bool isOn = !IsSelected;
        OnMesh?.IsActive = isOn;
        OffMesh?.IsActive = !isOn;
    }
}
