namespace DezoBiz;

/// <summary>The module's own voice in the log.</summary>
public static class DebugContext
{
    public static LogContext DezoBiz { get; } = LogContexts.Create("DezoBiz", 0);
}
