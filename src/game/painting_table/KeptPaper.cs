using System.Collections;
using System.Runtime.InteropServices;
using DezoDrawing;

namespace PaperTheatre.Painting;

/// <summary>The paper as it was left. It lies on the table again whenever somebody comes back, in the next game, too.</summary>
sealed class KeptPaper
{
    const string FileName = "painting.png";

    /// <summary>How many seconds pass until the painting is kept again, while somebody paints. Some ends come without a word, and no more than this is lost then.</summary>
    const float Often = 5;

    /// <summary>How many pixels of the paper are read in a frame.</summary>
    const int Piece = 1 << 17;

    /// <summary>The last byte of the file when the painting is on a photo. It stands behind the picture, so neither of them is ever older than the other.</summary>
    const byte Photographed = 1;

    static readonly PerSession<KeptPaper> s_Current = new(static () => new());

    readonly string? m_File = Session.Current.Settings.DataFolder is { } folder ? Path.Combine(folder, FileName) : null;
    readonly BackgroundWriter m_Writer = new();

    /// <summary>The painting as it was kept last; none before the first.</summary>
    volatile Painted? m_Latest;

    Painted? m_Written;
    int m_Changes;

    KeptPaper() => m_Latest = m_Written = Read();

    public static KeptPaper Current => s_Current.Value;

    /// <summary>A painting that was kept. Nobody changes its pixels any more, so every thread may read them.</summary>
    /// <param name="IsPhotographed">Whether all that is to be seen there is on a photo.</param>
    sealed record Painted(int Width, int Height, Color32[] Pixels, bool IsPhotographed)
    {
        public bool ShowsTheSame(Painted? other) => other is not null && (Width, Height, IsPhotographed) == (other.Width, other.Height, other.IsPhotographed)
            && MemoryMarshal.AsBytes(Pixels.AsSpan()).SequenceEqual(MemoryMarshal.AsBytes(other.Pixels.AsSpan()));
    }

    /// <summary>Whether the kept painting is on a photo, or there is none.</summary>
    public bool IsPhotographed => m_Latest is not { IsPhotographed: false };

    /// <summary>Puts the kept painting back on the paper.</summary>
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

    /// <summary>Keeps all that is on the paper now, and has it written to the disk.</summary>
    public void Keep(DrawingSurface surface, bool isPhotographed)
    {
        if (surface.RenderTexture is { } picture && IsOutdated(surface, isPhotographed))
            (m_Latest, m_Changes) = (new(picture.Width, picture.Height, picture.GetPixels(), isPhotographed), surface.Changes);
        Save();
    }

    /// <summary>
    /// Keeps the painting again and again while the table stands: when nobody paints for a moment and, while fingers never rest, every few
    /// seconds. It is read piece by piece, so that no stroke is late. What is painted meanwhile may be cut; it comes whole with the next.
    /// </summary>
    public IEnumerator KeepUp(Easel easel, DrawingSurface surface)
    {
        if (m_File is null)
            yield break;
        for (float kept = float.MinValue; ; kept = Clock.Now)
        {
            while (!IsOutdated(surface, easel.IsPhotographed))
                yield return null;
            float begun = Clock.Now;
            while (Clock.Now - kept < Often || m_Writer.IsBusy || (easel.IsInUse && Clock.Now - begun < Often))
                yield return null;
            if (surface.RenderTexture is not { } picture)
                continue;
            (int changes, int row) = (surface.Changes, 0);
            Color32[] pixels = GC.AllocateUninitializedArray<Color32>(picture.Width * picture.Height);
            while (row < picture.Height && picture == surface.RenderTexture)
            {
                int rows = Math.Clamp(Piece / picture.Width, 1, picture.Height - row);
                picture.GetPixels(0, row, picture.Width, rows, pixels.AsSpan(row * picture.Width));
                row += rows;
                yield return null;
            }
            // Whoever has left meanwhile has kept more; and a window that grows has another picture.
            if (row == picture.Height && changes >= m_Changes)
                (m_Latest, m_Changes) = (new(picture.Width, picture.Height, pixels, easel.IsPhotographed), changes);
            Save();
        }
    }

    bool IsOutdated(DrawingSurface surface, bool isPhotographed) => surface.Changes != m_Changes || isPhotographed != IsPhotographed;

    /// <summary>Has the painting written to the disk, unless it is there already. No frame waits for that. A failure is logged and costs only that; the next call tries again.</summary>
    void Save()
    {
        if (m_Latest != m_Written)
            m_Writer.Add(Write);
    }

    void Write()
    {
        // Of several that wait, the first writes the latest and leaves nothing to do for the others.
        if (m_File is null || m_Latest is not { } latest || latest == m_Written)
            return;
        try
        {
            // Whoever paints beside the paper changes nothing.
            if (!latest.ShowsTheSame(m_Written))
                SafeFile.Write(m_File, stream =>
                {
                    stream.Write(ImageFile.ToPng(latest.Width, latest.Height, latest.Pixels, isQuick: true));
                    stream.WriteByte(latest.IsPhotographed ? Photographed : (byte)0);
                });
            m_Written = latest;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The painting can't be saved: {exception.Message}");
        }
    }

    Painted? Read()
    {
        if (m_File is null || !File.Exists(m_File))
            return null;
        try
        {
            byte[] file = File.ReadAllBytes(m_File);
            if (ImageFile.Read(file, "painting", mustBeWhole: true) is { } picture)
                return new(picture.Width, picture.Height, picture.GetPixels(), file[^1] == Photographed);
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
