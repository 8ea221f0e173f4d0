using System.Text.RegularExpressions;

namespace DezoUtils;

/// <summary>Names for files and assets, made from what people wrote.</summary>
public static partial class RuntimeAssetPathUtil
{
    [GeneratedRegex("[,?.!]")]
    private static partial Regex Punctuation();

    [GeneratedRegex("__+")]
    private static partial Regex Gaps();

    [GeneratedRegex("[^ -~]")]
    private static partial Regex Unprintable();

    public static string GetValidNameFromText(string text, int maxLength)
    {
        string name = text.Trim().Replace(' ', '_').Replace('’', '\'');
        name = Gaps().Replace(Punctuation().Replace(name, "").Trim('_'), "_");
        name = string.Concat(name.Split(Path.GetInvalidFileNameChars()));
        name = Unprintable().Replace(name, "");
        return name.Length > maxLength ? name[..maxLength].Trim('_') : name;
    }
}
