using System.Collections.Concurrent;

namespace Tests.Engine;

public sealed class LogTests : IDisposable, ILogHandler
{
    readonly ConcurrentQueue<string> m_Heard = new();
    readonly TextWriter m_Console = Console.Error;
    readonly StringWriter m_Written = new();

    public LogTests()
    {
        Log.Handler = this;
        Console.SetError(m_Written);
    }

    sealed class Nameless
    {
        public override string ToString() => throw new InvalidOperationException("no name");
    }

    [Fact]
    public void Every_thread_is_heard()
    {
        Parallel.For(0, 1000, i => Log.Info($"{i}"));
        Assert.Equal(Enumerable.Range(0, 1000), m_Heard.Select(int.Parse).Order());
    }

    [Fact]
    public void A_handler_that_fails_or_logs_is_helped_out_by_the_console()
    {
        Log.Warning("fail");
        Assert.Contains("warning: fail", m_Written.ToString());
        Assert.Contains("The log handler failed: too much", m_Written.ToString());
        Log.Warning("echo");
        Assert.Contains("warning: heard echo", m_Written.ToString());
        Log.Handler = null;
        Log.Warning("on its own", new Nameless());
        Assert.Contains("warning: on its own", m_Written.ToString());
        Assert.Equal(["fail", "echo"], m_Heard);
    }

    [Fact]
    public void People_read_only_what_is_wrong()
    {
        Log.Handler = null;
        Log.Info("a page was added");
        Log.Warning("a voice too many", isUsual: true);
        Log.Warning("the disk is full");
        Assert.Equal("warning: the disk is full", m_Written.ToString().Trim());
    }

    [Fact]
    public void The_longest_way_of_an_exception_has_an_end()
    {
        Log.Handler = null;
        Log.Guard(static () => Fall(3000));
        string[] lines = m_Written.ToString().Split('\n');
        Assert.InRange(lines.Length, 20, 60);
        Assert.Contains(nameof(Fall), lines[1]);
        Assert.Contains(lines, static line => line.Contains("more ..."));
        Assert.Contains(nameof(Log.Guard), string.Concat(lines[^4..]));
    }

    static int Fall(int depth) => depth > 0 ? Fall(depth - 1) + 1 : throw new InvalidOperationException("ouch");

    [Fact]
    public void What_a_session_sets_in_the_log_ends_with_it()
    {
        LogModule kitchen = LogModules.Create("Kitchen", 5);
        Assert.Same(kitchen, LogModules.Create("Kitchen", 5));
        using (new Session())
        {
            (kitchen.IsEnabled, Log.Handler) = (false, null);
            kitchen.Info("silent");
        }
        using (new Session())
            kitchen.Info("the soup is ready");
        Assert.Equal(["[Kitchen] the soup is ready"], m_Heard);
    }

    public void Dispose()
    {
        Console.SetError(m_Console);
        Log.Handler = null;
    }

    void ILogHandler.Handle(in LogMessage message)
    {
        m_Heard.Enqueue(message.Text);
        if (message.Text == "fail")
            throw new InvalidOperationException("too much");
        if (message.Text == "echo")
            Log.Warning($"heard {message.Text}");
    }
}
