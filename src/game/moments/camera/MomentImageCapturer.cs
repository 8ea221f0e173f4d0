namespace DezoMoments;

/// <summary>A camera for one picture. It shows nothing on the screen, and is gone once the picture is taken.</summary>
public sealed partial class MomentImageCapturer : Component
{
    /// <summary>The layer on which photos are arranged. No other camera looks there.</summary>
    public const int Layer = 31;
    const uint LayerMask = 1u << Layer;
    const string Template = "Moments/ImageCapturer";

    /// <summary>How many samples are taken for each pixel, so that a photo is as smooth as the screen.</summary>
    const int Samples = 4;

    readonly Dictionary<SceneObject, int> m_SavedLayers = [];
    int m_Width, m_Height;

    [Find] public partial Camera? Camera { get; }

    /// <summary>The width of the picture in pixels. Whichever side is set last, the other follows the camera's aspect.</summary>
    public int Width
    {
        get => m_Width > 0 ? m_Width : m_Height > 0 && Camera is { } camera ? (int)MathF.Round(camera.Aspect * m_Height) : 1280;
        set => (m_Width, m_Height) = (value, value > 0 ? 0 : m_Height);
    }

    public int Height
    {
        get => m_Height > 0 ? m_Height : m_Width > 0 && Camera is { } camera ? (int)MathF.Round(m_Width / camera.Aspect) : 720;
        set => (m_Height, m_Width) = (value, value > 0 ? 0 : m_Width);
    }

    /// <summary>Makes a camera for one picture; null when the app has brought none.</summary>
    /// <param name="copyFromCamera">The camera whose settings the new one takes over: it sees the same, unless it is told otherwise.</param>
    public static MomentImageCapturer? Create(Camera? copyFromCamera)
    {
        if (NamedResources.Load<SceneObject>(Template)?.Copy().Find<MomentImageCapturer>() is not { } capturer)
        {
            DebugContext.Moments.Error($"There is no camera for photos in 'Resources/{Template}'");
            return null;
        }
        if (copyFromCamera.Exists())
            capturer.Camera?.CopyFrom(copyFromCamera);
        capturer.DisableCamera();
        return capturer;
    }

    public void DisableCamera() => Camera?.IsEnabled = false;

    /// <summary>Takes a picture of all that the camera sees.</summary>
    public void Capture(Action<Texture>? onCaptureComplete) => Capture(null, Camera?.Layers ?? 0, onCaptureComplete);

    /// <summary>Takes a picture of these objects alone, without what is below them.</summary>
    public void Capture(IEnumerable<SceneObject>? objects, Action<Texture>? onCaptureComplete) => Capture(objects, 0, onCaptureComplete);

    public void Capture(uint layerMask, Action<Texture>? onCaptureComplete) => Capture(null, layerMask, onCaptureComplete);

    /// <summary>Takes a picture before the call returns, and then removes the camera. Whoever receives the picture owns it.</summary>
    void Capture(IEnumerable<SceneObject>? objects, uint layerMask, Action<Texture>? onCaptureComplete)
    {
        try
        {
            if (Camera is { } camera)
                onCaptureComplete?.Invoke(Take(camera, objects, layerMask == 0 ? LayerMask : layerMask));
        }
        finally
        {
            SceneObject.Destroy();
        }
    }

    protected override void Enabled() => DisableCamera();

    protected override void Reset()
    {
        if (Camera is not { } camera)
            return;
        camera.IsOrthographic = true;
        camera.OrthographicSize = 3.2f;
        camera.Clear = CameraClear.Color;
        camera.Background = Color.White;
        DisableCamera();
    }

    Texture Take(Camera camera, IEnumerable<SceneObject>? objects, uint layerMask)
    {
        RenderTexture target = RenderTexture.Take(Width, Height, Samples);
        try
        {
            (camera.Layers, camera.Target) = (layerMask, target);
            SetLayers(objects, Layer);
            camera.Render();
            return CreateTexture2D(target);
        }
        finally
        {
            RestoreLayers();
            camera.Target = null;
            target.Release();
        }
    }

    void SetLayers(IEnumerable<SceneObject>? objects, int layerId)
    {
        foreach (SceneObject thing in objects ?? [])
        {
            m_SavedLayers.TryAdd(thing, thing.Layer);
            thing.Layer = layerId;
        }
    }

    void RestoreLayers()
    {
        foreach ((SceneObject thing, int layer) in m_SavedLayers)
            thing.Layer = layer;
        m_SavedLayers.Clear();
    }

    /// <summary>Makes a picture of what the camera has painted. Nothing in it is transparent: paper has no holes, whatever the target shows.</summary>
    static Texture CreateTexture2D(RenderTexture renderTexture)
    {
        Color32[] pixels = renderTexture.GetPixels();
        foreach (ref Color32 pixel in pixels.AsSpan())
            pixel = new(pixel.R, pixel.G, pixel.B, 255);
        Texture picture = new(renderTexture.Width, renderTexture.Height, "photo");
        picture.SetPixels(pixels);
        return picture;
    }
}
