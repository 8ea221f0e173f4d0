using Content.App;
using Content.Playset;
using DezoCrew.Playset;
using DezoCrew.Rigs.PostProcessors;
using Packer;
using Packer.Art;

namespace Content.Crew;

/// <summary>Hair and all that is worn on a head. Above the eyes all heads are alike, so everything fits everybody.</summary>
sealed class Headwear(Workbench bench, PartShelf shelf)
{
    /// <summary>The covering that falls over the shoulders.</summary>
    public const string Scarf = "cover-scarf";

    public static readonly string[] Hair = ["cloud", "puffs", "braids", "curls", "waves", "long", "bob", "tuft"];
    public static IEnumerable<string> Hats => s_Hats.Keys;
    public static readonly string[] Covers = ["scarf", "turban", "wrap", "kippah"];
    public static readonly string[] Glasses = ["round", "square", "leaf", "patch"];
    public static readonly string[] SkinFeatures = ["freckles", "plaster", "birthmark", "dimples", "vitiligo"];

    /// <summary>The features that are still seen on a full cheek. It belongs to the face, and the face lies over all others.</summary>
    static readonly string[] s_OnCheeks = ["freckles", "plaster"];

    const string AllHidden = "cover-all-back", Cover = "cloth-plum";

    /// <summary>The hats, each with the colour that it has unless somebody chooses another.</summary>
    static readonly Dictionary<string, string> s_Hats = new()
    {
        ["bobble"] = "cloth-leaf", ["sun"] = "cloth-sea", ["cap"] = "cloth-brick", ["crown"] = "cloth-orange", ["rain"] = "cloth-sun", ["pot"] = "cloth-plum", ["bear"] = "cloth-rose",
    };

    /// <summary>What dangles, by a word of its name: how long it takes to swing to and fro, and how far it swings out.</summary>
    static readonly Dictionary<string, (float Seconds, float Degrees)> s_Loose = new()
        { ["plait"] = (0.9f, 14), ["puff"] = (0.5f, 7), ["low"] = (0.6f, 10), ["pom"] = (0.35f, 16), ["cord"] = (0.6f, 22), ["knot"] = (0.4f, 8) };

    /// <summary>How much higher a kippah lies on thick hair.</summary>
    static readonly Dictionary<string, float> s_BelowCap = new() { ["hair-cloud-front"] = 0.44f, ["hair-curls-front"] = 0.26f };

    /// <summary>What is so thick that it would look out above the brim of a hat, and how wide and how high it still is below one.</summary>
    static readonly Dictionary<string, Vector2> s_BelowHat = new()
    {
        ["hair-cloud-back"] = new(1, 0.8f), ["hair-curls-front"] = new(0.88f, 0.92f), ["cover-turban"] = new(0.88f, 0.8f), ["cover-wrap"] = new(0.9f, 0.85f),
    };

    readonly ArtSheet m_Sheet = bench.Drawing("crew-parts");

    public void Add()
    {
        foreach (string hair in Hair)
        {
            foreach (ArtPart layer in m_Sheet[$"hair-{hair}"].Parts)
                shelf.AddWorn(layer.Name, hair == "braids" ? "cloth-rose" : "cloth-orange", part => PlaceHair(layer, part));
        }
        foreach ((string hat, string swatch) in s_Hats)
            AddWorn(m_Sheet[$"hat-{hat}"], swatch);
        foreach (string glasses in Glasses)
            AddWorn(m_Sheet[$"glasses-{glasses}"], "cloth-sea");
        foreach (string feature in SkinFeatures)
            AddFeature(m_Sheet[$"skin-{feature}"], s_OnCheeks.Contains(feature));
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
            SceneObject look = Place(drawing, part, back);
            if (drawing.Name == "cover-kippah")
                Author.Add<SmallCap>(part).Look = look.Transform;
            // The knot would look out above the hat.
            SceneObject? hidden = drawing.Name switch { "cover-kippah" => look, "cover-wrap" => look.Part("cover-wrap-knot"), _ => null };
            if (hidden is not null)
                Author.Add<HiddenByHat>(part).Look = hidden;
        });
    }

    void AddWorn(ArtPart drawing, string swatch) => shelf.AddWorn(drawing.Name, swatch, part => Place(drawing, part));

    void AddFeature(ArtPart drawing, bool isOnCheek) => shelf.AddWorn(drawing.Name, "cloth-sun", part =>
    {
        SceneObject look = Place(drawing, part);
        if (isOnCheek)
            Nearer.Bring(bench, look, Nearer.OverFace);
    });

    void PlaceHair(ArtPart drawing, SceneObject part)
    {
        SceneObject look = Place(drawing, part);
        if (s_BelowCap.TryGetValue(drawing.Name, out float height))
            Author.Add<HairBelowCap>(part).Height = height;
        else if (drawing.Name == "hair-tuft-top")
            Author.Add<HairBelowCap>(part).Flattened = look;
    }

    SceneObject Place(ArtPart drawing, SceneObject part, ArtPart? without = null)
    {
        bool isLoose = without is not null || drawing.Parts.Any(static inner => LooseOf(inner) is not null);
        SceneObject placed = isLoose ? bench.PlaceMesh(drawing, part) : bench.PlaceWhole(drawing, part);
        placed.Transform.LocalPosition = default;
        foreach (ArtPart inner in isLoose ? drawing.Parts.Where(inner => inner != without) : [])
        {
            SceneObject hanging = bench.PlaceWhole(inner, placed);
            if (LooseOf(inner) is { } word)
                Springs.Swing(hanging, inner.ToSingleMesh()!.Bounds.Center.AsVector2(), s_Loose[word].Seconds, s_Loose[word].Degrees);
        }
        if (s_BelowHat.TryGetValue(drawing.Name, out Vector2 size))
        {
            PressedByHat pressed = Author.Add<PressedByHat>(part);
            (pressed.Look, pressed.Size) = (placed.Transform, size);
            pressed.Bottom = drawing.ToSingleMesh()!.Bounds.Min.Y;
        }
        return placed;
    }

    /// <summary>The word in the name of a part that says how it dangles, or null: "hair-braids-plait-1" is a plait.</summary>
    static string? LooseOf(ArtPart part) => part.Name.Split('-').Skip(2).FirstOrDefault(s_Loose.ContainsKey);
}
