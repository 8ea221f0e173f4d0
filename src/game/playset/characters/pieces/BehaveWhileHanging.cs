using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a character do something else from when it is lifted until it stands or sits on something, whatever it did before. What
/// comes afterwards may be how it takes being put down.
/// </summary>
public sealed partial class BehaveWhileHanging : PoseListener
{
    [SceneData] public partial RigBehaviourDriver? Driver { get; set; }
    [SceneData] public partial IRigBehaviour? Behaviour { get; set; }
    [SceneData] public partial IRigBehaviour? Afterwards { get; set; }

    protected override void OnDidPose(Pose pose)
    {
        if (Driver is not { } driver)
            return;
        if (pose == Pose.Hanging)
            driver.Behaviour = Behaviour;
        else if (driver.Behaviour == Behaviour)
            driver.Behaviour = Afterwards;
    }
}
