/*
 * Draws path text onto an Outline, one command per turn of the loop. A NumberReader hands over
 * letters and numbers strictly in order, while the outline keeps the pen position that relative
 * commands and short curves start from. Malformed text ends in a FormatException, by which time
 * earlier commands have already reached the outline.
 */
namespace Packer.Art;

/// <summary>Draws what the "d" of a path says.</summary>
static class PathData
{
    public static void Draw(string text, Outline outline)
    {
        NumberReader reader = new(text);
        if (reader.IsAtEnd)
            return;
        char command = default;
        // The curve that went before, whose last handle the short forms continue.
        Vector2 lastHandle = default;
        char lastCommand = default;
        while (!reader.IsAtEnd)
        {
            // Numbers without a letter repeat the last command. Z reads none, so repeating it
            // would loop without moving on.
            if (reader.TryLetter(out char letter))
                command = letter;
            else if (command is default(char) or 'Z' or 'z')
                throw new FormatException($"a command is missing before '{reader.Rest}'");
            if (lastCommand == default && command is not ('M' or 'm'))
                throw new FormatException("the path must begin with M");

            // Small letters count from the pen, capitals from zero.
            Vector2 at = outline.At, origin = char.IsAsciiLetterLower(command) ? at : default;
            char kind = char.ToUpperInvariant(command);
            switch (kind)
            {
                case 'M':
                    outline.MoveTo(origin + reader.Point());
                    // Further points are lines.
                    command = command == 'M' ? 'L' : 'l';
                    break;
                case 'L':
                    outline.LineTo(origin + reader.Point());
                    break;
                case 'H':
                    outline.LineTo(new(origin.X + reader.Number(), at.Y));
                    break;
                case 'V':
                    outline.LineTo(new(at.X, origin.Y + reader.Number()));
                    break;
                case 'C' or 'S':
                    // S mirrors the last handle through the pen: pen (10,0) and handle (8,3) give
                    // (12,-3).
                    Vector2 first = kind == 'C' ? origin + reader.Point() : lastCommand is 'C' or 'S' ? 2 * at - lastHandle : at;
                    lastHandle = origin + reader.Point();
                    outline.CurveTo(first, lastHandle, origin + reader.Point());
                    break;
                case 'Q' or 'T':
                    // Stored even when mirrored, so that a run of T goes on from it.
                    lastHandle = kind == 'Q' ? origin + reader.Point() : lastCommand is 'Q' or 'T' ? 2 * at - lastHandle : at;
                    outline.CurveTo(lastHandle, origin + reader.Point());
                    break;
                case 'A':
                    // Arguments are evaluated left to right, which is the order of the text.
                    outline.ArcTo(reader.Point(), reader.Number(), reader.Flag(), reader.Flag(), origin + reader.Point());
                    break;
                case 'Z':
                    outline.Close();
                    break;
                default:
                    throw new FormatException($"'{command}' is no path command");
            }
            lastCommand = kind;
        }
        // A path needs no Z at its end: this adds the contour that is still open.
        outline.Close();
    }
}
