namespace Stagehand.UI;

/// <summary>What there is to mark in a text that is being written; positions count the characters that are shown.</summary>
readonly record struct InputMarks(bool IsEditing, int Caret, int SelectionStart, int SelectionEnd, int Composed);

/// <summary>Caret, selection and the line under what is still being composed, drawn behind the text of an <see cref="InputField"/>.</summary>
sealed class InputCaret : Graphic
{
    const float BlinkTime = 0.55f;
    Label? m_Label;
    InputMarks m_Marks;
    Color m_CaretColor, m_SelectionColor;
    float m_ShownAt;
    bool m_IsHidden;

    public InputCaret() => IsTouchable = false;

    /// <summary>Where the caret stands, in the space of the label.</summary>
    public Rect CaretArea { get; private set; }

    public Rect ScreenArea => Canvas?.ToScreen(Transform, CaretArea) ?? default;

    /// <summary>The caret that belongs to the label, made if it has none yet. A copied field has brought its own along.</summary>
    public static InputCaret Beside(Label label)
    {
        SceneObject parent = label.SceneObject.Parent ?? throw new EngineException($"The label '{label.Name}' stands alone; put it below its input field.");
        if (parent.FindChild("Caret")?.Find<InputCaret>() is { } own)
            return own;
        SceneObject made = new("Caret", parent) { Layer = label.SceneObject.Layer };
        made.Transform.SiblingIndex = label.Transform.SiblingIndex;
        made.Add<LayoutElement>().IsIgnored = true;
        return made.Add<InputCaret>();
    }

    public void Show(Label label, in InputMarks marks, Color caretColor, Color selectionColor)
    {
        m_Label = label;
        m_Marks = marks;
        m_CaretColor = caretColor;
        m_SelectionColor = selectionColor;
        m_ShownAt = Clock.Now;
        m_IsHidden = false;
        TextCharacter at = label.Layout.Characters[Math.Min(marks.Caret, label.Layout.Characters.Length - 1)];
        CaretArea = AreaOf(at.Line, at.X, at.X + MathF.Max(2, label.Layout.FontSize * 0.07f));
        Follow();
        MarkDirty();
    }

    /// <summary>Shows and hides the caret in turn; once a frame while somebody writes.</summary>
    public void Blink()
    {
        bool isHidden = (int)((Clock.Now - m_ShownAt) / BlinkTime) % 2 == 1;
        if (isHidden == m_IsHidden)
            return;
        m_IsHidden = isHidden;
        Follow();
        MarkDirty();
    }

    /// <summary>Gives the caret's object the same place and size as the label.</summary>
    public void Follow()
    {
        if (m_Label?.Transform is not { } to)
            return;
        Transform.AnchorMin = to.AnchorMin;
        Transform.AnchorMax = to.AnchorMax;
        Transform.Pivot = to.Pivot;
        (Transform.SizeDelta, Transform.AnchoredPosition) = (to.SizeDelta, to.AnchoredPosition);
    }

    protected override void Fill(GraphicMesh mesh)
    {
        if (m_Label.OrNull() is not { } label || !m_Marks.IsEditing)
            return;
        ReadOnlySpan<TextCharacter> characters = label.Layout.Characters;
        AddStretch(mesh, characters, m_Marks.SelectionStart, m_Marks.SelectionEnd, (Color32)m_SelectionColor, 1);
        AddStretch(mesh, characters, m_Marks.Caret - m_Marks.Composed, m_Marks.Caret, (Color32)m_CaretColor, 0.06f);
        if (!m_IsHidden)
            mesh.AddQuad(CaretArea, (Color32)m_CaretColor);
    }

    /// <summary>Adds a rectangle for each line between the two characters. Its height is a part of the line's, from 0 to 1.</summary>
    void AddStretch(GraphicMesh mesh, ReadOnlySpan<TextCharacter> characters, int start, int end, Color32 color, float height)
    {
        end = Math.Min(end, characters.Length - 1);
        while (start < end)
        {
            TextCharacter first = characters[start];
            float right = first.X;
            for (; start < end && characters[start].Line == first.Line; start++)
                right = characters[start].X + characters[start].Advance;
            Rect area = AreaOf(first.Line, first.X, right);
            mesh.AddQuad(area with { Height = area.Height * height }, color);
        }
    }

    Rect AreaOf(int line, float left, float right)
    {
        TextLine at = m_Label!.Layout.Lines[line];
        Rect box = m_Label.Transform.Rect;
        return new(box.X + left, box.Max.Y - at.Top - at.Height, right - left, at.Height);
    }
}
