using DezoCore.Depth;
using DezoCrew.Content;
using DezoCrew.Rigs;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using Packer;

namespace Content.Crew;

/// <summary>Everything that a character can be made of, by the identifiers that definitions use.</summary>
sealed class PartShelf(Workbench bench)
{
    const string Folder = "content/crew/parts";

    readonly List<string> m_Parts = [];

    /// <summary>Each with the path of its asset.</summary>
    public IEnumerable<(string Identifier, string Path)> All => m_Parts.Select(static part => (part, PathOf(part)));

    public static PartInfo Of(string part) => Author.Asset<PartInfo>(PathOf(part));

    /// <param name="build">Fills the object, whose origin is where the slot is.</param>
    public void Add(string identifier, Action<SceneObject> build)
    {
        m_Parts.Add(identifier);
        string template = $"{Folder}/{identifier}.template";
        bench.Template(template, () => Build(identifier, build));
        bench.Data(PathOf(identifier), () =>
        {
            PartInfo info = Author.Data<PartInfo>(identifier);
            (info.Identifier, info.PrefabGuid) = (identifier, bench.GuidOf(template));
            return info;
        });
    }

    /// <summary>The same for what follows the joint of its slot.</summary>
    public void AddTied(string identifier, Action<SceneObject> build) => Add(identifier, part =>
    {
        Author.Add<Moveable>(part);
        MoveableAnchor anchor = Author.Add<MoveableAnchor>(part);
        anchor.RotationTracking = 1;
        part.Find<CrewPart>()!.MoveableAnchors = [anchor];
        build(part);
    });

    /// <summary>The same for what also has a colour of its own.</summary>
    public void AddWorn(string identifier, string swatch, Action<SceneObject> build) => AddTied(identifier, part =>
    {
        build(part);
        ColorSwatchCrewPartProperty cloth = Author.Add<ColorSwatchCrewPartProperty>(part);
        (cloth.PropertyIdentifier, cloth.Swatch) = (Palettes.ClothProperty, Palettes.Swatch(swatch));
        Dyes.AddTo(part);
    });

    static SceneObject Build(string identifier, Action<SceneObject> build)
    {
        SceneObject part = Author.Object(identifier);
        Author.Add<Layer>(part);
        Author.Add<CrewPart>(part);
        build(part);
        return part;
    }

    static string PathOf(string part) => $"{Folder}/{part}.asset";
}
