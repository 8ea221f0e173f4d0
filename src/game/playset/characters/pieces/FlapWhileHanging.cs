using DezoPlayset.Rigs.Bird;

namespace DezoPlayset.Pieces;

/// <summary>Beats the wings below it until the piece stands or sits on something.</summary>
public sealed class FlapWhileHanging : PoseListener
{
    BirdWingFlapper[]? m_Flappers;

    protected override void OnDidPose(Pose pose)
    {
        foreach (BirdWingFlapper flapper in m_Flappers ??= this.FindAllOwn<BirdWingFlapper>())
            flapper.OrNull()?.TargetAmount = pose == Pose.Hanging ? 1 : 0;
    }
}
