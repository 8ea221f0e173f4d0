using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>
/// Gives a part inertia: whenever the body above it changes its velocity, the spring on the part is pushed the other way, so
/// that the part lags behind, swings and settles.
/// </summary>
public abstract partial class MotionReactor : Component
{
    [SceneData, FindAbove] public partial Moveable? MotionSource { get; set; }

    /// <summary>The weakest push that is felt, in scene units a step. Gravity is a push in each step.</summary>
    [SceneData] public float SmallestPush { get; set; }

    protected abstract IForceable? Pushed { get; }

    [ListensTo(nameof(MotionSource))]
    void OnDidAccelerate(Moveable body, Vector2 delta)
    {
        if (delta.LengthSquared() >= SmallestPush * SmallestPush)
            Pushed?.ApplyForce(-delta);
    }
}

public sealed partial class RotatingMotionReactor : MotionReactor
{
    [SceneData, Find] public partial RotationSpring? Spring { get; set; }

    protected override IForceable? Pushed => Spring;
}

public sealed partial class ScalingMotionReactor : MotionReactor
{
    [SceneData, Find] public partial ScaleSpring? Spring { get; set; }

    protected override IForceable? Pushed => Spring;
}

public sealed partial class StretchingMotionReactor : MotionReactor
{
    [SceneData, Find] public partial StretchSpring? Spring { get; set; }

    protected override IForceable? Pushed => Spring;
}
