namespace Stagehand;

/// <summary>The work that a session has begun outside the game, such as requests and writes. It ends with the session.</summary>
sealed class OpenWork : IDisposable
{
    /// <summary>The most milliseconds that a session waits at its end for the work to stop.</summary>
    const int LongestEnd = 5000;

    readonly AutoResetEvent m_HasEnded = new(false);
    readonly CancellationTokenSource m_Stop = new();

    /// <summary>What is being written. Only the game's own thread uses the list.</summary>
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

    /// <summary>Waits for all that is being written, but no longer than so many milliseconds. What isn't finished by then goes on.</summary>
    public void WaitForWrites(int patience) => Task.WaitAll([.. m_Writes], patience);

    /// <summary>
    /// Waits for all that is being written, however long a slow disk takes. One that ends nothing for so many milliseconds may never answer,
    /// like a network drive that was switched off, and is given up.
    /// </summary>
    public void FinishWrites(int patience)
    {
        int before;
        do
        {
            before = m_Writes.Count;
            WaitForWrites(patience);
            m_Writes.RemoveAll(static write => write.IsCompleted);
        }
        while (m_Writes.Count > 0 && m_Writes.Count < before);
        if (m_Writes.Count > 0)
            Log.Error("The disk doesn't answer. What was last made may be lost.");
    }

    /// <summary>Waits a moment of real time for the work, where the game's time only passes with the frames.</summary>
    public void LetPass(TimeSource time)
    {
        if (time is SteppedTimeSource stepped && Volatile.Read(ref m_Count) > 0)
            m_HasEnded.WaitOne(stepped.Patience);
    }

    /// <summary>
    /// Stops what can be stopped, and lets the rest come to its end. What hangs doesn't keep the game from ending.
    /// </summary>
    public void Dispose()
    {
        m_Stop.Cancel();
        long end = Environment.TickCount64 + LongestEnd;
        while (Volatile.Read(ref m_Count) > 0 && end - Environment.TickCount64 is > 0 and var left)
            m_HasEnded.WaitOne((int)left);
    }
}
