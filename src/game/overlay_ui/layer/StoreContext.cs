namespace DezoStore;

/// <summary>The two names under which the layer over the scenes writes to the log.</summary>
public static class StoreContext
{
    public static LogModule Store { get; } = LogModules.Create("DezoStore", 0);
    public static LogModule Analytics { get; } = LogModules.Create("DezoStoreAnalytics", 0);
}
