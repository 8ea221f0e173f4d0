using DezoPlayset.Core;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Lets a child choose one of several things.</summary>
public interface IControlView
{
    /// <summary>Raised with what has been chosen.</summary>
    event Action<SceneObject>? SelectionDidChange;

    SceneObject? SelectedGameObject { get; }
    int SelectedIndex { get; set; }
    void SetSelectedObject(SceneObject? selectedObject, bool isAnimated);

    /// <summary>Moves the control on by one frame.</summary>
    void UpdateControlView();

    /// <summary>Takes the control out of the child's hand.</summary>
    void SetLock(bool isLocked);
}

/// <summary>One of the things to choose from, in the cell that the control made for it.</summary>
public interface IControlElement
{
    SceneObject Cell { get; set; }
    SceneObject Element { get; set; }
    IReadOnlyList<MeshRenderer> Meshes { get; }
    void SetMaterial(Material? material);
}

public interface IObjectElement : IControlElement
{
    /// <summary>Moves the cell.</summary>
    Moveable? ContainerMoveable { get; set; }
}

/// <summary>Something that looks different when it is chosen.</summary>
public interface IToggleControl
{
    bool IsSelected { get; }
    bool IsToggleable { get; }
    void Toggle();
}

/// <summary>Brings a control in and takes it away.</summary>
public interface IControlContainer
{
    event Action? ControlDidHide;
    event Action? ControlWillHide;
    event Action? ControlDidShow;
    event Action? ControlWillShow;

    Transform? ShowTarget { get; set; }
    Transform? HideTarget { get; set; }
    void Show();
    void Hide();
}
