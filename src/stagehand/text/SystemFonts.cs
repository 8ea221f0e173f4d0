using SkiaSharp;

namespace Stagehand;

/// <summary>The fonts that are installed on the device, asked for characters that the game's own lack.</summary>
static class SystemFonts
{
    static readonly Dictionary<(string Family, bool IsBold), FontFace?> s_Open = [];
    static readonly Dictionary<(string Language, bool IsBold), List<FontFace>> s_Used = [];
    static readonly HashSet<int> s_Missing = [];
    static readonly Lazy<string[]> s_Families = new(static () => SKFontManager.Default.GetFontFamilies());

    public static FontFace? Find(int character, string language, bool isBold)
    {
        if (s_Missing.Contains(character))
            return null;
        if (!s_Used.TryGetValue((language, isBold), out List<FontFace>? used))
            s_Used[(language, isBold)] = used = [];
        foreach (FontFace face in used)
        {
            if (face.Has(character))
                return face;
        }
        if ((AskSystem(character, language, isBold) ?? Search(character, language, isBold)) is not { } found)
        {
            s_Missing.Add(character);
            Log.Info($"No font has the character U+{character:X4}; a box is shown for it.");
            return null;
        }
        used.Add(found);
        return found;
    }

    public static FontFace? Open(string family, bool isBold)
    {
        if (s_Open.TryGetValue((family, isBold), out FontFace? face))
            return face;
        SKTypeface? typeface = SKFontManager.Default.MatchFamily(family, isBold ? SKFontStyle.Bold : SKFontStyle.Normal);
        return s_Open[(family, isBold)] = IsUsable(typeface) ? new FontFace(typeface!, isBold) : null;
    }

    /// <summary>Asks the system which font has the character: one with a font service knows best. Where there is none, as on a bare Linux, nothing comes back.</summary>
    static FontFace? AskSystem(int character, string language, bool isBold)
    {
        SKTypeface? match = SKFontManager.Default.MatchCharacter(null, isBold ? SKFontStyle.Bold : SKFontStyle.Normal, [language], character);
        return IsUsable(match) && match!.FamilyName is { Length: > 0 } family && Open(family, isBold) is { } face && face.Has(character) ? face : null;
    }

    static FontFace? Search(int character, string language, bool isBold)
    {
        foreach (string family in s_Families.Value.OrderByDescending(family => Rate(family, language)))
        {
            if (Open(family, isBold) is { } face && face.Has(character))
                return face;
        }
        return null;
    }

    /// <summary>How well a family suits: plain shapes go best with ours, and a font for the language draws its characters as its readers know them.</summary>
    static int Rate(string family, string language)
    {
        string region = language switch
        {
            _ when language.StartsWith("ko", StringComparison.OrdinalIgnoreCase) => "KR",
            _ when language.Contains("Hant", StringComparison.OrdinalIgnoreCase) || language is "zh-TW" or "zh_TW" or "zh-HK" or "zh_HK" => "TC",
            _ when language.StartsWith("zh", StringComparison.OrdinalIgnoreCase) => "SC",
            _ => "JP",
        };
        int rate = family.EndsWith(region, StringComparison.Ordinal) ? 4 : 0;
        if (family.Contains("Sans") || family.Contains("Gothic") || family.Contains("Hei"))
            rate += 8;
        if (family.Contains("Mono") || family.Contains("Serif") || family.Contains("Math"))
            rate -= 10;
        return rate;
    }

    static bool IsUsable(SKTypeface? typeface) => typeface is { IsEmpty: false, GlyphCount: > 0 };
}
