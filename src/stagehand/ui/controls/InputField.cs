namespace Stagehand.UI;

/// <summary>
/// A text that the player writes. What is typed goes to the field that is focused; a mouse selects by dragging, and fingers
/// drag what lies around the field instead.
/// </summary>
public sealed partial class InputField : Control, IPointerClick, IBeginDrag, IDrag
{
    const float DoubleClick = 0.35f;
    readonly TextEditor m_Editor = new();
    InputCaret? m_Mark;
    Vector2 m_Scroll;
    string m_Composition = "";
    float m_LastClick = -1;
    int m_ShownSize;
    bool m_IsEditing;

    /// <summary>Shows the text. It has no marks: people may type whatever they like.</summary>
    [SceneData]
    public Label? Label
    {
        get => field.OrNull();
        set
        {
            field = value;
            Show();
        }
    }

    /// <summary>The label that is seen as long as nothing has been written.</summary>
    [SceneData]
    public Label? Placeholder
    {
        get => field.OrNull();
        set
        {
            field = value;
            Show();
        }
    }

    [SceneData]
    public string Text
    {
        get => m_Editor.Text;
        set
        {
            if (value == m_Editor.Text)
                return;
            m_Editor.SetText(value);
            Show();
        }
    }

    /// <summary>Whether the text has several lines. Return then begins a new one instead of ending the edit.</summary>
    [SceneData] public bool HasLines { get; set; }

    /// <summary>The most characters that the text can have; 0 is no limit.</summary>
    [SceneData] public int MaxLength { get; set; }

    /// <summary>Whether the field shows <see cref="PasswordCharacter"/> for each character, and gives nothing to the clipboard.</summary>
    [SceneData]
    public bool IsPassword
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public char PasswordCharacter
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = '●';

    /// <summary>The colour of the caret; null is that of the text.</summary>
    [SceneData] public Color? CaretColor { get; set; }
    [SceneData] public Color SelectionColor { get; set; } = new(0.37f, 0.7f, 0.7f, 0.45f);

    /// <summary>
    /// Told once after each edit. When Return ended it, only after the late callbacks of the frame: until then everybody still
    /// finds the field as it was when the key went down. Setting it to null takes every listener away.
    /// </summary>
    public Action<string>? EditEnded { get; set; }

    public int Caret => m_Editor.Caret;
    public string Selected => m_Editor.Selected;

    /// <summary>Takes the keys and opens the on-screen keyboard where there is one.</summary>
    public void Activate() => Select();

    /// <summary>Ends the edit, if there is one.</summary>
    public void Deactivate()
    {
        if (IsFocused)
            EventSystem.Current!.Focused = null;
    }

    public void MoveCaretToEnd() => SelectText(Text.Length, Text.Length);

    /// <summary>Selects the text between two places; the caret goes to the second.</summary>
    public void SelectText(int from, int to)
    {
        m_Editor.Select(from, to);
        Show();
    }

    public override void PointerDown(PointerEvent pointer)
    {
        base.PointerDown(pointer);
        if (pointer.Number < 0 && CanBeUsed)
            Point(pointer);
    }

    public void PointerClick(PointerEvent pointer)
    {
        // A finger may have wanted to move the page; now it is clear that it didn't.
        if (pointer.Number >= 0 && CanBeUsed)
            Point(pointer);
    }

    public void BeginDrag(PointerEvent pointer)
    {
        if (pointer.Number >= 0 || !m_IsEditing)
            pointer.PassDragOn();
    }

    public void Drag(PointerEvent pointer)
    {
        m_Editor.MoveTo(IndexAt(pointer), keepsAnchor: true);
        Show();
    }

    protected internal override void GainFocus()
    {
        m_IsEditing = true;
        Show();
    }

    protected internal override void LoseFocus() => EndEdit(isLate: false);

    protected override void Enabled()
    {
        base.Enabled();
        Show();
    }

    void Point(PointerEvent pointer)
    {
        Select();
        bool isDouble = Clock.Now - m_LastClick < DoubleClick;
        m_LastClick = Clock.Now;
        if (isDouble)
            m_Editor.SelectWord(IndexAt(pointer));
        else
            m_Editor.MoveTo(IndexAt(pointer), Input.IsHeld(KeyCode.Shift));
        Show();
    }

    int IndexAt(PointerEvent pointer)
    {
        if (Label is not { } label || FindAbove<Canvas>() is not { } canvas)
            return 0;
        Vector2 point = canvas.ToLocal(pointer.Position, label.Transform) - new Vector2(label.Transform.Rect.X, label.Transform.Rect.Max.Y);
        return label.Layout.IndexAt(point);
    }

    void EndEdit(bool isLate)
    {
        if (!m_IsEditing)
            return;
        m_IsEditing = false;
        m_Composition = "";
        Input.TextArea = null;
        if (IsFocused)
            EventSystem.Current!.Focused = null;
        Show();
        if (isLate)
            CanvasUpdates.Current.AfterLateUpdates(() => EditEnded?.Invoke(Text));
        else
            EditEnded?.Invoke(Text);
    }

    /// <summary>Brings label, placeholder and caret in line with the text.</summary>
    void Show()
    {
        string shown = m_Composition == "" ? Text : Text.Insert(m_Editor.Caret, m_Composition);
        if (IsPassword)
            shown = new string(PasswordCharacter, shown.Length);
        if (Placeholder is { } placeholder)
            placeholder.IsEnabled = shown.Length == 0;
        if (Label is not { } label)
            return;
        label.Settings = label.Settings with { ReadsMarks = false, Wraps = HasLines };
        label.Text = shown;
        if (!IsOn)
            return;
        m_ShownSize = label.Transform.RectVersion;
        m_Mark ??= InputCaret.Beside(label);
        int composed = m_Composition.Length;
        m_Mark.Show(label, new(m_IsEditing, m_Editor.Caret + composed, m_Editor.Start, composed > 0 ? m_Editor.Start : m_Editor.End, composed), CaretColor ?? label.Color, SelectionColor);
        ScrollToCaret(label, m_Mark);
        if (m_IsEditing)
            Input.TextArea = m_Mark.ScreenArea;
    }

    /// <summary>Moves a text that is longer than its field so that the caret can be seen.</summary>
    void ScrollToCaret(Label label, InputCaret mark)
    {
        Rect window = label.Transform.Rect, caret = mark.CaretArea, text = label.Layout.Area(window);
        Vector2 scroll = default;
        if (m_IsEditing)
        {
            scroll = Vector2.Clamp(m_Scroll, window.Min - caret.Min, window.Max - caret.Max);
            // No more empty room at one side than the text leaves anyway.
            scroll = Vector2.Clamp(scroll, Vector2.Min(default, window.Max - Vector2.Max(text.Max, caret.Max)), Vector2.Max(default, window.Min - Vector2.Min(text.Min, caret.Min)));
        }
        if (scroll == m_Scroll)
            return;
        label.Transform.AnchoredPosition += scroll - m_Scroll;
        m_Scroll = scroll;
        mark.Follow();
    }
}
