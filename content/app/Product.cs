using DezoCore.AssetBundles;
using DezoBiz;
using DezoPlatform;
using Packer;

namespace Content.App;

/// <summary>
/// What a build is called, and its settings. Subsystems that have some add a component to the template; they find it with
/// <see cref="PlatformUtil.GetSettings{T}()"/>.
/// </summary>
sealed class Product : IContent
{
    public void AddTo(Workbench bench) => Add(bench, "content/app", "Default", static settings =>
    {
        GooglePlayProductInfo product = Author.Add<GooglePlayProductInfo>(settings);
        product.DisplayName = "Paper Theatre";
        product.AnalyticsName = "paper-theatre";
        product.AppCode = "PT";
        product.Identifier = "game.papertheatre";
        product.UrlScheme = "papertheatre";
        product.Version = "1.0";
        product.Build = 1;
        Author.Add<CloudContentDeliveryOptions>(settings);
    });

    /// <param name="folder">Where the product's settings lie.</param>
    /// <param name="variant">The name of the variant that has these settings.</param>
    /// <param name="fill">Adds the settings of all subsystems.</param>
    /// <param name="edition">The folder of an edition's own named resources.</param>
    public static void Add(Workbench bench, string folder, string variant, Action<SceneObject> fill, string edition = "")
    {
        string variantPath = $"{folder}/settings/GooglePlay-{variant}.asset", settingsPath = $"{folder}/settings/Product.template";
        string named = $"{folder}/{AssetPath.NamedFolder}/{edition}".TrimEnd('/');
        bench.Data(variantPath, static () => Author.Data<PlatformVariant>());
        bench.Template(settingsPath, () =>
        {
            SceneObject settings = Author.Object("product");
            Author.Add<PlatformSettingsTemplate>(settings).Platform = Platform.GooglePlay;
            Author.Add<AnalyticsOptions>(settings).Mode = AnalyticsMode.Disabled;
            Author.Add<ServiceOptions>(settings).Mode = ServiceMode.Disabled;
            fill(settings);
            return settings;
        });
        bench.Template($"{named}/{nameof(PlatformVariantManager)}.template", () =>
        {
            PlatformVariantManager variants = Author.Add<PlatformVariantManager>(Author.Object("variants"));
            variants.AllPlatformVariants = [variants.ActivePlatformVariant = Author.Asset<PlatformVariant>(variantPath)];
            return variants.SceneObject;
        });
        bench.Template($"{named}/{nameof(PlatformSettingsMultiplexer)}.template", () =>
        {
            PlatformSettingsMultiplexer settings = Author.Add<PlatformSettingsMultiplexer>(Author.Object("settings"));
            settings.Environments = [new() { Keys = [Author.Asset<PlatformVariant>(variantPath)], Values = [Author.Asset<SceneObject>(settingsPath)] }];
            return settings.SceneObject;
        });
    }
}
