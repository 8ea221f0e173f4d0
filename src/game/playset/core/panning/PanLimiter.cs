using DezoPlayset.Core;

namespace DezoPlayset.Panning;

/// <summary>Springs the view back when it has been pulled past an end.</summary>
public sealed partial class PanLimiter : Component
{
    public event Action? DidApplyLimiter;

    [SceneData, Find] public partial PanBounds? Bounds { get; set; }

    /// <summary>The scenery.</summary>
    [SceneData, FindBelow] public partial Moveable? Moveable { get; set; }

    /// <summary>While it is held, the limiter rests.</summary>
    [SceneData] public partial Grabbable? Grabbable { get; set; }

    /// <summary>The pull back in a step, for each unit past the end.</summary>
    [SceneData] public float SpringStiffness { get; set; }

    /// <summary>The part of the velocity that a step takes on the way back.</summary>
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
        {
            Vector2 velocity = moveable.Velocity;
            float x = velocity.X - SpringStiffness * bleed;
            if (x * bleed > 0)
            {
                float limit = Math.Abs(bounds.GetBleedRemaining(moveable.Position).X) * BleedStepLimit;
                x = Math.Clamp(x, -limit, limit);
            }
            else
            {
                x *= 1 - SpringDamping;
            }
            moveable.Velocity = velocity with { X = x };
        }
        DidApplyLimiter?.Invoke();
    }
}
