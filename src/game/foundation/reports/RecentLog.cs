namespace DezoDebug;

/// <summary>Remembers what was logged last, and hands everything on to whoever took the log before.</summary>
public sealed class RecentLog(ILogHandler? next) : ILogHandler
{
    const int Most = 1000;

    readonly Queue<LogMessage> m_Messages = [];

    /// <summary>The messages that were logged last, oldest first.</summary>
    public LogMessage[] Messages
    {
        get
        {
            lock (m_Messages)
                return [.. m_Messages];
        }
    }

    public void Handle(in LogMessage message)
    {
        lock (m_Messages)
        {
            if (m_Messages.Count == Most)
                m_Messages.Dequeue();
            // The object that the message was about may be gone long since.
            m_Messages.Enqueue(message with { Text = message.FullText, Context = null, Exception = null });
        }
        next?.Handle(message);
    }
}
