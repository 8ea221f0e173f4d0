using System.Text;
using System.Xml.Linq;
using DezoPolygon.Meshes;
using Packer.Art;

namespace Packer;

// The drawings in content/art, and what becomes of their parts on stage.
partial class Workbench
{
    const string PaperPath = "content/materials/Paper.material";

    readonly Dictionary<string, Task<ArtSheet>> m_Drawings;
    readonly Dictionary<string, ArtSheet> m_Opened = [];
    readonly Dictionary<string, byte[]> m_Icons = [];

    /// <summary>The icons of the program, by the names of their files. They lie beside the bundles: some desktops look for one in the program's own file, before it runs.</summary>
    internal IReadOnlyDictionary<string, byte[]> Icons => m_Icons;

    /// <summary>The material of everything that is drawn: it shows the colours of the mesh.</summary>
    public Material Paper => Author.Asset<Material>(PaperPath);

    /// <summary>The drawing of that name: "meadow" is "content/art/meadow.svg".</summary>
    public ArtSheet Drawing(string name)
    {
        if (m_Opened.TryGetValue(name, out ArtSheet? sheet))
            return sheet;
        string path = $"content/art/{name}.svg";
        if (!m_Drawings.TryGetValue(path, out Task<ArtSheet>? reading))
            throw new BadDataException($"there is no drawing '{path}'{NearestName.Suggest(path, m_Drawings.Keys)}");
        return m_Opened[name] = Adopt(reading.GetAwaiter().GetResult());
    }

    /// <summary>
    /// The drawing of that name, with curves that are only as fine as a smaller size needs. Pictures that are gone after a moment take half
    /// the room so, and nobody sees it.
    /// </summary>
    public ArtSheet Drawing(string name, float largestSize)
    {
        string coarse = FormattableString.Invariant($"{name}-at-{largestSize}"), path = $"content/art/{name}.svg";
        if (m_Opened.TryGetValue(coarse, out ArtSheet? sheet))
            return sheet;
        return m_Opened[coarse] = Adopt(m_Cache.Read(Path.Combine(m_Folder, path), $"content/art/{coarse}.svg", new ArtSettings { LargestSize = largestSize }));
    }

    /// <summary>Makes the picture that desktops show for an edition of the game: these parts over each other, middle on middle.</summary>
    public void Icon(string file, params ArtPart[] parts) =>
        m_Icons.Add(file, IconFile.Make(Triangulator.CombineMeshes(parts.Select(static part => part.ToSingleMesh()))!));

    /// <summary>The source of a drawing, for whoever makes others out of it.</summary>
    public XElement DrawingSource(string name) => XElement.Load(Path.Combine(m_Folder, $"content/art/{name}.svg"));

    /// <summary>A drawing made by code, such as what lies between two others. It is called by a path of its own, and drawn once.</summary>
    public ArtSheet Draw(string path, XElement svg) => m_Opened.TryGetValue(path, out ArtSheet? sheet)
        ? sheet
        : m_Opened[path] = Adopt(m_Cache.Read(Encoding.UTF8.GetBytes(svg.ToString(SaveOptions.DisableFormatting)), path, new ArtSettings()));

    /// <summary>Puts the part and those below it on stage, each as an object of its own that can move in its joint.</summary>
    public SceneObject Place(ArtPart part, SceneObject? below = null)
    {
        SceneObject placed = PlaceMesh(part, below);
        foreach (ArtPart inner in part.Parts)
            Place(inner, placed);
        return placed;
    }

    /// <summary>Puts only the part's own shapes on stage, for those who place what is below it as they like.</summary>
    public SceneObject PlaceMesh(ArtPart part, SceneObject? below = null) => Put(part, part.Mesh, below);

    /// <summary>Puts the part on stage in one piece, which costs less where nothing in it moves.</summary>
    public SceneObject PlaceWhole(ArtPart part, SceneObject? below = null) => Put(part, Whole(part), below);

    /// <summary>The part with all that is below it in one mesh, such as a frame of a flip-book.</summary>
    public Mesh? Whole(ArtPart part)
    {
        if (part.Parts.Count == 0)
            return part.Mesh;
        string path = MeshPath(part.File, $"{part.Name}-whole");
        if (Find(path) is not null)
            return Author.Asset<Mesh>(path);
        Mesh? mesh = part.ToSingleMesh();
        if (mesh is not null)
            Adopt(path, mesh);
        return mesh;
    }

    /// <summary>Raises what is wrong with drawings that nobody has opened.</summary>
    internal void CheckDrawings() => Task.WaitAll(m_Drawings.Values);

    /// <summary>Waits for drawings that are still being read, so that nothing goes on in the background when packing has failed.</summary>
    public void Dispose() => Task.WhenAll(m_Drawings.Values).ContinueWith(static _ => { }).Wait();

    SceneObject Put(ArtPart part, Mesh? mesh, SceneObject? below)
    {
        SceneObject placed = Author.Object(part.Name, below);
        placed.Transform.LocalPosition = new(part.Position, 0);
        placed.Transform.LocalAngles = new(0, 0, part.Angle);
        placed.Transform.LocalScale = new(part.Scale, 1);
        if (mesh is not null)
        {
            Author.Add<MeshFilter>(placed).SharedMesh = mesh;
            Author.Add<MeshRenderer>(placed).SharedMaterial = Paper;
        }
        return placed;
    }

    ArtSheet Adopt(ArtSheet sheet)
    {
        foreach (ArtPart part in sheet.Root.All())
        {
            if (part.Mesh is not null)
                Adopt(MeshPath(sheet.File, part.Name), part.Mesh);
        }
        return sheet;
    }

    /// <summary>Makes a mesh that is there already an asset, which goes into a bundle only if somebody refers to it.</summary>
    void Adopt(string path, Mesh mesh)
    {
        SourceAsset asset = new(AssetGuid.Of(path), path, AssetFormats.Mesh, () => MeshFile.Write(mesh), isNeeded: false);
        Put(asset);
        Assets.Adopt(asset.Stored.Guid, mesh);
    }

    static string MeshPath(string drawing, string part) => $"{drawing[..^".svg".Length]}/{part}.mesh";
}
