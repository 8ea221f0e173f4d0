using System.Text.Json.Serialization;

namespace DezoDebug;

public enum LogType { Error, Assert, Warning, Log, Exception }

public sealed partial class DevUI
{
    /// <summary>How much is shown: a level includes those before it.</summary>
    public enum ConsoleMessageLevel { None, Exceptions, Errors, Warnings, Messages }

    /// <summary>One message, as it was logged. What it is about isn't kept alive by it.</summary>
    public readonly struct ConsoleMessage(string message, LogType logType, bool forceToast, object? context, LogModule? module)
    {
        readonly WeakReference<object>? m_Context = context is null ? null : new(context);

        public string Message { get; } = message;
        public LogType LogType { get; } = logType;

        /// <summary>Whether the message is shown over the game whatever the groups say.</summary>
        public bool ForceToast { get; } = forceToast;

        /// <summary>What the message is about; none once that is gone.</summary>
        public object? Context => m_Context is not null && m_Context.TryGetTarget(out object? context) ? context.OrNull() : null;

        public LogModule? Module { get; } = module;

        /// <summary>When the message was logged, in seconds since the game began.</summary>
        public float Time { get; } = Clock.Now;

        public float Age => Clock.Now - Time;
    }

    /// <summary>Messages of one origin, for which a developer chooses what is shown over the game.</summary>
    public sealed class ConsoleMessageGroup
    {
        readonly List<WeakReference<object>> m_Contexts = [];

        [JsonPropertyName("m_Name")] public string Name { get; set; } = "";
        [JsonPropertyName("m_ToastLevel")] public ConsoleMessageLevel ToastLevel { get; set; }

        /// <summary>The place of the group in lists: lower ones come first, and equals go by their names.</summary>
        [JsonPropertyName("m_Order")] public int Order { get; set; }

        public void AddContext(object context) => m_Contexts.Add(new(context));

        public bool IncludesContext(object context)
        {
            bool isIncluded = false;
            for (int i = m_Contexts.Count - 1; i >= 0; i--)
            {
                if (!m_Contexts[i].TryGetTarget(out object? own) || !own.Exists())
                    m_Contexts.RemoveAt(i);
                else
                    isIncluded |= own == context;
            }
            return isIncluded;
        }
    }

    public record struct SerializableConsoleMessageGroups(List<ConsoleMessageGroup>? Groups);

    public static ConsoleMessageLevel ConvertLogType(LogType type) => type switch
    {
        LogType.Error => ConsoleMessageLevel.Errors,
        LogType.Assert or LogType.Exception => ConsoleMessageLevel.Exceptions,
        LogType.Warning => ConsoleMessageLevel.Warnings,
        LogType.Log => ConsoleMessageLevel.Messages,
        _ => ConsoleMessageLevel.None,
    };
}
