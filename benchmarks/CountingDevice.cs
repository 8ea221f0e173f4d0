using System.Runtime.InteropServices;

namespace Benchmarks;

/// <summary>Takes everything that a card would get, and only counts it.</summary>
sealed unsafe class CountingDevice : GraphicsDevice
{
    const int Vertices = 1 << 20, Indices = 3 << 20;
    readonly void* m_Vertices = NativeMemory.Alloc(Vertices, (nuint)sizeof(CardVertex));
    readonly void* m_Uvs = NativeMemory.Alloc(Vertices, (nuint)sizeof(Vector2));
    readonly void* m_Indices = NativeMemory.Alloc(Indices, sizeof(uint));
    int m_Last;

    /// <summary>Since they were last set to 0.</summary>
    public int Draws { get; set; }
    public int Corners { get; set; }

    internal override bool IsDrawing => true;
    internal override int CreateTexture(int width, int height, bool isSmooth, bool repeats) => ++m_Last;
    internal override int CreateTarget(int width, int height, int samples, bool isSmooth) => ++m_Last;
    internal override void Write(int texture, int width, int firstRow, ReadOnlySpan<Color32> rows) { }
    internal override void Read(int target, in PixelRect area, Span<Color32> pixels) => pixels.Clear();
    internal override void Free(int surface) { }
    internal override void SetTarget(int target, in PixelRect area) { }
    internal override void Clear(Vector4? color) { }

    internal override GeometryRoom TakeRoom(int vertices, int indices) => new()
    {
        Vertices = (CardVertex*)m_Vertices, Uvs = (Vector2*)m_Uvs, Indices = (uint*)m_Indices, VertexCount = Vertices, IndexCount = Indices,
    };

    internal override void Draw(ReadOnlySpan<DrawCall> calls, int vertices, int indices, in Matrix4x4 sceneToClip)
    {
        Draws += calls.Length;
        Corners += vertices;
    }

    internal override void Present(int target, int width, int height) { }

    public override void Dispose()
    {
        NativeMemory.Free(m_Vertices);
        NativeMemory.Free(m_Uvs);
        NativeMemory.Free(m_Indices);
    }
}
