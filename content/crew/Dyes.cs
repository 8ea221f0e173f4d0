using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using Packer;

namespace Content.Crew;

/// <summary>
/// Shows drawings in the colours that were chosen for them. The sheet is drawn in key colours; whatever part has some of them gets
/// what exchanges these, and only these.
/// </summary>
static class Dyes
{
    static readonly string[] s_Palettes = [Palettes.Skin, Palettes.Hair, Palettes.Cloth];

    const string Path = "content/crew/Dyed.material";

    public static Material Material => Author.Asset<Material>(Path);

    public static void AddTo(Workbench bench) => bench.Material(Path, static () => new Material(Shaders.ColorSwap));

    /// <param name="part">What is shown in chosen colours. On it, or above it, somebody has to know them.</param>
    /// <param name="hair">The property that holds the colour of hair, when it isn't that of the whole character.</param>
    public static void AddTo(SceneObject part, PropertyIdentifierInfo? hair = null)
    {
        int pairs = 0;
        MeshRenderer[] renderers = [.. part.FindAllBelow<MeshRenderer>(includeInactive: true).Where(static renderer => Keys(renderer).Any())];
        foreach (MeshRenderer renderer in renderers)
            renderer.SharedMaterial = Material;
        foreach (string palette in s_Palettes)
        {
            Color[] drawn = Palettes.Drawn(palette);
            Renderer[] dyed = [.. renderers.Where(renderer => Keys(renderer).Any(drawn.Contains))];
            if (dyed.Length == 0)
                continue;
            ColorSwatchApplier dye = Author.Add<ColorSwatchApplier>(part);
            dye.ColorSwatchPropertyIdentifier = palette == Palettes.Cloth ? Palettes.ClothProperty : palette == Palettes.Hair && hair is not null ? hair : Palettes.Property(palette);
            // All of them, even if one isn't there: what has the same colours is drawn together.
            dye.ChannelTargets = [.. drawn.Index().Select(static key => new ColorSwatchChannelTarget(key.Index, key.Item))];
            (dye.Renderers, dye.MeshColorSwapOffset) = ([.. dyed], pairs);
            pairs += dye.ChannelTargets.Count;
        }
    }

    /// <summary>The key colours in a drawing, which stand for chosen ones.</summary>
    static IEnumerable<Color> Keys(MeshRenderer renderer) =>
        renderer.Find<MeshFilter>()?.SharedMesh is { } mesh ? s_Palettes.SelectMany(Palettes.Drawn).Where(key => Has(mesh, (Color32)key)) : [];

    static bool Has(Mesh mesh, Color32 key)
    {
        foreach (Color32 color in mesh.Colors)
        {
            if (color with { A = key.A } == key)
                return color == key ? true : throw new BadDataException($"'{mesh.Name}' has the key colour {(Color)key} half transparent, and so nothing would take its place; draw it opaque");
        }
        return false;
    }
}
