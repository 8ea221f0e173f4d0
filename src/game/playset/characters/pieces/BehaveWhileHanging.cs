using System.Collections;
using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a character do something else while it is carried or falls, whatever it did before. What comes afterwards may be how it
/// takes being put down.
/// </summary>
public sealed partial class BehaveWhileHanging : PoseListener
{
    /// <summary>In seconds. Who only hops, even after a long fall, or is just being put on stage, doesn't hang.</summary>
    const float Hop = 0.25f;

    readonly Wait m_Hop = Wait.Seconds(Hop);

    [SceneData] public partial RigBehaviourDriver? Driver { get; set; }
    [SceneData] public partial IRigBehaviour? Behaviour { get; set; }
    [SceneData] public partial IRigBehaviour? Afterwards { get; set; }

    protected override void OnDidPose(Pose pose)
    {
        StopAllRoutines();
        if (pose == Pose.Hanging)
            StartRoutine(Begin());
        else if (Driver is { } driver && driver.Behaviour == Behaviour)
            driver.Behaviour = Afterwards;
    }

    IEnumerator Begin()
    {
        yield return m_Hop;
        Driver?.Behaviour = Behaviour;
    }
}
