using Silk.NET.OpenGL;

namespace Stagehand;

/// <summary>
/// A ring of buffers that the processor writes straight into, while the card still reads the others. Everything that is drawn
/// comes through here anew in every frame, so that moving, swapping and rewriting meshes costs nothing extra.
/// </summary>
sealed class GlGeometry(GL gl) : IDisposable
{
    const int Ring = 3;
    readonly GlGeometryBuffer?[] m_Buffers = new GlGeometryBuffer?[Ring];
    int m_Current;
    int m_Vertices = 1 << 16;
    int m_Indices = 3 << 16;

    public GeometryRoom Take(int vertices, int indices)
    {
        GlGeometryBuffer? buffer = m_Buffers[m_Current];
        if (buffer is null || !buffer.HasRoom(vertices, indices))
        {
            buffer?.Close();
            m_Current = (m_Current + 1) % Ring;
            buffer = m_Buffers[m_Current] = Next(vertices, indices);
        }
        return buffer.Map();
    }

    public void Finish() => m_Buffers[m_Current]?.Unmap();

    public void Draw(int firstIndex, int indexCount) => m_Buffers[m_Current]!.Draw(firstIndex, indexCount);

    /// <summary>Moves on past so many vertices and indices that were drawn: what comes next goes behind them, since the card may still be reading them.</summary>
    public void Advance(int vertices, int indices) => m_Buffers[m_Current]?.Advance(vertices, indices);

    public void Dispose()
    {
        foreach (GlGeometryBuffer? buffer in m_Buffers)
            buffer?.Dispose();
    }

    GlGeometryBuffer Next(int vertices, int indices)
    {
        if (m_Buffers[m_Current] is { } old)
        {
            // Still in use means that the ring is too short for what is drawn: larger buffers last longer.
            bool wasFree = old.Open();
            if (wasFree && old.HasRoom(vertices, indices))
                return old;
            old.Dispose();
            if (!wasFree && m_Vertices < 1 << 21)
                (m_Vertices, m_Indices) = (m_Vertices * 2, m_Indices * 2);
        }
        return new GlGeometryBuffer(gl, Math.Max(m_Vertices, vertices), Math.Max(m_Indices, indices));
    }
}

/// <summary>One buffer of the ring: filled from front to back, then left alone until the card has read it.</summary>
sealed unsafe class GlGeometryBuffer : IDisposable
{
    readonly GL m_Gl;
    readonly int m_VertexCount, m_IndexCount;
    readonly uint m_Array, m_Vertices, m_Uvs, m_Indices;
    int m_FirstVertex, m_FirstIndex;
    bool m_IsMapped;
    nint m_Fence;

    public GlGeometryBuffer(GL gl, int vertices, int indices)
    {
        m_Gl = gl;
        m_VertexCount = vertices;
        m_IndexCount = indices;
        m_Array = gl.GenVertexArray();
        gl.BindVertexArray(m_Array);
        m_Vertices = Make(BufferTargetARB.ArrayBuffer, vertices * sizeof(CardVertex));
        m_Uvs = Make(BufferTargetARB.ArrayBuffer, vertices * sizeof(Vector2));
        m_Indices = Make(BufferTargetARB.ElementArrayBuffer, indices * sizeof(uint));
        for (uint place = 0; place < 3; place++)
            gl.EnableVertexAttribArray(place);
    }

    public bool HasRoom(int vertices, int indices) => m_FirstVertex + vertices <= m_VertexCount && m_FirstIndex + indices <= m_IndexCount;

