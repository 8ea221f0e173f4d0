using SkiaSharp;

namespace Stagehand;

/// <summary>
/// The letters of a text. Characters that a font lacks come from the system's fonts, so every language can be written
/// with any of them.
/// </summary>
public sealed partial class Font : DataAsset
{
    static readonly Dictionary<string, (FontFace? Normal, FontFace? Bold)> s_Families = new(StringComparer.OrdinalIgnoreCase);
    static readonly PerSession<Font> s_Default = new(static () => new Font { Family = "Nunito" });
    static readonly PerSession<string> s_Language = new(static () => "en");

    public static Font Default => s_Default.Value;

    /// <summary>
    /// The language that is being read, such as "de", "ja" or "zh-Hant". Japanese and both Chinese scripts share characters that each draws
    /// in its own way.
    /// </summary>
    public static string Language
    {
        get => s_Language.Value;
        set => s_Language.Value = value;
    }

    /// <summary>
    /// Looks through the system's fonts on another thread. That takes a fifth of a second, which otherwise the first text
    /// waits for.
    /// </summary>
    public static void LookAhead() => ThreadPool.QueueUserWorkItem(static _ => _ = SKFontManager.Default);

    /// <summary>
    /// The name of a font that came with the game, or of one of the system's. Without a name the font has no letters of its own, and takes
    /// those of the default one.
    /// </summary>
    [SceneData] public string Family { get; set; } = "";

    /// <summary>The face that has the character, or the one whose box stands for it when there is none.</summary>
    internal FontFace FaceFor(int character, bool isBold)
    {
        FontFace own = MainFace(isBold);
        return own.Has(character) ? own : SystemFonts.Find(character, Language, isBold) ?? own;
    }

    /// <summary>The face of the font itself, which decides how high a line is, whatever is written in it.</summary>
    internal FontFace MainFace(bool isBold) => OwnFace(Family, isBold) ?? OwnFace("Nunito", isBold)!;

    static FontFace? OwnFace(string family, bool isBold)
    {
        if (!s_Families.TryGetValue(family, out (FontFace? Normal, FontFace? Bold) faces))
            s_Families[family] = faces = Load(family);
        return isBold ? faces.Bold : faces.Normal;
    }

    static (FontFace?, FontFace?) Load(string family)
    {
        if (family == "")
            return default;
        (FontFace? semiBold, FontFace? extraBold) = (LoadBuiltIn($"{family}-SemiBold.ttf"), LoadBuiltIn($"{family}-ExtraBold.ttf"));
        if ((semiBold ?? extraBold) is { } only)
            return (semiBold ?? only, extraBold ?? only);
        if (SystemFonts.Open(family, isBold: false) is { } found)
            return (found, SystemFonts.Open(family, isBold: true));
        Log.Warning($"There is no font '{family}'; its texts are shown in the default one.");
        return (OwnFace("Nunito", false), OwnFace("Nunito", true));
    }

    static FontFace? LoadBuiltIn(string file)
    {
        using Stream? stream = typeof(Font).Assembly.GetManifestResourceStream($"fonts/{file}");
        return stream is null ? null : new FontFace(SKTypeface.FromStream(stream));
    }
}
