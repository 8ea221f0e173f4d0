using SkiaSharp;

namespace Stagehand;

/// <summary>A drawn glyph: its part of the atlas, and where that lies from the glyph's origin, in pixels with y up.</summary>
readonly record struct AtlasGlyph(Rect Uv, Rect Pixels);

/// <summary>
/// Every glyph in every size that is on the screen, drawn once and kept in one texture. Texts are made of rectangles that show parts of it,
/// pixel for pixel, which is as sharp as they can be.
/// </summary>
sealed class GlyphAtlas
{
    const int FirstHeight = 512, Width = 2048, MaxHeight = 2048;

    // Larger glyphs than this are drawn at this size, in pixels, and stretched: a letter as high as a hand has no small details. The least is for texts that fill the texture.
    const float UsualMaxSize = 256, LeastMaxSize = 16;

    /// <summary>When the texture is full twice within so many frames, more is shown than it has room for, and large glyphs are drawn smaller.</summary>
    const int QuickFrames = 60;

    static readonly PerSession<GlyphAtlas> s_Current = new(static () => new GlyphAtlas());
    readonly Dictionary<(FontFace Face, ushort Id, int Size, int Step), AtlasGlyph> m_Glyphs = [];
    Color32[] m_Pixels = [];
    int m_RowX, m_RowY, m_RowHeight;
    float m_MaxSize = UsualMaxSize;
    int m_FullAt = -QuickFrames;

    public GlyphAtlas() => Clear(FirstHeight);

    public static GlyphAtlas Current => s_Current.Value;

    public Texture Texture { get; private set; } = null!;

    /// <summary>Grows when the glyphs have moved, so that all texts have to be filled again.</summary>
    public int Version { get; private set; }

    /// <summary>Whether there can be more room: false once the atlas is as large, and its glyphs as small, as they get.</summary>
    public bool CanMakeRoom => Texture.Height < MaxHeight || m_MaxSize > LeastMaxSize;

    /// <summary>A place in the texture that is white, for everything on a canvas that has only colours.</summary>
    public Vector2 White => new(2f / Texture.Width, 2f / Texture.Height);

    /// <summary>
    /// The glyph at a size and a place in pixels. Small letters are drawn anew for each quarter of a pixel at which they begin,
    /// so that the gaps between them stay even.
    /// </summary>
    public AtlasGlyph Place(FontFace face, ushort id, float size, Vector2 at)
    {
        float drawn = Math.Min(size, m_MaxSize);
        int steps = drawn < 24 ? 4 : drawn < 48 ? 2 : 1, step = (int)MathF.Round(at.X * steps);
        int whole = (int)MathF.Floor((float)step / steps), rest = step - whole * steps;
        // An eighth of a pixel in the height of a letter can't be seen.
        (FontFace, ushort, int, int) key = (face, id, (int)MathF.Round(drawn * 8), rest);
        if (!m_Glyphs.TryGetValue(key, out AtlasGlyph glyph))
        {
            glyph = Draw(face, id, key.Item3 / 8f, (float)rest / steps);
            m_Glyphs[key] = glyph;
        }
        Rect pixels = drawn == size ? glyph.Pixels : new(glyph.Pixels.Min * size / drawn, glyph.Pixels.Size * size / drawn);
        return glyph with { Pixels = new(pixels.Min + new Vector2(whole, MathF.Round(at.Y)), pixels.Size) };
    }

    AtlasGlyph Draw(FontFace face, ushort id, float size, float offset)
    {
        using SKPath? outline = face.Outline(id, size);
        if (outline is null || outline.IsEmpty)
            return default;
        SKRect bounds = outline.Bounds;
        int left = (int)MathF.Floor(bounds.Left + offset) - 1, top = (int)MathF.Floor(bounds.Top) - 1;
        int width = (int)MathF.Ceiling(bounds.Right + offset) + 1 - left, height = (int)MathF.Ceiling(bounds.Bottom) + 1 - top;
        if (width > Width || height > MaxHeight)
        {
            AtlasGlyph half = Draw(face, id, size / 2, offset / 2);
            return half with { Pixels = new(half.Pixels.Min * 2, half.Pixels.Size * 2) };
        }
        if (!FindRoom(width, height, out int x, out int y))
            return default;

        using SKBitmap bitmap = new(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using SKCanvas canvas = new(bitmap);
        using SKPaint paint = new() { IsAntialias = true, Color = SKColors.White };
        canvas.Clear();
        canvas.Translate(offset - left, -top);
        canvas.DrawPath(outline, paint);
        canvas.Flush();
        ReadOnlySpan<byte> alpha = bitmap.GetPixelSpan();
        if (m_Pixels.Length < width * height)
            m_Pixels = new Color32[width * height * 2];
        for (int row = 0; row < height; row++)
        {
            // The bitmap begins at the top, the texture at the bottom.
            for (int column = 0; column < width; column++)
                m_Pixels[(height - 1 - row) * width + column] = new(255, 255, 255, alpha[row * bitmap.RowBytes + column]);
        }
        Texture.SetPixels(x, y, width, height, m_Pixels.AsSpan(0, width * height));
        Vector2 texel = new(1f / Texture.Width, 1f / Texture.Height);
        return new(new(new Vector2(x, y) * texel, new Vector2(width, height) * texel), new(left, -top - height, width, height));
    }

    /// <summary>Fills the texture row by row. When it is full it grows, and in the end it starts over with what is still in use.</summary>
    bool FindRoom(int width, int height, out int x, out int y)
    {
        if (m_RowX + width > Width)
        {
            m_RowX = 0;
            m_RowY = m_RowY + m_RowHeight;
            m_RowHeight = 0;
        }
        if (m_RowY + height > Texture.Height)
            MakeRoom();
        (x, y) = (m_RowX, m_RowY);
        m_RowX += width;
        m_RowHeight = Math.Max(m_RowHeight, height);
        return y + height <= Texture.Height;
    }

    void MakeRoom()
    {
        if (Texture.Height < MaxHeight)
        {
            Clear(Texture.Height * 2);
            return;
        }
        // All that is shown at one time has to fit. Starting over for each letter would never end.
        bool isTooMuch = Clock.Frame - m_FullAt < QuickFrames;
        m_MaxSize = isTooMuch ? Math.Max(m_MaxSize / 2, LeastMaxSize) : UsualMaxSize;
        m_FullAt = Clock.Frame;
        Clear(MaxHeight);
    }

    void Clear(int height)
    {
        m_Glyphs.Clear();
        if (Texture?.Height != height)
        {
            Texture?.Destroy();
            Texture = new Texture(Width, height, "glyphs");
        }
        Span<Color32> corner = stackalloc Color32[16];
        corner.Fill(Color32.White);
        Texture.SetPixels(0, 0, 4, 4, corner);
        m_RowX = 5;
        m_RowY = 0;
        m_RowHeight = 5;
        Version++;
    }
}
