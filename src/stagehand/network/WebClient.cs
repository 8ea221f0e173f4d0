namespace Stagehand;

/// <summary>The program's one way to the network. It keeps no cookies, and goes nowhere that a reply sends it.</summary>
static class WebClient
{
    public static HttpClient Shared { get; } = new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false,
        UseCookies = false,
        ConnectTimeout = TimeSpan.FromSeconds(20),
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
    })
    {
        // Whoever asks knows how long it can wait.
        Timeout = Timeout.InfiniteTimeSpan,
    };
}
