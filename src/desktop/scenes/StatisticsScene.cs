using DezoBiz;
using DezoPlatform;
using PaperTheatre;

namespace Desktop.Scenes;

/// <summary>
/// The game with statistics, which it doesn't keep otherwise: in the file statistics.jsonl in its data folder, or sent to a server on this
/// machine. F9 lets it crash.
/// </summary>
public sealed class StatisticsScene : Component
{
    LocalServer? m_Server;

    public static void Open(bool isOnline = false)
    {
        Beginning.Run();
        // The first event comes with the next frame.
        AnalyticsOptions options = PlatformUtil.GetSettings<AnalyticsOptions>()!;
        (options.Mode, options.TokenDebug) = (AnalyticsMode.Development, "00000000000000000000000000000000");
        SceneObject clerk = new("clerk");
        clerk.KeepAcrossLoads();
        StatisticsScene scene = clerk.Add<StatisticsScene>();
        if (isOnline)
            scene.Send(options);
    }

    protected override void Update()
    {
        if (Input.WentDown(KeyCode.F9))
            Session.Current.GiveUp("somebody has pressed F9");
    }

    protected override void Destroyed() => m_Server?.Dispose();

    void Send(AnalyticsOptions options)
    {
        // Events take this road only where no device takes them.
        NamedResources.Load<Controller>(Controller.InstanceResourcePath)?.Native?.Transform.SetParent(null);
        m_Server = LocalServer.Start();
        options.Address = m_Server?.Address ?? "";
        if (m_Server is not null)
            Console.WriteLine($"{m_Server.Address}/statistics shows what has arrived.");
    }
}
