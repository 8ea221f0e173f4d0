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
        (string type, string message, string? trace) = (exception.GetType().Name, exception.Message, exception.StackTrace);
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
        // What is logged while a message is handled comes to no handler, so a report that fails isn't reported itself.
        (string text, string? trace) = (message.Text, message.Exception?.StackTrace);
        if (MainThread.IsCurrent)
            TrackUnhandledExceptionEvent(text, nameof(LogLevel.Exception), trace);
        else
            MainThread.Post(() => TrackUnhandledExceptionEvent(text, nameof(LogLevel.Exception), trace));
    }
}
