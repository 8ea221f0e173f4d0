using DezoPlatform;
using Tests.Engine;
using Environment = DezoPlatform.Environment;

namespace Tests.Foundation;

public sealed class PlatformTests : TestSession
{
    [Theory]
    [InlineData("GooglePlay-Default", Platform.GooglePlay, "Default", true, null)]
    [InlineData("17-Free-Default", Platform.KindleFireTV, "Free", true, null)]
    [InlineData("GooglePlay", Platform.Unknown, "", false, "does not have a hyphenated name!")]
    [InlineData("Foo-Bar", Platform.Unknown, "Bar", false, "does not start with the name of a valid platform!")]
    [InlineData("99-Bar", Platform.Unknown, "Bar", false, "does not start with the name of a valid platform!")]
    public void The_name_of_a_variant_says_all(string name, Platform platform, string shortName, bool isDefault, string? error)
    {
        PlatformVariant variant = new() { Name = name };
        Assert.Equal((platform, shortName, isDefault), (variant.Platform, variant.ShortName, variant.IsDefault));
        Assert.Equal(error is null ? [] : [$"Platform variant {name} {error}"], TakeLog());
    }

    [Fact]
    public void Without_settings_a_build_has_none()
    {
        Assert.Null(PlatformUtil.GetSettings<ProductInfo>());
        Assert.Equal("2.0", PlatformUtil.AppendVersion("2.0"));
        Assert.False(CloudProjectOptions.Validate());
        Assert.Equal(["[CloudProjectOptions] Validate failed: no options are set."], TakeLog());
    }

    [Fact]
    public void Settings_are_those_of_the_variant_that_was_built()
    {
        MemoryAssets assets = new();
        Assets.Add(assets);
        PlatformVariant variant = Adopt(new PlatformVariant { Name = "GooglePlay-Default" }, "variant");
        CloudProjectOptions cloud = Adopt(new CloudProjectOptions { ProjectName = "Theatre" }, "cloud");

        SceneObject settings = SceneObject.OffStage("settings");
        AmazonProductInfo product = settings.Add<AmazonProductInfo>();
        product.Build = 7;
        product.UrlScheme = "Theatre";
        product.CloudProjectOptions = cloud;
        Adopt(settings, "settings");

        PlatformVariantManager variants = SceneObject.OffStage("variants").Add<PlatformVariantManager>();
        variants.ActivePlatformVariant = variant;
        assets.Put("named/PlatformVariantManager", AssetFormats.Template, AssetWriter.WriteTemplate(variants.SceneObject));
        PlatformSettingsMultiplexer multiplexer = SceneObject.OffStage("multiplexer").Add<PlatformSettingsMultiplexer>();
        multiplexer.Environments = [new(), new()];
        multiplexer.SetTemplate(Environment.Production, variant, settings);
        multiplexer.SetTemplate(Environment.Production, null, settings);
        assets.Put("named/PlatformSettingsMultiplexer", AssetFormats.Template, AssetWriter.WriteTemplate(multiplexer.SceneObject));

        Assert.Same(product, PlatformUtil.GetSettings<ProductInfo>());
        Assert.Equal(("2.0-7", "theatre"), (PlatformUtil.AppendVersion("2.0"), product.UrlScheme));
        Assert.Same(settings, PlatformSettingsMultiplexer.Instance!.GetTemplate());
        Assert.Null(PlatformUtil.GetSettings<ProductInfo>(Environment.Staging, variant));
        Assert.Null(PlatformUtil.GetSettings<ProductInfo>(Environment.Development, variant));
        Assert.Null(PlatformUtil.GetSettings<ProductInfo>(Environment.Production, null));
        Assert.False(CloudProjectOptions.Validate());
        Assert.Equal(["[CloudProjectOptions] Validate failed: cannot be null or empty."], TakeLog());
        cloud.ProjectId = "theatre-1";
        Assert.True(CloudProjectOptions.Validate());
    }

    [Fact]
    public void Versions_and_symbols_have_their_form()
    {
        Assert.Equal(("1.0", "2.5", "1.0", 0), (ProductInfo.CheckVersion("3"), ProductInfo.CheckVersion("2.5.9"), ProductInfo.CheckVersion("x"), ProductInfo.CheckBuild(-4)));
        Assert.Equal(("DEZO_KINDLE_FIRETV", "", "dezoGooglePlay"), (Platform.KindleFireTV.ToDefineSymbol(), Platform.WindowsPhone.ToDefineSymbol(), Platform.GooglePlay.ToDezoUniqueString()));
    }

    static T Adopt<T>(T asset, string guid) where T : EngineObject
    {
        Assets.Adopt(guid, asset);
        return asset;
    }
}
