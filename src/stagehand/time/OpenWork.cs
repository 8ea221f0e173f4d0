namespace Stagehand;

/// <summary>What a session waits for outside the game. It ends with the session.</summary>
sealed class OpenWork : IDisposable
{
    /// <summary>In milliseconds.</summary>
    const int LongestEnd = 5000;

    static readonly TimeSpan s_Patience = TimeSpan.FromMilliseconds(3);
    readonly AutoResetEvent m_HasEnded = new(false);
    readonly CancellationTokenSource m_Stop = new();
    int m_Count;

    /// <summary>Gives what stops the work.</summary>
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

    /// <summary>
    /// Where time only passes with the frames, half a minute is over before any server has answered. So while somebody waits for
    /// one, a frame lets a little real time pass.
    /// </summary>
    public void LetPass(TimeSource time)
    {
        if (time is SteppedTimeSource && Volatile.Read(ref m_Count) > 0)
            m_HasEnded.WaitOne(s_Patience);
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
