using System.Globalization;
using DezoMesh.Internal;

namespace DezoMesh;

public enum MarkerAnimationFlip { None, Horizontal, Vertical }

/// <summary>A place for every frame, for things that follow an animation.</summary>
public sealed partial class MarkerAnimation : DataAsset
{
    [SceneData] MarkerAnimationFrame[] m_Frames = [];

    [SceneData] public MarkerAnimationFlip Flip { get; set; }
    [SceneData] public int FramesPerSecond { get; set => field = FrameRate.Check(value, this); } = 1;
    [SceneData] public int PixelsPerMeter { get; set; }
    [SceneData] public string? Version { get; set; }

    public MarkerAnimationFrame[] Frames
    {
        get => m_Frames;
        set => m_Frames = ArrayUtil.Equal(m_Frames, value) ? m_Frames : value;
    }

    public float Duration => (float)Frames.Length / FramesPerSecond;
    public float MetersPerPixel => 1f / PixelsPerMeter;

    /// <summary>The place in a frame. Beyond the ends it is an inactive one.</summary>
    public MarkerAnimationFrame FrameAt(int index) => Frames.ElementAtOrDefault(index);

    public void ResetVersion() => Version = string.Create(CultureInfo.InvariantCulture,
        $"{Name}_{Frames.Length}_{Clock.LocalNow.Ticks / TimeSpan.TicksPerMillisecond}");
}

/// <summary>The place of a thing in one frame. The rotation and the skew are in degrees.</summary>
[SceneData]
public readonly partial record struct MarkerAnimationFrame(bool Active, Vector2 Position, float Rotation, Vector2 Scale, Vector2 Skew)
{
    /// <summary>Whether the thing is mirrored: the drawing tool says so by a skew of half a turn in all.</summary>
    public bool IsFlipped => Skew != Vector2.Zero && MathF.Round((MathF.Abs(Skew.X) + MathF.Abs(Skew.Y)) / 180) == 1;

    public Vector3 GetEulerAngles() => IsFlipped ? new(180, 0, Skew.Y) : new(0, 0, Rotation);
    public Quaternion GetRotation() => Angles.ToRotation(GetEulerAngles());
    public Vector2 GetPosition() => Position;
    public Vector2 GetScale() => Scale;
}
