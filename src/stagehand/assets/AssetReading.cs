using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>
/// The part of a load that needs no scene: reads an asset and everything that it refers to, directly or not, unless it has
/// been loaded before. It runs in the background; afterwards the main thread takes what it has read.
/// </summary>
sealed class AssetReading(IAssetSource[] sources, ConcurrentDictionary<string, EngineObject> loaded)
{
    readonly Dictionary<string, AssetContent> m_Read = [];

    /// <summary>How much has been read, from 0 to 1. It can only grow, though what is still unknown makes it stand still at times.</summary>
    public float Progress { get; private set; }

    public void Read(StoredAsset first)
    {
        if (loaded.ContainsKey(first.Guid))
            return;
        Queue<StoredAsset> waiting = new([first]);
        HashSet<string> known = [first.Guid];
        int done = 0;
        while (waiting.TryDequeue(out StoredAsset? asset))
        {
            // Only the first one has to be good here. If another fails, the main thread tries it again and can say who needs it, or do without.
            AssetContent? content = asset == first && !AssetFormats.HasStandIn(asset) ? AssetFormats.Read(asset) : TryRead(asset);
            if (content is not null)
            {
                m_Read[asset.Guid] = content;
                TypePreparation.Prepare(content.Types);
                foreach (string guid in content.Uses)
                {
                    if (!loaded.ContainsKey(guid) && known.Add(guid) && Assets.FindIn(sources, guid) is { } used)
                        waiting.Enqueue(used);
                }
            }
            Progress = Math.Max(Progress, (float)++done / known.Count);
        }
    }

    public AssetContent? Take(string guid) => m_Read.Remove(guid, out AssetContent? content) ? content : null;

    static AssetContent? TryRead(StoredAsset asset)
    {
        try
        {
            return AssetFormats.Read(asset);
        }
        catch (Exception)
        {
            return null;
        }
    }
}
