namespace DezoCrew.Creator.Views.Controls;

/// <summary>A bar that jumps up and sinks back. Its middle is stretched, and its caps keep their shape at the ends.</summary>
public sealed partial class AudioVisualizerBar : Component
{
    PropertyBlock? m_PropertyBlock;

    [SceneData] public partial Transform? Middle { get; set; }

    /// <summary>The place of the upper cap: it lies on the middle and moves with its end.</summary>
    [SceneData] public partial Transform? AnchorTop { get; set; }
    [SceneData] public partial Transform? AnchorBottom { get; set; }

    /// <summary>The upper cap.</summary>
    [SceneData] public partial Transform? Top { get; set; }
    [SceneData] public partial Transform? Bottom { get; set; }

    /// <summary>The part of the bar's height that a frame leaves.</summary>
    [SceneData] public float Ease { get; set; } = 0.96f;

    /// <summary>How many times as high as at rest the middle becomes.</summary>
    [SceneData] public float MaxVolumeScaleScaler { get; set; }

    public Vector3 OriginalScale { get; private set; }
    public Vector3 MaxScale { get; private set; }

    /// <summary>How high the bar stands, from 0 to 1.</summary>
    public float Magnitude { get; private set; }

    public void Initialize()
    {
        OriginalScale = Middle?.LocalScale ?? Vector3.One;
        MaxScale = OriginalScale with { Y = OriginalScale.Y * MaxVolumeScaleScaler };
        SetMagnitudeImmediately(0);
    }

    /// <summary>Lets the bar jump up, never down: it sinks by itself. Seen from the next <see cref="UpdateBar"/> on.</summary>
    public void SetMagnitude(float value) => Magnitude = Math.Max(Magnitude, Math.Clamp(value, -1, 1));

    public void SetMagnitudeImmediately(float value)
    {
        Magnitude = value;
        Middle?.LocalScale = Vector3.Lerp(OriginalScale, MaxScale, Math.Clamp(value, 0, 1));
        Follow(Top, AnchorTop);
        Follow(Bottom, AnchorBottom);
    }

    /// <summary>Lets the bar sink a little, once a frame.</summary>
    public void UpdateBar()
    {
        if (Magnitude != 0)
            SetMagnitudeImmediately(Math.Abs(Magnitude) > 0.001f ? Magnitude * Ease : 0);
    }

    public void SetColor(Color colour)
    {
        SetColor(Middle?.Find<Renderer>(), colour);
        SetColor(Top?.FindBelow<Renderer>(includeInactive: true), colour);
        SetColor(Bottom?.FindBelow<Renderer>(includeInactive: true), colour);
    }

    void SetColor(Renderer? renderer, Color colour)
    {
        if (renderer is null)
            return;
        m_PropertyBlock ??= new();
        renderer.GetProperties(m_PropertyBlock);
        m_PropertyBlock.SetColor(ShaderProperty.Color, colour);
        renderer.SetProperties(m_PropertyBlock);
    }

    static void Follow(Transform? cap, Transform? anchor)
    {
        if (cap is not null && anchor is not null)
            cap.Position = anchor.Position with { Z = cap.Position.Z };
    }
}
