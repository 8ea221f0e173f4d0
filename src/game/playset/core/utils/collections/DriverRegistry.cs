namespace DezoPlayset.Utils.Collections;

/// <summary>Moves something a step on, once in every frame of its scene.</summary>
public interface IDriver
{
    /// <summary>Drivers with a higher priority are stepped first.</summary>
    int DriverPriority { get; }

    void UpdateDriver();
}

/// <summary>The drivers of a scene's service. They may come and go while they are stepped: who has left isn't called any more.</summary>
public class DriverRegistry<T> where T : class, IDriver
{
    readonly SortedSet<T> m_Drivers = new(Compare);

    public static int Compare(T x, T y) => y.DriverPriority.CompareTo(x.DriverPriority);

    public void Add(T driver) => m_Drivers.Add(driver);
    public void Remove(T driver) => m_Drivers.Remove(driver);

    /// <summary>Steps all drivers in their order. One that fails doesn't hold up the others.</summary>
    public void UpdateDrivers()
    {
        foreach (T driver in m_Drivers.Snapshot)
        {
            if (!m_Drivers.Contains(driver))
                continue;
            try
            {
                driver.UpdateDriver();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, driver);
            }
        }
    }
}
