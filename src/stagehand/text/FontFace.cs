using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Stagehand;

/// <summary>One weight of a font: which characters it has, how they stand side by side, and their outlines.</summary>
sealed class FontFace
{
    static readonly uint[] s_PictureTables = [Tag.Parse("CBDT"), Tag.Parse("sbix"), Tag.Parse("SVG "), Tag.Parse("COLR")];
    readonly HarfBuzzSharp.Font m_Shaper;
    readonly SKFont m_Outlines;
    readonly float m_UnitsPerEm;
    readonly bool m_HasPictures;

    public FontFace(SKTypeface typeface, bool makeBold = false)
    {
        // Without hinting a text has the same shape at every scale, so zooming never moves a line break.
        m_Outlines = new SKFont(typeface) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true, Embolden = makeBold && !typeface.IsBold };
        m_HasPictures = Array.Exists(s_PictureTables, table => typeface.GetTableSize(table) > 0);
        Face face = new((_, tag) => ReadTable(typeface, tag));
        m_Shaper = new HarfBuzzSharp.Font(face);
        m_Shaper.SetFunctionsOpenType();
        m_UnitsPerEm = typeface.UnitsPerEm;
        m_Shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        m_Outlines.Size = 1;
        (Ascent, Descent) = (-m_Outlines.Metrics.Ascent, m_Outlines.Metrics.Descent);
    }

    /// <summary>How far letters reach above the base line, for a font of size 1.</summary>
    public float Ascent { get; }
    public float Descent { get; }

    /// <summary>Whether the face can draw the character. Fonts of coloured pictures know many of which they have no outline.</summary>
    public bool Has(int character)
    {
        if (!m_HasPictures)
            return m_Outlines.ContainsGlyph(character);
        ushort glyph = m_Outlines.GetGlyph(character);
        using SKPath? outline = glyph == 0 ? null : Outline(glyph, 1);
        return outline is { IsEmpty: false };
    }

    /// <summary>Turns the characters in the buffer into glyphs. Their lengths are in the font's own units, which <see cref="ToEm"/> converts.</summary>
    public void Shape(HarfBuzzSharp.Buffer buffer) => m_Shaper.Shape(buffer);

    public float ToEm(int units) => units / m_UnitsPerEm;

    /// <summary>The glyph's shape in pixels, y down, around its origin on the base line. Null for one that has none, such as a space.</summary>
    public SKPath? Outline(ushort glyph, float size)
    {
        m_Outlines.Size = size;
        SKPath? outline = m_Outlines.GetGlyphPath(glyph);
        return glyph == 0 && outline is not { IsEmpty: false } ? Box(size) : outline;
    }

    /// <summary>The box that stands for a missing character, in fonts that have none of their own.</summary>
    static SKPath Box(float size)
    {
        using SKPathBuilder box = new() { FillType = SKPathFillType.EvenOdd };
        box.AddRect(new(0.06f * size, -0.7f * size, 0.5f * size, 0));
        box.AddRect(new(0.12f * size, -0.64f * size, 0.44f * size, -0.06f * size));
        return box.Detach();
    }

    static Blob ReadTable(SKTypeface typeface, Tag tag)
    {
        int size = typeface.GetTableSize(tag);
        if (size <= 0)
            return Blob.Empty;
        nint data = Marshal.AllocHGlobal(size);
        typeface.TryGetTableData(tag, 0, size, data);
        return new Blob(data, size, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(data));
    }
}
