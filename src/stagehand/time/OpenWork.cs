namespace Stagehand;

/// <summary>What a session waits for outside the game. It ends with the session.</summary>
sealed class OpenWork : IDisposable
{
    /// <summary>In milliseconds.</summary>
    const int LongestEnd = 5000;

    readonly AutoResetEvent m_HasEnded = new(false);
    readonly CancellationTokenSource m_Stop = new();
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

    /// <summary>Lets the work come closer to its end where time only passes with the frames.</summary>
    public void LetPass(TimeSource time)
    {
        if (time is SteppedTimeSource stepped && Volatile.Read(ref m_Count) > 0)
            m_HasEnded.WaitOne(stepped.Patience);
    }

    /// <summary>
    /// Stops what can be stopped, and lets the rest come to its end: a photo that is half packed is still the family's. What hangs
    /// doesn't keep the game from ending.
    /// </summary>
    public void Dispose()
    {
        m_Stop.Cancel();
        long end = Environment.TickCount64 + LongestEnd;
        while (Volatile.Read(ref m_Count) > 0 && end - Environment.TickCount64 is > 0 and var left)
            m_HasEnded.WaitOne((int)left);
    }
}
