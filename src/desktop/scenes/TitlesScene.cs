using DezoApp;
using DezoApp.Content;
using DezoApp.ContentDownloader;
using DezoApp.Project;
using DezoCore.AssetBundles;
using PaperTheatre;
using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>
/// Two titles that aren't in the program come from a real server on this machine, are played, and are there again without it.
/// Meanwhile the network can be cut, the disk be full, and the server send something else.
/// </summary>
public sealed class TitlesScene : Component
{
    const string Cloud = "/client_api";
    const long Room = 16L << 30;

    /// <summary>The ways in which the server can answer, by their names. It begins with a slow one, so that there is something to see.</summary>
    static readonly string[] s_Answers = ["drips", "right", "breaks", "rubbish", "404"];

    LocalServer? m_Server;
    CloudContentDeliveryOptions m_Options = null!;
    int m_Port, m_Answer;
    SceneObject? m_Page;

    public static TitlesScene Open()
    {
        Beginning.Run(new Edition("Titles", "Titles from elsewhere", "content/titles/Titles.scene", ""));
        // The scenes that would do it are left out.
        BackButtonController.Instance?.ShouldEnable = true;
        SceneObject home = new("downloads");
        home.KeepAcrossLoads();
        return home.Add<TitlesScene>();
    }

    static bool HasNetwork => DeviceProfile.Current.Network != NetworkKind.None;

    protected override void Wake()
    {
        m_Options = SceneObject.OffStage("settings").Add<CloudContentDeliveryOptions>();
        (m_Options.ProjectId, m_Options.BucketId) = ("workshop", "spring");
        CloudContentDeliveryOptionsUtil.GetCurrentOptionFunc = () => m_Options;
        StartServer();
    }

    protected override void Destroyed() => m_Server?.Dispose();

    protected override void Update()
    {
        // The page goes when a title is played, and another one comes afterwards.
        if (!m_Page.Exists())
            m_Page = Scene.FindAllAnywhere<Canvas>().FirstOrDefault(static canvas => canvas.Name == "page")?.SceneObject;
        if (m_Page is null || ProjectInfo.Instance?.ContentInfo is not { } titles || ContentDownloader.Instance is not { } downloader)
            return;
        foreach (ContentInfo title in titles)
            Show(downloader.GetContentDownloadItem(title), Part<MeshImage>(m_Page, title.SubmoduleName!).SceneObject);
        SetButton(m_Page, "network", HasNetwork ? "network: there" : "network: gone", SwitchNetwork);
        SetButton(m_Page, "disk", DeviceProfile.Current.IsDiskLow ? "disk: full" : "disk: has room", static () => DeviceProfile.Current.AvailableDisk = DeviceProfile.Current.IsDiskLow ? Room : 0);
        SetButton(m_Page, "server", $"server: {s_Answers[m_Answer]}", () => Answer((m_Answer + 1) % s_Answers.Length));
    }

    static void Show(ContentDownloadItem item, SceneObject card)
    {
        string error = item.Error == ContentDownloadError.None ? "" : $", {item.Error}";
        Part<Label>(card, "state").Text = FormattableString.Invariant($"{item.State}{error}, {item.DownloadProgress:P0}");
        MeshImage progress = Part<MeshImage>(card, "progress");
        progress.IsEnabled = item.DownloadProgress > 0;
        progress.Transform.AnchorMax = new(Math.Max(0.06f, item.DownloadProgress), 1);
        (string text, Action act) = item.State switch
        {
            ContentDownloadState.Complete => ("Play", () => ProjectNavigator.Instance?.TryNavigateToContent(item.ContentInfo, false)),
            ContentDownloadState.Queued or ContentDownloadState.Downloading => ("Stop", () => item.CancelDownload(forceReset: false)),
            _ => ("Download", (Action)(() =>
            {
                item.CancelDownload(forceReset: false);
                item.RequestDownload("workshop");
            })),
        };
        SetButton(card, "main", text, act);
        SetButton(card, "forget", "Forget", () => Forget(item));
    }

    /// <summary>Deletes the bundles of a title from the device. What another title shares with it goes, too.</summary>
    static void Forget(ContentDownloadItem item)
    {
        item.CancelDownload(forceReset: true);
        foreach (string bundle in (string[])[item.ContentInfo!.ResourceAssetBundleName, item.ContentInfo.SceneAssetBundleName])
            BundleCache.Remove(bundle, AssetBundleMap.Instance.GetAssetBundleHash(bundle));
        ContentDownloader.Instance?.RequestRefresh(ContentDownloader.Instance.GetContentDownloadItems(ProjectInfo.Instance!.ContentInfo!));
    }

    /// <summary>Cuts the network, or brings it back. With it goes the server, in the middle of whatever it sends.</summary>
    void SwitchNetwork()
    {
        bool isThere = !HasNetwork;
        DeviceProfile.Current.Network = isThere ? NetworkKind.LocalArea : NetworkKind.None;
        if (isThere)
        {
            StartServer();
            return;
        }
        m_Server?.Dispose();
        m_Server = null;
    }

    void StartServer()
    {
        m_Server ??= LocalServer.Start(m_Port);
        if (m_Server is null)
            return;
        m_Options.HostAddress = m_Server.Address;
        m_Port = new Uri(m_Server.Address).Port;
        Answer(m_Answer);
    }

    void Answer(int number)
    {
        m_Answer = number;
        m_Server?.Answer(Cloud, s_Answers[number]);
    }

    static void SetButton(SceneObject below, string name, string text, Action act)
    {
        Button button = Part<Button>(below, name);
        button.FindBelow<Label>()!.Text = text;
        button.Clicked = act;
    }

    static T Part<T>(SceneObject below, string name) where T : Component => Array.Find(below.FindAllBelow<T>(), part => part.Name == name)!;
}
