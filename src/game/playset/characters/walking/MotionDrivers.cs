using DezoEasing;
using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace DezoPlayset.Walking;

/// <summary>Walks as far as a body moves along its parent's x axis.</summary>
public sealed partial class MotionBasedCycleDriver : RigPart
{
    [SceneData, FindAbove] public partial Moveable? MotionSource { get; set; }
    [SceneData] public partial ICycle? Cycle { get; set; }

    /// <summary>The ground that one round covers. With none, it doesn't walk.</summary>
    [SceneData] public float DistancePerCycle { get; set; }

    public override void UpdateDriver()
    {
        if (MotionSource is { } source && Cycle is { } cycle && DistancePerCycle != 0 && float.IsFinite(DistancePerCycle))
            cycle.Phase -= source.LocalVelocity.X / DistancePerCycle;
    }

    protected override void Reset() => DistancePerCycle = 1;
}

/// <summary>Lets the walk begin while the body is held and moved, and end once it is about to stand still.</summary>
public sealed partial class MotionBasedBlendDriver : RigPart
{
    float m_Blend;

    [SceneData, FindAbove] public partial Moveable? MotionSource { get; set; }
    [SceneData, FindAbove] public partial Grabbable? Grabbable { get; set; }
    [SceneData] public partial IBlend? Target { get; set; }

    /// <summary>Whether it walks as if it were held.</summary>
    [SceneData] public bool IsBlendInForced { get; set; }

    /// <summary>How far a held body goes until it walks as much as it can. Let go, it stops walking on the last way of that length.</summary>
    [SceneData] public float BlendDistance { get; set; }

    /// <summary>The part of the walk that is lost in each step when it stops.</summary>
    [SceneData] public float BlendDecay { get; set; }

    /// <summary>The part of the speed that the body is expected to lose in a step.</summary>
    [SceneData] public float MotionSourceFriction { get; set; }

    /// <summary>How much it walks, from 0 to 1. It grows evenly; the target gets it softened.</summary>
    public float Blend
    {
        get => m_Blend;
        set
        {
            m_Blend = Math.Clamp(value, 0, 1);
            Target?.Blend = Sine.EaseInOut(0, 1, m_Blend);
        }
    }

    public override void UpdateDriver()
    {
        if (MotionSource is not { } source)
            return;
        float speed = Math.Abs(source.LocalVelocity.X);
        // Multiplied instead of divided, for distances and frictions of nothing.
        if (IsBlendInForced || Grabbable is { IsGrabbed: true })
            Blend += speed == 0 ? 0 : speed < BlendDistance ? speed / BlendDistance : 1;
        else if (speed == 0 || speed < BlendDistance * MotionSourceFriction)
            Blend *= 1 - BlendDecay;
    }

    protected override void Reset()
    {
        BlendDistance = 0.3f;
        BlendDecay = 0.1f;
        MotionSourceFriction = 0.1f;
    }
}
