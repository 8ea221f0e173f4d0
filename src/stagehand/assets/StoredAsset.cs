namespace Stagehand;

/// <summary>
/// One asset as it lies in a bundle. The format says what its bytes are: see <see cref="AssetFormats"/>. Reading can happen
/// on any thread, and more than once.
/// </summary>
public sealed record StoredAsset(string Guid, string Path, string Format, Func<ReadOnlyMemory<byte>> Read)
{
    /// <summary>Whether the asset was good when it was packed. If it can't be read any more, the game does without it where it can.</summary>
    public bool WasGood { get; init; }

    public override string ToString() => Path;
}

/// <summary>
/// Where stored assets come from: a bundle, a folder, a test's memory. It is asked from several threads at once, so it must
/// not change once it is in use.
/// </summary>
public interface IAssetSource
{
    /// <summary>Finds an asset by its GUID or path; scenes also by the path that scene references use.</summary>
    StoredAsset? Find(string guidOrPath);

    /// <summary>Finds an asset by the name under which code asks for it; see <see cref="NamedResources"/>.</summary>
    StoredAsset? FindNamed(string name);
}
