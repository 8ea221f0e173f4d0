using DezoPlayset.Core;
using DezoPlayset.Spots.Common;

namespace DezoPlayset.Effects.Fire;

/// <summary>One flame of a fire. It waves, and grows longer and shorter.</summary>
public sealed partial class FireFlameDriver : Component
{
    [FindOnce] public partial FireFlameWave? Wave { get; }
    [FindBelow] public partial FireFlameStretch? Stretch { get; }
    [Find] public partial Moveable? Moveable { get; }
    [Find] public partial Rotatable? Rotatable { get; }

    /// <summary>Lets the flame wave and stretch for one step.</summary>
    public void UpdateFlame()
    {
        Wave?.UpdateWave();
        Stretch?.UpdateStretch();
    }

    /// <summary>Turns the flame aside.</summary>
    public void ApplyForce(Vector2 force)
    {
        if (Rotatable is not { } body)
            return;
        body.ApplyForce(force);
        body.Degrees += body.AngularVelocity * Angles.ToDegrees;
    }
}

/// <summary>The wave that runs up a flame. Waves run to the right, so the strip that shows the flame lies on its side.</summary>
public sealed class FireFlameWave : ShaderWave;

/// <summary>Makes a flame as long as the sum of its sine curves says.</summary>
public sealed partial class FireFlameStretch : Component
{
    FireSineCurve[]? m_SineCurves;
    RestingValue<float> m_Base;

    [SceneData] public bool StartEnabled { get; set; } = true;
    [FindAbove] public partial Stretchable? Stretchable { get; }

    public float BaseStretchScale { get => m_Base.Value; set => m_Base.Value = value; }
    public bool IsStretchEnabled { get; private set; }
    public bool FlipDirection { get; private set; }

    /// <summary>The sine curves on its object, as they were at the first look.</summary>
    public IReadOnlyList<FireSineCurve> SineCurves => m_SineCurves ??= FindAll<FireSineCurve>();

    /// <summary>Stretches the flame for one step.</summary>
    public void UpdateStretch()
    {
        if (!IsStretchEnabled)
            return;
        float scale = BaseStretchScale;
        for (int i = 0; i < SineCurves.Count; i++)
        {
            scale += SineCurves[i].Evaluate();
            SineCurves[i].Advance();
        }
        if (Stretchable is not { } stretchable)
            return;
        stretchable.StretchScale = scale;
        m_Base.Leave(stretchable.StretchScale);
    }

    public void EnableStretch(bool flipDirection)
    {
        m_Base.Find(Stretchable?.StretchScale ?? 1);
        (IsStretchEnabled, FlipDirection) = (true, flipDirection);
    }

    public void DisableStretch() => IsStretchEnabled = false;

    public new void Reset() => Stretchable?.StretchScale = BaseStretchScale;

    protected override void Enabled()
    {
        m_Base.Find(Stretchable?.StretchScale ?? 1);
        if (StartEnabled)
            EnableStretch(false);
    }

    protected override void Copied(Component original) => m_Base = ((FireFlameStretch)original).m_Base;
}

/// <summary>One of the sine curves that make a flame longer and shorter.</summary>
public sealed partial class FireSineCurve : Component
{
    [SceneData] public float Amplitude { get; set; }

    /// <summary>The part of the round that has passed.</summary>
    [SceneData] public float Phase { get; set; }

    /// <summary>The change of phase in a step.</summary>
    [SceneData] public float Speed { get; set; }

    public float Evaluate() => Amplitude * MathF.Sin(MathF.Tau * Phase);

    public void Advance()
    {
        float phase = Phase + Speed;
        Phase = phase - MathF.Floor(phase);
    }
}
