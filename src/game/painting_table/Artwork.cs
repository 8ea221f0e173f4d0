namespace PaperTheatre.Painting;

/// <summary>
/// What is known of the painting on the table. It is kept with the paper. Which of its photos hang on the line is told by how much paint there
/// is: by the part of the paper that is painted, from 0 to 1.
/// </summary>
/// <param name="Begun">When it was begun. That tells it from all others.</param>
/// <param name="Photo">The file that shows it as it is; none when it has changed since, and empty while nothing on the paper needs a photo.</param>
/// <param name="Enough">Its next photo hangs there when there is more paint than this.</param>
/// <param name="Left">How much a hand with the sponge has left of it. Where there is more, somebody has painted on.</param>
readonly record struct Artwork(DateTime Begun, string? Photo = "", float Enough = 0, float Left = 0)
{
    /// <summary>The part of its paint that a painting still has when somebody has only corrected it. Less is a scrap.</summary>
    const float Corrected = 0.6f;

    /// <summary>How much paint is clearly more, as a part of what there was. A little may be a mistake, or what has remained of one.</summary>
    const float Continued = 1.1f;

    /// <summary>Whether a photo hangs on the line that is taken before the sponge wipes.</summary>
    /// <param name="isByHand">Whether a hand leads the sponge. It may only correct a mistake, or wipe on and on.</param>
    public bool IsWorthHanging(float paint, bool isByHand)
    {
        bool isPaintedOn = paint > Left;
        return isByHand ? isPaintedOn && paint > Enough * Continued : paint > (isPaintedOn ? Enough : Enough * Continued);
    }

    /// <summary>The painting once a photo of it hangs there. Beside one that a child has wanted, it hangs again only when there is more of it.</summary>
    public Artwork Hung(float paint, bool isWanted) => this with { Enough = Math.Max(Enough, isWanted ? paint : paint * Corrected) };

    /// <summary>What the sponge has left of it. Whoever paints on goes on with the painting or, from a scrap, begins another one.</summary>
    /// <param name="isByHand">Whether a hand has led the sponge. One that was stopped while it wiped all of the paper leaves a scrap.</param>
    public Artwork Wiped(float paint, bool isByHand) => isByHand && paint > Enough * Corrected
        ? this with { Enough = Math.Min(Enough, paint), Left = paint }
        : new(Clock.UtcNow, Photo, paint * Continued, paint);
}
