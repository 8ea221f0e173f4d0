using DezoPlayset.Core;

namespace DezoPlayset.Pieces;

/// <summary>Lets fingers find a sitting piece above the seat only: a finger on the wheel below it takes the wheelchair, together with who sits there.</summary>
public sealed partial class TouchAboveSeat : PoseListener
{
    (Vector2 Center, Vector2 Extents)? m_Whole;

    [Find] partial PieceTouchArea? Area { get; }

    protected override void OnDidPose(Pose pose)
    {
        if (Area is not { } area || AlignableUtil.GetAnchor<ButtAnchor>(Piece) is not { } seat)
            return;
        (Vector2 center, Vector2 extents) = m_Whole ??= (area.Center, area.Extents);
        float hidden = pose == Pose.Sitting ? Transform.ToLocalPoint(seat.Transform.Position).Y - (center.Y - extents.Y) : 0;
        (area.Center, area.Extents) = (center + new Vector2(0, hidden / 2), extents - new Vector2(0, hidden / 2));
    }
}
