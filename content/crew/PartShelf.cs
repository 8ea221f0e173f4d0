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

    /// <summary>All parts, each with the path of its template. To find a part by way of its info would take twice as long.</summary>
    public IEnumerable<(string Identifier, string Path)> All => m_Parts.Select(static part => (part, TemplateOf(part)));

    public static PartInfo Of(string part) => Author.Asset<PartInfo>(PathOf(part));

    /// <param name="build">Fills the object, whose origin is where the slot is.</param>
    public void Add(string identifier, Action<SceneObject> build)
    {
        m_Parts.Add(identifier);
        bench.Template(TemplateOf(identifier), () => Build(identifier, build));
        bench.Data(PathOf(identifier), () =>
        {
            PartInfo info = Author.Data<PartInfo>(identifier);
            (info.Identifier, info.PrefabGuid) = (identifier, bench.GuidOf(TemplateOf(identifier)));
            return info;
        });
    }

    /// <summary>Adds a part that follows the joint of its slot.</summary>
    public void AddTied(string identifier, Action<SceneObject> build) => Add(identifier, part =>
    {
        Author.Add<Moveable>(part);
        MoveableAnchor anchor = Author.Add<MoveableAnchor>(part);
        anchor.RotationTracking = 1;
        part.Find<CrewPart>()!.MoveableAnchors = [anchor];
        build(part);
    });

    /// <summary>Adds a part that follows the joint of its slot and has a colour of its own.</summary>
    public void AddWorn(string identifier, string swatch, Action<SceneObject> build) => AddTied(identifier, part => Color(part, swatch, build));

    /// <summary>Adds a part that has a colour of its own, and no joint to follow.</summary>
    public void AddColored(string identifier, string swatch, Action<SceneObject> build) => Add(identifier, part => Color(part, swatch, build));

    static void Color(SceneObject part, string swatch, Action<SceneObject> build)
    {
        build(part);
        ColorSwatchCrewPartProperty cloth = Author.Add<ColorSwatchCrewPartProperty>(part);
        (cloth.PropertyIdentifier, cloth.Swatch) = (Palettes.ClothProperty, Palettes.Swatch(swatch));
        Dyes.AddTo(part);
    }

    static SceneObject Build(string identifier, Action<SceneObject> build)
    {
        SceneObject part = Author.Object(identifier);
        Author.Add<Layer>(part);
        Author.Add<CrewPart>(part).Identifier = identifier;
        build(part);
        return part;
    }

    static string TemplateOf(string part) => $"{Folder}/{part}.template";
    static string PathOf(string part) => $"{Folder}/{part}.asset";
}
