using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>What the bytes of a stored asset can be. Each format has a name, which the bundles state for every asset.</summary>
public static class AssetFormats
{
    public const string Scene = "scene";
    public const string Template = "template";
    public const string Data = "data";
    public const string Material = "material";
    public const string Mesh = "mesh";
    public const string Image = "image";
    public const string Sound = "sound";
    public const string Text = "text";

    static readonly ConcurrentDictionary<string, Func<ReadOnlyMemory<byte>, AssetContent>> s_Readers = new()
    {
        [Scene] = static bytes => StoredTree.Parse(bytes),
        [Template] = static bytes => StoredTree.Parse(bytes),
        [Data] = static bytes => StoredData.Parse(bytes),
        [Material] = static bytes => StoredMaterial.Parse(bytes),
        [Mesh] = static bytes => new FinishedAsset(MeshFile.Read(bytes.Span)),
        [Image] = static bytes => new FinishedAsset(ImageFile.Read(bytes.Span) ?? throw new BadDataException("it is no picture, or too large for one")),
        [Sound] = static bytes => new FinishedAsset(StoredSound.Read(bytes.Span)),
        [Text] = static bytes => new FinishedAsset(new TextAsset(bytes)),
    };

    /// <summary>
    /// For assets that are complete once their bytes are read, such as meshes and sounds. It is called on any thread and
    /// throws <see cref="BadDataException"/> when the bytes can't be used.
    /// </summary>
    public static void Add(string format, Func<ReadOnlyMemory<byte>, EngineObject> read) => s_Readers[format] = bytes => new FinishedAsset(read(bytes));

    /// <summary>The first half of loading, for any thread.</summary>
    internal static AssetContent Read(StoredAsset asset) => s_Readers.TryGetValue(asset.Format, out Func<ReadOnlyMemory<byte>, AssetContent>? read)
        ? read(asset.Read())
        : throw new BadDataException($"nothing here can read the format '{asset.Format}'");
}

/// <summary>An asset whose bytes have been read and checked, but that isn't an object of the engine yet.</summary>
abstract class AssetContent
{
    /// <summary>The GUIDs of what it refers to.</summary>
    public virtual IEnumerable<string> Uses => [];

    /// <summary>The classes that it will make objects of.</summary>
    public virtual IEnumerable<Type> Types => [];

    /// <summary>Makes the object with everything that others can refer to. Its fields follow, for two assets can refer to each other.</summary>
    public abstract EngineObject Make();

    public virtual void Fill(AssetBuild build) { }

    /// <summary>Everything that was loaded together is complete.</summary>
    public virtual void Finish() { }
}

sealed class FinishedAsset(EngineObject asset) : AssetContent
{
    public override EngineObject Make() => asset;
}
