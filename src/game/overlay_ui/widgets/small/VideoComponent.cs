/*
 * Plays a PictureStrip on an image by way of a render texture, and sizes the film to the screen.
 * Repaint ties strip and image to the texture and, while the strip isn't prepared, shows the
 * preview and asks for preparation. The strip's PrepareCompleted then starts EnableVideoStart,
 * which plays the film and hides the preview. VideoResizerComponent works beside this: when the
 * view repaints, it takes the ratio from the VideoComponent and sets the size of the rectangle.
 */
using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>Shows a film. Until the film's first picture has been drawn, another picture is seen in its place.</summary>
public sealed partial class VideoComponent : Component
{
    [SceneData] internal Image? m_VideoImage;
    [SceneData] internal Graphic? m_PreviewImage;
    [SceneData] internal int m_VideoWidth = 2448;
    [SceneData] internal int m_VideoHeight = 576;
    [SceneData] internal int m_StartingFrame;
    PictureStrip? m_VideoPlayer;
    RenderTexture? m_VideoRenderTexture;
    bool m_IsStarting;

    public Image? VideoImage => m_VideoImage.OrNull();
    public PictureStrip? VideoPlayer => m_VideoPlayer = m_VideoPlayer.OrNull() ?? Find<PictureStrip>();
    public RenderTexture VideoRenderTexture => m_VideoRenderTexture ??= new(m_VideoWidth, m_VideoHeight);
    public float VideoSizeRatio => m_VideoHeight == 0 ? 1 : (float)m_VideoWidth / m_VideoHeight;

    public void Repaint()
    {
        if (VideoPlayer is not { } player)
            return;
        m_PreviewImage.OrNull()?.IsEnabled = false;
        if (VideoImage is { } image)
            image.Texture = player.TargetTexture = VideoRenderTexture;
        if (player.IsPrepared)
            return;
        m_PreviewImage.OrNull()?.IsEnabled = true;
        player.Frame = m_StartingFrame;
        // Repaint can run several times before the strip is ready; removing the handler first
        // keeps it subscribed once, so that the film starts once.
        player.PrepareCompleted -= OnPrepareCompleted;
        player.PrepareCompleted += OnPrepareCompleted;
        player.Prepare();
    }

    public IEnumerator EnableVideoStart()
    {
        yield return Wait.EndOfFrame;
        VideoPlayer?.Play();
        yield return Wait.EndOfFrame;
        m_PreviewImage.OrNull()?.IsEnabled = false;
        // Cleared only at the very end, so that Enabled can run the start again if it was cut
        // short.
        m_IsStarting = false;
    }

    /// <summary>A film that was hidden while it started starts now.</summary>
    protected override void Enabled()
    {
        if (m_IsStarting)
            StartRoutine(EnableVideoStart());
    }

    protected override void Start() => Repaint();

    protected override void Destroyed()
    {
        m_VideoPlayer.OrNull()?.PrepareCompleted -= OnPrepareCompleted;
        m_VideoRenderTexture?.Destroy();
    }

    void OnPrepareCompleted(PictureStrip player)
    {
        player.Pause();
        m_IsStarting = true;
        StartRoutine(EnableVideoStart());
    }
}

/// <summary>Makes a film as wide as the screen, or larger if its height would otherwise be less than its vertical distance from its anchors.</summary>
public sealed partial class VideoResizerComponent : Component
{
    [SceneData] internal Transform? m_VideoRectTransform;
    [SceneData] internal VideoComponent? m_VideoComponent;

    protected override void Wake() => (Find<ViewListener>() ?? SceneObject.Add<ViewListener>()).ViewRepaintImpl = _ => Resize();

    void Resize()
    {
        if (FindAbove<Canvas>() is not { } canvas || m_VideoRectTransform.OrNull() is not { } rect || m_VideoComponent.OrNull() is not { } video)
            return;
        float ratio = video.VideoSizeRatio, scale = canvas.ScaleFactor == 0 ? 1 : canvas.ScaleFactor;
        // With the default ratio of 2448 / 576 = 4.25, a picture 1700 pixels wide and a scale of
        // 1, the height is 400; an anchored Y of -500 raises it to 500, and the width becomes
        // 2125.
        float height = Math.Max(Session.Current.Picture.Width / ratio / scale, MathF.Abs(rect.AnchoredPosition.Y));
        rect.Size = new(ratio * height, height);
    }
}
