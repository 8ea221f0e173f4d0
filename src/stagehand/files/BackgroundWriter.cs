namespace Stagehand;

/// <summary>
/// Writes while the game plays on, one thing after the other, so that nothing older ever takes the place of something newer. Whoever
/// needs the same files, or may be ended right after, calls <see cref="Finish"/> first. For the game's own thread.
/// </summary>
public sealed class BackgroundWriter
{
    Task m_Last = Task.CompletedTask;

    /// <summary>Adds a write, which runs on another thread once those before it are done. The session doesn't end before it.</summary>
    public void Add(Action write)
    {
        Task before = m_Last;
        m_Last = new Background<bool>(async _ =>
        {
            await before.ConfigureAwait(false);
            Log.Guard(write);
            return true;
        }).Ended;
    }

    /// <summary>Waits until all that was added has been written.</summary>
    public void Finish() => m_Last.Wait();
}
