using DezoCore.AssetBundles;
using Tests.Engine;

namespace Tests.Foundation;

/// <summary>Where bundles come from, and what stands in their way.</summary>
public sealed class BundleSourceTests : TestSession
{
    static readonly AssetBundleMetadata[] s_Bundles =
    [
        new("zoo", 0xABC, 7, "", AssetBundleAdaptorType.StreamingAssets),
        new("farm", 0, 0, "far/away", AssetBundleAdaptorType.OnDemandResources),
        new("sea", 1, uint.MaxValue, "", AssetBundleAdaptorType.PlayAssetDelivery),
    ];

    readonly MemoryAssets m_Source = new();

    public BundleSourceTests() : base(contentFolder: "nowhere") => Assets.Add(m_Source);

    [Fact]
    public void A_map_is_read_as_it_was_written()
    {
        string text = new AssetBundleMap(s_Bundles).ToJsonString();
        Assert.StartsWith("""{"assetBundles":[{"name":"zoo","hash":"00000000000000000000000000000abc","crc":7,"path":"","adaptorType":1},{"name":"farm",""", text);
        m_Source.Put("named/AssetBundleMap", AssetFormats.Text, text);
        Assert.Equal(s_Bundles, AssetBundleMap.Instance.AssetBundleNamesToMetadata.Values);
        Assert.Equal((0xABCu, 0u), ((uint)AssetBundleMap.Instance.GetAssetBundleHash("zoo"), (uint)AssetBundleMap.Instance.GetAssetBundleHash("moon")));
    }

    [Theory]
    [InlineData("""{"assetBundles":[{"name":"a"},{"name":"a"}]}""")]
    [InlineData("""{"assetBundles":[{"name":null}]}""")]
    [InlineData("""{"bundles":[]}""")]
    [InlineData("<html>")]
    [InlineData(null)]
    public void A_map_that_cannot_be_read_is_empty(string? text)
    {
        if (text is not null)
            m_Source.Put("named/AssetBundleMap", AssetFormats.Text, text);
        Assert.Empty(AssetBundleMap.Instance.AssetBundleNamesToMetadata);
        string[] parsing = text is null ? [] : ["[AssetBundleMap] Could not parse file AssetBundleMap from resources."];
        Assert.Equal([.. parsing, "[AssetBundleMap] Could not load map. Using default empty map."], TakeLog());
    }

    [Fact]
    public void Each_kind_of_bundle_has_its_source()
    {
        AssetBundleMap map = new(s_Bundles);
        using IAssetBundleAdaptor zoo = map.CreateAdaptor("zoo", true, null)!, farm = map.CreateAdaptor("farm", false, null)!;
        Assert.Equal((typeof(StreamingAssetsAdaptor), true, 1, null), (zoo.GetType(), zoo.isDone, zoo.progress, zoo.assetBundle));
        Assert.Equal((typeof(LowDiskSpaceAssetBundleAdaptor), true, -1), (farm.GetType(), farm.isDone, farm.progress));
        Assert.Null(map.CreateAdaptor("sea", false, null));
        Assert.Null(map.CreateAdaptor("moon", false, null));
        Assert.Equal(["[AssetBundleMap] Could not create PlayAssetDelivery adaptor, platform not supported or DEZO_ANDROID_USE_PLAY_ASSET_DELIVERY needs to be set",
            "[AssetBundleMap] No information found for asset bundle moon."], TakeLog());
    }

    sealed class Download(bool isCached) : IAssetBundleAdaptor
    {
        public Bundle? assetBundle => null;
        public string? assetBundleName => "zoo";
        public string? error { get; private set; }
        public bool isDone => !KeepWaiting;
        public float progress => 0.5f;
        public bool canSkipLowDiskSpaceCheck => isCached;
        public bool KeepWaiting => error is null;
        public void Dispose() => error = "stopped";
    }

    [Fact]
    public void A_full_disk_ends_downloads_but_not_what_is_there_already()
    {
        bool isLow = false;
        int asked = 0;
        Download inner = new(isCached: false);
        LowDiskSpaceAssetBundleAdaptor cached = new(new Download(isCached: true)), download = new(inner);
        Assert.True(cached.KeepWaiting && download.KeepWaiting);
        LowDiskSpaceAssetBundleAdaptor.IsDiskSpaceLow = () => ++asked > 0 && isLow;
        Assert.True(download.KeepWaiting);
        isLow = true;
        Assert.True(cached.KeepWaiting && !download.KeepWaiting && download.isDone);
        Assert.Equal((2, "DezoCore.AssetBundles.LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError", null), (asked, download.error, cached.error));
        download.Dispose();
        Assert.Equal(("stopped", ""), (inner.error, download.error));
        Assert.Equal([cached], LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceAssetBundleAdaptors);
    }
}
