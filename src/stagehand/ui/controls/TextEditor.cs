using System.Globalization;

namespace Stagehand.UI;

/// <summary>
/// A text with a caret and a selection, and what keys do to them. Positions count chars, but never fall inside of what a
/// reader sees as one character.
/// </summary>
sealed class TextEditor
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; where the caret is when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    public void SetText(string text)
    {
        Text = text;
        Select(Math.Min(Anchor, text.Length), Math.Min(Caret, text.Length));
    }

    public void Select(int anchor, int caret) => (Anchor, Caret) = (Snap(anchor), Snap(caret));

    public void MoveTo(int position, bool keepsAnchor)
    {
        Caret = Snap(position);
        if (!keepsAnchor)
            Anchor = Caret;
    }

    public void Move(int direction, bool byWord, bool keepsAnchor)
    {
        // The first step out of a selection goes to its end.
        if (Start != End && !keepsAnchor && !byWord)
            MoveTo(direction < 0 ? Start : End, false);
        else
            MoveTo(Next(Caret, direction, byWord), keepsAnchor);
    }

    /// <summary>Writes the text in place of what is selected, as far as there is room.</summary>
    public void Insert(string text, int maxLength)
    {
        int room = maxLength > 0 ? Math.Max(0, maxLength - (Text.Length - (End - Start))) : int.MaxValue;
        if (text.Length > room)
            text = text[..SnapIn(text, room)];
        int caret = Start + text.Length;
        Text = string.Concat(Text.AsSpan(0, Start), text, Text.AsSpan(End));
        (Caret, Anchor) = (caret, caret);
    }

    /// <summary>Deletes what is selected or, without a selection, what lies in that direction.</summary>
    public void Delete(int direction, bool byWord)
    {
        if (Start == End)
            Caret = Next(Caret, direction, byWord);
        Insert("", 0);
    }

    public void SelectWord(int at)
    {
        int start = Snap(at), end = start;
        while (start > 0 && IsWord(Text[start - 1]))
            start--;
        while (end < Text.Length && IsWord(Text[end]))
            end++;
        Select(start, end);
    }

    int Next(int at, int direction, bool byWord)
    {
        if (!byWord)
            return direction > 0 ? at + StringInfo.GetNextTextElementLength(Text, Math.Min(at, Text.Length)) : Snap(at - 1);
        if (direction > 0)
        {
            while (at < Text.Length && !IsWord(Text[at]))
                at++;
            while (at < Text.Length && IsWord(Text[at]))
                at++;
            return at;
        }
        while (at > 0 && !IsWord(Text[at - 1]))
            at--;
        while (at > 0 && IsWord(Text[at - 1]))
            at--;
        return at;
    }

    static bool IsWord(char c) => char.IsLetterOrDigit(c) || char.IsSurrogate(c) || c == '_';

    int Snap(int position) => SnapIn(Text, position);

    /// <summary>The beginning of the character that the position falls into.</summary>
    static int SnapIn(string text, int position)
    {
        if (position >= text.Length)
            return text.Length;
        int at = 0;
        while (at < position)
        {
            int next = at + StringInfo.GetNextTextElementLength(text, at);
            if (next > position)
                return at;
            at = next;
        }
        return at;
    }
}
