using DezoPlayset.Utils.Collections;

namespace DezoPlayset.Spots;

/// <summary>Moves a spot: a spinner, a pond, a vehicle.</summary>
public interface ISpotDriver : IDriver;

/// <summary>Steps the drivers of all spots, once in every frame of the scene.</summary>
public sealed class SpotManager : Component
{
    static readonly SceneService<SpotManager> s_Instance = new();
    readonly SpotDriverRegistry m_DriverRegistry = new();

    public static SpotManager? Instance => s_Instance.Instance;

    public void AddDriver(ISpotDriver driver) => m_DriverRegistry.Add(driver);
    public void RemoveDriver(ISpotDriver driver) => m_DriverRegistry.Remove(driver);
    public void UpdateDrivers() => m_DriverRegistry.UpdateDrivers();

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);

    public sealed class SpotDriverRegistry : DriverRegistry<ISpotDriver>;
}
