namespace PaperTheatre.Painting;

/// <summary>
/// What a photo shows of a painting that may still change. Whoever only corrects something paints on: the next photo that the sponge asks
/// for takes the place of its last one on the line, which has room for a few only. Both stay among the user's pictures.
/// </summary>
/// <param name="small">The small photo.</param>
/// <param name="paper">The colour of the paper.</param>
/// <param name="isWanted">Whether a child has pressed the camera. Then the photo keeps its place.</param>
/// <param name="isStamped">Whether the stamp is on the photo already.</param>
sealed class Draft(Texture small, Color32 paper, bool isWanted, bool isStamped)
{
    /// <summary>How far apart two colours are that nobody takes for the same: the differences in red, green and blue, added up.</summary>
    const int Other = 60;

    /// <summary>How far a colour can be from the mixture of paint and paper that it is, in the same measure. Some crayons are nearly mixtures of others.</summary>
    const int Rounding = 12;

    /// <summary>How much of a painting the next photo still shows when somebody has gone on with it, and when that one can stand for both.</summary>
    const float Continued = 0.5f, Corrected = 0.8f;

    /// <summary>How much of a leftover the last photo has shown already.</summary>
    const float Leftover = 0.9f;

    /// <summary>What the photo shows. Whatever lies below the stamp is unknown, and has no alpha.</summary>
    readonly Color32[] m_Pixels = isStamped ? ReadBesideStamp(small) : small.GetPixels();
    string? m_File;
    bool m_IsOffLine;

    /// <summary>The photo as it hangs on the line.</summary>
    public Texture? Photo { get; set; }

    public bool IsWanted { get; } = isWanted;
    public Color32 Paper { get; } = paper;

    /// <summary>Whether the sponge for which it was taken, if any, has been put down. Until then, that leaves less and less.</summary>
    public bool IsWiped { get; set; } = isWanted;

    /// <summary>Whether a later photo shows the same painting, on which somebody has gone on.</summary>
    public bool IsContinuedBy(Draft later) => IsWiped && PartIn(later) >= Continued;

    /// <summary>Whether nothing is lost when the later photo takes the place of this one.</summary>
    public bool CanGiveWayTo(Draft later) => !IsWanted && PartIn(later) >= Corrected;

    /// <summary>Whether the photo only shows what the sponge has left of an earlier one.</summary>
    public bool IsLeftoverOf(Draft earlier) => PartIn(earlier, isLeftover: true) >= Leftover;

    /// <summary>Tells where the photo is kept.</summary>
    public void Keep(string? file)
    {
        m_File = file;
        if (m_IsOffLine)
            LeaveLine();
    }

    /// <summary>Has the photo hang on the line no more, neither in the next game.</summary>
    public void LeaveLine()
    {
        m_IsOffLine = true;
        if (m_File is { } file)
            PhotoLine.LeaveOut(file);
    }

    /// <summary>How much of what is painted here another photo shows as well.</summary>
    /// <param name="isLeftover">Whether less paint than there counts, too. Where the sponge came by, pixels are half paper, and a scrap is mostly edge.</param>
    float PartIn(Draft other, bool isLeftover = false)
    {
        int painted = 0, shown = 0;
        for (int i = 0; i < m_Pixels.Length; i++)
        {
            if (m_Pixels[i].A == 0 || other.m_Pixels[i].A == 0 || !AreApart(m_Pixels[i], Paper))
                continue;
            painted++;
            if (!AreApart(m_Pixels[i], other.m_Pixels[i]) || isLeftover && IsMixedFrom(other.m_Pixels[i], m_Pixels[i]))
                shown++;
        }
        return painted == 0 ? 1 : (float)shown / painted;
    }

    /// <summary>Whether a pixel shows some of the paint and, for the rest, paper.</summary>
    bool IsMixedFrom(Color32 paint, Color32 pixel)
    {
        float part = (float)Distance(pixel, Paper) / Math.Max(Distance(paint, Paper), 1);
        return part <= 1 && Distance(pixel, (Color32)Color.Lerp((Color)Paper, (Color)paint, part)) <= Rounding;
    }

    static Color32[] ReadBesideStamp(Texture photo)
    {
        Color32[] pixels = photo.GetPixels();
        // It is in the lower right corner, and no higher than wide.
        int left = (int)(photo.Width * (1 - PhotoCorner.StampPadding.X - PhotoCorner.StampSize));
        int rows = (int)(photo.Height * PhotoCorner.StampPadding.Y + photo.Width * PhotoCorner.StampSize) + 1;
        for (int row = 0; row < rows; row++)
            pixels.AsSpan(row * photo.Width + left, photo.Width - left).Clear();
        return pixels;
    }

    static bool AreApart(Color32 a, Color32 b) => Distance(a, b) > Other;
    static int Distance(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);
}
