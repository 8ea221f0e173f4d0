using DezoPlayset.Core;

namespace DezoPlayset.Panning;

/// <summary>Springs the view back when it has been pulled past an end.</summary>
public sealed partial class PanLimiter : Component
{
    public event Action? DidApplyLimiter;

    [SceneData, Find] public partial PanBounds? Bounds { get; set; }

    /// <summary>The scenery that is moved.</summary>
    [SceneData, FindBelow] public partial Moveable? Moveable { get; set; }

    /// <summary>What a finger grabs to move the view. While it is held, the limiter rests.</summary>
    [SceneData] public partial Grabbable? Grabbable { get; set; }

    /// <summary>The pull back in a step, for each unit past the end.</summary>
    [SceneData] public float SpringStiffness { get; set; }

    /// <summary>The part of the velocity that is lost in each step on the way back.</summary>
    [SceneData] public float SpringDamping { get; set; }

    /// <summary>The largest velocity outwards, as a part of the way that is left.</summary>
    [SceneData] public float BleedStepLimit { get; set; }

    public bool IsGrabbed => Grabbable?.IsGrabbed ?? false;

    public void ApplyLimiter()
    {
        if (IsGrabbed || Moveable is not { } moveable || Bounds is not { } bounds)
            return;
        float bleed = bounds.GetBleed(moveable.Position).X;
        if (bleed != 0)
            moveable.Velocity = moveable.Velocity with { X = Limit(moveable.Velocity.X, bleed, bounds.GetBleedRemaining(moveable.Position).X) };
        DidApplyLimiter?.Invoke();
    }

    /// <summary>The velocity along one axis after a step past an end.</summary>
    internal float Limit(float velocity, float bleed, float remaining)
    {
        velocity -= SpringStiffness * bleed;
        if (velocity * bleed <= 0)
            return velocity * (1 - SpringDamping);
        float limit = Math.Abs(remaining) * BleedStepLimit;
        return Math.Clamp(velocity, -limit, limit);
    }
}
