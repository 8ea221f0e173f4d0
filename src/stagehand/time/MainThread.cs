using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>
/// The thread on which the game plays; objects and components are for it alone. What others have for the game they hand over
/// here. Whoever waits for a network takes a <see cref="BackgroundWork{T}"/>, which does so by itself.
/// </summary>
public static class MainThread
{
    static readonly ConcurrentQueue<(int Session, Action Work)> s_Queue = new();

    static int s_Id;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == s_Id;

    /// <summary>Hands work over to the game's thread. It runs at the beginning of the next frame, after all that came before it.</summary>
    public static void Post(Action work) => Post(Session.Number, work);

    /// <summary>Hands work over to the game's thread for the session that it was begun for. If that has ended by then, the work is dropped.</summary>
    internal static void Post(int session, Action work) => s_Queue.Enqueue((session, work));

    /// <summary>Makes the calling thread the game's own: it is always the one that moves the session on.</summary>
    internal static void BecomeThisOne() => s_Id = Environment.CurrentManagedThreadId;

    /// <summary>Throws when a session runs and this isn't its thread. Everything that changes the tree asks, in the call that does it.</summary>
    internal static void Ensure(EngineObject changed)
    {
        if (!IsCurrent && Session.IsRunning)
            throw new EngineException($"'{changed.Name}' can't be made or changed on this thread, only on the game's own; hand that over with MainThread.Post.");
    }

    internal static void Run()
    {
        // Only what was there at the start: work that posts more work must not hold up the frame.
        for (int count = s_Queue.Count; count > 0 && s_Queue.TryDequeue(out (int Session, Action Work) item); count--)
        {
            if (item.Session == Session.Number)
                Log.Guard(item.Work);
        }
    }
}
