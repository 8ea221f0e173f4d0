using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>Steps the springs of a part, and then whatever is tied to it.</summary>
public sealed partial class PartDriver : RigPart
{
    [SceneData] public partial IDock? Dock { get; set; }
    public PartDock? PartDock { get => Dock as PartDock; set => Dock = value; }

    [SceneData, FindOnce] public partial RotationSpring? RotationSpring { get; set; }
    [SceneData, FindOnce] public partial ScaleSpring? ScaleSpring { get; set; }
    [SceneData, FindOnce] public partial StretchSpring? StretchSpring { get; set; }

    public override void UpdateDriver()
    {
        RotationSpring?.ApplySpring();
        ScaleSpring?.ApplySpring();
        StretchSpring?.ApplySpring();
        Dock?.UpdateDock();
    }
}
