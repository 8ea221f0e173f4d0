namespace Stagehand;

public enum LogLevel { Info, Warning, Error, Exception }

/// <summary>One message. The context is the object it is about, where the sender named one.</summary>
public readonly record struct LogMessage(LogLevel Level, string Text, object? Context = null, Exception? Exception = null)
{
    /// <summary>The module that sent the message, where it came by way of a <see cref="LogModule"/>.</summary>
    public LogModule? Module { get; init; }

    /// <summary>Whether the warning comes in normal play as well, so that only developers want to know.</summary>
    public bool IsUsual { get; init; }

    /// <summary>The text, with the stack trace of an exception below it.</summary>
    public string FullText => Trace is { } trace ? $"{Text}\n{trace}" : Text;

    /// <summary>The stack trace of the exception, or as much of it as anybody reads.</summary>
    public string? Trace => Exception is null ? null : Stagehand.Trace.Of(Exception);

    internal static LogMessage Of(Exception exception, object? context) =>
        new(LogLevel.Exception, $"{exception.GetType().Name}: {exception.Message}", context, exception);
}

public interface ILogHandler
{
    /// <summary>Takes in a message. Called on the thread that logs, which can be any.</summary>
    void Handle(in LogMessage message);
}

/// <summary>The one log of the program, usable from every thread.</summary>
public static class Log
{
    static readonly ILogHandler s_Console = new ConsoleLogHandler();
    static volatile ILogHandler s_Handler = s_Console;
    static readonly RepeatedFaults s_Repeated = new();
    [ThreadStatic] static bool s_Handling;

    /// <summary>Where messages go; null goes back to the console. A handler that is set during a session goes with it.</summary>
    public static ILogHandler? Handler
    {
        get => s_Handler;
        set => s_Handler = value ?? s_Console;
    }

    public static void Info(string text, object? context = null) => Send(new(LogLevel.Info, text, context));
    public static void Warning(string text, object? context = null, bool isUsual = false) => Send(new(LogLevel.Warning, text, context) { IsUsual = isUsual });
    public static void Error(string text, object? context = null) => Send(new(LogLevel.Error, text, context));

    public static void Exception(Exception exception, object? context = null) => Send(LogMessage.Of(exception, context));

    /// <summary>Makes a call whose failure mustn't stop the caller: an exception is logged, and the caller goes on.</summary>
    public static void Guard(Action call, object? context = null)
    {
        try
        {
            call();
        }
        catch (Exception exception)
        {
            Exception(exception, context);
        }
    }

    /// <summary>
    /// Calls all who listen to an event; the failure of one is logged, and the next is called: <c>Log.GuardEach(Arrived, handler =>
    /// handler(scene))</c>.
    /// </summary>
    public static void GuardEach<T>(T? handlers, Action<T> call) where T : Delegate =>
        GuardEach(handlers, call, static (handler, call) => call(handler));

    /// <summary>
    /// Calls all who listen to an event that comes often; what the calls need is handed on, so that they cost no memory:
    /// <c>Log.GuardEach(Moved, this, static (handler, self) => handler(self))</c>.
    /// </summary>
    public static void GuardEach<T, TWith>(T? handlers, TWith with, Action<T, TWith> call) where T : Delegate
    {
        foreach (T handler in Delegate.EnumerateInvocationList(handlers))
        {
            // Not through Guard: its closure would cost memory in every frame, also when nobody listens.
            try
            {
                call(handler, with);
            }
            catch (Exception exception)
            {
                Exception(exception, handler.Target);
            }
        }
    }

    /// <summary>
    /// Sends a message to the handler. An exception that comes again and again, as from a callback that fails in every frame, is told once,
    /// and when it is over how often it came.
    /// </summary>
    public static void Send(in LogMessage message)
    {
        if (message.Level != LogLevel.Exception || !Session.IsRunning || s_Repeated.IsNew(message))
            Handle(message);
    }

    /// <summary>Sums up the faults that have stopped coming, or all of them.</summary>
    internal static void TellRepeated(bool all = false)
    {
        while (s_Repeated.TakeEnded(all) is { } sum)
            Handle(sum);
    }

    static void Handle(in LogMessage message)
    {
        if (s_Handling)
        {
            // A handler that logs while it handles would feed itself for ever.
            s_Console.Handle(message);
            return;
        }
        s_Handling = true;
        try
        {
            s_Handler.Handle(message);
        }
        catch (Exception failure)
        {
            // The context may be what failed, when it was asked for its name.
            s_Console.Handle(message with { Context = null });
            s_Console.Handle(new(LogLevel.Exception, $"The log handler failed: {failure.Message}", null, failure));
        }
        finally
        {
            s_Handling = false;
        }
    }
}

/// <summary>
/// Tells whoever started the program what is wrong, and nothing else; the developers' panel and reports have it all. It goes to the standard
/// error stream, so that a program's own output stays clean.
/// </summary>
sealed class ConsoleLogHandler : ILogHandler
{
    public void Handle(in LogMessage message)
    {
        if (message.Level == LogLevel.Info || message.IsUsual)
            return;
        string about = message.Context is null ? "" : $" [{message.Context}]";
        string trace = message.Exception is null ? "" : $"\n{message.Trace}";
        try
        {
            Console.Error.WriteLine($"{message.Level.ToString().ToLowerInvariant()}: {message.Text}{about}{trace}");
        }
        catch (IOException)
        {
            // Somebody keeps the messages in a file and the disk is full. That is no reason to stop playing.
        }
    }
}
