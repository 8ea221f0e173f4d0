namespace DezoBiz;

/// <summary>Hears of what nobody has caught, and of every exception in the log.</summary>
sealed class MixpanelCrashReporterAndroidPlatform : AbstractMixpanelCrashReporter, ILogHandler
{
    readonly ILogHandler? m_Next = Log.Handler;

    protected override void InitializePlatformTracker()
    {
        Session.Current.Crashed += OnCrashed;
        Log.Handler = this;
    }

    /// <summary>On the thread that has failed.</summary>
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

    /// <summary>One that fails must not be reported itself, for ever.</summary>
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
