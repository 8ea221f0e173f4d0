namespace PaperTheatre.Painting;

/// <summary>What is known of the painting on the table. It is kept with the paper.</summary>
/// <param name="Begun">When it was begun. That tells it from all others.</param>
/// <param name="Photo">The file that shows it as it is; none when it has changed since, and empty while nothing on the paper needs a photo.</param>
/// <param name="Enough">Its next photo hangs on the line when more of the paper is painted than this part, from 0 to 1. What the sponge leaves of a picture is less.</param>
readonly record struct Artwork(DateTime Begun, string? Photo = "", float Enough = 0);
