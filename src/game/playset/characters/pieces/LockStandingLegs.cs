using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Keeps the legs below it as they are drawn while the piece stands on them.</summary>
public sealed partial class LockStandingLegs : PoseListener
{
    RotatingMotionReactor[]? m_MotionReactors;
    PartDriver[]? m_PartDrivers;

    RotatingMotionReactor[] MotionReactors => m_MotionReactors ??= this.FindAllOwn<RotatingMotionReactor>();
    PartDriver[] PartDrivers => m_PartDrivers ??= this.FindAllOwn<PartDriver>();

    public static LockStandingLegs? FindInstance(ISocketable? piece) => SocketableUtil.GetSocketable(piece)?.FindOwn<LockStandingLegs>();

    protected override void OnDidPose(Pose pose)
    {
        bool isFree = pose != Pose.Standing;
        foreach (RotatingMotionReactor reactor in MotionReactors)
        {
            if (!reactor.Exists())
                continue;
            reactor.IsEnabled = isFree;
            if (!isFree)
                reactor.Spring?.Settle();
        }
        foreach (PartDriver driver in PartDrivers)
        {
            if (!driver.Exists())
                continue;
            // What is tied to the leg comes along for the last time.
            if (!isFree)
                driver.UpdateDriver();
            driver.IsEnabled = isFree;
        }
    }
}
