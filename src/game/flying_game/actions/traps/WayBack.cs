using DezoEngine;
using Quillory.Flows;

namespace Quillory.Actions.Traps;

/// <summary>
/// Lets what carried the flyer from this place, such as a swing or a sledge, go back by itself to where it rests, the way it came. Without it,
/// whatever was left on the way would be there from one picture to the next.
/// </summary>
public sealed partial class WayBack : Component
{
    /// <summary>The seconds in which it gets going.</summary>
    const float GetsGoing = 0.4f;

    /// <summary>The picture up to which it has gone back, and the part of its speed that it has.</summary>
    float m_Picture, m_Pace;

    /// <summary>
    /// Where each picture of "Hit" shows it, as a point and an angle in degrees, seen from the trap's pictures. It rests where the first one has it.
    /// </summary>
    [SceneData] public Vector3[] Way { get; set; } = [];

    /// <summary>How fast it goes back.</summary>
    [SceneData] public float PicturesPerSecond { get; set; }

    [Find] internal partial FlowElement? Place { get; }
    [FindAbove] internal partial TrapController? Trap { get; }

    protected override void LateUpdate()
    {
        if (Way.Length == 0 || Trap is not { MeshSet: { } pictures } trap)
            return;
        if ((trap.TappedAt is not null || trap.State is TrapState.Trapped or TrapState.Released) && trap.Flow?.Current == Place)
        {
            (m_Picture, m_Pace) = (Math.Min(trap.TappedAt ?? Place?.HitAnimator?.CurrentFrame ?? 0, Way.Length - 1), 0);
        }
        else if (m_Picture > 0)
        {
            m_Pace = Math.Min(1, m_Pace + Clock.Delta / GetsGoing);
            m_Picture = Math.Max(0, m_Picture - PicturesPerSecond * m_Pace * Clock.Delta);
        }
        else
        {
            return;
        }
        int before = (int)m_Picture;
        Vector3 at = Vector3.Lerp(Way[before], Way[Math.Min(before + 1, Way.Length - 1)], m_Picture - before);
        Quaternion turn = Angles.ToRotation(0, 0, at.Z - Way[0].Z);
        Vector3 shift = at with { Z = 0 } - Vector3.Transform(Way[0] with { Z = 0 }, turn);
        foreach (MeshSetElement element in pictures.Elements.Values)
        {
            if (element.Animator is { Name: not "Hit" } resting)
                (resting.Transform.LocalPosition, resting.Transform.LocalRotation) = (shift with { Z = resting.Transform.LocalPosition.Z }, turn);
        }
    }
}
