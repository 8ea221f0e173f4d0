/*
 * Registers what the meadow edition needs to be a product: project info, bootstrap, intro and
 * title scenes, icon, store and cloud options, and product settings. AddTo names each asset by its
 * path and hands the workbench a function that makes it. The assets find each other through these
 * paths, either as loaded assets or as GUIDs, so the path constants hold the edition together.
 */
using Content.App;
using DezoCore.Scenes;
using DezoPlatform;
using Packer;
using Standalone.Project;
using StandaloneStore;

namespace Content.Edition;

/// <summary>
/// The meadow as a game of its own: <c>./play --edition meadow</c>. What lies in the folder "Meadow" of the named resources
/// stands in for the theatre's; film, curtain, error scene and the meadow itself are the same.
/// </summary>
sealed class MeadowEdition : IContent
{
    /// <summary>
    /// Name is both the folder below Resources and the edition passed to Product.Add, so changing
    /// it moves the project info and the store preferences along with it.
    /// </summary>
    const string Folder = "content/edition", Name = "Meadow";
    const string Intro = $"{Folder}/Intro.scene", Title = $"{Folder}/Title.scene", Options = $"{Folder}/settings/Options.asset", Cloud = $"{Folder}/settings/Cloud.asset";

    /// <summary>
    /// Public because MeadowTitle loads the same asset for its scene controller.
    /// </summary>
    public const string Project = $"{Folder}/Resources/{Name}/ProjectInfo.asset";

    public void AddTo(Workbench bench)
    {
        bench.Data(Project, () => Shell.Describe(bench, ["meadow"], Title));
        bench.Scene($"{Folder}/Bootstrap.scene", static () => [Shell.BuildBootstrap<ZumaraStandaloneBootstrapSceneController>()]);
        // The film is taken by its path; MeadowFilm registers it as content of its own. The
        // callback adds the game's name over it, as that differs by language.
        IntroScene.AddTo(bench, Intro, Title, MeadowFilm.Path, (scene, film) => MeadowFilm.AddName(bench, scene, film));
        MeadowTitle.AddTo(bench, Title);
        bench.Icon(PaperTheatre.Edition.Meadow.Icon, bench.Drawing("weather")["sun"]);

        bench.Data(Options, () => DescribeTitle(bench));
        bench.Data(Cloud, static () =>
        {
            CloudProjectOptions cloud = Author.Data<CloudProjectOptions>();
            (cloud.ProjectId, cloud.ProjectName) = ("paper-theatre-meadow", "The Meadow");
            return cloud;
        });
        bench.Data($"{Folder}/Resources/{Name}/StandaloneStore/StandaloneStorePrefs.asset", static () => Author.Data<StandaloneStorePrefs>());
        Product.Add(bench, Folder, Name, FillSettings, edition: Name);
    }

    static void FillSettings(SceneObject settings)
    {
        GooglePlayProductInfo product = Author.Add<GooglePlayProductInfo>(settings);
        product.DisplayName = "The Meadow";
        product.AnalyticsName = "paper-theatre-meadow";
        product.AppCode = "PTM";
        product.Identifier = "game.papertheatre.meadow";
        product.UrlScheme = "papertheatremeadow";
        product.Version = "1.0";
        product.Build = 1;
        // Both assets are looked up under the paths that AddTo registers them with.
        product.CloudProjectOptions = Author.Asset<CloudProjectOptions>(Cloud);
        Author.Add<StandaloneStoreOptions>(settings).Options = Author.Asset<StandaloneStoreOptionsAsset>(Options);
    }

    static StandaloneStoreOptionsAsset DescribeTitle(Workbench bench)
    {
        // The title colour equals the ink in Lettering, so a change to one calls for the same in
        // the other.
        StandaloneStoreOptionsAsset options = Author.Data<StandaloneStoreOptionsAsset>();
        (options.TitleColor, options.FooterTextColor) = (Color.Parse("#D9583B"), Color.Parse("#33384A"));
        // The same identifier is given to Shell.Describe and, in MeadowTitle, to Contents.InfoOf;
        // all three have to agree.
        options.ContentName = "meadow";
        (options.IntroScene, options.TitleScene) = (new SceneReference(bench.GuidOf(Intro)), new SceneReference(bench.GuidOf(Title)));
        return options;
    }
}
