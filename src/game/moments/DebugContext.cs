namespace DezoMoments;

public static class DebugContext
{
    public static LogModule Moments { get; } = LogModules.Create("Moments", 0);
}
