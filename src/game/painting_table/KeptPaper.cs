using System.Collections;
using System.Runtime.InteropServices;
using System.Text.Json;
using DezoDrawing;
using DezoPhoto;

namespace PaperTheatre.Painting;

/// <summary>The paper as it was left. It lies on the table again whenever somebody comes back, in the next game, too.</summary>
sealed class KeptPaper
{
    const string FileName = "painting.png";

    /// <summary>How many seconds pass until the painting is kept again, while somebody paints. Some ends come without a word, and no more than this is lost then.</summary>
    const float Often = 5;

    /// <summary>How many pixels of the paper are read in a frame.</summary>
    const int Piece = 1 << 17;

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
    sealed record Painted(int Width, int Height, Color32[] Pixels, Artwork Artwork)
    {
        public bool ShowsTheSame(Painted? other) => other is not null && (Width, Height, Artwork) == (other.Width, other.Height, other.Artwork)
            && MemoryMarshal.AsBytes(Pixels.AsSpan()).SequenceEqual(MemoryMarshal.AsBytes(other.Pixels.AsSpan()));
    }

    /// <summary>The kept painting; without one, a new one.</summary>
    public Artwork Artwork => m_Latest?.Artwork ?? new(Clock.UtcNow);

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
    public void Keep(DrawingSurface surface, in Artwork artwork)
    {
        if (surface.RenderTexture is { } picture && IsOutdated(surface, artwork))
            (m_Latest, m_Changes) = (new(picture.Width, picture.Height, picture.GetPixels(), artwork), surface.Changes);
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
            while (!IsOutdated(surface, easel.Artwork))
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
                (m_Latest, m_Changes) = (new(picture.Width, picture.Height, pixels, easel.Artwork), changes);
            Save();
        }
    }

    bool IsOutdated(DrawingSurface surface, in Artwork artwork) => surface.Changes != m_Changes || m_Latest is { } latest && latest.Artwork != artwork;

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
                    JsonSerializer.Serialize(stream, latest.Artwork);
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
                return new(picture.Width, picture.Height, picture.GetPixels(), ReadArtwork(file));
            Log.Warning($"The painting in {m_File} is damaged and set aside; the paper is blank.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The painting in {m_File} can't be read and is set aside; the paper is blank: {exception.Message}");
        }
        Log.Guard(() => SafeFile.SetAside(m_File));
        return null;
    }

    /// <summary>Reads what is known of the painting. It stands behind the picture, so neither of them is ever older than the other.</summary>
    static Artwork ReadArtwork(byte[] file)
    {
        // With this and a checksum, the picture ends.
        ReadOnlySpan<byte> known = file.AsSpan(file.AsSpan().LastIndexOf("IEND"u8) + 8);
        // Earlier versions knew only whether it was on a photo.
        if (known is [var isPhotographed])
            return new(default, isPhotographed == 1 ? EarlierLine.Draft : null);
        try
        {
            Artwork artwork = JsonSerializer.Deserialize<Artwork>(known);
            // When the game was closed, nobody could know whether the photo would reach the disk.
            return string.IsNullOrEmpty(artwork.Photo) || File.Exists(Path.Combine(CameraRoll.Folder ?? "", artwork.Photo)) ? artwork : artwork with { Photo = null };
        }
        catch (JsonException)
        {
            return new(Clock.UtcNow, Photo: null);
        }
    }
}
