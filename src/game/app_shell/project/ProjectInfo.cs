using DezoApp.Content;
using DezoCore.AssetBundles;
using DezoCore.Scenes;
using DezoNavigation;

namespace DezoApp.Project;

/// <summary>
/// What this build consists of: its contents, and the scenes, transitions and spinners on the way to them and back. One
/// content makes a standalone project, several make a composite one.
/// </summary>
public sealed partial class ProjectInfo : DataAsset
{
    bool? m_IsOnlyUsingLocalResources;

    /// <summary>The project of this build; null in a build without one.</summary>
    public static ProjectInfo? Instance => NamedResources.Load<ProjectInfo>(nameof(ProjectInfo));

    [SceneData] public ContentInfo[]? ContentInfo { get; internal set; }

    /// <summary>The scene to which a child comes back from a content.</summary>
    [SceneData] public SceneReference MainScene { get; internal set; }

    // Each way has a scene that is seen meanwhile. The transition serves twice, to cover the old scene and to uncover the new one.
    [SceneData] public SceneReference NavigateToContentScene { get; internal set; }
    [SceneData] public SceneTransition? NavigateToContentTransition { get; internal set; }
    [SceneData] public SceneObject? NavigateToContentLoadingSpinner { get; internal set; }
    [SceneData] public SceneReference NavigateToProjectScene { get; internal set; }
    [SceneData] public SceneTransition? NavigateToProjectTransition { get; internal set; }
    [SceneData] public SceneObject? NavigateToProjectLoadingSpinner { get; internal set; }
    [SceneData] public SceneReference NavigateToErrorScene { get; internal set; }
    [SceneData] public SceneTransition? NavigateToErrorTransition { get; internal set; }

    /// <summary>The bundles with the project's own scenes.</summary>
    [SceneData] public string[] AllProjectAssetBundleNames { get; internal set; } = [];

    public bool IsStandaloneProject => !IsCompositeProject;
    public bool IsCompositeProject => ContentInfo is { Length: > 1 };

    /// <summary>Whether every content came with the app. Found out once.</summary>
    public bool IsOnlyUsingLocalResources => m_IsOnlyUsingLocalResources ??= (ContentInfo ?? []).All(static content =>
        !IsRemote(content.ResourceAssetBundleName) && !IsRemote(content.SceneAssetBundleName));

    /// <summary>The index of the first content of exactly that class; -1 without one.</summary>
    public int IndexOf(Type type) => Array.FindIndex(ContentInfo ?? [], content => content.GetType() == type);

    public ContentInfo? GetContentInfo(Type type) => IndexOf(type) is >= 0 and int index ? ContentInfo![index] : null;

    public T? GetContentInfo<T>() where T : ContentInfo => (T?)GetContentInfo(typeof(T));

    protected override void Reset() => ContentInfo = [];

    static bool IsRemote(string assetBundleName) => AssetBundleMap.Instance.GetAdaptorType(assetBundleName).IsRemote();
}
