using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using DezoCore.AssetBundles;

namespace Packer;

/// <summary>
/// Turns content/ into bundles: reads its files, runs its builders, and writes what has changed. The same sources give the
/// same bytes.
/// </summary>
/// <param name="root">The folder in which "content" lies.</param>
/// <param name="output">Where the bundles go, in place of those from before. Whatever else lies there stays.</param>
/// <param name="drawings">The folder that keeps what was made of each drawing. Several outputs can share it, also at the same time.</param>
public sealed class ContentPacker(string root, string output, IReadOnlyCollection<IContent> contents, string? drawings = null)
{
    /// <summary>The folder in the output for bundles that don't come with the game; whoever runs its servers takes them from there.</summary>
    public const string ElsewhereFolder = "elsewhere";

    const string StampName = "packed.stamp";

    /// <summary>Every class of this program that says what content there is.</summary>
    public static IReadOnlyCollection<IContent> FindContents() =>
    [
        .. typeof(ContentPacker).Assembly.GetTypes()
            .Where(static type => type is { IsAbstract: false, IsInterface: false } && type.IsAssignableTo(typeof(IContent)))
            .OrderBy(static type => type.FullName, StringComparer.Ordinal)
            .Select(static type => (IContent)Activator.CreateInstance(type)!),
    ];

    /// <summary>Packs the content; false when there was nothing to do.</summary>
    public bool Pack()
    {
        string[] files = FindFiles();
        string stamp = StampOf(files), stampFile = Path.Combine(output, StampName);
        if (File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp)
            return false;
        Directory.CreateDirectory(output);
        File.Delete(stampFile);

        // Builders make real objects, and those belong to a session.
        using (new Session())
        {
            using Workbench bench = new(root, files, new ImportCache(drawings ?? Path.Combine(output, "read")));
            Assets.Add(bench);
            foreach (IContent content in contents)
                bench.Take(content);
            IReadOnlyCollection<PackedAsset> assets = new Collector(bench).Collect();
            assets.Select(static asset => asset.Source.Path).Where(SoundSettings.IsSound).AsParallel().ForAll(path => SoundBeginnings.Check(root, path));
            Write(assets, bench.Titles);
            foreach ((string name, byte[] icon) in bench.Icons)
                SafeFile.WriteBytes(Path.Combine(output, name), icon);
            bench.CheckDrawings();
        }
        SafeFile.WriteText(stampFile, stamp);
        return true;
    }

    void Write(IReadOnlyCollection<PackedAsset> assets, IReadOnlyCollection<TitleBundles> titles)
    {
        HashSet<string> elsewhere = [.. titles.Where(static title => title.IsElsewhere).SelectMany(static title => title.Names)];
        BundlePacker shipped = new(output), apart = new(Directory.CreateDirectory(Path.Combine(output, ElsewhereFolder)).FullName);
        ILookup<string, PackedAsset> contents = assets.ToLookup(static asset => asset.Bundle);
        // The game asks for both bundles of a title, also when all that one would hold is always there.
        ILookup<AssetBundleAdaptorType, PackedBundle> bundles = contents.Select(static bundle => bundle.Key).Union(titles.SelectMany(static title => title.Names))
            .Where(static name => name != Collector.AppBundle)
            .Order(StringComparer.Ordinal)
            .AsParallel().AsOrdered().Select(name => (elsewhere.Contains(name) ? apart : shipped).Pack(name, contents[name])).AsSequential()
            .ToLookup(bundle => elsewhere.Contains(bundle.Name) ? AssetBundleAdaptorType.CloudContentDelivery : AssetBundleAdaptorType.StreamingAssets);
        shipped.Pack(Collector.AppBundle, [.. contents[Collector.AppBundle], .. ContentMaps.Make(assets, bundles)]);
        shipped.RemoveAllBut([Collector.AppBundle, .. bundles[AssetBundleAdaptorType.StreamingAssets].Select(bundle => bundle.Name)]);
        apart.RemoveAllBut([.. bundles[AssetBundleAdaptorType.CloudContentDelivery].Select(bundle => bundle.Name)]);
    }

    string[] FindFiles() =>
    [
        .. Directory.EnumerateFiles(Path.Combine(root, "content"), "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
            .Where(static path => !path.Contains("/."))
            .Order(StringComparer.Ordinal),
    ];

    /// <summary>A text that changes with every file and with every piece of code that could pack it differently.</summary>
    string StampOf(string[] files)
    {
        StringBuilder text = new();
        foreach (Type type in new[] { typeof(ContentPacker), typeof(DezoPolygon.DezoClipper), typeof(Session) })
            text.Append(type.Module.ModuleVersionId).Append('\n');
        foreach (string path in files)
        {
            FileInfo file = new(Path.Combine(root, path));
            text.Append(CultureInfo.InvariantCulture, $"{path}|{file.Length}|{file.LastWriteTimeUtc.Ticks}\n");
        }
        return AssetGuid.Short(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
