using DezoCore.Scenes;

namespace DezoApp.Content;

/// <summary>
/// Everything that the game has to know of a content before it loads it. Each title has a class of its own, by which its
/// folder is found.
/// </summary>
public partial class ContentInfo : DezoCore.Submodules.SubmoduleInfo
{
    [SceneData] public string ResourceAssetBundleName { get; internal set; } = "";
    [SceneData] public string SceneAssetBundleName { get; internal set; } = "";
    [SceneData] internal SceneReference m_MainScene;

    // A content can't be entered without these three.
    [SceneData] public DynamicsManager DynamicsManager { get; internal set; }
    [SceneData] public Physics2DSettings Physics2DSettings { get; internal set; }
    [SceneData] public TimeManager TimeManager { get; internal set; }

    [SceneData] public GraphicsSettings? GraphicsSettings { get; internal set; }
    [SceneData] public TagManager? TagManager { get; internal set; }

    /// <summary>The scene that the content begins with.</summary>
    public virtual SceneReference MainScene => m_MainScene;

    /// <summary>Called when this has become the current content, and its settings are about to hold.</summary>
    public virtual void OnProjectNavigatorWillActivateContent() { }

    /// <summary>Called when the content's bundles are there, but its scene isn't yet.</summary>
    public virtual void OnProjectNavigatorDidActivateContent() { }

    /// <summary>Called when the content is being left, and everything of it still stands.</summary>
    public virtual void OnProjectNavigatorWillDeactivateContent() { }

    /// <summary>Called when the content's bundles are gone, and the game's own settings hold again.</summary>
    public virtual void OnProjectNavigatorDidDeactivateContent() { }
}
