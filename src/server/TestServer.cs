using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Server;

/// <summary>
/// Everything on a network that the game can talk to, for tests and for developers: real HTTP, on this machine only. Each service
/// is a class that maps its own addresses. <see cref="Answer"/> switches how an address answers.
/// </summary>
public sealed class TestServer : IDisposable
{
    readonly WebApplication m_App;
    readonly ConcurrentDictionary<string, Answer> m_Answers = new();
    readonly ConcurrentQueue<Received> m_Received = new();

    TestServer(int port)
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls($"http://127.0.0.1:{port}");
        m_App = builder.Build();
        Moments = new(Accounts);
        m_App.Use(Meet);
        // A line for each service.
        Bundles.Map(m_App);
        Accounts.Map(m_App);
        Moments.Map(m_App);
        new TitleService().Map(m_App);
        Statistics.Map(m_App);
        m_App.StartAsync().Wait();
        Address = m_App.Urls.First();
    }

    public string Address { get; }

    public BundleService Bundles { get; } = new();
    public AccountService Accounts { get; } = new();
    public MomentService Moments { get; }
    public StatisticsService Statistics { get; } = new();

    /// <summary>Every request that has come, oldest first.</summary>
    public IReadOnlyCollection<Received> Requests => m_Received;

    public static TestServer Start(int port = 0) => new(port);

    /// <summary>Changes how everything below a path answers from now on; null makes it as it was.</summary>
    public void Switch(string path, Answer? answer)
    {
        if (answer is null)
            m_Answers.TryRemove(path, out _);
        else
            m_Answers[path] = answer;
    }

    public void Dispose()
    {
        using CancellationTokenSource now = new();
        now.Cancel();
        m_App.StopAsync(now.Token).Wait();
        ((IDisposable)m_App).Dispose();
    }

    async Task Meet(HttpContext context, Func<Task> answer)
    {
        string path = context.Request.Path.Value ?? "";
        // Whoever sees that the request has come may switch at once how the next one is answered.
        Answer? switched = m_Answers.Where(item => path.StartsWith(item.Key)).OrderByDescending(item => item.Key.Length).FirstOrDefault().Value;
        m_Received.Enqueue(await Received.Read(context.Request));
        if (switched is null)
            await answer();
        else
            await switched.Give(context, answer);
    }
}
