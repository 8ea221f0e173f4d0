namespace DezoApp;

/// <summary>
/// What a camera sees, as one picture that can be shown half transparent. Fading the things themselves would show each through
/// the others.
/// </summary>
sealed class GlassPicture : IDisposable
{
    const int Samples = 4;

    static readonly PerSession<Mesh> s_Sheet = new(static () => Primitives.Create(Primitive.Quad));

    readonly Material m_Glass = new(Shaders.Textured, "glass");
    RenderTexture? m_Picture;

    /// <summary>Lets the camera draw into the picture, whether it is on or not.</summary>
    public void Take(Camera camera)
    {
        (int width, int height) = (DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height);
        if (m_Picture.OrNull() is not { } picture || picture.Width != width || picture.Height != height)
        {
            Dispose();
            m_Glass.MainTexture = m_Picture = picture = RenderTexture.Take(width, height, Samples);
        }
        camera.Target = picture;
        camera.Render();
        camera.Target = null;
    }

    /// <summary>Draws the picture over all that has been drawn so far. To be called from <see cref="Component.AfterRender"/>.</summary>
    public void Draw(float opacity)
    {
        if (!m_Picture.Exists() || opacity <= 0)
            return;
        m_Glass.Color = Color.White.WithAlpha(opacity);
        Pen.Mesh(s_Sheet.Value, Matrix4x4.CreateScale(2), m_Glass, Matrix4x4.Identity);
    }

    public void Dispose()
    {
        m_Picture.OrNull()?.Release();
        m_Picture = null;
    }
}
