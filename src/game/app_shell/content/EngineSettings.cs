namespace DezoApp.Content;

/// <summary>
/// Settings of the engine that hold while a content runs. What they were when the game began is kept, so that leaving a
/// content can bring it back.
/// </summary>
public abstract partial class EngineSettings : DataAsset
{
    /// <summary>The content to which the settings belong; for authors.</summary>
    [SceneData] internal ContentInfo? m_ContentInfo;

    /// <summary>Takes over the settings that hold now.</summary>
    public abstract void Pull();

    /// <summary>Makes these settings hold from now on.</summary>
    public abstract void Push();

    private protected static T Snapshot<T>(string name) where T : EngineSettings, new()
    {
        T now = Author.Data<T>(name);
        now.Pull();
        return now;
    }
}
