using System.Xml.Linq;
using DezoLocalization;
using Packer;
using SkiaSharp;
using StandaloneStore;

namespace Content.Edition;

/// <summary>Names as they are lettered on signs, drawn once for each language.</summary>
static class Lettering
{
    const string Table = "StandaloneStore/Localization/StandaloneStoreStrings";

    const string Ink = "#D9583B";

    /// <summary>How far letters of any language reach above and below the line on which they stand, as parts of their size.</summary>
    const float Above = 0.85f, Below = 0.2f;

    static readonly XNamespace s_Svg = "http://www.w3.org/2000/svg";

    /// <summary>Adds the text of that key as meshes for every language, as "content/edition/lettering/NAME.asset".</summary>
    public static void AddTo(Workbench bench, string name, string key)
    {
        foreach (Language language in Language.DefaultLanguages)
            bench.Mesh(PathOf(name, language.Identifier), () => Draw(bench, $"{name}-{language.Identifier}", Texts.In(language.Identifier, Table, key), language.Identifier));
        bench.Data($"content/edition/lettering/{name}.asset", () => Describe(bench, name));
    }

    /// <summary>Adds the name of the game to a sign of a scene, around the middle of the given place.</summary>
    public static SceneObject AddName(Workbench bench, SceneObject place, Vector2 size)
    {
        SceneObject name = Author.Object("name", place);
        Author.Add<MeshFilter>(name);
        Author.Add<MeshRenderer>(name).SharedMaterial = bench.Paper;
        LetteredSign letters = Author.Add<LetteredSign>(name);
        (letters.Letters, letters.Size) = (Author.Asset<LocalizedMeshReference>(TitlePage.Name), size);
        return name;
    }

    static LocalizedMeshReference Describe(Workbench bench, string name)
    {
        LocalizedMeshReference letters = Author.Data<LocalizedMeshReference>(name);
        for (int i = 0; i < letters.Identifiers.Length; i++)
            letters.Guids[i] = bench.GuidOf(PathOf(name, letters.Identifiers[i]!));
        return letters;
    }

    static string PathOf(string name, string language) => $"content/edition/lettering/{name}-{language}.mesh";

    static Mesh Draw(Workbench bench, string name, string text, string language)
    {
        string usual = Font.Language;
        Font.Language = language;
        TextLayout layout = TextLayout.Of(text, new() { Size = 100, Style = FontStyle.Bold, Font = FontFor(text) });
        XElement letters = new(s_Svg + "g", new XAttribute("id", "letters"));
        foreach (PlacedGlyph glyph in layout.Glyphs)
        {
            using SKPath? outline = glyph.Face.Outline(glyph.Id, glyph.Size);
            outline?.Transform(SKMatrix.CreateTranslation(glyph.Position.X, -glyph.Position.Y));
            if (outline is { IsEmpty: false })
                letters.Add(new XElement(s_Svg + "path", new XAttribute("d", outline.ToSvgPathData()), new XAttribute("fill", Ink)));
        }
        Font.Language = usual;
        Mesh mesh = bench.Draw($"content/edition/lettering/{name}.svg", new XElement(s_Svg + "svg", letters))["letters"].Mesh!;
        AddRoom(mesh, layout.Glyphs[0].Position.Y / 100);
        return mesh;
    }

    /// <summary>
    /// Makes the mesh of a name as high as if it had the highest and the lowest letters. Signs fit it into their room, and so all names
    /// stand there on one line, in one size.
    /// </summary>
    static void AddRoom(Mesh name, float line)
    {
        float left = name.Bounds.Min.X;
        name.SetVertices([.. name.Vertices, new(left, line + Above, 0), new(left, line - Below, 0)]);
        name.SetColors([.. name.Colors, default, default]);
        name.SetEdges([.. name.Edges, default, default]);
    }

    /// <summary>The font for a text. It is one that came with the game: a sign must look the same wherever it is built.</summary>
    static Font FontFor(string text)
    {
        foreach (Font font in (Font[])[Font.Default, new() { Family = "MPlusRounded" }])
        {
            if (text.EnumerateRunes().All(character => font.MainFace(isBold: true).Has(character.Value)))
                return font;
        }
        throw new ContentException("content/fonts", 0, $"no font here has all letters of '{text}'. Its README.md says how to add them.");
    }
}
