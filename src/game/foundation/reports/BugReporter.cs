using System.Collections;
using System.Text.Json;
using DezoPlatform;
using DezoUtils;

namespace DezoDebug;

/// <summary>Puts reports together, from all who have something to say, and sends them to the support when a developer asks for it.</summary>
public sealed class BugReporter : Component
{
    /// <summary>How many seconds the server has to take a report. One that nobody takes must not keep back the next one.</summary>
    const float Patience = 60;

    Routine? m_Export;

    /// <summary>The only reporter, made on first use. None once the game has begun to quit without one.</summary>
    public static BugReporter? Instance => Persistent<BugReporter>.Instance;

    /// <summary>
    /// Raised with a new report, for all who have something to say. It can be listened to from any thread, and is raised on the game's own.
    /// </summary>
    public event Action<BugReport>? OnCreateBugReport;

    public bool IsSendingBugReport => m_Export is { HasEnded: false };

    public BugReport CreateBugReport()
    {
        BugReport report = new();
        Log.GuardEach(OnCreateBugReport, report, static (handler, report) => handler(report));
        return report;
    }

    /// <summary>Sends a new report, unless one is on its way.</summary>
    public void SendBugReport() => SendBugReport(GetExportUrl());

    internal void SendBugReport(string url)
    {
        if (!IsSendingBugReport)
            m_Export = StartRoutine(Export(CreateBugReport().ToJsonString(), url));
    }

    public static string GetExportUrl() => $"{PlatformUtil.GetSettings<SupportServiceOptions>()?.ServerUrl}/api/1.0/support/uploadConsoleLog";

    IEnumerator Export(string data, string url)
    {
        using WebRequest request = new(url) { Method = "POST", Text = data, Patience = Patience };
        request.Headers["Content-Type"] = "application/json";
        Log.Info($"[Export] Starting upload to {url}...", this);
        yield return request.Send();
        if (request.Error is { } error)
            Log.Warning($"[Export] Upload failed: status = {error}", this);
        else
            Log.Info(Describe(request), this);
    }

    static string Describe(WebRequest request)
    {
        ExportUploadResponse? response = null;
        try
        {
            response = JsonConvert.DeserializeObject<ExportUploadResponse>(request.AnswerText);
        }
        catch (JsonException) { }
        return response is { status: 1 } && request.Status == 200 ? "[Export] Upload complete"
            : string.IsNullOrEmpty(response?.errorTitle) ? $"[Export] Request failed: data = {request.AnswerText}"
            : $"[Export] Request failed: error = {response.errorTitle}: {response.errorDescription}";
    }

    sealed record ExportUploadResponse(int status, string? errorTitle, string? errorDescription);
}

/// <summary>Where reports go. A build without it sends none.</summary>
public sealed partial class SupportServiceOptions : Component
{
    /// <summary>The address of the server that takes reports, without a slash at its end.</summary>
    [SceneData] public string ServerUrl { get; internal set; } = "";
}
