/*
 * Applies the frame's keystrokes to m_Editor while the field is being edited. Update takes them in
 * order: those with text go through Write, which cleans it, the others through Press, which moves
 * the caret, deletes, uses the clipboard or ends the edit. The label catches up only after the
 * loop, so steps that depend on lines go through CurrentLayout, which calls Show first.
 */
namespace Stagehand.UI;

// What is typed, and what the other keys do to the text.
partial class InputField
{
    protected override void Update()
    {
        if (!m_IsEditing)
            return;
        // The layout may have given the field another size since.
        bool hasChanged = m_Composition != Input.Composition || m_ShownSize != Label?.Transform.RectVersion;
        m_Composition = Input.Composition;
        // A stroke that ends the edit also stops the loop, so later strokes of the frame don't
        // reach the text.
        foreach (ref readonly Keystroke stroke in Input.Typing)
        {
            hasChanged = true;
            if (stroke.Text.Length > 0)
                Write(stroke.Text);
            else if (!Press(stroke))
                break;
        }
        if (hasChanged)
            Show();
        // Asked again because a stroke may have ended the edit above.
        if (m_IsEditing)
            m_Mark?.Blink();
    }

    /// <summary>Does to the text what a key asks for. False when that ended the edit.</summary>
    bool Press(in Keystroke stroke)
    {
        bool byWord = stroke.Control, isCommand = stroke.Control || stroke.Command;
        switch (stroke.Key)
        {
            case KeyCode.Left or KeyCode.Right:
                m_Editor.Move(stroke.Key == KeyCode.Left ? -1 : 1, byWord, stroke.Shift);
                break;
            case KeyCode.Up or KeyCode.Down:
                m_Editor.MoveTo(IndexBeside(stroke.Key == KeyCode.Up ? -1 : 1), stroke.Shift);
                break;
            case KeyCode.Home or KeyCode.End:
                m_Editor.MoveTo(EndOfLine(stroke.Key == KeyCode.Home), stroke.Shift);
                break;
            case KeyCode.Backspace or KeyCode.Delete:
                m_Editor.Delete(stroke.Key == KeyCode.Backspace ? -1 : 1, byWord);
                break;
            case KeyCode.A when isCommand:
                m_Editor.Select(0, Text.Length);
                break;
            case KeyCode.C or KeyCode.X when isCommand && !IsPassword && Selected.Length > 0:
                Clipboard.Text = Selected;
                // Inserting nothing replaces the selection, which removes it; 0 sets no limit.
                if (stroke.Key == KeyCode.X)
                    m_Editor.Insert("", 0);
                break;
            case KeyCode.V when isCommand:
                Write(Clipboard.Text);
                break;
            case KeyCode.Return or KeyCode.KeypadEnter when HasLines:
                Write("\n");
                break;
            case KeyCode.Return or KeyCode.KeypadEnter:
                EndEdit(isLate: true);
                return false;
            case KeyCode.Escape:
                // Whoever else goes back with this key waits for the next press.
                Input.Take(KeyCode.Escape);
                // Losing the focus leads to EndEdit through LoseFocus, so EditEnded is told at
                // once, not late as with Return.
                Deactivate();
                return false;
        }
        return true;
    }

    void Write(string text)
    {
        // Without lines, "a\r\nb" becomes "a b". This comes before the filter below, which would
        // drop a lone "\r" and join the words.
        text = text.ReplaceLineEndings(HasLines ? "\n" : " ");
        if (text.Any(static c => char.IsControl(c) && c != '\n'))
            text = string.Concat(text.Where(static c => !char.IsControl(c) || c == '\n'));
        m_Editor.Insert(text, MaxLength);
    }

    /// <summary>The layout of the text, with everything that was written earlier in this frame.</summary>
    TextLayout? CurrentLayout
    {
        get
        {
            Show();
            return Label?.Layout;
        }
    }

    int IndexBeside(int lines)
    {
        if (CurrentLayout is not { } layout)
            return 0;
        int line = layout.Characters[Caret].Line + lines;
        // Up from the first line goes to the start of the text, down from the last to its end.
        if (line < 0 || line >= layout.Lines.Length)
            return line < 0 ? 0 : Text.Length;
        // Keeps the caret's X and aims one unit below the top of the target line; Y falls going
        // down.
        return layout.IndexAt(new(layout.Characters[Caret].X, -layout.Lines[line].Top - 1));
    }

    int EndOfLine(bool isStart)
    {
        if (CurrentLayout is not { } layout)
            return 0;
        int line = layout.Characters[Caret].Line;
        if (isStart)
            return layout.Lines[line].Start;
        // Stops before the character that ends the line: in "ab\ncd" the second line starts at 3,
        // so End on the first gives 2.
        return line + 1 < layout.Lines.Length ? layout.Lines[line + 1].Start - 1 : Text.Length;
    }
}
