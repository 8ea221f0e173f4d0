using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

public enum Pose
{
    /// <summary>In the air or in a hand.</summary>
    Hanging = 0,
    Standing = 1,
    Sitting = 2,
}

/// <summary>
/// Hears when the piece to which it belongs sits down, stands up or is lifted. A socket that takes pieces by their seat seats them;
/// on their feet, in a socket or on a floor, they stand.
/// </summary>
public abstract partial class PoseListener : Component
{
    /// <summary>The pose that was told last; none before the first look.</summary>
    Pose? m_Pose;

    [FindAbove] protected partial ISocketable? Piece { get; }

    Socketable? Socketable => SocketableUtil.GetSocketable(Piece);
    Floorable? Floorable => FloorableUtil.GetFloorable(Piece);

    /// <summary>Called once at the beginning, and then for every new pose.</summary>
    protected abstract void OnDidPose(Pose pose);

    protected override void Enabled() => Refresh();

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable piece) => Refresh();

    [ListensTo(nameof(Socketable))]
    void OnDidDetach(Socket socket, Socketable piece) => Refresh();

    [ListensTo(nameof(Floorable))]
    void OnDidApplyFloor(Floorable floorable, FloorPoint point) => Refresh();

    [ListensTo(nameof(Floorable))]
    void OnDidLeaveFloor(Floorable floorable, FloorPoint point) => Refresh();

    void Refresh()
    {
        // Outside a playset nobody is put anywhere.
        if (Piece is null)
            return;
        Pose pose = FindPose();
        if (pose == m_Pose)
            return;
        m_Pose = pose;
        OnDidPose(pose);
    }

    Pose FindPose()
    {
        Type? held = SocketSnapper.FindInstance(Socketable?.Socket)?.AnchorType;
        if (held == typeof(ButtAnchor))
            return Pose.Sitting;
        return held == typeof(FootAnchor) || Floorable?.CurrentFloor is not null ? Pose.Standing : Pose.Hanging;
    }
}
