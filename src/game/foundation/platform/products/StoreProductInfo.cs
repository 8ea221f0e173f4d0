namespace DezoPlatform;

public partial class AndroidProductInfo : ProductInfo
{
    [SceneData] public int TargetSdkVersion { get; set; }
    [SceneData] public int MinSdkVersion { get; set; }

    /// <summary>The beginning of links that open the app.</summary>
    [SceneData] public virtual string UrlScheme { get; set; } = "";
}

public sealed partial class AmazonProductInfo : AndroidProductInfo
{
    /// <summary>The beginning of links that open the app, in small letters: this store knows no others.</summary>
    public override string UrlScheme
    {
        get => base.UrlScheme;
        set => base.UrlScheme = value.ToLowerInvariant();
    }
}

public sealed partial class GooglePlayProductInfo : AndroidProductInfo;

public sealed partial class iOSProductInfo : ProductInfo
{
    [SceneData] public string AppStoreProvisioningProfile { get; set; } = "";
    [SceneData] public string UrlScheme { get; set; } = "";
    [SceneData] public int AppStoreId { get; set; }
}

public sealed partial class tvOSProductInfo : ProductInfo
{
    [SceneData] public string AppStoreProvisioningProfile { get; set; } = "";
    [SceneData] public string UrlScheme { get; set; } = "";
}
