using System.Text.RegularExpressions;
using DezoLocalization;

namespace DezoStore;

/// <summary>Changes the marks for colours and bold words in the texts of views.</summary>
public static partial class TextUtil
{
    [GeneratedRegex("#([A-Fa-f0-9]{8}|[A-Fa-f0-9]{6})", RegexOptions.IgnoreCase)]
    private static partial Regex Colors();

    public static bool IsBoldSupportedForCurrentLanguage => BoldMarks.AreReadable;

    /// <summary>Replaces every colour that the text names by the new one.</summary>
    public static string ReplaceColorInString(string text, Color newColor)
    {
        Color32 shown = (Color32)newColor;
        return Colors().Replace(text, $"#{shown.R:X2}{shown.G:X2}{shown.B:X2}{shown.A:X2}");
    }

    /// <summary>Gives bold words a colour, too.</summary>
    /// <param name="disableForUnsupportedLanguages">Leaves only the colour where bold letters can't be read well.</param>
    public static string? ReplaceBoldInString(string? text, Color color, bool disableForUnsupportedLanguages) =>
        string.IsNullOrEmpty(text) ? text : RemoveBold(BoldMarks.Tint(text, color), disableForUnsupportedLanguages && !BoldMarks.AreReadable);

    /// <param name="onlyDisableForUnsupportedLanguages">Leaves bold words bold where they can be read.</param>
    public static string? RemoveBoldInString(string? text, bool onlyDisableForUnsupportedLanguages) =>
        text is null ? null : RemoveBold(text, !onlyDisableForUnsupportedLanguages || !BoldMarks.AreReadable);

    static string RemoveBold(string text, bool isWanted) => isWanted ? BoldMarks.Remove(text) : text;
}
