namespace Branding.Welkby;

/// <summary>A value that goes along a curve and back again, over and over.</summary>
public abstract partial class Pulse : Component
{
    [SceneData] internal Vector2 m_Range;
    [SceneData] internal float m_Speed;
    [SceneData] internal Curve m_Curve = new();

    /// <summary>Where on its way the value begins, from 0 to 2 like <see cref="Timer"/>.</summary>
    [SceneData] internal float m_Offset;

    /// <summary>Where the value is on its way: it goes out until 1, and comes back until 2.</summary>
    public float Timer { get; private set; }

    protected override void Wake() => Timer = m_Offset;

    protected float Advance(float from, float to)
    {
        Timer += Clock.Delta * m_Speed;
        if (Timer > 2)
            Timer -= 2;
        return float.Lerp(from, to, Math.Clamp(m_Curve.Evaluate(1 - MathF.Abs(1 - Timer)), 0, 1));
    }
}

/// <summary>Lets something appear and vanish.</summary>
public sealed partial class Fader : Pulse
{
    [SceneData] Fadable? m_Fadable;

    protected override void Update()
    {
        m_Fadable = m_Fadable.OrNull() ?? FindBelow<Fadable>();
        m_Fadable?.SetOpacity(Advance(m_Range.X, m_Range.Y));
    }
}

/// <summary>Lets something grow and shrink.</summary>
public sealed partial class Scaler : Pulse
{
    [SceneData] Scalable? m_Scalable;

    /// <summary>How many times as large the upper end of the range is taken.</summary>
    [SceneData] internal float m_MaxScale = 1;

    public float Offset => m_Offset;

    protected override void Update()
    {
        m_Scalable = m_Scalable.OrNull() ?? FindBelow<Scalable>();
        m_Scalable?.SetScale(Advance(m_Range.X, m_Range.Y * m_MaxScale));
    }
}
