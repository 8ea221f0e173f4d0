namespace DezoPlayset.Rigs;

/// <summary>Turns its object as the dock is turned.</summary>
public sealed partial class AlignWithDock : Component
{
    [SceneData] public partial PartDock? Dock { get; set; }

    [ListensTo(nameof(Dock))]
    void OnDidUpdate(IDock dock) => Transform.Rotation = dock.Transform.Rotation;
}
