using System.Collections.Immutable;
using DezoPlayset.Utils.Collections;

namespace DezoPlayset.Rigs;

/// <summary>Moves a part of a rig.</summary>
public interface IPartDriver : IDriver;

/// <summary>Steps every rig of its scene, once in a frame.</summary>
public sealed partial class RigManager : Component
{
    static readonly SceneService<RigManager> s_Instance = new();
    ImmutableArray<RigDriver> m_RigDrivers = [];

    public static RigManager? Instance => s_Instance.Instance;

    /// <summary>Whether it steps the rigs by itself, for scenes whose controller doesn't.</summary>
    [SceneData] public bool IsSelfDriving { get; set; }

    public void Add(RigDriver rig)
    {
        if (!m_RigDrivers.Contains(rig))
            m_RigDrivers = m_RigDrivers.Add(rig);
    }

    public void Remove(RigDriver rig) => m_RigDrivers = m_RigDrivers.Remove(rig);

    public void UpdateRigs()
    {
        foreach (RigDriver rig in m_RigDrivers)
            rig.UpdateRig();
    }

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);

    protected override void Update()
    {
        if (IsSelfDriving)
            UpdateRigs();
    }
}

/// <summary>The root of a character, or of anything else whose parts swing, stretch and follow each other.</summary>
public sealed class RigDriver : Component
{
    readonly PartDriverRegistry m_PartDrivers = new();

    public void Add(IPartDriver driver) => m_PartDrivers.Add(driver);
    public void Remove(IPartDriver driver) => m_PartDrivers.Remove(driver);
    public void UpdateRig() => m_PartDrivers.UpdateDrivers();

    protected override void Enabled() => RigManager.Instance?.Add(this);
    protected override void Disabled() => RigManager.Instance?.Remove(this);

    public sealed class PartDriverRegistry : DriverRegistry<IPartDriver>;
}
