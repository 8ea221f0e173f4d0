using DezoPlayset.Core;

namespace DezoPlayset.Pieces;

/// <summary>Lifts the tail below it while the piece sits, so that it doesn't sit on it.</summary>
public sealed partial class RaiseSittingTail : PoseListener
{
    /// <summary>How far the tail is lifted, in degrees.</summary>
    [SceneData] public float RaiseAngle { get; set; }

    /// <summary>How many times as far as usual the tail can swing while the piece sits.</summary>
    [SceneData] public float RangeScale { get; set; } = 1;

    public bool IsRaised { get; private set; }

    [FindBelow] partial RotationSpring? RotationSpring { get; }

    protected override void OnDidPose(Pose pose)
    {
        bool isRaised = pose == Pose.Sitting;
        if (isRaised == IsRaised || RotationSpring is not { } spring)
            return;
        IsRaised = isRaised;
        spring.RestAngle += isRaised ? RaiseAngle : -RaiseAngle;
        // Times nothing, the limit could never be found again.
        if (RangeScale != 0)
            spring.RotationLimit *= isRaised ? RangeScale : 1 / RangeScale;
    }
}
