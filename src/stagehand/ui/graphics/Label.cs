namespace Stagehand.UI;

/// <summary>A text in a rectangle. It lets touches through, unless told otherwise.</summary>
public sealed partial class Label : Graphic, ILayoutElement
{
    static readonly PerSession<TextLayout> s_Measuring = new(static () => new TextLayout());
    readonly TextLayout m_Layout = new();
    TextSettings m_Settings = new();
    string m_Text = "";
    (string Text, TextSettings Settings, string Language, float Width, Vector2 Size) m_Measured;
    float m_PixelsPerUnit = 1;
    int m_AtlasVersion;

    public Label() => IsTouchable = false;

    [SceneData]
    public string Text
    {
        get => m_Text;
        set
        {
            if (value == m_Text)
                return;
            m_Text = value;
            MarkChanged();
        }
    }

    /// <summary>
    /// How the text is laid out. The settings are changed as a whole: <c>label.Settings = label.Settings with { Wraps = false }</c>.
    /// </summary>
    [SceneData]
    public TextSettings Settings
    {
        get => m_Settings;
        set
        {
            if (value == m_Settings)
                return;
            m_Settings = value;
            MarkChanged();
        }
    }

    public Font? Font { get => m_Settings.Font; set => Settings = m_Settings with { Font = value }; }
    public FontStyle Style { get => m_Settings.Style; set => Settings = m_Settings with { Style = value }; }
    public float FontSize { get => m_Settings.Size; set => Settings = m_Settings with { Size = value }; }
    public TextAlignment Alignment { get => m_Settings.Alignment; set => Settings = m_Settings with { Alignment = value }; }

    /// <summary>The text as it stands in the rectangle now, with the size that best fit has found.</summary>
    public TextLayout Layout
    {
        get
        {
            m_Layout.Arrange(m_Text, m_Settings, Transform.Rect.Size);
            return m_Layout;
        }
    }

    public override Texture? ShownTexture => GlyphAtlas.Current.Texture;

    /// <summary>The width of the text on one line, unless it has several itself.</summary>
    public float PreferredWidth => Measure(float.PositiveInfinity).X;

    /// <summary>The height of the text at the width that the rectangle has now.</summary>
    public float PreferredHeight => Measure(Transform.Size.X).Y;

    protected override void Fill(GraphicMesh mesh)
    {
        GlyphAtlas atlas = GlyphAtlas.Current;
        TextLayout layout = Layout;
        Rect rect = Transform.Rect;
        Color32 color = (Color32)Color;
        Vector2 corner = new(rect.X, rect.Max.Y);
        // Room for all glyphs may have to be made by throwing out some that this very text has begun with.
        do
        {
            m_AtlasVersion = atlas.Version;
            mesh.Clear();
            foreach (ref readonly PlacedGlyph glyph in layout.Glyphs)
            {
                AtlasGlyph drawn = atlas.Place(glyph.Face, glyph.Id, glyph.Size * m_PixelsPerUnit, (corner + glyph.Position) * m_PixelsPerUnit);
                Color32 own = glyph.Color is { } marked ? marked with { A = (byte)(marked.A * color.A / 255) } : color;
                if (drawn.Pixels.Width > 0)
                    mesh.AddQuad(new(drawn.Pixels.Min / m_PixelsPerUnit, drawn.Pixels.Size / m_PixelsPerUnit), own, drawn.Uv);
            }
        }
        while (m_AtlasVersion != atlas.Version && atlas.CanMakeRoom);
    }

    internal override bool SnapsToPixels => true;

    internal override void FitPixels(float pixelsPerUnit, bool isStill)
    {
        float change = pixelsPerUnit / m_PixelsPerUnit;
        // While a text grows, the glyphs it has are good enough for a while.
        bool isFit = isStill ? change is > 0.999f and < 1.001f : change is > 0.8f and < 1.25f;
        if (isFit && m_AtlasVersion == GlyphAtlas.Current.Version && !m_Layout.IsInOtherLanguage)
            return;
        if (pixelsPerUnit > 0)
            m_PixelsPerUnit = pixelsPerUnit;
        FillAgain();
    }

    Vector2 Measure(float width)
    {
        if (m_Measured.Text == m_Text && m_Measured.Width == width && m_Measured.Settings == m_Settings && m_Measured.Language == Font.Language)
            return m_Measured.Size;
        TextLayout layout = s_Measuring.Value;
        layout.Arrange(m_Text, m_Settings with { HasBestFit = false, DropsLines = false }, new(width, float.PositiveInfinity));
        m_Measured = (m_Text, m_Settings, Font.Language, width, layout.Size);
        return layout.Size;
    }

    void MarkChanged()
    {
        MarkDirty();
        if (IsOn)
            UI.Layout.MarkChanged(Transform);
    }
}
