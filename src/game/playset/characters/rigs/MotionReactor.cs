using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>
/// Gives a part inertia: whenever the body above it changes its velocity, the spring on the part is pushed the other way, so
/// that the part lags behind, swings and settles.
/// </summary>
public abstract partial class MotionReactor : Component
{
    Moveable? m_Followed;

    /// <summary>Unless it is set, the nearest body on this object or above it.</summary>
    [SceneData]
    public Moveable? MotionSource
    {
        get => field = field.OrNull() ?? FindAbove<Moveable>();
        set
        {
            field = value;
            if (IsOn)
                Follow(value);
        }
    }

    protected abstract IForceable? Pushed { get; }

    protected override void Enabled() => Follow(MotionSource);
    protected override void Disabled() => Follow(null);

    void Follow(Moveable? source)
    {
        m_Followed.OrNull()?.OnDidAccelerate -= OnDidAccelerate;
        m_Followed = source;
        m_Followed.OrNull()?.OnDidAccelerate += OnDidAccelerate;
    }

    void OnDidAccelerate(Moveable body, Vector2 delta) => Pushed?.ApplyForce(-delta);
}

public sealed partial class RotatingMotionReactor : MotionReactor
{
    /// <summary>Unless it is set, the one on this very object.</summary>
    [SceneData] public RotationSpring? Spring { get => field = field.OrNull() ?? Find<RotationSpring>(); set; }

    protected override IForceable? Pushed => Spring;
}

public sealed partial class ScalingMotionReactor : MotionReactor
{
    /// <summary>Unless it is set, the one on this very object.</summary>
    [SceneData] public ScaleSpring? Spring { get => field = field.OrNull() ?? Find<ScaleSpring>(); set; }

    protected override IForceable? Pushed => Spring;
}

public sealed partial class StretchingMotionReactor : MotionReactor
{
    /// <summary>Unless it is set, the one on this very object.</summary>
    [SceneData] public StretchSpring? Spring { get => field = field.OrNull() ?? Find<StretchSpring>(); set; }

    protected override IForceable? Pushed => Spring;
}
