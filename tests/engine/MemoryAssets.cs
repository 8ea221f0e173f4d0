using System.Collections.Concurrent;
using System.Text;

namespace Tests.Engine;

/// <summary>Assets that lie in memory. The GUID of each is its path, in capitals.</summary>
sealed class MemoryAssets : IAssetSource
{
    readonly Dictionary<string, StoredAsset> m_Assets = [];

    /// <summary>The paths of all that has been read, in that order.</summary>
    public readonly ConcurrentQueue<string> Reads = [];

    public StoredAsset Put(string path, string format, byte[] bytes)
    {
        StoredAsset asset = new(GuidOf(path), path, format, () =>
        {
            Reads.Enqueue(path);
            return bytes;
        });
        m_Assets[path] = m_Assets[asset.Guid] = asset;
        return asset;
    }

    public StoredAsset Put(string path, string format, string text) => Put(path, format, Encoding.UTF8.GetBytes(text));

    public void Remove(string path)
    {
        m_Assets.Remove(path);
        m_Assets.Remove(GuidOf(path));
    }

    public static string GuidOf(string path) => path.ToUpperInvariant();

    public StoredAsset? Find(string guidOrPath) => m_Assets.GetValueOrDefault(guidOrPath);
    public StoredAsset? FindNamed(string name) => m_Assets.GetValueOrDefault($"named/{name}");
}
