/*
 * Carries out a graphics device's commands with OpenGL and remembers what the card is set to. A
 * caller chooses a target and an area, clears it, takes room for geometry, fills that and hands
 * over draw calls; Present then copies a target into the window. Surfaces, geometry and programs
 * have helpers that share one GL object. The fields for target, area, stencil and clip mirror the
 * card's state, so work that binds another framebuffer is followed by BindTarget.
 */
using Silk.NET.OpenGL;

namespace Stagehand;

/// <summary>
/// Draws with nothing but what OpenGL 3.3 and OpenGL ES 3.0 have in common. The context must be current on the thread that makes
/// the device and stay so.
/// </summary>
public sealed class GlGraphicsDevice : GraphicsDevice
{
    readonly GL m_Gl;
    readonly GlSurfaces m_Surfaces;
    readonly GlGeometry m_Geometry;
    readonly GlPrograms m_Programs;
    GlSurface? m_Target;
    PixelRect m_Area;
    (StencilUse Use, int Reference, int Mask) m_Stencil;
    PixelRect? m_Clip;

    /// <exception cref="EngineException">The driver can't draw even the simplest mesh.</exception>
    public GlGraphicsDevice(Func<string, nint> getProcAddress)
    {
        m_Gl = GL.GetApi(getProcAddress);
        m_Surfaces = new GlSurfaces(m_Gl);
        m_Geometry = new GlGeometry(m_Gl);
        // GlPrograms reads Version from this device while it is being made, so m_Gl has to be set
        // by then.
        m_Programs = new GlPrograms(m_Gl, m_Surfaces, this);
        // Compiled now because other programs fall back to this one; its own failure isn't caught,
        // so it ends the constructor.
        m_Programs.Take(Shaders.VertexColor.Program);
        // Colours are premultiplied everywhere: pictures of pictures keep their edges clean.
        m_Gl.Enable(EnableCap.Blend);
        // Half-transparent white is (0.5, 0.5, 0.5, 0.5); over opaque red it gives 0.5 + 1 * 0.5 =
        // 1 for red and 0.5 for green and blue.
        m_Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    public override string Name => m_Gl.GetStringS(StringName.Renderer) ?? "";
    public override string Vendor => m_Gl.GetStringS(StringName.Vendor) ?? "";
    public override string Version => m_Gl.GetStringS(StringName.Version) ?? "";

    internal override bool IsDrawing => true;

    internal override int CreateTexture(int width, int height, bool isSmooth, bool repeats) =>
        m_Surfaces.Add(new GlSurface(m_Gl, width, height, isSmooth, repeats));

    internal override int CreateTarget(int width, int height, int samples, bool isSmooth)
    {
        GlSurface surface = new(m_Gl, width, height, isSmooth, repeats: false);
        surface.BecomeTarget(Math.Min(samples, m_Surfaces.MaxSamples));
        BindTarget();
        return m_Surfaces.Add(surface);
    }

    internal override void Write(int texture, int width, int firstRow, ReadOnlySpan<Color32> rows) => m_Surfaces[texture].Write(width, firstRow, rows);

    internal override void Read(int target, in PixelRect area, Span<Color32> pixels)
    {
        m_Surfaces[target].Read(area, pixels);
        BindTarget();
    }

    internal override void Free(int surface)
    {
        // Without a target, Clear and Draw do nothing until SetTarget chooses another.
        if (m_Surfaces[surface] == m_Target)
            m_Target = null;
        m_Surfaces.Remove(surface);
    }

    internal override void SetTarget(int target, in PixelRect area)
    {
        m_Target = m_Surfaces[target];
        m_Area = area;
        BindTarget();
    }

    internal override void Clear(Vector4? color)
    {
        if (m_Target is null)
            return;
        ClearBufferMask what = 0;
        if (color is { } fill)
        {
            m_Gl.ClearColor(fill.X, fill.Y, fill.Z, fill.W);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (m_Target.HasStencil)
        {
            // Clearing obeys the stencil's write mask, which a draw that only tests leaves at 0.
            m_Gl.StencilMask(0xFF);
            what |= ClearBufferMask.StencilBufferBit;
        }
        if (what == 0)
            return;
        // Clearing ignores the viewport, so the scissor keeps it to the area. Draw leaves m_Clip
        // null, and switching the test off again keeps that true.
        m_Gl.Enable(EnableCap.ScissorTest);
        m_Gl.Scissor(m_Area.X, m_Area.Y, (uint)m_Area.Width, (uint)m_Area.Height);
        m_Gl.Clear(what);
        m_Gl.Disable(EnableCap.ScissorTest);
        m_Target.IsResolved = false;
    }

    internal override GeometryRoom TakeRoom(int vertices, int indices) => m_Geometry.Take(vertices, indices);

    internal override void Draw(ReadOnlySpan<DrawCall> calls, int vertices, int indices, in Matrix4x4 sceneToClip)
    {
        // The card can't draw from mapped buffers. Without a target the method then ends before
        // Advance, so the next room begins at the same place.
        m_Geometry.Finish();
        if (m_Target is null)
            return;
        // Textures that are targets themselves may have to be brought up to date first, which binds others.
        if (m_Programs.PrepareTextures(calls))
            BindTarget();
        foreach (ref readonly DrawCall call in calls)
        {
            m_Programs.Use(call, sceneToClip);
            UseStencil(call.Stencil, call.StencilReference, call.StencilMask);
            UseClip(call.Clip);
            m_Geometry.Draw(call.FirstIndex, call.IndexCount);
        }
        // A mask writes no colours. Left like that, the card would neither clear nor draw any until the next mesh without one.
        UseStencil(StencilUse.None, 0, 0);
        // The scissor would also cut later copies between framebuffers.
        UseClip(null);
        m_Geometry.Advance(vertices, indices);
        m_Target.IsResolved = false;
    }

    internal override void Present(int target, int width, int height)
    {
        m_Surfaces[target].CopyTo(0, width, height);
        BindTarget();
    }

    public override void Dispose()
    {
        m_Programs.Dispose();
        m_Geometry.Dispose();
        m_Surfaces.Dispose();
        m_Gl.Dispose();
    }

    void BindTarget()
    {
        // This binds both the reading and the drawing side; 0 is the window.
        m_Gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_Target?.DrawBuffer ?? 0);
        m_Gl.Viewport(m_Area.X, m_Area.Y, (uint)m_Area.Width, (uint)m_Area.Height);
    }

    void UseClip(PixelRect? clip)
    {
        if (clip == m_Clip)
            return;
        m_Clip = clip;
        if (clip is not { } area)
        {
            m_Gl.Disable(EnableCap.ScissorTest);
            return;
        }
        m_Gl.Enable(EnableCap.ScissorTest);
        // OpenGL refuses negative sizes and would keep the old rectangle; a width of -5 becomes 0,
        // which lets nothing through.
        m_Gl.Scissor(area.X, area.Y, (uint)Math.Max(area.Width, 0), (uint)Math.Max(area.Height, 0));
    }

    void UseStencil(StencilUse use, int reference, int mask)
    {
        (StencilUse, int, int) wanted = (use, reference, mask);
        if (wanted == m_Stencil)
            return;
        m_Stencil = wanted;
        bool writes = use == StencilUse.Write;
        m_Gl.ColorMask(!writes, !writes, !writes, !writes);
        if (use == StencilUse.None)
        {
            m_Gl.Disable(EnableCap.StencilTest);
            return;
        }
        // The new buffer is attached to whichever framebuffer is bound, so that has to be the
        // target's.
        m_Target!.AddStencil();
        m_Gl.Enable(EnableCap.StencilTest);
        // Writing passes everywhere and puts the reference into the bits of the mask; other uses
        // pass where reference and mark agree in those bits, and change nothing. With reference 3
        // and mask 1, writing sets only bit 0, and testing passes where bit 0 is set.
        m_Gl.StencilFunc(writes ? StencilFunction.Always : StencilFunction.Equal, reference, writes ? 0xFF : (uint)mask);
        m_Gl.StencilOp(StencilOp.Keep, StencilOp.Keep, writes ? StencilOp.Replace : StencilOp.Keep);
        m_Gl.StencilMask(writes ? (uint)mask : 0);
    }
}
