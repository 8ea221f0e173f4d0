using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>
/// The one way to the graphics card. Surfaces, which are textures and targets, go by number; 0 is none. All of it is for the
/// main thread, except <see cref="Drop"/>.
/// </summary>
public abstract class GraphicsDevice : IDisposable
{
    /// <summary>How many bytes of the card can fill with what nobody holds any more, before somebody cleans up.</summary>
    const long MostWaste = 256 << 20;

    readonly ConcurrentQueue<int> m_Dropped = new();
    long m_TakenSinceCleaning;

    /// <summary>The name that the driver gives to what draws.</summary>
    public virtual string Name => "";
    public virtual string Vendor => "";
    public virtual string Version => "";

    /// <summary>False for a device that shows nothing: nobody then needs to prepare anything for it.</summary>
    internal abstract bool IsDrawing { get; }

    internal abstract int CreateTexture(int width, int height, bool isSmooth, bool repeats);

    /// <summary>A texture that can be drawn into. The card may give fewer samples than asked for.</summary>
    internal abstract int CreateTarget(int width, int height, int samples, bool isSmooth);

    /// <summary>Puts whole rows into a texture, from the bottom up, in premultiplied colours.</summary>
    internal abstract void Write(int texture, int width, int firstRow, ReadOnlySpan<Color32> rows);

    /// <summary>Reads what a part of the target shows, from the bottom up, in premultiplied colours.</summary>
    internal abstract void Read(int target, in PixelRect area, Span<Color32> pixels);

    internal abstract void Free(int surface);

    /// <summary>Chooses the part of a target into which all that follows goes.</summary>
    internal abstract void SetTarget(int target, in PixelRect area);

    /// <summary>Clears the marks of the stencil in the area of the target and, if there is one, fills it with the premultiplied colour.</summary>
    internal abstract void Clear(Vector4? color);

    /// <summary>Room for at least so many vertices and indices, to be filled before the next <see cref="Draw"/>.</summary>
    internal abstract GeometryRoom TakeRoom(int vertices, int indices);

    /// <summary>Draws what has been put into the room: so many vertices and indices of it. The indices count from the room's first vertex.</summary>
    internal abstract void Draw(ReadOnlySpan<DrawCall> calls, int vertices, int indices, in Matrix4x4 sceneToClip);

    /// <summary>Puts the target into the window, as large as that is.</summary>
    internal abstract void Present(int target, int width, int height);

    /// <summary>Says, from any thread, that nobody uses the surface any more. It is freed on the main thread.</summary>
    internal void Drop(int surface) => m_Dropped.Enqueue(surface);

    /// <summary>Frees the surfaces that nobody holds any more, once new ones have taken <see cref="MostWaste"/> bytes. Called before each new one, with about the bytes that it needs.</summary>
    internal void MakeRoom(long bytes)
    {
        m_TakenSinceCleaning += bytes;
        if (m_TakenSinceCleaning < MostWaste)
            return;
        // The runtime sees only small objects, and would let gigabytes pile up behind them before it cleans by itself.
        m_TakenSinceCleaning = bytes;
        GC.Collect();
        GC.WaitForPendingFinalizers();
        FreeDropped();
    }

    internal void FreeDropped()
    {
        while (m_Dropped.TryDequeue(out int surface))
            Free(surface);
    }

    public abstract void Dispose();
}

/// <summary>A part of a target, in pixels from its lower left corner.</summary>
readonly record struct PixelRect(int X, int Y, int Width, int Height)
{
    public static PixelRect Around(in Rect area)
    {
        (int left, int bottom) = ((int)MathF.Round(area.X), (int)MathF.Round(area.Y));
        return new(left, bottom, (int)MathF.Round(area.X + area.Width) - left, (int)MathF.Round(area.Y + area.Height) - bottom);
    }
}

/// <summary>A device on which everything works and nothing is seen, for machines without a screen and for tests of what the game does.</summary>
public class NullGraphicsDevice : GraphicsDevice
{
    int m_Last;

    internal override bool IsDrawing => false;
    internal override int CreateTexture(int width, int height, bool isSmooth, bool repeats) => ++m_Last;
    internal override int CreateTarget(int width, int height, int samples, bool isSmooth) => ++m_Last;
    internal override void Write(int texture, int width, int firstRow, ReadOnlySpan<Color32> rows) { }
    internal override void Read(int target, in PixelRect area, Span<Color32> pixels) => pixels.Clear();
    internal override void Free(int surface) { }
    internal override void SetTarget(int target, in PixelRect area) { }
    internal override void Clear(Vector4? color) { }
    internal override GeometryRoom TakeRoom(int vertices, int indices) => throw new EngineException("Nothing can be drawn here; ask IsDrawing first.");
    internal override void Draw(ReadOnlySpan<DrawCall> calls, int vertices, int indices, in Matrix4x4 sceneToClip) { }
    internal override void Present(int target, int width, int height) { }
    public override void Dispose() { }
}
