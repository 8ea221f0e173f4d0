using System.Globalization;

namespace DezoMesh;

/// <summary>
/// A flip-book of meshes. Each frame has a mesh for every layer of the picture, and the sounds that start with it. The game
/// only reads it; the setters are for the tools that make it.
/// </summary>
public sealed partial class MeshAnimation : DataAsset
{
    [SceneData] MeshAnimationFrame[] m_Frames = [];
    [SceneData] MeshAnimationLayer[] m_Layers = [];
    string? m_AssetBundlePath;
    bool m_AssetBundlePathLocked;

    /// <summary>The anchor of the picture in its content rectangle, as it was drawn.</summary>
    [SceneData] public Vector2 AnchorPoint { get; set; }

    [SceneData] public Vector2 ContentSize { get; set; }

    /// <summary>The scale of the artwork.</summary>
    [SceneData] public int PixelsPerMeter { get; set; }

    [SceneData] public int FramesPerSecond { get; set => field = FrameRate.Check(value, this); } = 1;

    /// <summary>Tells an animator that this is another animation than the one that it has built its layers for.</summary>
    [SceneData] public string? Version { get; set; }

    /// <summary>The frames in the order of play. Another array needs another version.</summary>
    public MeshAnimationFrame[] Frames
    {
        get => m_Frames;
        set => Replace(ref m_Frames, value);
    }

    public MeshAnimationLayer[] Layers
    {
        get => m_Layers;
        set => Replace(ref m_Layers, value);
    }

    /// <summary>How long the animation is, in seconds.</summary>
    public float Duration => (float)Frames.Length / FramesPerSecond;

    public float MetersPerPixel => 1f / PixelsPerMeter;

    /// <summary>The path of the animation's bundle. It can be given once, and only before anybody has read it.</summary>
    public string? AssetBundlePath
    {
        get
        {
            m_AssetBundlePathLocked = true;
            return m_AssetBundlePath;
        }
        set
        {
            if (m_AssetBundlePathLocked)
                throw new InvalidOperationException("AssetBundlePath is locked.");
            (m_AssetBundlePath, m_AssetBundlePathLocked) = (value, true);
        }
    }

    public MeshAnimationFrame? GetFrame(int frameIndex) => Frames.ElementAtOrDefault(frameIndex);
    public MeshAnimationLayer? GetLayer(int layerIndex) => Layers.ElementAtOrDefault(layerIndex);
    public Mesh? GetMesh(int frameIndex, int layerIndex) => GetFrame(frameIndex)?.GetMesh(layerIndex);
    public static Mesh? GetMesh(MeshAnimation? animation, int frameIndex, int layerIndex) => animation.OrNull()?.GetMesh(frameIndex, layerIndex);

    public void ResetVersion() => Version = string.Create(CultureInfo.InvariantCulture,
        $"{Name}_{Layers.Length}_{Frames.Length}_{Clock.LocalNow.Ticks / TimeSpan.TicksPerMillisecond}");

    void Replace<T>(ref T[] items, T[] value)
    {
        if (items == value)
            return;
        items = value;
        Version = null;
    }
}

/// <summary>What is seen and heard in one frame.</summary>
[SceneData]
public sealed partial class MeshAnimationFrame
{
    /// <summary>The meshes of the frame, one for each layer; a layer without a mesh shows nothing in this frame.</summary>
    [SceneData] public Mesh?[] Meshes { get; set; } = [];

    [SceneData] public SoundClip?[] AudioClips { get; set; } = [];

    public Mesh? GetMesh(int layerIndex) => Meshes.ElementAtOrDefault(layerIndex);
}

/// <summary>The meshes of one layer, one for each frame, as the tools see them.</summary>
[SceneData]
public sealed partial class MeshAnimationLayer
{
    [SceneData] public Mesh?[] Meshes { get; set; } = [];

    public Mesh? GetMesh(int frameIndex) => Meshes.ElementAtOrDefault(frameIndex);
}

static class FrameRate
{
    /// <summary>Refuses a frame rate with which an animation would never reach its next frame, wherever it comes from.</summary>
    public static int Check(int framesPerSecond, DataAsset animation) => framesPerSecond >= 1
        ? framesPerSecond
        : throw new ArgumentOutOfRangeException(nameof(framesPerSecond), framesPerSecond, $"The animation '{animation.Name}' needs at least 1 frame a second.");
}
