namespace DezoBiz;

/// <summary>Reports the errors that nobody has caught, and every exception in the log.</summary>
sealed class MixpanelCrashReporterAndroidPlatform : AbstractMixpanelCrashReporter, ILogHandler
{
    readonly ILogHandler? m_Next = Log.Handler;

    protected override void InitializePlatformTracker()
    {
        Session.Current.Crashed += OnCrashed;
        Log.Handler = this;
    }

    /// <summary>Reports a crash, on the thread that has failed. What can't be told any more is kept for the next session.</summary>
    void OnCrashed(Exception exception)
    {
        string type = exception.GetType().Name;
        string message = exception.Message;
        string? trace = exception.StackTrace;
        try
        {
            TrackCrashEvent(type, message, trace);
        }
        catch (Exception)
        {
            SaveCrashLogForNextLaunch(type, message, trace);
        }
    }

    void ILogHandler.Handle(in LogMessage message)
    {
        m_Next?.Handle(message);
        if (message.Level != LogLevel.Exception)
            return;
        (string text, string? trace) = (message.Text, message.Trace);
        if (MainThread.IsCurrent)
            Report(text, trace);
        else
            MainThread.Post(() => Report(text, trace));
    }

    /// <summary>Reports an exception from the log. If that fails, the log gets a warning: an exception would be reported in turn, for ever.</summary>
    void Report(string text, string? trace)
    {
        try
        {
            TrackUnhandledExceptionEvent(text, nameof(LogLevel.Exception), trace);
        }
        catch (Exception exception)
        {
            Log.Warning($"Statistics don't learn of it: {exception.Message}");
        }
    }
}
