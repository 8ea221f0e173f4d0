namespace DezoApp;

/// <summary>The shell's own voice in the log.</summary>
public static class DebugContext
{
    public static LogModule DezoApp { get; } = LogModules.Create("DezoApp", 0);
}
