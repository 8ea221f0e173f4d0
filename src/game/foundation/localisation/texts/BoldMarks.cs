using System.Text.RegularExpressions;

namespace DezoLocalization;

/// <summary>The marks with which a text stresses words, and languages whose letters lose their shape when they are bold.</summary>
public static partial class BoldMarks
{
    [GeneratedRegex("(?<=<b>)(((?!<b>).)*)(?=</b>)", RegexOptions.IgnoreCase)]
    private static partial Regex Stressed();

    [GeneratedRegex("(<(b|/b)>)", RegexOptions.IgnoreCase)]
    private static partial Regex Marks();

    [GeneratedRegex("^ja|zh|ru$")]
    private static partial Regex WithoutBold();

    /// <summary>Whether the player's first language can be read when it is bold.</summary>
    public static bool AreReadable => Locale.Current.PreferredLanguages is not [var first, ..] || !WithoutBold().IsMatch(first.LanguageCode);

    /// <summary>Gives the stressed words a colour, too.</summary>
    public static string Tint(string text, Color color)
    {
        Color32 shown = (Color32)color;
        return Stressed().Replace(text, $"<color=#{shown.R:X2}{shown.G:X2}{shown.B:X2}{shown.A:X2}>$&</color>");
    }

    public static string Remove(string text) => Marks().Replace(text, "");
}
