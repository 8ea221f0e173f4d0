namespace Stagehand;

/// <summary>A texture to draw into. It keeps what it shows until somebody clears it or draws over it.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, int samples = 1, string name = "") : base(width, height, name, hasPixels: false) =>
        Samples = Math.Max(1, samples);

    /// <summary>How many points are tried in each pixel; more of them make smoother edges. The card may have fewer.</summary>
    public int Samples { get; }

    /// <summary>Where drawing goes at the moment; null is the screen.</summary>
    public static RenderTexture? Active
    {
        get => Session.Current.Picture.ActiveTarget;
        set => Session.Current.Picture.ActiveTarget = value;
    }

    /// <summary>Takes a texture from the pool, for a short while. What it shows is left over from others: clear it.</summary>
    public static RenderTexture Take(int width, int height, int samples = 1) => Session.Current.Picture.Pool.Take(width, height, samples);

    /// <summary>Gives the texture back to the pool, from which others take it.</summary>
    public void Release() => Session.Current.Picture.Pool.Release(this);

    public override Color32[] GetPixels() => GetPixels(0, 0, Width, Height);

    public Color32[] GetPixels(int x, int y, int width, int height)
    {
        Color32[] pixels = new Color32[width * height];
        GetPixels(x, y, width, height, pixels);
        return pixels;
    }

    /// <summary>Copies a part of the texture into the first of these pixels, for callers who have room for them already.</summary>
    public void GetPixels(int x, int y, int width, int height, Span<Color32> pixels) =>
        Session.Current.Picture.Read(this, new(x, y, width, height), pixels[..(width * height)]);

    public override void SetPixels(int x, int y, int width, int height, ReadOnlySpan<Color32> pixels) =>
        throw new EngineException($"'{Name}' is drawn into; put the pixels into a Texture and draw that.");

    private protected override long CardBytes => base.CardBytes * (Samples > 1 ? Samples + 1 : 1);

    private protected override int CreateSurface(GraphicsDevice device) => device.CreateTarget(Width, Height, Samples, IsSmooth);
}
