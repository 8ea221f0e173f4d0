namespace DezoApp;

/// <summary>The shell's own voice in the log.</summary>
public static class DebugContext
{
    public static LogContext DezoApp { get; } = LogContexts.Create("DezoApp", 0);
}
