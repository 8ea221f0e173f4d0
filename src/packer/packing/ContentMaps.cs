using System.Text;
using DezoCore.AssetBundles;
using DezoCore.Resources;
using DezoCore.Scenes;
using DezoCore.Submodules;

namespace Packer;

/// <summary>The tables by which the game finds its content.</summary>
static class ContentMaps
{
    public static IEnumerable<PackedAsset> Make(IReadOnlyCollection<PackedAsset> assets, ILookup<AssetBundleAdaptorType, PackedBundle> bundles)
    {
        PackedAsset[] sorted = [.. assets.Where(asset => asset.Source.IsNeeded).OrderBy(asset => asset.Source.Path, StringComparer.Ordinal)];
        ILookup<bool, PackedAsset> areScenes = sorted.ToLookup(asset => asset.Stored.Format == AssetFormats.Scene);
        AssetBundleMap map = new(bundles.SelectMany(static source => source.Select(bundle => new AssetBundleMetadata(bundle.Name, bundle.File.Hash, bundle.File.Crc, "", source.Key))));
        return
        [
            Make(AssetBundleMap.FileName, AssetFormats.Text, Encoding.UTF8.GetBytes(map.ToJsonString())),
            Make(new SceneMap { Values = [.. areScenes[true].Select(scene => new SceneMapValue(scene.Stored.Path, scene.Stored.Guid, BundleOf(scene)))] }),
            Make(new ResourceMap { Values = [.. areScenes[false].Select(asset => new ResourceMapValue(asset.Stored.Path, asset.Stored.Guid, BundleOf(asset), asset.Name))] }),
            Make(new SubmoduleMap { Elements = [.. ModulesOf(areScenes[false]).Select(Describe)] }),
        ];
    }

    /// <summary>The bundle that has to be loaded for an asset. It is empty for the app's own, which is always there.</summary>
    static string BundleOf(PackedAsset asset) => asset.Bundle == Collector.AppBundle ? "" : asset.Bundle;

    static PackedAsset[] ModulesOf(IEnumerable<PackedAsset> assets)
    {
        PackedAsset[] modules = [.. assets.Where(static asset => asset.ModuleType is not null)];
        // The game finds a module by its class.
        if (modules.GroupBy(static asset => asset.ModuleType).FirstOrDefault(static same => same.Count() > 1) is { } same)
            throw same.Last().Source.Wrong($"is a {same.Key!.FullName}, and so is the one of {same.First().Source.Place}: a class can describe one of them only. Take another.");
        return modules;
    }

    /// <summary>The entry of a module: the folder of the asset that describes it. The module is called like the folder.</summary>
    static SubmoduleMapElement Describe(PackedAsset asset)
    {
        string folder = asset.Stored.Path[..asset.Stored.Path.LastIndexOf('/')];
        return new(folder[(folder.LastIndexOf('/') + 1)..], folder, asset.ModuleType!.FullName);
    }

    static PackedAsset Make(DataAsset map) => Make($"{map.GetType().Name}.asset", AssetFormats.Data, AssetWriter.WriteData(map));

    static PackedAsset Make(string name, string format, byte[] bytes)
    {
        string path = $"content/{AssetPath.NamedFolder}/{name}";
        return new(new SourceAsset(AssetGuid.Of(path), path, format, () => bytes, isNeeded: true), bytes, []) { Bundle = Collector.AppBundle };
    }
}
