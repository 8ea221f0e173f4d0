using System.Globalization;

namespace DezoLocalization;

/// <summary>What somebody else has written, where there may be no room for all of it.</summary>
public static class Excerpt
{
    /// <summary>
    /// Makes one paragraph of the text. Where it had more than so many characters it ends with dots, behind a word unless the last one is
    /// endless.
    /// </summary>
    public static string Of(string text, int longest)
    {
        const int LongestWord = 20;
        string paragraph = string.Join(' ', text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        if (paragraph.Length <= longest)
            return paragraph;
        int end = 0;
        // Never between a letter and its accent.
        for (int next; end + (next = StringInfo.GetNextTextElementLength(paragraph, end)) <= longest;)
            end += next;
        int word = paragraph.LastIndexOf(' ', end);
        return $"{paragraph[..(word > end - LongestWord && word > 0 ? word : end)]}…";
    }
}
