using DezoDrawing;

namespace PaperTheatre.Painting;

/// <summary>Where something is to be seen on the paper, by a small photo of it.</summary>
sealed class Coverage
{
    /// <summary>How far the colour of wiped paper can be from that of fresh paper: the differences in red, green and blue, each up to 255, added up.</summary>
    const int Rounding = 6;

    /// <summary>
    /// How much of such differences nobody sees, added up over all of the photo. The sponge can leave a thread between two of its ways, where somebody painted
    /// meanwhile; the smallest dot is several times as much.
    /// </summary>
    const int Unseen = 150;

    /// <summary>From which such difference on a place counts as painted all over. Every crayon makes a larger one.</summary>
    const int Opaque = 180;

    /// <summary>The part of a mistake that may remain where a small hand has wiped it.</summary>
    const float Trace = 0.3f;

    /// <summary>The photo, row by row from the lower left, and how much more than bare paper each pixel shows.</summary>
    readonly Color32[] m_Pixels = [];
    readonly int[] m_Paint = [];
    readonly int m_Width, m_Height;

    public Coverage(DrawingSurface? surface)
    {
        if (surface is not { RenderTexture: { } picture })
            return;
        RenderTexture small = PhotoCorner.MakeSmall(picture);
        (m_Width, m_Height) = (small.Width, small.Height);
        Color32 paper = (Color32)surface.Color;
        m_Pixels = small.GetPixels();
        m_Paint = Array.ConvertAll(m_Pixels, pixel => Math.Max(0, Math.Abs(pixel.R - paper.R) + Math.Abs(pixel.G - paper.G) + Math.Abs(pixel.B - paper.B) - Rounding));
        small.DestroyNow();
    }

    public bool IsBlank => m_Paint.Sum() < Unseen;

    /// <summary>The part of the paper that is painted, from 0 to 1, however fine the picture is.</summary>
    public float Paint => m_Paint.Sum(static paint => Math.Min(paint, Opaque)) / (float)Opaque / Math.Max(m_Paint.Length, 1);

    /// <summary>Whether more than traces are still there of what was painted between two earlier looks.</summary>
    public bool Keeps(Coverage painted, Coverage before)
    {
        // A window that has grown meanwhile has another picture.
        if (m_Pixels.Length != painted.m_Pixels.Length || m_Pixels.Length != before.m_Pixels.Length)
            return true;
        int fresh = 0, kept = 0;
        for (int i = 0; i < m_Pixels.Length; i++)
        {
            if (painted.m_Paint[i] == 0 || painted.m_Pixels[i] == before.m_Pixels[i])
                continue;
            fresh++;
            kept += m_Pixels[i] == painted.m_Pixels[i] ? 1 : 0;
        }
        return kept > fresh * Trace;
    }

    /// <summary>Counts the pixels with paint in a rectangle, whose corners are given in parts of the paper.</summary>
    public int Count(Vector2 min, Vector2 max)
    {
        Vector2 size = new(m_Width, m_Height);
        (min, max) = (Vector2.Clamp(min * size, default, size), Vector2.Clamp(max * size, default, size));
        int count = 0;
        for (int y = (int)min.Y; y < (int)max.Y; y++)
        {
            foreach (int paint in m_Paint.AsSpan(y * m_Width + (int)min.X, (int)max.X - (int)min.X))
                count += paint > 0 ? 1 : 0;
        }
        return count;
    }
}
