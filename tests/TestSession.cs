[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tests;

/// <summary>A session of a test's own: stepped time, a fixed seed, and a log that fails the test when it wasn't expected.</summary>
public abstract class TestSession : IDisposable, ILogHandler
{
    readonly List<LogMessage> m_Log = [];

    protected TestSession(GraphicsDevice? graphics = null, string contentFolder = "", string? dataFolder = null)
    {
        Log.Handler = this;
        // A test that failed while it was made never disposes its session.
        if (Session.IsRunning)
            Session.Current.Dispose();
        Session = new Session(new SessionSettings { Time = Time, Graphics = graphics, ContentFolder = contentFolder, DataFolder = dataFolder });
    }

    protected Session Session { get; private set; }

    /// <summary>
    /// Passes with the frames. Whoever is asked over a network has as long as when somebody plays, however busy the machine is. A server that
    /// says nothing takes as long, too, unless the test skips that time.
    /// </summary>
    protected SteppedTimeSource Time { get; } = new() { Patience = TimeSpan.FromSeconds(1 / 60.0) };

    /// <summary>What was logged as a warning or worse since it was last asked for. Asking takes it out.</summary>
    protected string[] TakeLog()
    {
        lock (m_Log)
        {
            string[] texts = [.. m_Log.Select(message => message.Text)];
            m_Log.Clear();
            return texts;
        }
    }

    protected void Tick(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            Session.Tick();
    }

    /// <summary>Ends the game, and begins it anew with what it has kept.</summary>
    protected void BeginAgain()
    {
        SessionSettings settings = Session.Settings;
        Session.Dispose();
        Session = new Session(settings);
    }

    /// <summary>Plays on until it is so, and fails with the sentence when the time is over.</summary>
    protected void Until(string sentence, Func<bool> isSo, float limit = 10)
    {
        for (int frames = (int)(limit * 60); !isSo(); frames--)
        {
            Assert.True(frames > 0, $"After {limit} s it still isn't so that {sentence}.");
            Tick();
        }
    }

    /// <summary>
    /// Asserts that play allocates nothing once everything has settled. The cheapest of several rounds counts: whenever a garbage
    /// collection in the background ends, the runtime takes what is free of a thread's last block for allocated, up to 8 KB.
    /// </summary>
    protected static void AssertCostsNoMemory(Action play)
    {
        long least = long.MaxValue;
        for (int round = 0; round < 20 && least > 0; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            play();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }

    public virtual void Dispose()
    {
        Session.Dispose();
        TestWindow.Leave();
        Log.Handler = null;
        Assert.Empty(TakeLog());
        GC.SuppressFinalize(this);
    }

    void ILogHandler.Handle(in LogMessage message)
    {
        if (message.Level == LogLevel.Info)
            return;
        lock (m_Log)
            m_Log.Add(message);
    }
}
