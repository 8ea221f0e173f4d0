namespace DezoBiz;

/// <summary>The name under which this module writes to the log.</summary>
public static class DebugContext
{
    public static LogModule DezoBiz { get; } = LogModules.Create("DezoBiz", 0);
}
