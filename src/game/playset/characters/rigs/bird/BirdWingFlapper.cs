using DezoPlayset.Core;

namespace DezoPlayset.Rigs.Bird;

/// <summary>Beats a wing, more or less: it comes to a new amount softly.</summary>
public sealed partial class BirdWingFlapper : Component
{
    float m_Amount;

    /// <summary>How much the wing beats now, from 0, folded, to 1.</summary>
    public float Amount { get => m_Amount; set => m_Amount = Math.Clamp(value, 0, 1); }

    [SceneData]
    public float TargetAmount { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Whether the wing turns to the other side of its joint's angle.</summary>
    [SceneData] public bool IsInverted { get; set; }

    /// <summary>The part of the way to its target that the amount goes in a step.</summary>
    [SceneData] public float AmountResponse { get; set; }

    /// <summary>Half of a whole beat, in degrees.</summary>
    [SceneData] public float Range { get; set; }

    /// <summary>Steps for a beat; at least 1.</summary>
    [SceneData] public int Period { get; set; } = 1;

    public int FrameCount { get; set; }

    [SceneData, FindAbove] public partial Rotatable? Rotatable { get; set; }

    public void UpdateAmount() => Amount += AmountResponse * (TargetAmount - Amount);

    public void UpdateRotation()
    {
        int period = Math.Max(1, Period);
        FrameCount = (FrameCount + 1) % period;
        float beat = Amount * Range * (MathF.Sin(MathF.Tau * FrameCount / period) + 1);
        Rotatable?.Degrees = IsInverted ? -beat : beat;
    }

    public void UpdateFlapper()
    {
        UpdateAmount();
        UpdateRotation();
    }
}

/// <summary>Beats the wing; the spring lets it tremble around that.</summary>
public sealed partial class BirdWingDriver : RigPart
{
    [SceneData, FindOnce] public partial BirdWingFlapper? Flapper { get; set; }
    [SceneData, FindOnce] public partial RotationSpring? Spring { get; set; }

    public override void UpdateDriver()
    {
        Flapper?.UpdateFlapper();
        Spring?.ApplySpring();
    }
}
