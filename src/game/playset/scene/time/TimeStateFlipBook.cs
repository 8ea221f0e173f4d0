/*
 * Steps a mesh filter through its frames one at a time until it shows the one for the current time
 * of day. A change of time only moves m_Goal, and a single routine follows it, so a change on the
 * way turns the pages back from the frame that is showing.
 */
using System.Collections;

namespace DezoPlayset.Time;

/// <summary>Turns from its first picture, by day, to its last one, at night, and back again.</summary>
public sealed partial class TimeStateFlipBook : TimeStateListener
{
    int m_Frame, m_Goal;
    Routine? m_Turning;

    [SceneData] public Mesh?[] Frames { get; set; } = [];
    [SceneData] public float SecondsForFrame { get; set; }

    [Find] partial MeshFilter? Picture { get; }

    public override void TimeStateChanged(TimeState timeState)
    {
        m_Goal = GoalAt(timeState);
        if (m_Turning is null or { HasEnded: true })
            m_Turning = StartRoutine(Turn());
    }

    protected override void TakeOn(TimeState timeState) => Show(m_Goal = GoalAt(timeState));

    /// <summary>
    /// Without frames this is -1 at night, which Show stores but doesn't look up.
    /// </summary>
    int GoalAt(TimeState timeState) => timeState == TimeState.Night ? Frames.Length - 1 : 0;

    void Show(int frame)
    {
        m_Frame = frame;
        if (frame >= 0 && frame < Frames.Length)
            Picture?.SharedMesh = Frames[frame];
    }

    IEnumerator Turn()
    {
        Wait wait = Wait.Seconds(SecondsForFrame);
        while (m_Frame != m_Goal)
        {
            Show(m_Frame + Math.Sign(m_Goal - m_Frame));
            yield return wait;
        }
    }
}
