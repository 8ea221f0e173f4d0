using DezoCore.Submodules;

namespace Packer;

/// <summary>An asset with all that a bundle needs of it, and the bundle it goes to.</summary>
sealed class PackedAsset(SourceAsset source, ReadOnlyMemory<byte> bytes, string[] uses)
{
    public SourceAsset Source { get; } = source;
    public StoredAsset Stored => Source.Stored;
    public ReadOnlyMemory<byte> Bytes { get; } = bytes;

    /// <summary>The GUIDs of the assets that this one can't do without.</summary>
    public string[] Uses { get; } = uses;

    public string Bundle { get; set; } = "";

    /// <summary>The class of an asset that describes a module; null for any other.</summary>
    public Type? ModuleType { get; } = source.Stored.Format == AssetFormats.Data
        && AssetFormats.Read(source.Stored).Types.Single() is { } type && type.IsAssignableTo(typeof(SubmoduleInfo)) ? type : null;

    /// <summary>
    /// The name by which code finds the asset as long as its bundle is there. The app's own is always there, so in it
    /// everything that can be asked for has one.
    /// </summary>
    public string? Name => AssetPath.ToName(Stored.Path) ?? (Bundle == Collector.AppBundle && Source.IsNeeded ? Stored.Path : null);
}
