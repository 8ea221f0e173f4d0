using DezoPlayset.Toggles;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Each time that it begins, it shows the next object of a toggle.</summary>
public sealed partial class ToggleOnBehaviour : Component, IRigBehaviour
{
    [SceneData, Find] public partial Toggle? Toggle { get; set; }

    public void Activate() => Toggle?.ToggleNext();
    public void Deactivate() { }
    public void UpdateBehaviour() { }
}
