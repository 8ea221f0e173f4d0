/*
 * Draws the moving blobs of PictureBenchmark with plain OpenGL calls, as a mark to compare an
 * engine with. The constructor uploads the indices once and leaves the vertex array, buffers,
 * program and blending bound. DrawFrame relies on that state: it only moves the vertices on the
 * processor, uploads them, draws them in one call and resolves the picture into the window. Other
 * code that changes these bindings in the same context would break it.
 */
using Silk.NET.OpenGL;

namespace Benchmarks;

/// <summary>The benchmark's picture without any engine: arrays, one loop, one draw. What can be hoped for.</summary>
sealed unsafe class HandWrittenBatch : IDisposable
{
    /// <summary>
    /// The attribute pointers in the constructor follow this layout: the position at byte 0, the
    /// colour right after it at byte 8. A field added or moved here needs the same change there.
    /// </summary>
    struct Vertex
    {
        public Vector2 Position;
        public Color32 Color;
    }

    /// <summary>
    /// The calls of the constructor need a current OpenGL context, so the window must have made one
    /// before.
    /// </summary>
    readonly GL m_Gl = GL.GetApi(SdlWindow.GetProcAddress);
    readonly (Vector3[] Vertices, Color32[] Colors, int[] Indices)[] m_Blobs;
    readonly int[] m_Order;
    readonly Vertex[] m_Vertices;
    readonly int m_IndexCount;
    readonly uint m_Frame, m_Program;
    int m_FrameNumber;

    public HandWrittenBatch()
    {
        m_Blobs = [.. Enumerable.Range(0, PictureBenchmark.Pieces).Select(PictureBenchmark.Blob)];
        // Pieces are drawn by their remainder of 8: 0, 8, 16 and so on, then 1, 9, 17. The sort is
        // stable, so equal remainders keep their order, and with blending the order decides what
        // lies on top.
        m_Order = [.. Enumerable.Range(0, m_Blobs.Length).OrderBy(piece => piece % 8)];
        m_Vertices = new Vertex[m_Blobs.Length * PictureBenchmark.Rim];
        // Shifts each blob's indices to its own stretch of the vertex array. DrawFrame fills the
        // stretches in the order of m_Order, so stretch 1 may hold piece 8 with the indices of
        // blob 1. That works only while the blobs have Rim vertices each and the same pattern of
        // indices.
        uint[] indices = [.. m_Blobs.SelectMany((blob, i) => blob.Indices.Select(index => (uint)(index + i * PictureBenchmark.Rim)))];
        m_IndexCount = indices.Length;

        m_Gl.BindVertexArray(m_Gl.GenVertexArray());
        m_Gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_Gl.GenBuffer());
        m_Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, m_Gl.GenBuffer());
        m_Gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
        m_Gl.EnableVertexAttribArray(0);
        // The pointer remembers the array buffer bound at this moment, so the buffer has to be
        // bound before, though it gets its contents only in DrawFrame.
        m_Gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Vertex), (void*)0);
        m_Gl.EnableVertexAttribArray(1);
        m_Gl.VertexAttribPointer(1, 4, VertexAttribPointerType.UnsignedByte, true, (uint)sizeof(Vertex), (void*)sizeof(Vector2));

        m_Program = m_Gl.CreateProgram();
        // The division maps x from -8 to 8 and y from -5 to 5 onto the whole picture.
        Attach(ShaderType.VertexShader, """
            #version 330 core
            layout(location = 0) in vec2 position;
            layout(location = 1) in vec4 vertexColor;
            out vec4 color;
            void main() { color = vertexColor; gl_Position = vec4(position / vec2(8, 5), 0, 1); }
            """);
        Attach(ShaderType.FragmentShader, """
            #version 330 core
            in vec4 color;
            out vec4 pixel;
            void main() { pixel = color; }
            """);
        m_Gl.LinkProgram(m_Program);
        m_Gl.UseProgram(m_Program);
        m_Gl.Enable(EnableCap.Blend);
        m_Gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);

        m_Frame = m_Gl.GenFramebuffer();
        m_Gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_Frame);
        m_Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, m_Gl.GenRenderbuffer());
        m_Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, 4, InternalFormat.Rgba8, PictureBenchmark.Width, PictureBenchmark.Height);
        // The name of the new renderbuffer wasn't kept, so it is read back from the binding.
        uint color = (uint)m_Gl.GetInteger(GLEnum.RenderbufferBinding);
        m_Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, color);
    }

    public void DrawFrame()
    {
        int to = 0;
        foreach (int piece in m_Order)
        {
            (Vector2 at, float angle) = PictureBenchmark.Place(piece, m_FrameNumber);
            (float sin, float cos) = MathF.SinCos(angle);
            (Vector3[] vertices, Color32[] colors, _) = m_Blobs[piece];
            for (int i = 0; i < vertices.Length; i++)
            {
                Vector3 v = vertices[i];
                // Turns the corner about the piece's own origin, then moves it: at a quarter turn,
                // (1, 0) lands at at + (0, 1).
                m_Vertices[to++] = new Vertex { Position = new(at.X + v.X * cos - v.Y * sin, at.Y + v.X * sin + v.Y * cos), Color = colors[i] };
            }
        }
        m_FrameNumber++;

        const int Width = PictureBenchmark.Width, Height = PictureBenchmark.Height;
        // Needed in each frame, because the last one ended with the window as the target.
        m_Gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_Frame);
        m_Gl.Viewport(0, 0, Width, Height);
        m_Gl.ClearColor(1, 0.96f, 0.89f, 1);
        m_Gl.Clear(ClearBufferMask.ColorBufferBit);
        m_Gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, m_Vertices, BufferUsageARB.StreamDraw);
        m_Gl.DrawElements(PrimitiveType.Triangles, (uint)m_IndexCount, DrawElementsType.UnsignedInt, null);
        // Only the target changes; m_Frame stays bound for reading. The blit then merges the four
        // samples, for which both rectangles must have the same size.
        m_Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        m_Gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose() => m_Gl.Dispose();

    void Attach(ShaderType stage, string text)
    {
        uint shader = m_Gl.CreateShader(stage);
        m_Gl.ShaderSource(shader, text);
        m_Gl.CompileShader(shader);
        m_Gl.AttachShader(m_Program, shader);
    }
}
