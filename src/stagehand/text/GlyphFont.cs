namespace Stagehand;

/// <summary>A character as a picture. Lengths are in pixels; the rectangle lies round the place where the character begins on its line.</summary>
public readonly record struct GlyphPicture(Rect Pixels, Rect Uv, float Advance);

/// <summary>
/// Characters of one size in a texture of their own, for whoever draws letters one by one. Texts on canvases and in scenes need
/// nothing of it: they have labels.
/// </summary>
public sealed class GlyphFont
{
    readonly GlyphAtlas m_Atlas = new();
    readonly Dictionary<char, GlyphPicture?> m_Characters = [];
    readonly TextLayout m_Layout = new();
    readonly TextSettings m_Settings;
    int m_Version;

    /// <param name="family">One of the game's or the system's fonts.</param>
    public GlyphFont(string family, int size)
    {
        m_Settings = new() { Font = new Font { Family = family }, Size = size, ReadsMarks = false, Wraps = false };
        m_Layout.Arrange("X", m_Settings, new(float.PositiveInfinity));
        LineHeight = m_Layout.Size.Y;
        Material = new Material(Shaders.Textured, family) { MainTexture = m_Atlas.Texture };
    }

    /// <summary>Told when the texture was full, and every character in it has got another place.</summary>
    public event Action? Rebuilt;

    public float LineHeight { get; }

    /// <summary>Shows the texture with all characters.</summary>
    public Material Material { get; }

    /// <summary>Puts the characters into the texture.</summary>
    public void Request(string text)
    {
        foreach (char character in text)
        {
            if (!m_Characters.ContainsKey(character))
                m_Characters[character] = Draw(character);
        }
        if (m_Version == m_Atlas.Version)
            return;
        m_Version = m_Atlas.Version;
        Material.MainTexture = m_Atlas.Texture;
        foreach (char character in m_Characters.Keys.ToArray())
            m_Characters[character] = Draw(character);
        Log.GuardEach(Rebuilt, static handler => handler());
    }

    /// <summary>
    /// Gives the picture of a character. False for one that hasn't been requested, and for one that nothing can be seen of in any font.
    /// </summary>
    public bool TryGet(char character, out GlyphPicture picture)
    {
        GlyphPicture? found = m_Characters.GetValueOrDefault(character);
        picture = found ?? default;
        return found is not null;
    }

    GlyphPicture? Draw(char character)
    {
        m_Layout.Arrange(character.ToString(), m_Settings, new(float.PositiveInfinity));
        float advance = m_Layout.Characters[0].Advance;
        if (m_Layout.Glyphs.IsEmpty)
            return advance > 0 ? new(default, default, advance) : null;
        PlacedGlyph glyph = m_Layout.Glyphs[0];
        AtlasGlyph drawn = m_Atlas.Place(glyph.Face, glyph.Id, glyph.Size, Vector2.Zero);
        return new(drawn.Pixels, drawn.Uv, advance);
    }
}
