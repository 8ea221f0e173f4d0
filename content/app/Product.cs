using DezoPlatform;
using Packer;

namespace Content.App;

/// <summary>
/// What this build is called, and its settings. Subsystems that have some add a component to the template; they find it with
/// <see cref="PlatformUtil.GetSettings{T}()"/>.
/// </summary>
sealed class Product : IContent
{
    const string Named = $"content/app/{AssetPath.NamedFolder}";
    const string Variant = "content/app/settings/GooglePlay-Default.asset", Settings = "content/app/settings/Product.template";

    public void AddTo(Workbench bench)
    {
        bench.Data(Variant, static () => Author.Data<PlatformVariant>());
        bench.Template(Settings, static () => BuildSettings());
        bench.Template($"{Named}/{nameof(PlatformVariantManager)}.template", static () =>
        {
            PlatformVariantManager variants = Author.Add<PlatformVariantManager>(Author.Object("variants"));
            variants.AllPlatformVariants = [variants.ActivePlatformVariant = Author.Asset<PlatformVariant>(Variant)];
            return variants.SceneObject;
        });
        bench.Template($"{Named}/{nameof(PlatformSettingsMultiplexer)}.template", static () =>
        {
            PlatformSettingsMultiplexer settings = Author.Add<PlatformSettingsMultiplexer>(Author.Object("settings"));
            settings.Environments = [new() { Keys = [Author.Asset<PlatformVariant>(Variant)], Values = [Author.Asset<SceneObject>(Settings)] }];
            return settings.SceneObject;
        });
    }

    static SceneObject BuildSettings()
    {
        SceneObject settings = Author.Object("product");
        Author.Add<PlatformSettingsTemplate>(settings).Platform = Platform.GooglePlay;
        GooglePlayProductInfo product = Author.Add<GooglePlayProductInfo>(settings);
        (product.DisplayName, product.AnalyticsName, product.AppCode) = ("Paper Theatre", "paper-theatre", "PT");
        (product.Identifier, product.UrlScheme, product.Version, product.Build) = ("game.papertheatre", "papertheatre", "1.0", 1);
        return settings;
    }
}
