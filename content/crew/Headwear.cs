using Packer;
using Packer.Art;

namespace Content.Crew;

/// <summary>Hair and all that is worn on a head. Above the eyes all heads are alike, so everything fits everybody.</summary>
sealed class Headwear(Workbench bench, PartShelf shelf)
{
    public static readonly string[] Hair = ["cloud", "puffs", "braids", "curls", "waves", "long", "bob", "tuft"];
    public static readonly string[] Hats = ["bobble", "sun", "cap", "crown", "rain", "pot", "bear"];
    public static readonly string[] Covers = ["scarf", "turban", "wrap", "kippah"];
    public static readonly string[] Glasses = ["round", "square", "leaf", "patch"];
    public static readonly string[] SkinFeatures = ["freckles", "plaster", "birthmark", "dimples", "vitiligo"];

    const string AllHidden = "cover-all-back", Cover = "cloth-plum";

    readonly ArtSheet m_Sheet = bench.Drawing("crew-parts");

    public void Add()
    {
        foreach (string hair in Hair)
        {
            foreach (ArtPart layer in m_Sheet[$"hair-{hair}"].Parts)
                AddWorn(layer, hair == "braids" ? "cloth-rose" : "cloth-orange");
        }
        foreach (string hat in Hats)
            AddWorn(m_Sheet[$"hat-{hat}"], "cloth-sea");
        foreach (string glasses in Glasses)
            AddWorn(m_Sheet[$"glasses-{glasses}"], "cloth-sea");
        foreach (string feature in SkinFeatures)
            AddWorn(m_Sheet[$"skin-{feature}"], "cloth-sun");
        foreach (string cover in Covers)
            AddCover(m_Sheet[$"cover-{cover}"]);
        // Has nothing to show, but tells that there is no hair to be seen.
        shelf.Add(AllHidden, static _ => { });
    }

    /// <summary>What a covering puts behind the head. A kippah leaves the hair as it is.</summary>
    public static string? BackOf(string cover) => cover switch { "scarf" => "cover-scarf-back", "kippah" => null, _ => AllHidden };

    void AddCover(ArtPart drawing)
    {
        ArtPart? back = drawing.Parts.FirstOrDefault(static part => part.Name.EndsWith("-back", StringComparison.Ordinal));
        if (back is not null)
            AddWorn(back, Cover);
        shelf.AddWorn(drawing.Name, Cover, part =>
        {
            bench.PlaceMesh(drawing, part).Transform.LocalPosition = default;
            foreach (ArtPart inner in drawing.Parts.Where(inner => inner != back))
                bench.PlaceWhole(inner, part);
        });
    }

    void AddWorn(ArtPart drawing, string swatch) => shelf.AddWorn(drawing.Name, swatch, part => Place(drawing, part));

    void Place(ArtPart drawing, SceneObject part)
    {
        SceneObject placed = bench.PlaceWhole(drawing, part);
        placed.Transform.LocalPosition = default;
    }
}
