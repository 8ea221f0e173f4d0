using System.Buffers;

namespace Stagehand;

/// <summary>
/// A picture that shaders can read. Its pixels are kept, so it can be changed, stored and drawn by whatever device there is;
/// the card gets them when it first shows them. Rows go from the bottom up, as y does.
/// </summary>
public class Texture : EngineObject
{
    readonly Color32[] m_Pixels;
    GraphicsDevice? m_Device;
    int m_Surface;
    int m_FirstChangedRow, m_ChangedRows;

    public Texture(int width, int height, string name = "") : this(width, height, name, hasPixels: true) { }

    private protected Texture(int width, int height, string name, bool hasPixels)
    {
        if (width is < 1 or > MaxSize || height is < 1 or > MaxSize)
            throw new EngineException($"Texture '{name}' can't be {width} x {height} pixels; each side can have 1 to {MaxSize}.");
        Width = width;
        Height = height;
        Name = name;
        m_Pixels = hasPixels ? new Color32[width * height] : [];
        m_ChangedRows = height;
    }

    ~Texture() => m_Device?.Drop(m_Surface);

    /// <summary>
    /// The most pixels that a side can have: what every card that runs OpenGL 3.3 in practice can do. Small computers may end at 4096,
    /// beyond their screens.
    /// </summary>
    public const int MaxSize = 8192;

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whether pixels run into each other when the picture is shown larger.</summary>
    public bool IsSmooth { get; init; } = true;

    /// <summary>Whether the picture goes on beyond its edges, instead of its last pixels.</summary>
    public bool Repeats { get; init; }

    public static Texture Filled(int width, int height, Color32 color)
    {
        Texture texture = new(width, height);
        texture.m_Pixels.AsSpan().Fill(color);
        return texture;
    }

    /// <summary>The pixels as they are now; for a target, what has been drawn into it.</summary>
    public virtual Color32[] GetPixels() => [.. m_Pixels];

    public void SetPixels(ReadOnlySpan<Color32> pixels) => SetPixels(0, 0, Width, Height, pixels);

    /// <summary>Changes a part of the picture; the card gets only the rows that it covers.</summary>
    public virtual void SetPixels(int x, int y, int width, int height, ReadOnlySpan<Color32> pixels)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height || pixels.Length != width * height)
            throw new EngineException($"{pixels.Length} pixels for {width} x {height} at {x}, {y} don't fit into texture '{Name}' of {Width} x {Height}.");
        for (int row = 0; row < height; row++)
            pixels.Slice(row * width, width).CopyTo(m_Pixels.AsSpan((y + row) * Width + x));
        int last = m_ChangedRows == 0 ? y + height : Math.Max(m_FirstChangedRow + m_ChangedRows, y + height);
        m_FirstChangedRow = m_ChangedRows == 0 ? y : Math.Min(m_FirstChangedRow, y);
        m_ChangedRows = last - m_FirstChangedRow;
    }

    /// <summary>The texture's surface on this device, with everything that has been changed.</summary>
    internal int SurfaceOn(GraphicsDevice device)
    {
        if (IsGone)
            throw new EngineException($"Texture '{Name}' is gone; it can't be drawn any more.");
        if (device != m_Device)
        {
            m_Device?.Drop(m_Surface);
            device.MakeRoom(CardBytes);
            m_Device = device;
            m_Surface = CreateSurface(device);
            (m_FirstChangedRow, m_ChangedRows) = (0, m_Pixels.Length / Width);
        }
        if (m_ChangedRows > 0)
            WriteChanges(device);
        return m_Surface;
    }

    private protected virtual int CreateSurface(GraphicsDevice device) => device.CreateTexture(Width, Height, IsSmooth, Repeats);

    private protected override void Remove()
    {
        m_Device?.Drop(m_Surface);
        m_Device = null;
        GC.SuppressFinalize(this);
    }

    /// <summary>How many bytes the card needs for the texture, more or less.</summary>
    private protected virtual long CardBytes => 4L * Width * Height;

    void WriteChanges(GraphicsDevice device)
    {
        ReadOnlySpan<Color32> rows = m_Pixels.AsSpan(m_FirstChangedRow * Width, m_ChangedRows * Width);
        Color32[] premultiplied = ArrayPool<Color32>.Shared.Rent(rows.Length);
        for (int i = 0; i < rows.Length; i++)
            premultiplied[i] = Premultiply(rows[i]);
        device.Write(m_Surface, Width, m_FirstChangedRow, premultiplied.AsSpan(0, rows.Length));
        ArrayPool<Color32>.Shared.Return(premultiplied);
        m_ChangedRows = 0;
    }

    static Color32 Premultiply(Color32 c) => new((byte)((c.R * c.A + 127) / 255), (byte)((c.G * c.A + 127) / 255), (byte)((c.B * c.A + 127) / 255), c.A);
}
