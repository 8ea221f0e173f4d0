using Silk.NET.OpenGL;

namespace Stagehand;

/// <summary>
/// A texture, and what it takes to draw into it. With several samples for each pixel it is drawn elsewhere, and brought
/// together when somebody wants to see it.
/// </summary>
sealed unsafe class GlSurface : IDisposable
{
    readonly GL m_Gl;
    readonly int m_Width, m_Height;
    uint m_Frame;
    uint m_SampledFrame, m_SampledColor;
    uint m_Stencil;
    int m_Samples = 1;

    public GlSurface(GL gl, int width, int height, bool isSmooth, bool repeats)
    {
        m_Gl = gl;
        m_Width = width;
        m_Height = height;
        Texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        int filter = (int)(isSmooth ? GLEnum.Linear : GLEnum.Nearest), wrap = (int)(repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, filter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
    }

    public uint Texture { get; }
    public uint DrawBuffer => m_Samples > 1 ? m_SampledFrame : m_Frame;
    public bool HasStencil => m_Stencil != 0;

    /// <summary>False while the texture doesn't show yet what was drawn.</summary>
    public bool IsResolved { get; set; } = true;

    /// <summary>Makes the surface one that can be drawn into, and leaves its own buffer bound.</summary>
    public void BecomeTarget(int samples)
    {
        m_Frame = m_Gl.GenFramebuffer();
        m_Gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_Frame);
        m_Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Texture, 0);
        if (!IsComplete)
            Log.Error($"The graphics card can't draw into {m_Width} x {m_Height} pixels.");
        if (samples > 1)
            AddSamples(samples);
        m_Gl.ClearColor(0, 0, 0, 0);
        m_Gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>
    /// Gives the surface a stencil, once somebody needs it: most pictures do without, and clearing one costs as much as clearing the
    /// colours.
    /// </summary>
    public void AddStencil()
    {
        if (HasStencil)
            return;
        m_Stencil = AddBuffer(InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        m_Gl.StencilMask(0xFF);
        m_Gl.Clear(ClearBufferMask.StencilBufferBit);
    }

    public void Write(int width, int firstRow, ReadOnlySpan<Color32> rows)
    {
        m_Gl.BindTexture(TextureTarget.Texture2D, Texture);
        fixed (Color32* first = rows)
            m_Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, firstRow, (uint)width, (uint)(rows.Length / width), PixelFormat.Rgba, PixelType.UnsignedByte, first);
    }

    /// <summary>Reads a part of the surface, and leaves another buffer bound.</summary>
    public void Read(in PixelRect area, Span<Color32> pixels)
    {
        Resolve();
        m_Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, m_Frame);
        // Mesa's software driver doesn't wait for its own threads here: twice in a row, one reads different pixels.
        m_Gl.Finish();
        fixed (Color32* first = pixels)
            m_Gl.ReadPixels(area.X, area.Y, (uint)area.Width, (uint)area.Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
    }

    /// <summary>Brings the samples together in the texture. Returns whether there was something to do; then another buffer is bound.</summary>
    public bool Resolve()
    {
        if (IsResolved || m_Samples <= 1)
            return false;
        IsResolved = true;
        Copy(m_SampledFrame, m_Frame, m_Width, m_Height);
        return true;
    }

    public void CopyTo(uint frame, int width, int height)
    {
        Resolve();
        Copy(m_Frame, frame, width, height);
    }

    public void Dispose()
    {
        m_Gl.DeleteTexture(Texture);
        if (m_Frame != 0)
            m_Gl.DeleteFramebuffer(m_Frame);
        if (m_SampledFrame != 0)
            m_Gl.DeleteFramebuffer(m_SampledFrame);
        if (m_SampledColor != 0)
            m_Gl.DeleteRenderbuffer(m_SampledColor);
        if (m_Stencil != 0)
            m_Gl.DeleteRenderbuffer(m_Stencil);
    }

    void Copy(uint from, uint to, int width, int height)
    {
        m_Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        m_Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        BlitFramebufferFilter filter = width == m_Width && height == m_Height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear;
        m_Gl.BlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, filter);
    }

    bool IsComplete => m_Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete;

    void AddSamples(int samples)
    {
        m_Samples = samples;
        m_SampledFrame = m_Gl.GenFramebuffer();
        m_Gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_SampledFrame);
        m_SampledColor = AddBuffer(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        if (IsComplete)
            return;
        Log.Warning($"The graphics card has no {samples} samples for {m_Width} x {m_Height} pixels; edges will be rough.");
        m_Samples = 1;
        m_Gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_Frame);
    }

    uint AddBuffer(InternalFormat format, FramebufferAttachment place)
    {
        uint buffer = m_Gl.GenRenderbuffer();
        m_Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        m_Gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, m_Samples > 1 ? (uint)m_Samples : 0, format, (uint)m_Width, (uint)m_Height);
        m_Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }
}

/// <summary>The surfaces of a device by their numbers.</summary>
sealed class GlSurfaces(GL gl) : IDisposable
{
    readonly List<GlSurface?> m_Items = [null];
    readonly Stack<int> m_Free = [];

    public int MaxSamples { get; } = Math.Max(1, gl.GetInteger(GLEnum.MaxSamples));

    public GlSurface this[int number] => m_Items[number] ?? throw new EngineException($"Surface {number} has been freed.");

    public int Add(GlSurface surface)
    {
        if (m_Free.TryPop(out int number))
        {
            m_Items[number] = surface;
            return number;
        }
        m_Items.Add(surface);
        return m_Items.Count - 1;
    }

    public void Remove(int number)
    {
        this[number].Dispose();
        m_Items[number] = null;
        m_Free.Push(number);
    }

    public void Dispose()
    {
        foreach (GlSurface? surface in m_Items)
            surface?.Dispose();
        m_Items.Clear();
    }
}
