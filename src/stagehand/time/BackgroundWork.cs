namespace Stagehand;

/// <summary>
/// Something that is waited for outside the game, such as an answer from a network. A routine can wait for it:
/// <code>BackgroundWork&lt;string&gt; page = new(stop => client.GetStringAsync(address, stop)); yield return page;</code>
/// The work has no part in the scene. What came of it is there from the beginning of a frame on, like all that enters the game.
/// </summary>
public sealed class BackgroundWork<T> : IWaitable
{
    readonly CancellationTokenSource m_Stop;

    public BackgroundWork(Func<CancellationToken, Task<T>> work)
    {
        int session = Session.Number;
        OpenWork open = Session.Current.OpenWork;
        m_Stop = open.Begin();
        Ended = Task.Run(() => work(m_Stop.Token)).ContinueWith(ended =>
        {
            MainThread.Post(session, () => Take(ended));
            open.End();
        }, TaskScheduler.Default);
    }

    /// <summary>Ends as soon as the work does, for those who can't wait for a frame.</summary>
    internal Task Ended { get; }

    public bool IsDone { get; private set; }
    public bool KeepWaiting => !IsDone;

    public T? Result { get; private set; }

    /// <summary>Why there is no result. It isn't logged: being without a network is no fault.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Gives up the work, since nobody wants its result any more; whoever waits goes on.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        (IsDone, Error) = (true, new OperationCanceledException());
        m_Stop.Cancel();
    }

    void Take(Task<T> ended)
    {
        m_Stop.Dispose();
        if (IsDone)
            return;
        IsDone = true;
        if (ended.IsCompletedSuccessfully)
            Result = ended.Result;
        else
            Error = ended.Exception?.InnerException ?? new OperationCanceledException();
    }
}
