namespace Stagehand;

/// <summary>A scene on its way. Its objects wake together, inside the frame in which the operation ends.</summary>
public sealed class SceneLoad : StoredLoad
{
    readonly bool m_IsFirst;

    internal SceneLoad(string path, bool isFirst = false) : base(Assets.Find(path), path) => m_IsFirst = isFirst;

    /// <summary>The scene; null until it is loaded, and after a failure.</summary>
    public Scene? Scene { get; private set; }

    private protected override void Build(StoredAsset asset, AssetBuild build) => Scene = Scene.Open(asset.Path, build.LoadScene(asset), m_IsFirst);
}
