using System.Text.Json;

namespace Packer;

/// <summary>The tables by which the game finds its content.</summary>
static class ContentMaps
{
    /// <summary>The value that the table of bundles has for files that come with the app.</summary>
    const int ShippedWithApp = 1;

    public static IEnumerable<PackedAsset> Make(IReadOnlyCollection<PackedAsset> assets, PackedBundle[] bundles)
    {
        yield return Make("AssetBundleMap.json", AssetFormats.Text, JsonSerializer.SerializeToUtf8Bytes(new
        {
            assetBundles = bundles.Select(bundle => new { name = bundle.Name, hash = bundle.Hash, crc = bundle.Crc, path = "", adaptorType = ShippedWithApp }),
        }));
    }

    static PackedAsset Make(string name, string format, byte[] bytes)
    {
        string path = $"content/{AssetPath.NamedFolder}/{name}";
        return new(new SourceAsset(AssetGuid.Of(path), path, format, () => bytes, isNeeded: true), bytes, []) { Bundle = Collector.AppBundle };
    }
}
