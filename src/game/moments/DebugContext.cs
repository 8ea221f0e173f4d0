namespace DezoMoments;

public static class DebugContext
{
    public static LogContext Moments { get; } = LogContexts.Create("Moments", 0);
}
