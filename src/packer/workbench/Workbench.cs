using System.Diagnostics;
using System.Text;
using DezoNavigation;

namespace Packer;

/// <summary>
/// Everything that content is made of, by path and GUID: the files in content/ and what its builders make. Paths begin with
/// "content/". Builders ask for finished assets with <see cref="Author.Asset{T}"/>, whoever makes them.
/// </summary>
public sealed partial class Workbench : IAssetSource, IDisposable
{
    readonly Dictionary<string, SourceAsset> m_Assets = new(StringComparer.Ordinal), m_Named = new(StringComparer.Ordinal);
    readonly List<TitleBundles> m_Titles = [];
    readonly string m_Folder;
    readonly ImportCache m_Cache;

    /// <param name="folder">Where "content" lies.</param>
    internal Workbench(string folder, IEnumerable<string> files, ImportCache cache)
    {
        (m_Folder, m_Cache) = (folder, cache);
        m_Drawings = files.Where(static file => file.EndsWith(".svg")).ToDictionary(
            static path => path,
            path => Task.Run(() => cache.Read(Path.Combine(folder, path), path, new Art.ArtSettings())));
        SoundSettings sounds = new(folder);
        foreach (string path in files)
        {
            string file = Path.Combine(folder, path);
            switch (Path.GetExtension(path))
            {
                case ".svg" or ".cs" or ".md":
                    break;
                case not null when SoundSettings.IsSound(path):
                    AddFile(path, AssetFormats.Sound, () => sounds.Read(path));
                    break;
                case ".png" or ".jpg":
                    AddFile(path, AssetFormats.Image, () => File.ReadAllBytes(file));
                    break;
                default:
                    AddFile(path, AssetFormats.Text, () => File.ReadAllBytes(file));
                    break;
            }
        }
        Material(PaperPath, static () => new Material(Shaders.VertexColor));
    }

    internal IEnumerable<SourceAsset> Needed => m_Assets.Values.Distinct().Where(static asset => asset.IsNeeded);

    internal IReadOnlyList<TitleBundles> Titles => m_Titles;

    /// <summary>
    /// Adds a scene, which is called by its path as all assets are. One that had another GUID before, because it lay elsewhere or others
    /// know it by that, can state it.
    /// </summary>
    public void Scene(string path, Func<IEnumerable<SceneObject>> build, string? guid = null) => Add(path, AssetFormats.Scene, () => WriteScene([.. build()]), guid);

    public void Template(string path, Func<SceneObject> build, string? guid = null) => Add(path, AssetFormats.Template, () => AssetWriter.WriteTemplate(Annotations.Check(build())), guid);

    public void Data(string path, Func<DataAsset> build, string? guid = null) => Add(path, AssetFormats.Data, () => AssetWriter.WriteData(build()), guid);

    /// <summary>Makes data that is there already an asset, for the builder of another one that refers to it. Nobody else needs it.</summary>
    public T Adopt<T>(string path, T data) where T : DataAsset
    {
        SourceAsset asset = new(AssetGuid.Of(path), path, AssetFormats.Data, () => AssetWriter.WriteData(data), isNeeded: false);
        Put(asset);
        Assets.Adopt(asset.Stored.Guid, data);
        return data;
    }

    public void Material(string path, Func<Material> build, string? guid = null) => Add(path, AssetFormats.Material, () => AssetWriter.WriteMaterial(build()), guid);

    public void Mesh(string path, Func<Mesh> build, string? guid = null) => Add(path, AssetFormats.Mesh, () => MeshFile.Write(build()), guid);

    public void Text(string path, Func<string> build, string? guid = null) => Add(path, AssetFormats.Text, () => Encoding.UTF8.GetBytes(build()), guid);

    /// <summary>
    /// Ships what lies in a folder as a title of its own: its scenes in one bundle, all else in another, with whatever only this title
    /// needs from elsewhere. Titles that name the same bundle share it.
    /// </summary>
    /// <param name="isElsewhere">Whether the title doesn't come with the game, which downloads it when a child wants to play it.</param>
    public void Title(string folder, string resources, string scenes, bool isElsewhere = false) =>
        m_Titles.Add(new(folder.TrimEnd('/') + '/', resources, scenes, isElsewhere));

    /// <summary>
    /// The GUID of an asset, for references that the game follows by itself, later: the asset is packed although nothing holds it, and can
    /// be loaded by this GUID.
    /// </summary>
    public string GuidOf(string path)
    {
        SourceAsset asset = m_Assets.GetValueOrDefault(path) ?? throw new BadDataException($"there is no asset '{path}'");
        asset.IsNeeded = true;
        return asset.Stored.Guid;
    }

    /// <summary>The paths of all assets below the folder that are known so far.</summary>
    public IEnumerable<string> PathsIn(string folder) => m_Assets.Keys.Where(path => path.StartsWith(folder, StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    public StoredAsset? Find(string guidOrPath) => m_Assets.GetValueOrDefault(guidOrPath)?.Stored;

    public StoredAsset? FindNamed(string name) => m_Named.GetValueOrDefault(name)?.Stored;

    /// <summary>Lets a content say which assets it has.</summary>
    internal void Take(IContent content)
    {
        try
        {
            content.AddTo(this);
        }
        catch (Exception exception) when (exception is not ContentException)
        {
            throw Mistake.Explain(exception, content.GetType().FullName!, [], m_Assets.Keys);
        }
    }

    internal SourceAsset? Source(string guid) => m_Assets.GetValueOrDefault(guid);

    static byte[] WriteScene(SceneObject[] roots) => Array.Exists(roots, static root => root.FindBelow<SceneController>() is not null)
        ? AssetWriter.WriteScene(Array.ConvertAll(roots, Annotations.Check))
        : throw new BadDataException($"the scene has no {nameof(SceneController)} that wakes with it, so nobody could ever get there");

    void AddFile(string path, string format, Func<byte[]> read) => Put(new(AssetGuid.Of(path), path, format, () => read(), AssetPath.ToName(path) is not null));

    void Add(string path, string format, Func<byte[]> build, string? guid) =>
        Put(new(guid ?? AssetGuid.Of(path), path, format, () => build(), isNeeded: true, SourceLine.WayOf(new StackTrace(fNeedFileInfo: true))));

    void Put(SourceAsset asset)
    {
        string guid = asset.Stored.Guid, path = asset.Path;
        if (!path.StartsWith("content/", StringComparison.Ordinal) || Path.GetExtension(path) == "")
            throw asset.Wrong("is no path for an asset: that begins with content/ and has an extension.");
        if (!m_Assets.TryAdd(path, asset))
            throw asset.Wrong($"is there twice: {m_Assets[path].Place} has the other.");
        if (!m_Assets.TryAdd(guid, asset))
            throw asset.Wrong($"has the GUID {guid}, which is also that of {m_Assets[guid].Path}.");
        asset.Neighbours = m_Assets.Keys;
        if (AssetPath.ToName(path) is { } name && !m_Named.TryAdd(name, asset))
            throw asset.Wrong($"would be known to code as '{name}', and so is {m_Named[name].Path}.");
    }
}
