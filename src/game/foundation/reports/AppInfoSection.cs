namespace DezoDebug;

/// <summary>What every report says about the app, the device, and what happened last.</summary>
public static class AppInfoSection
{
    public const string AppInfoBugReportKey = "appInfo";

    /// <summary>Has the log remembered from now on, and this section added to every report.</summary>
    public static void Init()
    {
        RecentLog log = new(Log.Handler);
        Log.Handler = log;
        BugReporter.Instance?.OnCreateBugReport += report => report.Add(AppInfoBugReportKey, Json.DevUI.Create(log.Messages));
    }
}
