namespace DezoStore;

/// <summary>The two voices that the layer over the scenes has in the log.</summary>
public static class StoreContext
{
    public static LogModule Store { get; } = LogModules.Create("DezoStore", 0);
    public static LogModule Analytics { get; } = LogModules.Create("DezoStoreAnalytics", 0);
}
