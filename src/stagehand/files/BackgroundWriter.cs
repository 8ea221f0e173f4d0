namespace Stagehand;

/// <summary>
/// Writes files while the game plays on, one thing after the other, so that nothing older ever takes the place of something newer. The
/// session waits for all of it before it ends, however slow the disk is, and for a while when it loses the focus or goes to the background.
/// For the game's own thread.
/// </summary>
public sealed class BackgroundWriter
{
    Task m_Last = Task.CompletedTask;

    /// <summary>Whether something that was added hasn't been written yet. Whoever writes from time to time waits until it has, or a slow disk would never catch up.</summary>
    public bool IsBusy => !m_Last.IsCompleted;

    /// <summary>Adds a write, which runs on another thread once those before it are done. A failure is logged.</summary>
    public void Add(Action write) => Begin(() =>
    {
        Log.Guard(write);
        return true;
    });

    /// <summary>Adds a write whose result somebody waits for. A failure is told there alone, and isn't logged.</summary>
    public BackgroundWork<T> Begin<T>(Func<T> write)
    {
        Task before = m_Last;
        BackgroundWork<T> writing = new(async _ =>
        {
            await before.ConfigureAwait(false);
            return write();
        });
        m_Last = writing.Ended;
        Session.Current.OpenWork.AddWrite(m_Last);
        return writing;
    }

    /// <summary>Waits until all that was added has been written. For whoever needs the same files.</summary>
    public void Finish() => m_Last.Wait();
}
