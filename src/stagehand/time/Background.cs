namespace Stagehand;

/// <summary>
/// Something that is waited for outside the game, such as an answer from a network. A routine can wait for it:
/// <code>Background&lt;string&gt; page = new(stop => client.GetStringAsync(address, stop)); yield return page;</code>
/// The work has no part in the scene. What came of it is there from the beginning of a frame on, like all that enters the game.
/// </summary>
public sealed class Background<T> : IWaitable
{
    readonly CancellationTokenSource m_Stop = new();

    public Background(Func<CancellationToken, Task<T>> work)
    {
        int session = Session.Number;
        OpenWork.Begin();
        Task.Run(() => work(m_Stop.Token)).ContinueWith(ended =>
        {
            MainThread.Post(session, () => Take(ended));
            OpenWork.End();
        }, TaskScheduler.Default);
    }

    public bool IsDone { get; private set; }
    public bool KeepWaiting => !IsDone;

    public T? Result { get; private set; }

    /// <summary>Why there is no result. It isn't logged: being without a network is no fault.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Nobody wants the result any more; whoever waits goes on.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        (IsDone, Error) = (true, new OperationCanceledException());
        m_Stop.Cancel();
    }

    void Take(Task<T> ended)
    {
        if (IsDone)
            return;
        IsDone = true;
        if (ended.IsCompletedSuccessfully)
            Result = ended.Result;
        else
            Error = ended.Exception?.InnerException ?? new OperationCanceledException();
    }
}

/// <summary>
/// Where time only passes with the frames, half a minute is over before any server has answered. So while somebody waits for the
/// outside, a frame lets a little real time pass.
/// </summary>
static class OpenWork
{
    static readonly TimeSpan s_Patience = TimeSpan.FromMilliseconds(3);
    static readonly AutoResetEvent s_HasEnded = new(false);
    static int s_Count;

    public static void Begin() => Interlocked.Increment(ref s_Count);

    public static void End()
    {
        Interlocked.Decrement(ref s_Count);
        s_HasEnded.Set();
    }

    public static void LetPass(TimeSource time)
    {
        if (time is SteppedTimeSource && Volatile.Read(ref s_Count) > 0)
            s_HasEnded.WaitOne(s_Patience);
    }
}
