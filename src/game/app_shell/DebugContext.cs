namespace DezoApp;

/// <summary>The name under which the shell writes to the log.</summary>
public static class DebugContext
{
    public static LogModule DezoApp { get; } = LogModules.Create("DezoApp", 0);
}
