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

    static readonly Dictionary<string, Func<StoredAsset, AssetContent>> s_Readers = new()
    {
        [Scene] = static asset => StoredTree.Parse(asset.Read()),
        [Template] = static asset => StoredTree.Parse(asset.Read()),
        [Data] = static asset => StoredData.Parse(asset.Read()),
        [Material] = static asset => StoredMaterial.Parse(asset.Read()),
        [Mesh] = static asset => new FinishedAsset(MeshFile.Read(asset.Read().Span)),
        [Image] = static asset => new FinishedAsset(ImageFile.Read(asset.Read().Span) ?? throw new BadDataException("it is no picture, or too large for one")),
        [Sound] = static asset => StoredSound.Read(Path.GetFileNameWithoutExtension(asset.Path), asset.Read().Span),
        [Text] = static asset => new FinishedAsset(new TextAsset(asset.Read())),
    };

    /// <summary>
    /// What can take the place of an asset that can't be read, so that all that needs it is there: silence, or nothing to see. Null
    /// where nobody can guess what it was.
    /// </summary>
    internal static EngineObject? StandInFor(StoredAsset asset) => !asset.WasGood ? null : asset.Format switch
    {
        Sound => SoundClip.FromSamples("", [0]),
        Mesh => new Mesh(),
        Image => Texture.Filled(1, 1, default),
        _ => null,
    };

    internal static bool HasStandIn(StoredAsset asset) => asset.WasGood && asset.Format is Sound or Mesh or Image;

    /// <summary>Reads and checks the bytes of an asset: the first half of loading, for any thread.</summary>
    internal static AssetContent Read(StoredAsset asset) => s_Readers.TryGetValue(asset.Format, out Func<StoredAsset, AssetContent>? read)
        ? read(asset)
        : throw new BadDataException($"nothing here can read the format '{asset.Format}'");
}

/// <summary>An asset whose bytes have been read and checked, but that isn't an object of the engine yet.</summary>
abstract class AssetContent
{
    /// <summary>The GUIDs of the assets that this one refers to.</summary>
    public virtual IEnumerable<string> Uses => [];

    /// <summary>The classes of the objects that will be made from the content.</summary>
    public virtual IEnumerable<Type> Types => [];

    /// <summary>Makes the object with everything that others can refer to. Its fields follow, for two assets can refer to each other.</summary>
    public abstract EngineObject Make();

    public virtual void Fill(AssetBuild build) { }

    /// <summary>Called once everything that was loaded together is complete.</summary>
    public virtual void Finish() { }
}

sealed class FinishedAsset(EngineObject asset) : AssetContent
{
    public override EngineObject Make() => asset;
}
