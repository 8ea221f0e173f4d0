namespace DezoBiz;

/// <summary>Where a reply may send the game: to an address as safe as its own, or to one of the program's own files.</summary>
static class ReplyAddress
{
    const string OwnFolder = "%streamingAssetsPath%";

    /// <summary>The folder of the app's own files, which is only read.</summary>
    public static string StreamingAssetsPath => Path.GetFullPath(Session.Current.Settings.ContentFolder);

    /// <param name="from">The address that the reply came from.</param>
    /// <exception cref="BadDataException">The game doesn't go there.</exception>
    public static string Resolve(string? place, string from, string name)
    {
        if (string.IsNullOrEmpty(place))
            throw new BadDataException($"it has no {name}");
        string resolved = place.Replace(OwnFolder, StreamingAssetsPath);
        return IsOwnFile(resolved) || WebAddress.IsSafe(resolved, from)
            ? resolved
            : throw new BadDataException($"its {name} leads to where the game doesn't go");
    }

    public static bool IsOwnFile(string place) => Path.IsPathRooted(place)
        && Path.GetFullPath(place).StartsWith(StreamingAssetsPath.TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar, StringComparison.Ordinal);
}
