using System.Xml.Linq;
using DezoLocalization;
using Packer;
using SkiaSharp;

namespace Content.Edition;

/// <summary>Names as they are lettered on signs, drawn once for each language.</summary>
static class Lettering
{
    const string Table = "StandaloneStore/Localization/StandaloneStoreStrings";

    const string Ink = "#D9583B";

    static readonly XNamespace s_Svg = "http://www.w3.org/2000/svg";

    /// <summary>The text of that key, as "content/edition/lettering/NAME.asset".</summary>
    public static void AddTo(Workbench bench, string name, string key)
    {
        foreach (Language language in Language.DefaultLanguages)
            bench.Mesh(PathOf(name, language.Identifier), () => Draw(bench, $"{name}-{language.Identifier}", Texts.In(language.Identifier, Table, key), language.Identifier));
        bench.Data($"content/edition/lettering/{name}.asset", () => Describe(bench, name));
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
        TextLayout layout = TextLayout.Of(text, new() { Size = 100, Style = FontStyle.Bold });
        XElement letters = new(s_Svg + "g", new XAttribute("id", "letters"));
        foreach (PlacedGlyph glyph in layout.Glyphs)
        {
            using SKPath? outline = glyph.Face.Outline(glyph.Id, glyph.Size);
            outline?.Transform(SKMatrix.CreateTranslation(glyph.Position.X, -glyph.Position.Y));
            if (outline is { IsEmpty: false })
                letters.Add(new XElement(s_Svg + "path", new XAttribute("d", outline.ToSvgPathData()), new XAttribute("fill", Ink)));
        }
        Font.Language = usual;
        return bench.Draw($"content/edition/lettering/{name}.svg", new XElement(s_Svg + "svg", letters))["letters"].Mesh!;
    }
}
