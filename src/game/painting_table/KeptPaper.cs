using DezoDrawing;

namespace PaperTheatre.Painting;

/// <summary>The paper as it was left. It lies on the table again whenever somebody comes back, in the next game, too.</summary>
sealed class KeptPaper
{
    const string FileName = "painting.png";

    static readonly PerSession<KeptPaper> s_Current = new(static () => new());

    readonly string? m_File = Session.Current.Settings.DataFolder is { } folder ? Path.Combine(folder, FileName) : null;
    readonly Lock m_Writing = new();

    /// <summary>None before the first.</summary>
    volatile Painted? m_Latest;

    Painted? m_Written;
    int m_Changes;

    KeptPaper() => m_Latest = m_Written = Read();

    public static KeptPaper Current => s_Current.Value;

    /// <summary>Nobody changes the pixels any more, so every thread may read them.</summary>
    sealed record Painted(int Width, int Height, Color32[] Pixels);

    /// <summary>For whoever comes back.</summary>
    public void PutOn(DrawingSurface surface)
    {
        if (m_Latest is { } latest)
        {
            Texture picture = new(latest.Width, latest.Height, "painting");
            picture.SetPixels(latest.Pixels);
            surface.Load(picture);
            picture.DestroyNow();
        }
        m_Changes = surface.Changes;
    }

    /// <summary>No frame waits until it is packed and written. A failure is logged and costs only that; the next call tries again.</summary>
    public void Keep(DrawingSurface surface)
    {
        if (surface.RenderTexture is { } picture && surface.Changes != m_Changes)
            (m_Latest, m_Changes) = (new(picture.Width, picture.Height, picture.GetPixels()), surface.Changes);
        if (m_Latest != m_Written)
            _ = new Background<Painted?>(_ => Task.FromResult(Write()));
    }

    /// <summary>What was kept is on the disk when the call returns, for a game that may be ended right after.</summary>
    public void Finish() => Write();

    Painted? Write()
    {
        // Whoever comes first writes the latest, and leaves nothing to do for the others.
        lock (m_Writing)
        {
            if (m_File is null || m_Latest is not { } latest || latest == m_Written)
                return m_Written;
            try
            {
                SafeFile.WriteBytes(m_File, ImageFile.ToPng(latest.Width, latest.Height, latest.Pixels, isQuick: true));
                m_Written = latest;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The painting can't be saved: {exception.Message}");
            }
            return m_Written;
        }
    }

    Painted? Read()
    {
        if (m_File is null || !File.Exists(m_File))
            return null;
        try
        {
            if (ImageFile.Read(File.ReadAllBytes(m_File), "painting", mustBeWhole: true) is { } picture)
                return new(picture.Width, picture.Height, picture.GetPixels());
            Log.Warning($"The painting in {m_File} is damaged and set aside; the paper is blank.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The painting in {m_File} can't be read and is set aside; the paper is blank: {exception.Message}");
        }
        Log.Guard(() => SafeFile.SetAside(m_File));
        return null;
    }
}
