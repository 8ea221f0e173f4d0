/*
 * Lends its own arrays as the memory into which geometry is written, and draws nothing. Draw only
 * notes how much was used, so Vertices and Indices then show that part, until the next TakeRoom
 * lends the same memory again.
 */
using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Shows nothing, but keeps what it was given last: every vertex, where it lies in the scene.</summary>
sealed unsafe class KeepingCard : NullGraphicsDevice
{
    CardVertex[] m_Vertices = [];
    Vector2[] m_Uvs = [];
    uint[] m_Indices = [];
    int m_VertexCount, m_IndexCount;

    public ReadOnlySpan<CardVertex> Vertices => m_Vertices.AsSpan(0, m_VertexCount);
    public ReadOnlySpan<uint> Indices => m_Indices.AsSpan(0, m_IndexCount);

    internal override bool IsDrawing => true;

    internal override GeometryRoom TakeRoom(int vertices, int indices) => new()
    {
        Vertices = (CardVertex*)Take(ref m_Vertices, vertices),
        Uvs = (Vector2*)Take(ref m_Uvs, vertices),
        Indices = (uint*)Take(ref m_Indices, indices),
        VertexCount = m_Vertices.Length,
        IndexCount = m_Indices.Length,
    };

    internal override void Draw(ReadOnlySpan<DrawCall> calls, int vertices, int indices, in Matrix4x4 sceneToClip) => (m_VertexCount, m_IndexCount) = (vertices, indices);

    static void* Take<T>(ref T[] room, int count) where T : unmanaged
    {
        // Pinned, because the caller holds a bare pointer that the garbage collector wouldn't
        // update. Growing starts a new array without the old contents.
        if (room.Length < count)
            room = GC.AllocateArray<T>(Math.Max(count, 1 << 16), pinned: true);
        return Unsafe.AsPointer(ref room[0]);
    }
}
