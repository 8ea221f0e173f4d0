using System.Collections;
using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a character pass its time in another way while it is carried or falls: whenever it has nothing else to do, it hangs there. If it
/// still does so when it is put down, it goes on with <see cref="Afterwards"/>.
/// </summary>
public sealed partial class BehaveWhileHanging : PoseListener
{
    /// <summary>How long a character is in the air before it hangs, in seconds. Who only hops, even after a long fall, or is just being put on stage, doesn't.</summary>
    const float Hop = 0.25f;

    readonly Wait m_Hop = Wait.Seconds(Hop);
    IRigBehaviour? m_Idle;

    [SceneData] public partial RigBehaviourSwitcher? Switcher { get; set; }
    [SceneData] public partial IRigBehaviour? Behaviour { get; set; }
    [SceneData] public partial IRigBehaviour? Afterwards { get; set; }

    /// <summary>What it leaves at once when it begins to hang. Anything else it ends first: a meal, or a laugh at being picked up.</summary>
    [SceneData] public IRigBehaviour?[] Pastimes { get; set; } = [];

    /// <summary>How its body hangs, whatever it does meanwhile. None for one that only dangles its limbs.</summary>
    [SceneData] public partial PoseBehaviour? Body { get; set; }

    public bool IsHanging { get; private set; }

    protected override void OnDidPose(Pose pose)
    {
        StopAllRoutines();
        if (pose == Pose.Hanging)
            StartRoutine(Begin());
        else if (IsHanging)
            End();
    }

    IEnumerator Begin()
    {
        yield return m_Hop;
        if (IsHanging || Switcher is not { Driver: { } driver } switcher)
            yield break;
        IsHanging = true;
        (m_Idle, switcher.IdleState) = (switcher.IdleState, Behaviour);
        if (Pastimes.Contains(driver.Behaviour))
            driver.Behaviour = Behaviour;
        Body?.Activate();
    }

    void End()
    {
        IsHanging = false;
        Body?.Deactivate();
        if (Switcher is not { Driver: { } driver } switcher)
            return;
        switcher.IdleState = m_Idle;
        if (driver.Behaviour == Behaviour)
            driver.Behaviour = Afterwards;
    }
}
