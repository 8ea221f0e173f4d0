namespace DezoBiz;

/// <summary>The module's own voice in the log.</summary>
public static class DebugContext
{
    public static LogModule DezoBiz { get; } = LogModules.Create("DezoBiz", 0);
}
