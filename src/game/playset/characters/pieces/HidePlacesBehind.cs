using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Nothing snaps onto what is hidden behind the piece while that stands there. What is carried past hides nothing.</summary>
public sealed partial class HidePlacesBehind : PoseListener
{
    [Find] partial SocketBlocker? Blocker { get; }

    protected override void OnDidPose(Pose pose) => Blocker?.IsEnabled = pose == Pose.Standing;
}
