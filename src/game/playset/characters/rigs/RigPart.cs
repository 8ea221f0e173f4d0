namespace DezoPlayset.Rigs;

/// <summary>A part that takes a step of its own in each step of its rig, which is the nearest one above it, while it is on.</summary>
public abstract partial class RigPart : Component, IPartDriver
{
    /// <summary>Parts with a higher priority step earlier: a part comes before those that are tied to it.</summary>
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

    [FindAbove] partial RigDriver? Rig { get; }

    public abstract void UpdateDriver();

    protected override void Enabled() => Rig?.Add(this);
    protected override void Disabled() => Rig?.Remove(this);
}
