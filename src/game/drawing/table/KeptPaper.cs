namespace PaperTheatre.Painting;

/// <summary>The paper as it was left. It lies on the table again whenever somebody comes back, in the next game, too.</summary>
static class KeptPaper
{
    const string FileName = "painting.png";

    static readonly PerSession<Texture?> s_Latest = new(Read);
    static readonly PerSession<bool> s_IsUnsaved = new();

    /// <summary>None before the first.</summary>
    public static Texture? Picture => s_Latest.Value;

    static string? FilePath => Session.Current.Settings.DataFolder is { } folder ? Path.Combine(folder, FileName) : null;

    /// <summary>
    /// It is on the disk when the call returns: the game may be ended right after. A failure is logged and costs only that; the next call tries again.
    /// </summary>
    /// <param name="picture">Belongs to this class from now on.</param>
    public static void Keep(Texture picture)
    {
        if (Picture is { } last)
        {
            if (!s_IsUnsaved.Value && IsSame(last, picture))
            {
                picture.DestroyNow();
                return;
            }
            last.DestroyNow();
        }
        (s_Latest.Value, s_IsUnsaved.Value) = (picture, true);
        if (FilePath is not { } path)
            return;
        try
        {
            SafeFile.WriteBytes(path, ImageFile.ToPng(picture, isQuick: true));
            s_IsUnsaved.Value = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The painting can't be saved: {exception.Message}");
        }
    }

    static Texture? Read()
    {
        if (FilePath is not { } path || !File.Exists(path))
            return null;
        try
        {
            if (ImageFile.Read(File.ReadAllBytes(path), "painting", mustBeWhole: true) is { } picture)
                return picture;
            Log.Warning($"The painting in {path} is damaged and set aside; the paper is blank.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The painting in {path} can't be read and is set aside; the paper is blank: {exception.Message}");
        }
        Log.Guard(() => SafeFile.SetAside(path));
        return null;
    }

    static bool IsSame(Texture a, Texture b) => (a.Width, a.Height) == (b.Width, b.Height) && a.GetPixels().AsSpan().SequenceEqual(b.GetPixels());
}
