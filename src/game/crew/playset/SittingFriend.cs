using System.Collections;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Playset;

/// <summary>Lets a friend sit in whatever seat of a playset, and, as a part of its sleep, on the ground.</summary>
public sealed partial class SittingFriend : PoseListener, IRigBehaviour
{
    /// <summary>The part of the remaining way that the body goes in each frame (Response), and the rest of it that is too small to be seen (Smallest).</summary>
    const float Response = 0.15f, Smallest = 0.005f;

    Pose? m_Pose;
    bool m_IsAsleep;
    Routine? m_Way;
    float m_Down;

    /// <summary>All that is seen of the friend.</summary>
    [SceneData] public partial Transform? Body { get; set; }

    /// <summary>How far the body comes down to sit on the ground, seen from its parent.</summary>
    [SceneData] public float Depth { get; set; }

    [Find] partial MountedKnees? Knees { get; }

    public void Activate() => Sit(isAsleep: true);
    public void Deactivate() => Sit(isAsleep: false);
    public void UpdateBehaviour() { }

    protected override void OnDidPose(Pose pose)
    {
        m_Pose = pose;
        Sit(m_IsAsleep);
    }

    void Sit(bool isAsleep)
    {
        m_IsAsleep = isAsleep;
        if (m_Pose is not { } pose)
            return;
        bool isOnGround = isAsleep && pose == Pose.Standing, sits = isOnGround || pose == Pose.Sitting;
        foreach (MountedRigPostProcessor legs in FindAll<MountedRigPostProcessor>())
        {
            if (sits)
                legs.Tilt(instant: false);
            else
                legs.Untilt(instant: false);
        }
        m_Way?.Stop();
        float to = isOnGround ? Depth : 0;
        if (to != m_Down && IsOn)
            m_Way = StartRoutine(Move(to));
        else
            Place(to);
    }

    IEnumerator Move(float to)
    {
        while (Math.Abs(to - m_Down) > Smallest)
        {
            Place(m_Down + (to - m_Down) * Response);
            yield return null;
        }
        Place(to);
    }

    /// <summary>Puts the body so far below the place where it stands. The feet stay where they are.</summary>
    void Place(float down)
    {
        Body?.LocalPosition += new Vector3(0, m_Down - down, 0);
        m_Down = down;
        Knees?.Draw(m_Pose == Pose.Sitting ? Knees.Way : down);
    }
}
