using DezoPlayset.Core;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Goes along a curve once, or round and round, and tells those who move with it.</summary>
public sealed partial class CurveBehaviour : Component, IRigBehaviour
{
    public event Action<CurveBehaviour>? DidActivate;
    public event Action<CurveBehaviour>? DidUpdate;
    public event Action<CurveBehaviour>? DidDeactivate;

    [SceneData] public Curve Curve { get; set; } = new();
    [SceneData] public bool IsLoop { get; set; }

    /// <summary>How far along the curve each step goes.</summary>
    [SceneData] public float Timestep { get; set; }

    public float ElapsedTime { get; private set; }
    public float Duration => Curve.EndTime;
    public float Value => Curve.Evaluate(ElapsedTime);

    public void Activate()
    {
        ElapsedTime = 0;
        DidActivate?.Invoke(this);
    }

    public void Deactivate() => DidDeactivate?.Invoke(this);

    public void UpdateBehaviour()
    {
        if (ElapsedTime >= Duration)
            return;
        ElapsedTime += Timestep;
        if (IsLoop)
            ElapsedTime %= Duration;
        DidUpdate?.Invoke(this);
    }

    protected override void Reset() => Timestep = 1 / 60f;
}

/// <summary>
/// Lets a spring rest where a curve says, and when that is over, where it rested before. Begun anew or joined on the way, it
/// still knows where that was.
/// </summary>
public abstract partial class AnimatedRest : Component
{
    float? m_InitialRest;

    [SceneData] public partial CurveBehaviour? Curve { get; set; }
    [SceneData] public float Scale { get; set; }
    [SceneData] public float Offset { get; set; }

    private protected abstract float? Rest { get; set; }

    [ListensTo(nameof(Curve))]
    void DidUpdate(CurveBehaviour curve)
    {
        m_InitialRest ??= Rest;
        Rest = Scale * (Offset + curve.Value);
    }

    [ListensTo(nameof(Curve))]
    void DidDeactivate(CurveBehaviour curve) => Restore();

    protected override void Disabled() => Restore();

    void Restore()
    {
        if (m_InitialRest is { } rest)
            (Rest, m_InitialRest) = (rest, null);
    }
}

/// <summary>Lets a spring rest at the angle that a curve says, in degrees.</summary>
public sealed partial class AnimatedRestAngle : AnimatedRest
{
    [SceneData] public partial RotationSpring? Target { get; set; }

    private protected override float? Rest { get => Target?.RestAngle; set => Target?.RestAngle = value ?? 0; }

    protected override void Reset() => Scale = 15;
}

/// <summary>Lets a spring rest as far stretched as a curve says, in scene units.</summary>
public sealed partial class AnimatedStretchOffset : AnimatedRest
{
    [SceneData] public partial StretchSpring? Target { get; set; }

    private protected override float? Rest { get => Target?.RestOffset; set => Target?.RestOffset = value ?? 0; }

    protected override void Reset() => Scale = 0.1f;
}
