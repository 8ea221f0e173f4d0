using DezoApp.Content;

namespace DezoApp.Project;

// In the order in which they are raised. A handler that fails keeps nobody from hearing the rest, nor a child from its content.
partial class ProjectNavigator
{
    /// <summary>What is told of an error: the content, the error's name, where its bundle comes from, and the message.</summary>
    public delegate void ErrorHandler(ContentInfo? contentInfo, string error, string adaptorType, string errorMessage);

    public event Action<ContentInfo>? WillNavigateToContent;
    public event Action<ContentInfo>? NavigateToContentWillLoadAssetBundles;

    /// <summary>Raised when the content's two bundles have been loaded, with whether both are there.</summary>
    public event Action<ContentInfo, bool>? NavigateToContentDidLoadAssetBundles;
    public event Action<ContentInfo>? NavigateToContentWillLoadMainScene;

    /// <summary>Raised when the content's main scene has been loaded, with whether it is there. It isn't shown yet.</summary>
    public event Action<ContentInfo, bool>? NavigateToContentDidLoadMainScene;
    public event Action<ContentInfo>? DidNavigateToContent;

    public event Action<ContentInfo?>? WillNavigateToProject;
    public event Action<ContentInfo>? WillExitFromContent;
    public event Action<ContentInfo>? DidExitFromContent;
    public event Action<ContentInfo?>? DidNavigateToProject;

    public event ErrorHandler? WillNavigateToError;
    public event ErrorHandler? DidNavigateToError;
}
