using System.Collections;
using DezoApp.Content;
using DezoApp.ContentDownloader;
using DezoCore.AssetBundles;
using DezoNavigation;
using DezoUtils;

namespace DezoApp.Project;

public enum ProjectNavigatorState { Unknown, Project, NavigateToContent, Content, NavigateToProject, NavigateToError, Error }

public enum ProjectNavigatorError { None, OdrLoadingCancelled, OdrErrorNoWiFi, OdrErrorNoInternet, OdrErrorUnknown, LowDiskSpace }

/// <summary>
/// Leads from the project's own scenes into one content at a time, and back. Every way leads through a loading scene, and
/// every one ends: in the content, in the project, or in the error scene.
/// </summary>
public sealed partial class ProjectNavigator : Component
{
    CoroutineHelper? m_CoroutineHelper;

    /// <summary>The only navigator, made on first use. None once the game has begun to quit without one.</summary>
    public static ProjectNavigator? Instance => Persistent<ProjectNavigator>.Instance;

    public ProjectNavigatorState State { get; private set; }

    /// <summary>The current content; after an error, the one that couldn't be entered.</summary>
    public ContentInfo? ContentInfo { get; private set; }

    /// <summary>The last failure. It stays, whatever succeeds afterwards.</summary>
    public ProjectNavigatorError Error { get; private set; }

    /// <summary>How far the way into a content is.</summary>
    public ProgressReport ProgressReport { get; private set; } = new();

    public AssetBundleReference? ResourceAssetBundle { get; private set; }
    public AssetBundleReference? SceneAssetBundle { get; private set; }

    /// <summary>Whether contents are downloaded over Wi-Fi only. This is the player's choice, and is kept.</summary>
    public bool DownloadViaWiFiOnly
    {
        get => AbstractContentDownloader.DownloadViaWiFiOnly;
        set => Preferences.SetInt(AbstractContentDownloader.DownloadViaWiFiOnlyKey, value ? 1 : 0);
    }

    public bool IsReady => !IsBusy;

    public bool IsBusy => State is ProjectNavigatorState.Project or ProjectNavigatorState.Content or ProjectNavigatorState.Error
        ? SceneNavigator.Instance?.IsBusy ?? false
        : true;

    public bool CanNavigateToProject => !IsBusy && State is ProjectNavigatorState.Content or ProjectNavigatorState.Error;

    CoroutineHelper CoroutineHelper => m_CoroutineHelper ??= new(this);

    /// <summary>A step of the game's beginning: notes the engine's settings as they are, and stands in the project.</summary>
    public static void Init()
    {
        CreateDefaultSettings();
        if (Instance is not { } navigator)
            return;
        (navigator.ContentInfo, navigator.ProgressReport) = (null, new());
        navigator.State = ProjectNavigatorState.Project;
        SceneNavigator.Instance?.OnDidNotNavigateToScene += navigator.LeadOn;
    }

    public static void CreateDefaultSettings()
    {
        DynamicsManager.CreateDefaultDynamicsManager();
        Physics2DSettings.CreateDefaultPhysics2DSettings();
        TimeManager.CreateDefaultTimeManager();
    }

    public static void ApplyContentSettings(ContentInfo contentInfo)
    {
        contentInfo.DynamicsManager.Push();
        contentInfo.Physics2DSettings.Push();
        contentInfo.TimeManager.Push();
    }

    public static void ApplyDefaultSettings()
    {
        DynamicsManager.DefaultDynamicsManager?.Push();
        Physics2DSettings.DefaultPhysics2DSettings?.Push();
        TimeManager.DefaultTimeManager?.Push();
    }

    /// <summary>Whether a content can be entered now. From another content, that is only so where it is authorised.</summary>
    public bool CanNavigateToContent(ContentInfo? contentInfo, bool isNavigationFromContentAuthorized)
    {
        if (IsBusy || !contentInfo.Exists())
            return false;
        return State switch
        {
            ProjectNavigatorState.Project or ProjectNavigatorState.Error => true,
            ProjectNavigatorState.Content => isNavigationFromContentAuthorized && ContentInfo is not null && contentInfo != ContentInfo,
            _ => false,
        };
    }

    public void NavigateToContent(ContentInfo? contentInfo, bool isNavigationFromContentAuthorized)
    {
        if (!CanNavigateToContent(contentInfo, isNavigationFromContentAuthorized))
            throw new InvalidOperationException($"Cannot navigate to content. Is Ready? {IsReady} | Current State: {State} | Content Info: {contentInfo}");
        ProgressReport.Reset();
        State = ProjectNavigatorState.NavigateToContent;
        Begin(nameof(NavigateToContent), NavigateToContentAsync(contentInfo!));
    }

    public bool TryNavigateToContent(ContentInfo? contentInfo, bool isNavigationFromContentAuthorized)
    {
        if (!CanNavigateToContent(contentInfo, isNavigationFromContentAuthorized))
            return false;
        NavigateToContent(contentInfo, isNavigationFromContentAuthorized);
        return true;
    }

    public void NavigateToProject()
    {
        if (!CanNavigateToProject)
            throw new InvalidOperationException($"Cannot navigate to project. Is Ready? {IsReady} | Current State: {State} | Content Info: {ContentInfo}");
        ProgressReport.Reset();
        State = ProjectNavigatorState.NavigateToProject;
        Begin(nameof(NavigateToProject), NavigateToProjectAsync());
    }

    public bool TryNavigateToProject()
    {
        if (!CanNavigateToProject)
            return false;
        NavigateToProject();
        return true;
    }

    protected override void Quitting()
    {
        StopAllRoutines();
        ReleaseAssetBundles();
    }

    /// <summary>Begins a navigation, and stops the last one of that kind. That may just be telling that it has arrived; it has nothing else left to do.</summary>
    void Begin(string key, IEnumerator navigation)
    {
        CoroutineHelper.StopCoroutine(key);
        CoroutineHelper.StartCoroutine(key, navigation);
    }

    void ReleaseAssetBundles()
    {
        ResourceAssetBundle?.Release();
        SceneAssetBundle?.Release();
        (ResourceAssetBundle, SceneAssetBundle) = (null, null);
    }
}
