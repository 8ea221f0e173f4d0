namespace DezoBiz;

/// <summary>Makes events of errors that nobody has caught.</summary>
public static class MixpanelCrashReporter
{
    static readonly PerSession<AbstractMixpanelCrashReporter?> s_CrashReporter = new();

    public static AbstractMixpanelCrashReporter? CrashReporter => s_CrashReporter.Value;
    public static bool IsInitialized => CrashReporter is not null;

    /// <summary>Begins to report, once in a session. What ended the last one is told first.</summary>
    public static void Initialize()
    {
        if (IsInitialized)
            return;
        s_CrashReporter.Value = new MixpanelCrashReporterAndroidPlatform();
        s_CrashReporter.Value.StartTracker();
    }
}
