using DezoApp;
using DezoBiz;
using DezoPlatform;
using PaperTheatre;

namespace Desktop.Scenes;

/// <summary>
/// The title with a tile for another title on it, which a server on this machine has. The keys 1 to 6 say how the server answers from
/// then on: right, slow, never, with rubbish, 404, 500; 0 ends the server. Return fetches the tile anew; a tap on it, its page.
/// </summary>
sealed class TileScene : Component
{
    static readonly string[] s_Answers = ["right", "slow", "never", "rubbish", "404", "500"];

    LocalServer? m_Server;
    string m_Address = "";

    public static void Open()
    {
        Beginning.Run();
        Scene.FindAnywhere<BootstrapSceneController>()?.NextScene = new(Assets.Find("content/app/scenes/Title.scene")?.Guid);
        SceneObject home = new("tile");
        home.KeepAcrossLoads();
        home.Add<TileScene>();
    }

    protected override void Wake()
    {
        m_Server = LocalServer.Start();
        m_Address = m_Server?.Address ?? "";
        // As delivered, nobody is asked.
        PlatformUtil.GetSettings<ServiceOptions>()?.Mode = ServiceMode.Development;
        (ServiceDebug.ConfigUrl, ServiceDebug.PromoUrl) = ($"{m_Address}/appList", $"{m_Address}/api/titleTile");
    }

    protected override void Update()
    {
        for (int i = 0; i <= s_Answers.Length; i++)
        {
            if (Input.WentDown(KeyCode.Digit0 + i))
                Answer(i == 0 ? null : s_Answers[i - 1]);
        }
        if (Input.WentDown(KeyCode.Return))
            Controller.Instance?.ReloadPromoContent(true);
    }

    protected override void Destroyed() => m_Server?.Dispose();

    /// <summary>Changes how the server answers; null ends it. Afterwards it comes back at the same address.</summary>
    void Answer(string? how)
    {
        if (how is null)
        {
            m_Server?.Dispose();
            m_Server = null;
        }
        else if (m_Address != "")
        {
            m_Server ??= LocalServer.Start(new Uri(m_Address).Port);
            m_Server?.Answer("/", how);
        }
    }
}
