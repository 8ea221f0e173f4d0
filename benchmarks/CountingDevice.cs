using System.Runtime.InteropServices;

namespace Benchmarks;

/// <summary>Takes everything that a card would get, and only counts it.</summary>
sealed unsafe class CountingDevice : NullGraphicsDevice
{
    const int Vertices = 1 << 20, Indices = 3 << 20;
    readonly void* m_Vertices = NativeMemory.Alloc(Vertices, (nuint)sizeof(CardVertex));
    readonly void* m_Uvs = NativeMemory.Alloc(Vertices, (nuint)sizeof(Vector2));
    readonly void* m_Indices = NativeMemory.Alloc(Indices, sizeof(uint));

    /// <summary>How many draws there have been since this was last set to 0.</summary>
    public int Draws { get; set; }
    public int Corners { get; set; }

    internal override bool IsDrawing => true;

    internal override GeometryRoom TakeRoom(int vertices, int indices) => new()
    {
        Vertices = (CardVertex*)m_Vertices, Uvs = (Vector2*)m_Uvs, Indices = (uint*)m_Indices, VertexCount = Vertices, IndexCount = Indices,
    };

    internal override void Draw(ReadOnlySpan<DrawCall> calls, int vertices, int indices, in Matrix4x4 sceneToClip)
    {
        Draws += calls.Length;
        Corners += vertices;
    }

    public override void Dispose()
    {
        NativeMemory.Free(m_Vertices);
        NativeMemory.Free(m_Uvs);
        NativeMemory.Free(m_Indices);
    }
}
