using DezoApp;
using DezoApp.Content;
using DezoApp.ContentDownloader;
using DezoApp.Project;
using DezoAudio;
using DezoBuild.AssetBundles;
using DezoCore.AssetBundles;
using DezoCore.EventSystems;
using DezoCore.Scenes;
using DezoCrew.Home;
using DezoDebug;
using DezoLocalization;
using DezoMoments;
using DezoStore;
using Standalone.Project;

namespace PaperTheatre;

/// <summary>How the game begins: every service that has to be there before a child sees anything, in this order.</summary>
public static class Beginning
{
    /// <summary>The bundle with the app's own scenes, which is there from start to end.</summary>
    const string AppBundle = "app";

    static StartPlan PlanOf(Edition edition) => new()
    {
        BeforeFirstScene =
        [
            AppInfoSection.Init,
            LocaleProvider.Init,
            EventSystemProvider.InitializeOnLoad,
            StandaloneStoreAdaptorImpl.InitializeStandaloneStoreAdaptor,
        ],
        FirstScene = edition.FirstScene,
        AfterFirstScene =
        [
            // First, so that it hears what the others have to say.
            DevUI.CreateDevUI,
            CloudContentDeliveryPrefs.Init,
            LowDiskSpaceAssetBundleAdaptor.OnRuntimeSetCallback,
            static () => LowDiskSpaceAssetBundleAdaptor.IsDiskSpaceLow = static () => DeviceProfile.Current.IsDiskLow,
            AudioManager.InitializeOnLoad,
            FrameRateCrashFix.TryGettingInstance,
            ProjectNavigator.Init,
            RefreshAllContent.OnRefreshAllContent,
            CrewTravel.Init,
            static () => AccountMomentsAdaptor.Init(StorePrefs.Find()?.WebService.MomentsUrl),
            DeveloperPages.Init,
        ],
    };

    /// <summary>Begins the game. The first scene is there when the call returns.</summary>
    /// <param name="edition">The theatre, unless it is another one.</param>
    /// <exception cref="BadDataException">The game can't begin without its own bundle, the map of its scenes and the first of them.</exception>
    public static void Run(Edition? edition = null)
    {
        edition ??= Edition.Theatre;
        Bundle app = Bundle.Open(Path.Combine(Session.Current.Settings.ContentFolder, AppBundle));
        if (edition != Edition.Theatre)
            Assets.Add(edition.OwnResources(app));
        Assets.Add(app);
        if (NamedResources.Load<SceneMap>(nameof(SceneMap)) is null)
            throw new BadDataException("nothing tells which scenes there are");
        if (PlanOf(edition).Run().Error is { } error)
            throw new BadDataException(error);
    }

    /// <summary>Goes straight into a content, for those who work on it. The way home leads to the title.</summary>
    /// <exception cref="ArgumentException">The game has none of that name.</exception>
    public static void OpenTitle(string name)
    {
        ContentInfo? content = NamedResources.Load<NamedContent>($"{NamedContent.Folder}/{name}")?.ContentInfo;
        IReadOnlyList<ContentInfo> own = ProjectInfo.Instance?.ContentInfo ?? [];
        // In the theatre, one can be tried before a stage leads there. A game of its own has only what belongs to it.
        if (content is null || ProjectInfo.Instance is { IsStandaloneProject: true } && !own.Contains(content))
            throw new ArgumentException($"There is no title '{name}'. There are: {string.Join(", ", own.Select(static content => content.SubmoduleName))}.");
        Scene.FindAnywhere<BootstrapSceneController>()?.CanNavigateToNextScene = false;
        // The scenes that would do it are left out.
        BackButtonController.Instance?.ShouldEnable = true;
        ProjectNavigator.Instance?.NavigateToContent(content, false);
    }
}
