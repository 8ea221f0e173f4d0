namespace DezoStore;

/// <summary>The two voices that the layer over the scenes has in the log.</summary>
public static class StoreContext
{
    public static LogContext Store { get; } = LogContexts.Create("DezoStore", 0);
    public static LogContext Analytics { get; } = LogContexts.Create("DezoStoreAnalytics", 0);
}
