using System.Text.RegularExpressions;
using DezoPhoto;

namespace PaperTheatre.Painting;

/// <summary>
/// What hung on the line in earlier versions of the game. Those took the latest photos, each at the place that its number among all of them
/// gave it, but for a list of those that had been left out.
/// </summary>
static partial class EarlierLine
{
    /// <summary>The photo of the painting that still lies on the table; empty when that has none, or a child has wanted it.</summary>
    public static string Draft => Preferences.GetText("Painting.Draft");

    /// <summary>The names that photos got, also with the number of one that was taken in the same moment as another.</summary>
    [GeneratedRegex(@"^\d{4}-\d\d-\d\d-\d{6}\.\d{3}(-\d+)?\.png$")]
    private static partial Regex PhotoName { get; }

    /// <summary>Finds what hung in each of so many places, the oldest first. None where nobody can look.</summary>
    public static IEnumerable<(int Place, string File)> Find(int places)
    {
        string[] leftOut = Preferences.GetText("Painting.LeftOut").Split('/');
        try
        {
            return Directory.Exists(CameraRoll.Folder)
                ? [.. Directory.GetFiles(CameraRoll.Folder).Select(static file => Path.GetFileName(file)).Where(static file => PhotoName.IsMatch(file)).Except(leftOut)
                    .OrderBy(Path.GetFileNameWithoutExtension, StringComparer.Ordinal).Select((file, number) => (number % places, file)).TakeLast(places)]
                : [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }
}
