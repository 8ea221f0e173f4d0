using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>Work that other threads hand to the game. It runs at the beginning of the next frame, in the order in which it came.</summary>
public static class MainThread
{
    static readonly ConcurrentQueue<(int Session, Action Work)> s_Queue = new();

    public static void Post(Action work) => s_Queue.Enqueue((Session.Number, work));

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
