using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>A module's own voice in the log: its messages carry its name and can be switched off together.</summary>
public sealed class LogModule(string name, int order)
{
    volatile int m_SilentSession = -1;

    public string Name { get; } = name;
    public int Order { get; } = order;

    /// <summary>Whether the module's messages are logged. Switched off, they stay so until this is set again, or until the session ends.</summary>
    public bool IsEnabled { get => m_SilentSession != Session.Number; set => m_SilentSession = value ? -1 : Session.Number; }

    public void Info(string text, object? context = null) => Send(new(LogLevel.Info, text, context));
    public void Warning(string text, object? context = null) => Send(new(LogLevel.Warning, text, context));
    public void Error(string text, object? context = null) => Send(new(LogLevel.Error, text, context));

    public void Exception(Exception exception, object? context = null)
    {
        if (IsEnabled)
            Log.Send(LogMessage.Of(exception, context ?? this) with { Module = this });
    }

    void Send(in LogMessage message)
    {
        if (IsEnabled)
            Log.Send(message with { Text = $"[{Name}] {message.Text}", Module = this });
    }

    public override string ToString() => Name;
}

/// <summary>All modules of the log by name, for whoever wants to list or silence them.</summary>
public static class LogModules
{
    static readonly ConcurrentDictionary<string, LogModule> s_Modules = new();

    /// <summary>The module of that name; asking twice gives the same one. Lists show lower orders first.</summary>
    public static LogModule Create(string name, int order) => s_Modules.GetOrAdd(name, static (key, at) => new(key, at), order);

    public static IReadOnlyList<LogModule> All => [.. s_Modules.Values.OrderBy(static module => module.Order).ThenBy(static module => module.Name, StringComparer.Ordinal)];
}
