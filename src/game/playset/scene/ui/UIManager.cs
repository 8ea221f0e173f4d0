using DezoPlayset.Utils.Collections;

namespace DezoPlayset.UI;

/// <summary>Moves an element of a playset's own user interface in step with the rest of the scene.</summary>
public interface IUIElementDriver : IDriver;

/// <summary>
/// Steps the elements of a playset's own user interface, last in every frame of the scene. While the scene is paused, they stand still.
/// </summary>
public sealed class UIManager : Component
{
    static readonly PerSession<UIManager?> s_Instance = new();
    readonly UIElementDriverRegistry m_DriverRegistry = new();

    /// <summary>The manager of the playset, if it has one: it is never searched for.</summary>
    public static UIManager? Instance => s_Instance.Value;

    public void AddDriver(IUIElementDriver driver) => m_DriverRegistry.Add(driver);
    public void RemoveDriver(IUIElementDriver driver) => m_DriverRegistry.Remove(driver);
    public void UpdateDrivers() => m_DriverRegistry.UpdateDrivers();

    protected override void Wake() => s_Instance.Value = this;

    protected override void Destroyed()
    {
        if (s_Instance.Value == this)
            s_Instance.Value = null;
    }

    public sealed class UIElementDriverRegistry : DriverRegistry<IUIElementDriver>;
}
