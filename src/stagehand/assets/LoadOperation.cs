namespace Stagehand;

/// <summary>
/// Something that is being loaded in the background. A routine can wait for it, anybody can ask how far it is. It always
/// ends: with a result or with an error, which is told in the log, too.
/// </summary>
public abstract class LoadOperation : IWaitable
{
    /// <summary>How many frames a load takes with stepped time. If the background is late, the game waits for it, so that the same run happens again, on a slow machine as on a fast one.</summary>
    const int SteppedFrames = 2;

    readonly Action m_GoOn;
    readonly int m_StartFrame = Clock.Frame;
    readonly bool m_IsStepped = Session.Current.Settings.Time is SteppedTimeSource;
    Task m_Reading = Task.CompletedTask;

    private protected LoadOperation(string path) => (Path, m_GoOn) = (path, GoOn);

    public string Path { get; }
    public bool IsDone { get; private set; }
    public bool KeepWaiting => !IsDone;

    /// <summary>Why there is no result; null while it is loading, and when all went well.</summary>
    public string? Error { get; private set; }

    /// <summary>How far the load has come, from 0 to 1. After a failure it stays where it was.</summary>
    public float Progress => IsDone && Error is null ? 1 : 0.9f * (m_IsStepped ? Math.Min(1, (float)(Clock.Frame - m_StartFrame) / SteppedFrames) : ReadProgress);

    /// <summary>Ends the load within this call, for those who can't go on without it.</summary>
    public void Finish()
    {
        if (IsDone)
            return;
        try
        {
            m_Reading.GetAwaiter().GetResult();
            Complete();
        }
        catch (Exception exception)
        {
            Error = Assets.Explain(Path, exception);
            Log.Error(Error);
        }
        IsDone = true;
    }

    private protected virtual float ReadProgress => 0;

    /// <summary>
    /// Begins the load, as the last thing that a constructor does. The work runs on another thread; without any, the load takes its frames
    /// all the same.
    /// </summary>
    private protected void Begin(Action? read)
    {
        if (read is not null)
            m_Reading = Task.Run(read);
        MainThread.Post(m_GoOn);
    }

    /// <summary>The rest of the load, on the main thread, once all has been read.</summary>
    private protected abstract void Complete();

    /// <summary>
    /// Ends the load because nobody wants the result any more. What the background has made by then is tidied up when it is ready.
    /// </summary>
    private protected void GiveUp(Action tidyUp)
    {
        if (IsDone)
            return;
        IsDone = true;
        m_Reading.ContinueWith(_ => tidyUp());
    }

    void GoOn()
    {
        if (m_IsStepped ? Clock.Frame >= m_StartFrame + SteppedFrames : m_Reading.IsCompleted)
            Finish();
        else if (!IsDone)
            MainThread.Post(m_GoOn);
    }
}
