using System.Globalization;
using System.Xml.Linq;
using DezoLocalization;
using Packer;
using SkiaSharp;

namespace Content.Edition;

/// <summary>Names as they are lettered on signs: drawn once for each language, in one colour.</summary>
static class Lettering
{
    const float Size = 100;

    /// <summary>
    /// The text in all languages. One whose letters no font of this machine has is left out: whoever reads it sees another of
    /// his languages, or the usual lettering.
    /// </summary>
    /// <param name="name">The drawings are called after it.</param>
    public static LocalizedMeshReference Describe(Workbench bench, string name, string table, string key)
    {
        LocalizedMeshReference letters = Author.Data<LocalizedMeshReference>(name);
        for (int i = 0; i < letters.Identifiers.Length; i++)
            letters.Guids[i] = bench.Find(PathOf(name, letters.Identifiers[i]!)) is null ? "" : bench.GuidOf(PathOf(name, letters.Identifiers[i]!));
        return letters;
    }

    public static string PathOf(string name, string language) => $"content/edition/lettering/{name}-{language}.mesh";

    public static void AddTo(Workbench bench, string name, string table, string key)
    {
        foreach (string language in Language.DefaultLanguages.Select(static language => language.Identifier))
            bench.Mesh(PathOf(name, language), () => Draw(bench, $"{name}-{language}", TextOf(table, key, language), language));
    }
}
