namespace DezoDebug;

// What is logged comes in here, from any thread, and goes on to whoever had the log before.
public sealed partial class DevUI : ILogHandler
{
    public const int DefaultMaxConsoleMessages = 500;

    readonly Queue<ConsoleMessage> m_Intake = [];
    ILogHandler? m_PreviousLogHandler;
    volatile int m_MaxConsoleMessages = DefaultMaxConsoleMessages;

    /// <summary>The newest messages, oldest first.</summary>
    public Queue<ConsoleMessage> ConsoleMessages { get; } = [];

    public int MaxConsoleMessages { get => m_MaxConsoleMessages; set => m_MaxConsoleMessages = value; }

    public ConsoleMessage[] ConsoleMessagesCopy => [.. ConsoleMessages];

    /// <summary>Adds a message to the console, where it is seen from the next frame on. Can be called from any thread.</summary>
    public void AddToConsole(LogType logLevel, string message, object? context, bool forceToast) =>
        AddToConsole(new(message, logLevel, forceToast, context, null));

    /// <summary>Logs a text with places for the arguments. One that doesn't fit them is shown as it is.</summary>
    public void LogFormat(LogType logType, object? context, string format, params object?[] args) =>
        Log.Send(new(LevelOf(logType), DebugUtils.Format(format, args).Trim(), context));

    public void LogException(Exception exception, object? context) => Log.Exception(exception, context);

    /// <summary>Logs a text with a place for JSON.</summary>
    public void LogJson(LogType logType, object? context, string format, string json) => LogFormat(logType, context, format, json);

    void ILogHandler.Handle(in LogMessage message)
    {
        LogType type = message.Level switch
        {
            LogLevel.Info => LogType.Log,
            LogLevel.Warning => LogType.Warning,
            LogLevel.Error => LogType.Error,
            _ => LogType.Exception,
        };
        AddToConsole(new(message.FullText.Trim(), type, false, message.Context, message.Module));
        m_PreviousLogHandler?.Handle(message);
    }

    void AddToConsole(in ConsoleMessage message)
    {
        lock (m_Intake)
        {
            m_Intake.Enqueue(message);
            while (m_Intake.Count > MaxConsoleMessages)
                m_Intake.Dequeue();
        }
    }

    void TakeOverLog()
    {
        m_PreviousLogHandler = Log.Handler;
        Log.Handler = this;
    }

    void GiveBackLog()
    {
        if (Log.Handler == this)
            Log.Handler = m_PreviousLogHandler;
    }

    void DrainIntake()
    {
        lock (m_Intake)
        {
            while (m_Intake.TryDequeue(out ConsoleMessage message))
            {
                ConsoleMessages.Enqueue(message);
                if (message.Module is { } module && m_Modules.Add(module))
                    AddConsoleMessageGroup(module.Name, module, module.Order);
                if (message.ForceToast || IsToastable(message))
                    ToastMessages.Add(message);
            }
        }
        while (ConsoleMessages.Count > MaxConsoleMessages)
            ConsoleMessages.Dequeue();
    }
}
