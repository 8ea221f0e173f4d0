using DezoApp.Content;
using DezoApp.ContentDownloader;
using DezoCore.AssetBundles;
using DezoCore.Submodules;
using Server;
using Tests.Engine;

namespace Tests.AppShell;

/// <summary>A real server with the bundles of a zoo, a farm and a sea. The zoo and the farm share their animals; the sea is hosted.</summary>
public abstract class Downloads : TestSession
{
    protected const string Cloud = "/client_api", Hosted = "/hosted";

    readonly MemoryAssets m_Maps = new();
    readonly Dictionary<string, AssetBundleMetadata> m_Bundles = [];

    protected Downloads() : base(dataFolder: Directory.CreateTempSubdirectory("downloads").FullName)
    {
        Server.Bundles.Folder = Directory.CreateDirectory(Path.Combine(Session.Settings.DataFolder!, "server")).FullName;
        foreach (string name in (string[])["animals", "zoo-scenes", "farm-scenes"])
            Publish(name, AssetBundleAdaptorType.CloudContentDelivery);
        foreach (string name in (string[])["sea", "sea-scenes"])
            Publish(name, AssetBundleAdaptorType.HostedAssetBundle);
        Assets.Add(m_Maps);
        m_Maps.Put("named/AssetBundleMap", AssetFormats.Text, new AssetBundleMap(m_Bundles.Values).ToJsonString());
        m_Maps.Put($"named/{nameof(SubmoduleMap)}", AssetFormats.Data, AssetWriter.WriteData(new SubmoduleMap { Elements = [new("zoo", "content/zoo", typeof(ContentInfo).FullName)] }));
        SetHosts(Server.Address, "");
        CloudContentDeliveryOptions options = SceneObject.OffStage("settings").Add<CloudContentDeliveryOptions>();
        options.HostAddress = Server.Address + "/";
        options.ProjectId = "p";
        options.BucketId = "b";
        CloudContentDeliveryOptionsUtil.GetCurrentOptionFunc = () => options;
    }

    protected TestServer Server { get; } = TestServer.Start();

    /// <summary>What lies in the folder for bundles, whole or not.</summary>
    protected string[] Kept => Directory.Exists(CacheFolder) ? [.. Directory.GetFiles(CacheFolder).Select(file => Path.GetFileName(file)!).Order(StringComparer.Ordinal)] : [];

    protected string CacheFolder => Path.Combine(Session.Settings.DataFolder!, "bundles");

    public override void Dispose()
    {
        string data = Session.Settings.DataFolder!;
        Assert.All(TakeLog(), static text => Assert.Contains("AssetBundleReference.Dispose()", text));
        base.Dispose();
        Server.Dispose();
        Directory.Delete(data, recursive: true);
    }

    protected void SetHosts(string provider, string host) =>
        m_Maps.Put("named/HostedAssetBundlePrefs_Generated", AssetFormats.Data, AssetWriter.WriteData(new HostedAssetBundlePrefs_Generated { HostProviderUrl = provider, DefaultHost = host }));

    protected AssetBundleMetadata Wanted(string name) => m_Bundles[name];

    protected string FileOf(string name) => $"{name}.{Wanted(name).Hash:x32}";

    protected ContentDownloadItem ItemOf(string name, string resources) => ContentDownloader.Instance!.GetContentDownloadItem(new ContentInfo
    {
        Name = name,
        ResourceAssetBundleName = resources,
        SceneAssetBundleName = $"{name}-scenes",
    });

    /// <summary>How many requests for a bundle have come so far.</summary>
    protected int CountRequests(string name) => Server.Requests.Count(request => (request.Path + request.Query).EndsWith($"/{name}", StringComparison.Ordinal));

    void Publish(string name, AssetBundleAdaptorType type)
    {
        byte[] noise = new byte[300_000];
        new Random(name.Length).NextBytes(noise);
        string file = Path.Combine(Server.Bundles.Folder, name);
        using (FileStream to = File.Create(file))
            BundleWriter.Write(to, [(new BundledAsset($"content/{name}/Noise.txt", name, AssetFormats.Text, "Noise.ogg"), noise)]);
        using FileStream written = File.OpenRead(file);
        Fingerprint print = Fingerprint.Of(written);
        m_Bundles.Add(name, new(name, print.Hash, print.Crc, "far/away", type));
    }
}
