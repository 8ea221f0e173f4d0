using System.Globalization;

namespace DezoPhoto;

/// <summary>
/// Keeps photos where the owner of the device looks for pictures. Where that is unknown, they lie below the folder of all that the game
/// keeps.
/// </summary>
public static class CameraRoll
{
    const string BelowData = "Pictures";

    /// <summary>The folder in which photos are kept; null when nothing is kept of this run.</summary>
    public static string? Folder => DeviceProfile.Current.PictureFolder
        ?? (Session.Current.Settings.DataFolder is { } data ? Path.Combine(data, BelowData) : null);

    /// <summary>The file name for a photo that is kept now: the date and the time.</summary>
    public static string DefaultName => Clock.LocalNow.ToString("yyyy-MM-dd-HHmmss.fff", CultureInfo.InvariantCulture) + ".png";

    /// <returns>The file, or null when nothing is kept of this run.</returns>
    public static string? Save(Texture texture) => Save(texture, DefaultName);

    /// <param name="pngName">The name of the file, without folders. Where there is such a picture, this one gets a number: no picture takes the place of another.</param>
    /// <exception cref="IOException">There is no room, or nobody may write there.</exception>
    public static string? Save(Texture texture, string pngName)
    {
        EnsureBareName(pngName);
        return Folder is { } folder ? SafeFile.WriteNew(Path.Combine(folder, pngName), ImageFile.ToPng(texture)) : null;
    }

    /// <summary>
    /// Returns what saves the photo, as it is now, without holding up the game: packing a picture takes longer than a frame. When that has
    /// failed it can be called again. The first failure is logged, also when the game is over by then.
    /// </summary>
    /// <param name="pngName">As in <see cref="Save(Texture, string)"/>.</param>
    public static Func<BackgroundWork<string?>> PrepareSaving(Texture texture, string pngName)
    {
        EnsureBareName(pngName);
        string? folder = Folder;
        int width = texture.Width;
        int height = texture.Height;
        Color32[]? pixels = texture.GetPixels();
        byte[]? png = null;
        bool hasFailed = false;
        // Each by itself: none takes the place of another, and on a slow disk they would wait for each other until the game is over.
        return () => new BackgroundWriter().Begin(() =>
        {
            if (folder is null)
                return null;
            png ??= ImageFile.ToPng(width, height, pixels!);
            // One that waits for another try needs less memory so.
            pixels = null;
            try
            {
                return SafeFile.WriteNew(Path.Combine(folder, pngName), png);
            }
            catch (Exception exception) when (!hasFailed)
            {
                hasFailed = true;
                Log.Warning($"The photo could not be kept: {exception.Message}");
                throw;
            }
        });
    }

    static void EnsureBareName(string name)
    {
        if (string.IsNullOrWhiteSpace(name) || name is "." or ".." || name.AsSpan().IndexOfAny("/\\:\0") >= 0)
            throw new ArgumentException($"A picture can't be called '{name}'; its name says nothing of folders.", nameof(name));
    }
}
