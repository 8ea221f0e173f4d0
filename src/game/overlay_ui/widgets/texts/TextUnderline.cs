using Stagehand.UI;

namespace DezoStore;

/// <summary>Draws a line below the last line of its label's text, or through it when the padding is negative.</summary>
public sealed partial class TextUnderline : Component
{
    [SceneData] internal float m_LineHeight;
    [SceneData] internal float m_Padding;
    Label? m_Text;
    Graphic? m_UnderlineImage;
    TextUnderlineState m_PreviousState;

    /// <summary>The distance from the foot of the label's rectangle down to the line.</summary>
    public float Padding { get => m_Padding; set => m_Padding = value; }

    /// <summary>All on which the line depends. Colours and places that differ by a hair count as the same.</summary>
    readonly record struct TextUnderlineState(string Text, int FontSize, TextAlignment Alignment, Color Color, float LineHeight, float Padding, Vector3 Position, Vector2 Size)
    {
        public bool IsLike(in TextUnderlineState other) =>
            Text == other.Text && FontSize == other.FontSize && Alignment == other.Alignment && LineHeight == other.LineHeight && Padding == other.Padding && Size == other.Size
            && Vector4.DistanceSquared(Color, other.Color) < 1e-9f && Vector3.DistanceSquared(Position, other.Position) < 1e-9f;
    }

    public static void SetRectTransformSize(Transform rectTransform, Vector2 size)
    {
        Vector2 more = size - rectTransform.Size;
        rectTransform.OffsetMin -= more * rectTransform.Pivot;
        rectTransform.OffsetMax += more * (Vector2.One - rectTransform.Pivot);
    }

    /// <summary>Whether the line has to be drawn anew, because something has changed since this was last asked.</summary>
    public bool IsRebuildUnderlineRequired()
    {
        if (m_Text.OrNull() is not { } label)
            return false;
        int size = (int)(label.Settings.HasBestFit ? label.Layout.FontSize : label.FontSize);
        TextUnderlineState now = new(label.Text, size, label.Alignment, label.Color, m_LineHeight, m_Padding, Transform.Position, label.Transform.Size);
        if (now.IsLike(m_PreviousState))
            return false;
        m_PreviousState = now;
        return true;
    }

    public void RebuildUnderline()
    {
        if (m_Text.OrNull() is not { } label || m_UnderlineImage.OrNull() is not { } image)
            return;
        Transform line = image.Transform;
        if (label.Text.Length == 0)
        {
            SetRectTransformSize(line, default);
            return;
        }
        float width = TextSizeUtil.GetTextWidth(label);
        if (width <= 0)
            return;
        int column = (int)label.Alignment % 3;
        line.AnchorMin = line.AnchorMax = new(column * 0.5f, 1);
        line.AnchoredPosition = new(width * 0.5f * (1 - column), -(label.Transform.Rect.Height + m_Padding));
        SetRectTransformSize(line, new(width, m_LineHeight));
        image.Color = label.Color;
    }

    protected override void Wake()
    {
        m_Text = Find<Label>();
        // A drawn line serves as well as a plain one.
        m_UnderlineImage = Transform.Children is [var first, ..] && first.Find<Graphic>() is { } drawn ? drawn : new SceneObject("Underline", SceneObject) { Layer = SceneObject.Layer }.Add<Image>();
        m_UnderlineImage.IsTouchable = false;
        m_UnderlineImage.Transform.AnchorMin = m_UnderlineImage.Transform.AnchorMax = new(0, 1);
    }

    protected override void Start() => RebuildUnderline();

    protected override void LateUpdate()
    {
        if (IsRebuildUnderlineRequired())
            RebuildUnderline();
    }
}
