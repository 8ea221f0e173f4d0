namespace Stagehand;

/// <summary>
/// Makes one asset and all that it needs, on the main thread. Either everything is complete in the end, or nothing has
/// been loaded.
/// </summary>
/// <param name="allMustBeGood">Whether a damaged asset ends the load with an exception, and nothing takes its place.</param>
sealed class AssetBuild(AssetReading? read = null, bool allMustBeGood = false)
{
    const int LongestChain = 64;

    readonly List<string> m_Made = [];
    readonly List<AssetContent> m_Filled = [];
    int m_Depth;

    public EngineObject Load(StoredAsset asset)
    {
        if (asset.Format == AssetFormats.Scene)
            throw new BadDataException("it is a scene; load it with Scene.Load");
        return AllOrNothing(() => Get(asset));
    }

    /// <summary>The objects of a scene, off stage. A scene isn't kept: loading it again makes new ones.</summary>
    public IReadOnlyList<SceneObject> LoadScene(StoredAsset scene)
    {
        if (scene.Format != AssetFormats.Scene)
            throw new BadDataException($"it is no scene but a {scene.Format}");
        return AllOrNothing(() =>
        {
            StoredTree tree = (StoredTree)(read?.Take(scene.Guid) ?? AssetFormats.Read(scene));
            tree.MakeAll();
            tree.Fill(this);
            return tree.Roots;
        });
    }

    /// <summary>
    /// The asset with that GUID, made now if it isn't loaded yet. It may still lack its own fields when two assets refer to each other.
    /// </summary>
    public EngineObject Get(string guid)
    {
        if (Assets.TryGet(guid, out EngineObject? known))
            return known;
        StoredAsset stored = Assets.Find(guid) ?? throw new BadDataException($"there is no asset '{guid}'");
        try
        {
            return Get(stored);
        }
        catch (Exception exception)
        {
            throw new BadDataException(Assets.Explain(stored.Path, exception), exception);
        }
    }

    EngineObject Get(StoredAsset stored)
    {
        if (Assets.TryGet(stored.Guid, out EngineObject? known))
            return known;
        if (m_Depth == LongestChain)
            throw new BadDataException($"it stands at the end of {LongestChain} assets that need each other");
        m_Depth++;
        AssetContent content = read?.Take(stored.Guid) ?? (allMustBeGood ? AssetFormats.Read(stored) : ReadOrReplace(stored));
        EngineObject asset = content.Make();
        if (asset.Name == "")
            asset.Name = Path.GetFileNameWithoutExtension(stored.Path);
        m_Made.Add(stored.Guid);
        Assets.Keep(stored.Guid, asset);
        content.Fill(this);
        m_Filled.Add(content);
        m_Depth--;
        return asset;
    }

    /// <summary>Reads an asset. Silence, or nothing to see, takes the place of a damaged sound or drawing: it must not keep a child from all the others.</summary>
    static AssetContent ReadOrReplace(StoredAsset stored)
    {
        try
        {
            return AssetFormats.Read(stored);
        }
        catch (BadDataException problem) when (AssetFormats.StandInFor(stored) is { } standIn)
        {
            Log.Warning($"{Assets.Explain(stored.Path, problem)}. The game goes on without it.");
            return new FinishedAsset(standIn);
        }
    }

    T AllOrNothing<T>(Func<T> load)
    {
        try
        {
            T result = load();
            // What others need comes first, so that they find it ready.
            foreach (AssetContent content in m_Filled)
                content.Finish();
            return result;
        }
        catch
        {
            m_Made.ForEach(Assets.Forget);
            throw;
        }
    }
}
