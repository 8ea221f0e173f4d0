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

    /// <summary>How much more than bare paper each pixel shows, row by row from the lower left.</summary>
    readonly int[] m_Paint = [];
    readonly int m_Width, m_Height;

    public Coverage(DrawingSurface? surface)
    {
        if (surface is not { RenderTexture: { } picture })
            return;
        RenderTexture small = PhotoCorner.MakeSmall(picture);
        (m_Width, m_Height) = (small.Width, small.Height);
        Color32 paper = (Color32)surface.Color;
        m_Paint = Array.ConvertAll(small.GetPixels(), pixel => Math.Max(0, Math.Abs(pixel.R - paper.R) + Math.Abs(pixel.G - paper.G) + Math.Abs(pixel.B - paper.B) - Rounding));
        small.DestroyNow();
    }

    public bool IsBlank => m_Paint.Sum() < Unseen;

    /// <summary>The part of the paper that is painted, from 0 to 1, however fine the picture is.</summary>
    public float Paint => m_Paint.Sum(static paint => Math.Min(paint, Opaque)) / (float)Opaque / Math.Max(m_Paint.Length, 1);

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
