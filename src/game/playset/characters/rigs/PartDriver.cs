using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>Steps the springs of a part, and then whatever is tied to it.</summary>
public sealed partial class PartDriver : Component, IPartDriver
{
    Cached<RigDriver> m_RigDriver;
    bool m_DidSearchRotationSpring, m_DidSearchScaleSpring, m_DidSearchStretchSpring;

    [SceneData] public IDock? Dock { get => field.OrNull(); set => field = value as Component is null ? null : value; }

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

    // Unless they are set, those on this very object, as it was at the first look.
    [SceneData] public RotationSpring? RotationSpring { get => field = FindOnce(field, ref m_DidSearchRotationSpring); set; }
    [SceneData] public ScaleSpring? ScaleSpring { get => field = FindOnce(field, ref m_DidSearchScaleSpring); set; }
    [SceneData] public StretchSpring? StretchSpring { get => field = FindOnce(field, ref m_DidSearchStretchSpring); set; }

    RigDriver? Rig => m_RigDriver.Get(this, static driver => driver.FindAbove<RigDriver>());

    public void UpdateDriver()
    {
        RotationSpring?.ApplySpring();
        ScaleSpring?.ApplySpring();
        StretchSpring?.ApplySpring();
        Dock?.UpdateDock();
    }

    protected override void Enabled() => Rig?.Add(this);
    protected override void Disabled() => Rig?.Remove(this);

    T? FindOnce<T>(T? known, ref bool didSearch) where T : Component
    {
        if (known.OrNull() is { } found || didSearch)
            return known.OrNull();
        didSearch = true;
        return Find<T>();
    }
}
