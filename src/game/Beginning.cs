using DezoApp;
using DezoApp.Project;
using DezoAudio;
using DezoCore.AssetBundles;
using DezoCore.EventSystems;
using DezoLocalization;

namespace PaperTheatre;

/// <summary>How the game begins: every service that has to be there before a child sees anything, in this order.</summary>
public static class Beginning
{
    public static StartPlan Plan { get; } = new()
    {
        BeforeFirstScene =
        [
            FollowLocale,
            EventSystemProvider.InitializeOnLoad,
        ],
        FirstScene = "content/app/scenes/Bootstrap.scene",
        AfterFirstScene =
        [
            LowDiskSpaceAssetBundleAdaptor.OnRuntimeSetCallback,
            AudioManager.InitializeOnLoad,
            FrameRateCrashFix.TryGettingInstance,
            ProjectNavigator.Init,
        ],
    };

    /// <summary>The same character can look different in Japanese and in Chinese.</summary>
    static void FollowLocale()
    {
        Font.Language = Locale.Current.PreferredLanguages[0].Identifier;
        Locale.OnLocaleDidChange += static (_, locale) => Font.Language = locale.PreferredLanguages[0].Identifier;
    }
}
