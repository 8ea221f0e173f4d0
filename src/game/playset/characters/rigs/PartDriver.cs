using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>Steps the springs of a part, and then whatever is tied to it.</summary>
public sealed partial class PartDriver : Component, IPartDriver
{
    [SceneData] public partial IDock? Dock { get; set; }

    /// <summary>Higher ones step earlier: a part comes before those that are tied to it.</summary>
    [SceneData]
    public int DriverPriority
    {
        get;
        set
        {
            if (field == value)
                return;
            // The rig puts a driver in its place when it comes.
            if (IsOn)
                Rig?.Remove(this);
            field = value;
            if (IsOn)
                Rig?.Add(this);
        }
    }

    public PartDock? PartDock { get => Dock as PartDock; set => Dock = value; }

    [SceneData, FindOnce] public partial RotationSpring? RotationSpring { get; set; }
    [SceneData, FindOnce] public partial ScaleSpring? ScaleSpring { get; set; }
    [SceneData, FindOnce] public partial StretchSpring? StretchSpring { get; set; }

    [FindAbove] partial RigDriver? Rig { get; }

    public void UpdateDriver()
    {
        RotationSpring?.ApplySpring();
        ScaleSpring?.ApplySpring();
        StretchSpring?.ApplySpring();
        Dock?.UpdateDock();
    }

    protected override void Enabled() => Rig?.Add(this);
    protected override void Disabled() => Rig?.Remove(this);
}
