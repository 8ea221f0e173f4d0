namespace DezoDebug;

/// <summary>Puts reports together, and asks all who have something to say.</summary>
public sealed class BugReporter : Component
{
    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
    public static BugReporter? Instance => Persistent<BugReporter>.Instance;

    public event Action<BugReport>? OnCreateBugReport;

    public BugReport CreateBugReport()
    {
        BugReport report = new();
        Log.GuardEach(OnCreateBugReport, report, static (handler, report) => handler(report));
        return report;
    }
}
