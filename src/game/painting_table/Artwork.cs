namespace PaperTheatre.Painting;

/// <summary>What the line with photos has to show of a painting.</summary>
enum ArtworkNews
{
    /// <summary>Somebody has painted on: the next photo of it belongs there.</summary>
    Painted,
    /// <summary>Since then, a hand with the sponge has wiped a little off. It may have corrected a mistake, or begun to wipe all.</summary>
    Corrected,
    /// <summary>Nothing, until somebody paints on: a child has wanted a photo of it, or only a scrap is left.</summary>
    None,
}

/// <summary>
/// What is known of the painting on the table. It is kept with the paper. How much paint there is, is told by the part of the paper that is
/// painted, from 0 to 1.
/// </summary>
/// <param name="Begun">When it was begun. That tells it from all others.</param>
/// <param name="Photo">The file that shows it as it is; none when it has changed since, and empty while nothing on the paper needs a photo.</param>
/// <param name="Enough">Its photos hang there only when there is more paint than this: it was begun on the scrap of another one. 0 on clean paper.</param>
/// <param name="Whole">How much paint there was on the last photo for which somebody had painted on.</param>
/// <param name="News">What the line has to show of it.</param>
readonly record struct Artwork(DateTime Begun, string? Photo = "", float Enough = 0, float Whole = 0, ArtworkNews News = ArtworkNews.Painted)
{
    /// <summary>The part of its paint that a painting still has when somebody has only corrected it. With less, it looks torn.</summary>
    const float Corrected = 0.75f;

    /// <summary>The part with which somebody who paints on still goes on with it. Less is a scrap.</summary>
    const float GoesOn = 0.6f;

    /// <summary>How much paint is clearly more than a scrap, as a part of that.</summary>
    const float Continued = 1.1f;

    /// <summary>Whether the photo that is taken before the sponge wipes belongs on the line.</summary>
    /// <param name="isByHand">Whether a hand leads the sponge. One that wipes on and on has only begun with a correction.</param>
    public bool IsWorthHanging(float paint, bool isByHand) => News switch
    {
        ArtworkNews.Painted => paint > Enough,
        ArtworkNews.Corrected => !isByHand && IsCorrected(paint),
        _ => false,
    };

    /// <summary>Whether a hand with the sponge has left so much that it may only have corrected a mistake.</summary>
    public bool IsCorrected(float paint) => paint > Whole * Corrected;

    /// <summary>The painting once somebody has painted on.</summary>
    public Artwork Painted() => this with { Photo = null, News = ArtworkNews.Painted };

    /// <summary>The painting once a whole photo of it is taken.</summary>
    /// <param name="isWanted">Whether a child has wanted it.</param>
    public Artwork Photographed(float paint, bool isWanted) => this with
    {
        Whole = isWanted || News == ArtworkNews.Painted ? paint : Whole,
        News = isWanted ? ArtworkNews.None : News,
    };

    /// <summary>What the sponge has left of it. Whoever paints on goes on with the painting or, from a scrap, begins another one.</summary>
    /// <param name="isByHand">Whether a hand has led the sponge. One that was stopped while it wiped all of the paper leaves no painting to go on with.</param>
    public Artwork Wiped(float paint, bool isByHand)
    {
        bool isScrap = paint <= Whole * GoesOn;
        return isByHand && !isScrap
            ? this with { Enough = Math.Min(Enough, paint * Continued), News = News == ArtworkNews.Painted ? ArtworkNews.Corrected : News }
            : new(Clock.UtcNow, Photo, isScrap ? paint * Continued : 0, News: ArtworkNews.None);
    }
}
