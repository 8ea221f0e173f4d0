namespace DezoPlayset.Rigs;

/// <summary>Turns its object as the dock is turned.</summary>
public sealed partial class AlignWithDock : Component
{
    [SceneData] public partial PartDock? Dock { get; set; }

    [ListensTo(nameof(Dock))]
    void OnDidUpdate(IDock dock) => Transform.Rotation = dock.Transform.Rotation;
}

/// <summary>Gives its object the size of the dock, each seen from its parent.</summary>
public sealed partial class ScaleWithDock : Component
{
    [SceneData] public partial PartDock? Dock { get; set; }

    [ListensTo(nameof(Dock))]
    void OnDidUpdate(IDock dock) => Transform.LocalScale = dock.Transform.LocalScale;
}
