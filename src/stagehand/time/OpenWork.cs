namespace Stagehand;

/// <summary>What a session waits for outside the game. It ends with the session.</summary>
sealed class OpenWork : IDisposable
{
    /// <summary>In milliseconds.</summary>
    const int LongestEnd = 5000;

    readonly AutoResetEvent m_HasEnded = new(false);
    readonly CancellationTokenSource m_Stop = new();

    /// <summary>What is being written. For the game's own thread, as all that adds to it.</summary>
    readonly List<Task> m_Writes = [];

    int m_Count;

    /// <summary>Notes that work begins, and returns what stops it.</summary>
    public CancellationTokenSource Begin()
    {
        Interlocked.Increment(ref m_Count);
        return CancellationTokenSource.CreateLinkedTokenSource(m_Stop.Token);
    }

    public void End()
    {
        Interlocked.Decrement(ref m_Count);
        m_HasEnded.Set();
    }

    public void AddWrite(Task write)
    {
        m_Writes.RemoveAll(static other => other.IsCompleted);
        m_Writes.Add(write);
    }

    /// <summary>What somebody has made is never given up, so this takes as long as the disk does.</summary>
    public void FinishWrites() => Task.WaitAll(m_Writes);

    /// <summary>Lets the work come closer to its end where time only passes with the frames.</summary>
    public void LetPass(TimeSource time)
    {
        if (time is SteppedTimeSource stepped && Volatile.Read(ref m_Count) > 0)
            m_HasEnded.WaitOne(stepped.Patience);
    }

    /// <summary>
    /// Stops what can be stopped, and lets the rest come to its end. What hangs doesn't keep the game from ending, unless it is being
    /// written.
    /// </summary>
    public void Dispose()
    {
        m_Stop.Cancel();
        long end = Environment.TickCount64 + LongestEnd;
        while (Volatile.Read(ref m_Count) > 0 && end - Environment.TickCount64 is > 0 and var left)
            m_HasEnded.WaitOne((int)left);
    }
}