    public GeometryRoom Map()
    {
        Unmap();
        m_IsMapped = true;
        m_Gl.BindVertexArray(m_Array);
        GeometryRoom room = new() { VertexCount = m_VertexCount - m_FirstVertex, IndexCount = m_IndexCount - m_FirstIndex };
        // Indices count from the room's first vertex. A draw can't say which that is in OpenGL ES 3.0, so the attributes begin there.
        room.Vertices = (CardVertex*)MapRest(BufferTargetARB.ArrayBuffer, m_Vertices, m_FirstVertex, room.VertexCount, sizeof(CardVertex));
        Attribute(0, 3, VertexAttribPointerType.Float, false, sizeof(CardVertex), 0);
        Attribute(1, 4, VertexAttribPointerType.UnsignedByte, true, sizeof(CardVertex), sizeof(Vector3));
        room.Uvs = (Vector2*)MapRest(BufferTargetARB.ArrayBuffer, m_Uvs, m_FirstVertex, room.VertexCount, sizeof(Vector2));
        Attribute(2, 2, VertexAttribPointerType.Float, false, sizeof(Vector2), 0);
        room.Indices = (uint*)MapRest(BufferTargetARB.ElementArrayBuffer, m_Indices, m_FirstIndex, room.IndexCount, sizeof(uint));
        if (room.Vertices is null || room.Uvs is null || room.Indices is null)
            throw new EngineException("The graphics card has no memory left for what is to be drawn.");
        return room;
    }

    public void Unmap()
    {
        if (!m_IsMapped)
            return;
        m_IsMapped = false;
        m_Gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_Vertices);
        m_Gl.UnmapBuffer(BufferTargetARB.ArrayBuffer);
        m_Gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_Uvs);
        m_Gl.UnmapBuffer(BufferTargetARB.ArrayBuffer);
        m_Gl.UnmapBuffer(BufferTargetARB.ElementArrayBuffer);
    }

    public void Draw(int firstIndex, int indexCount) => m_Gl.DrawElements(PrimitiveType.Triangles, (uint)indexCount,
        DrawElementsType.UnsignedInt, (void*)((m_FirstIndex + firstIndex) * (nint)sizeof(uint)));

    public void Advance(int vertices, int indices)
    {
        m_FirstVertex += vertices;
        m_FirstIndex += indices;
    }

    /// <summary>Asks the card to say when it has read everything.</summary>
    public void Close() => m_Fence = m_Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);

    /// <summary>Begins to fill the buffer from the front again; false while the card still reads.</summary>
    public bool Open()
    {
        GLEnum state = m_Gl.ClientWaitSync(m_Fence, SyncObjectMask.Bit, 0);
        if (state is not (GLEnum.AlreadySignaled or GLEnum.ConditionSatisfied))
            return false;
        m_Gl.DeleteSync(m_Fence);
        m_Fence = 0;
        (m_FirstVertex, m_FirstIndex) = (0, 0);
        return true;
    }

    public void Dispose()
    {
        Unmap();
        if (m_Fence != 0)
            m_Gl.DeleteSync(m_Fence);
        m_Gl.DeleteVertexArray(m_Array);
        m_Gl.DeleteBuffer(m_Vertices);
        m_Gl.DeleteBuffer(m_Uvs);
        m_Gl.DeleteBuffer(m_Indices);
    }

    uint Make(BufferTargetARB target, int bytes)
    {
        uint buffer = m_Gl.GenBuffer();
        m_Gl.BindBuffer(target, buffer);
        m_Gl.BufferData(target, (nuint)bytes, null, BufferUsageARB.StreamDraw);
        return buffer;
    }

    void Attribute(uint place, int parts, VertexAttribPointerType type, bool isFraction, int size, int offset) =>
        m_Gl.VertexAttribPointer(place, parts, type, isFraction, (uint)size, (void*)(m_FirstVertex * (nint)size + offset));

    // Nobody reads the rest yet, so the driver needn't wait for anything.
    void* MapRest(BufferTargetARB target, uint buffer, int first, int count, int size)
    {
        m_Gl.BindBuffer(target, buffer);
        return m_Gl.MapBufferRange(target, first * size, (nuint)(count * size),
            (uint)(MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateRangeBit | MapBufferAccessMask.UnsynchronizedBit));
    }
}
