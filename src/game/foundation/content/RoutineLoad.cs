using System.Collections;

namespace DezoCore;

/// <summary>Something that is loaded by a routine. However the routine ends, the load has ended with it, so nobody waits for ever.</summary>
public abstract class RoutineLoad : IWaitable
{
    Routine? m_Routine;

    /// <summary>Null or empty while it is loading, and when all went well.</summary>
    public string? error { get; protected set; }

    public bool isDone => !KeepWaiting;
    public bool KeepWaiting { get; private set; }

    /// <summary>
    /// Begins to load. The first step has run when the call returns. Without a host, which is when the game quits, nothing is loaded.
    /// </summary>
    protected void Begin(Component? host, IEnumerator steps)
    {
        if (host is null)
            return;
        KeepWaiting = true;
        m_Routine = host.StartRoutine(Run(steps), GetType().Name);
    }

    protected void Stop() => m_Routine?.Stop();

    protected virtual void Ended() { }

    IEnumerator Run(IEnumerator steps)
    {
        bool isComplete = false;
        try
        {
            yield return steps;
            isComplete = true;
        }
        finally
        {
            if (!isComplete)
                error ??= $"{GetType().Name} ended before it was done.";
            KeepWaiting = false;
            Ended();
        }
    }
}
