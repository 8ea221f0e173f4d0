using System.Globalization;
using System.Text;

namespace Stagehand;

/// <summary>
/// Where a new line may begin: after spaces and hyphens, and between any two Chinese or Japanese characters, unless one of
/// them has to stay with its neighbour.
/// </summary>
static class LineBreaks
{
    const string NeverFirst =
        ")]}）］｝〕〉》」』】〙〗〟’”›、。，．・：；？！‼⁇⁈⁉,.!?:;%％‰°℃…‥〜～" +
        "々〻ゝゞヽヾーァィゥェォッャュョヮヵヶぁぃぅぇぉっゃゅょゎゕゖ";

    const string NeverLast = "([{（［｛〔〈《「『【〘〖〝‘“‹¿¡$£¥＄￡￥";

    public static bool CanBegin(ReadOnlySpan<int> text, int at)
    {
        int next = text[at];
        int last = at - 1;
        while (last >= 0 && IsSpace(text[last]))
            last--;
        bool hasSpace = last < at - 1;
        if (IsSpace(next) || IsGlue(next) || IsOneOf(NeverFirst, next) || IsCombining(next))
            return false;
        // German sets »quotes« like this, French « quotes » like this: what stands beside them tells which is which.
        if (IsGuillemet(next) && !(at + 1 < text.Length && IsLetter(text[at + 1])) && !(next == '«' && hasSpace))
            return false;
        if (last < 0)
            return hasSpace;
        int before = text[last];
        if (hasSpace)
            return before != '«' || last > 0 && !IsSpace(text[last - 1]);
        if (IsGlue(before) || IsOneOf(NeverLast, before))
            return false;
        if (before is '-' or '‐' or '–' or '—' or '/')
            return IsLetter(next);
        return before == ZeroWidthSpace || IsIdeograph(before) || IsIdeograph(next);
    }

    /// <summary>
    /// Whether a few lines are best divided here: not within a compound, and in Japanese, which has no spaces, before a word. Only a
    /// dictionary knows its words; changes between its three scripts and the most frequent particles show enough of them.
    /// </summary>
    public static bool BeginsPhrase(ReadOnlySpan<int> text, int at, bool isJapanese)
    {
        if (!CanBegin(text, at) || text[at - 1] is '-' or '‐')
            return false;
        int before = text[at - 1], next = text[at];
        if (!isJapanese || IsIdeograph(before) && !IsWordJapanese(before))
            return true;
        if (IsPrefix(text, at))
            return true;
        if (IsPrefix(text, at - 1))
            return false;
        if (!IsHiragana(next))
            return IsHiragana(before) || IsSpace(before);
        return before == 'を' || before is 'は' or 'に' or 'の' && at > 1 && IsWordJapanese(text[at - 2]) && !IsHiragana(text[at - 2]);
    }

    public static bool IsHiragana(int c) => c is >= 0x3041 and <= 0x309F;

    static bool IsWordJapanese(int c) => IsHiragana(c) || c is (>= 0x30A1 and <= 0x30FF) or (>= 0x3400 and <= 0x9FFF) or '々';

    /// <summary>Whether the character only makes the word after it polite, as in お茶.</summary>
    static bool IsPrefix(ReadOnlySpan<int> text, int at) =>
        text[at] is 'お' or 'ご' && at + 1 < text.Length && IsWordJapanese(text[at + 1]) && !IsHiragana(text[at + 1]);

    public static bool IsSpace(int c) => c is ' ' or '\t' or 0x3000 or 0x205F or (>= 0x2000 and <= 0x200A and not 0x2007) || IsNewLine(c);
    public static bool IsNewLine(int c) => c is '\n' or '\r' or 0x2028 or 0x2029;

    const int ZeroWidthSpace = 0x200B;
    static bool IsGlue(int c) => c is 0xA0 or 0x202F or 0x2007 or 0x2011 or 0x2060 or 0xFEFF;
    static bool IsGuillemet(int c) => c is '«' or '»';
    static bool IsOneOf(string set, int c) => c <= char.MaxValue && set.Contains((char)c);
    static bool IsLetter(int c) => Rune.IsValid(c) && Rune.IsLetterOrDigit(new Rune(c));

    /// <summary>Whether a character belongs to the one before it, as accents do.</summary>
    public static bool IsCombining(int c) => c >= 0x300 && Rune.IsValid(c) && Rune.GetUnicodeCategory(new Rune(c))
        is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format;

    static bool IsIdeograph(int c) => c is (>= 0x2E80 and <= 0x30FF) or (>= 0x31F0 and <= 0xA4CF) or (>= 0xF900 and <= 0xFAFF)
        or (>= 0xFF00 and <= 0xFF9F) or (>= 0x20000 and <= 0x3FFFF);
}
