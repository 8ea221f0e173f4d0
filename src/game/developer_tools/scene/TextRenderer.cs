namespace DezoDebug;

/// <summary>
/// Writes short texts into the scene, for one frame each. A line is as high as one unit, and the text begins at the origin of the place
/// that it is given.
/// </summary>
public sealed class TextRenderer
{
    public const string DefaultFontName = "Courier";

    readonly Dictionary<char, Mesh?> m_CharMeshMap = [];
    readonly PropertyBlock m_Ink = new();

    public TextRenderer(int fontSize) : this(DefaultFontName, fontSize) { }

    public TextRenderer(string fontName, int fontSize)
    {
        Font = new GlyphFont(fontName, fontSize);
        Font.Rebuilt += RebuildMeshes;
    }

    public GlyphFont Font { get; }

    /// <summary>A quad for each character so far, and none for those that can't be seen.</summary>
    public IReadOnlyDictionary<char, Mesh?> CharMeshMap => m_CharMeshMap;

    /// <summary>Units for each pixel of the font.</summary>
    public static float GetScale(GlyphFont font) => 1 / font.LineHeight;

    public void Draw(string text, Vector3 position, Color color, float size = 1) =>
        Draw(text, Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(position), color);

    public void Draw(string text, in Matrix4x4 mat, Color color)
    {
        AddCharacters(text);
        m_Ink.SetColor(ShaderProperty.Color, color);
        float pen = 0;
        foreach (char character in text)
        {
            if (m_CharMeshMap.GetValueOrDefault(character) is not { } mesh || !Font.TryGet(character, out GlyphPicture glyph))
                continue;
            Pen.Submit(mesh, Matrix4x4.CreateTranslation(pen, 0, 0) * mat, Font.Material, properties: m_Ink);
            pen += GetScale(Font) * glyph.Advance;
        }
    }

    void AddCharacters(string text)
    {
        Font.Request(text);
        foreach (char character in text)
        {
            if (!m_CharMeshMap.ContainsKey(character))
                m_CharMeshMap[character] = Font.TryGet(character, out GlyphPicture glyph) ? UpdateMesh(new Mesh($"{character}"), glyph) : null;
        }
    }

    /// <summary>Fits the quads of all characters to the font, which has been built anew. Texts that were drawn in this frame already show the same quads, and are right again with them.</summary>
    void RebuildMeshes()
    {
        foreach ((char character, Mesh? mesh) in m_CharMeshMap)
        {
            if (mesh is not null && Font.TryGet(character, out GlyphPicture glyph))
                UpdateMesh(mesh, glyph);
        }
    }

    Mesh UpdateMesh(Mesh mesh, in GlyphPicture glyph)
    {
        float scale = GetScale(Font);
        Vector2 min = glyph.Pixels.Min * scale, max = glyph.Pixels.Max * scale;
        Rect uv = glyph.Uv;
        mesh.SetVertices([new(min.X, max.Y, 0), new(max, 0), new(max.X, min.Y, 0), new(min, 0)]);
        mesh.SetUvs([new(uv.X, uv.Max.Y), uv.Max, new(uv.Max.X, uv.Y), uv.Min]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        return mesh;
    }
}

/// <summary>Takes texts that were left in the code for developers, and draws none of them. To see one, draw it with <see cref="DebugTextRenderer"/>.</summary>
public static class Label
{
    static readonly PerSession<TextRenderer> s_Renderer = new(static () => new TextRenderer(36));

    public static TextRenderer DebugTextRenderer => s_Renderer.Value;

    public static void Draw(string text, Vector3 position) { }
    public static void Draw(string text, Vector3 position, Color color, float size) { }
    public static void Draw(string text, in Matrix4x4 mat, Color color) { }
}
