using Content.Playset;
using Packer;

namespace Content.Crew;

/// <summary>What a body wears below everything else, and what nobody chooses a colour for: it is drawn like clothes, and is always white.</summary>
static class Underwear
{
    static readonly Color[] s_White = [Color.Parse("#FFF6E4"), Color.Parse("#E6D1AA"), Color.Parse("#EAD2A4")];

    public static void Bleach(Workbench bench, SceneObject part)
    {
        Color[] cloth = Palettes.Drawn(Palettes.Cloth);
        if (part.Find<MeshFilter>() is not { SharedMesh: { } mesh } filter || !mesh.Colors.ToArray().Any(color => cloth.Contains((Color)color)))
            return;
        string path = $"content/crew/underwear/{part.Name}.mesh";
        if (bench.Find(path) is null)
            bench.Mesh(path, () => Shapes.Paint(mesh, color => cloth.IndexOf(color) is >= 0 and int key ? s_White[key] : color));
        filter.SharedMesh = Author.Asset<Mesh>(path);
    }
}
