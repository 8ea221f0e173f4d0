using System.Text.Json;
using DezoUtils;

namespace DezoBiz;

/// <summary>
/// Tells of errors that nobody has caught. One that can't be told any more is kept in a file, and the next session tells it before
/// anything else.
/// </summary>
public abstract class AbstractMixpanelCrashReporter
{
    const string MixpanelCrashEvent = "App Crashed", MixpanelUnhandledExceptionEvent = "App Unhandled Exception";
    const string MixpanelExceptionType = "Exception Type", MixpanelExceptionMessage = "Exception Message", MixpanelExceptionStackTrace = "Exception StackTrace";
    const string JsonKeyExceptionType = "type", JsonKeyExceptionMessage = "message", JsonKeyExceptionStackTrace = "stackTrace";

    /// <summary>The folder in which a crash is kept; none in a session that keeps nothing.</summary>
    public string? PersistentDataPath { get; private set; }

    public string? CrashLogFilePath => PersistentDataPath is null ? null : Path.Combine(PersistentDataPath, "exception.txt");

    public void StartTracker()
    {
        PersistentDataPath = Session.Current.Settings.DataFolder;
        SendAndPurgePreviousLaunchCrashLog();
        InitializePlatformTracker();
    }

    protected abstract void InitializePlatformTracker();

    /// <summary>
    /// Tells of the crash that an earlier session has kept. Its file goes once the event is on its way, or when nobody can read it.
    /// </summary>
    public void SendAndPurgePreviousLaunchCrashLog()
    {
        if (CrashLogFilePath is not { } path || !File.Exists(path))
            return;
        try
        {
            if (Read(File.ReadAllText(path)) is { } crash)
                Facade.TrackEvent(MixpanelCrashEvent, crash);
            File.Delete(path);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    public void TrackCrashEvent(string exceptionType, string exceptionMessage, string? stackTrace) =>
        Track(MixpanelCrashEvent, "Unhandled crash exception occured.", exceptionType, exceptionMessage, stackTrace);

    public void TrackUnhandledExceptionEvent(string exceptionType, string exceptionMessage, string? stackTrace) =>
        Track(MixpanelUnhandledExceptionEvent, "Unhandled exception occured.", exceptionType, exceptionMessage, stackTrace);

    /// <summary>Keeps a crash in a file for the next session. Only the last one is kept.</summary>
    public void SaveCrashLogForNextLaunch(string exceptionType, string exceptionMessage, string? stackTrace)
    {
        if (CrashLogFilePath is { } path)
            SafeFile.WriteText(path, JsonConvert.SerializeObject(Map(JsonKeyExceptionType, exceptionType, JsonKeyExceptionMessage, exceptionMessage, JsonKeyExceptionStackTrace, stackTrace)));
    }

    static void Track(string eventName, string headline, string type, string message, string? trace)
    {
        Log.Info($"[MixpanelCrashReporter] - {headline}\nName: {type}\nMessage: {message}\nStackTrace: {trace}");
        Facade.TrackEvent(eventName, Properties(type, message, trace));
        Facade.ArchiveEvents();
    }

    static OrderedDictionary<string, object?>? Read(string text)
    {
        try
        {
            Dictionary<string, string?> crash = JsonConvert.DeserializeObject<Dictionary<string, string?>>(text) ?? throw new JsonException("It is empty.");
            return Properties(crash[JsonKeyExceptionType], crash[JsonKeyExceptionMessage], crash[JsonKeyExceptionStackTrace]);
        }
        catch (Exception exception) when (exception is JsonException or KeyNotFoundException)
        {
            Log.Exception(exception);
            return null;
        }
    }

    static OrderedDictionary<string, object?> Properties(string? type, string? message, string? trace) =>
        Map(MixpanelExceptionType, type, MixpanelExceptionMessage, message, MixpanelExceptionStackTrace, trace);

    static OrderedDictionary<string, object?> Map(string typeKey, string? type, string messageKey, string? message, string traceKey, string? trace) =>
        new() { [typeKey] = type, [messageKey] = message, [traceKey] = trace };
}
