using System.Collections;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Time;

namespace DezoPlayset.Spots.Common;

/// <summary>
/// Tucks in whoever comes into its socket: the face looks out of the blanket, which goes up and down with the breath. When it is their
/// time to sleep, nobody stays awake there for long.
/// </summary>
public sealed partial class Bed : SocketWatcher
{
    /// <summary>How long somebody who has nothing to do lies awake before the yawn, in seconds.</summary>
    const float Patience = 1.5f;

    readonly Wait m_Patience = Wait.Seconds(Patience);

    /// <summary>The middle of the blanket's edge, on which each chin comes to lie.</summary>
    [SceneData] public partial Transform? Edge { get; set; }

    /// <summary>The blanket, which gives when something comes into the bed.</summary>
    [SceneData] public partial IForceable? Blanket { get; set; }

    /// <summary>Lets the blanket go up and down while somebody breathes below it.</summary>
    [SceneData] public partial MinStretchSpringEnergy? Breath { get; set; }

    [Find] partial SocketSnapper? Snapper { get; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        Blanket?.ApplyForce(-Vector2.UnitY);
        if (FindSleeper(piece) is { } sleeper && sleeper.FindOwn<RigBehaviourSwitcher>() is { } mind)
            StartRoutine(Rest(sleeper, mind));
    }

    protected override void Unwatch(Socket socket, ISocketable piece)
    {
        StopAllRoutines();
        Breathe(false);
    }

    /// <summary>Finds who goes to bed with a piece: the piece itself if it has a face, else whoever sits in it, as in a wheelchair.</summary>
    static Socketable? FindSleeper(ISocketable piece) =>
        SocketableUtil.GetSocketable(AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null ? piece : FindSeat(piece)?.GetFirstContent());

    static Socket? FindSeat(ISocketable piece) =>
        SocketUtil.GetSocket(piece) is { } top && SocketSnapper.FindInstance(top) is { IsSeat: true } ? top : null;

    [ListensTo(nameof(Snapper))]
    void OnDidSnap(SocketSnapper snapper, ISocketable piece)
    {
        // Toys lie there as high as they have to, to be seen.
        if (Edge is { } edge && FindSleeper(piece)?.Find<Alignable>()?.GetAnchor<FaceAnchor>() is { } chin)
            AlignableUtil.GetAlignable(piece)?.AlignAnchorWithPoint(chin, edge.Position.AsVector2());
    }

    /// <summary>Puts a wheelchair in place anew when somebody comes into it or leaves it: an empty one lies higher, else it would be lost below the blanket.</summary>
    [ListensTo(nameof(Socket)), ListensTo(nameof(Socket), nameof(Socket.OnDidDetachInChildren))]
    void OnDidAttachInChildren(Socket at, ISocketable piece)
    {
        if (Socket is not { } socket || socket.GetFirstContent() is not { } chair || FindSeat(chair) != at)
            return;
        SocketManager.Instance?.DelayCall += () =>
        {
            if (!socket.Contains(chair))
                return;
            socket.Detach(chair);
            socket.Attach(chair);
        };
    }

    IEnumerator Rest(Socketable sleeper, RigBehaviourSwitcher mind)
    {
        Socketable lowest = sleeper.Root;
        Breathe(true);
        // Whoever was asleep on the ground lay there in another way.
        mind.ReceiveMessage(new TriggerSleepMessage(false));
        while (sleeper.Exists() && sleeper.Root == lowest)
        {
            yield return m_Patience;
            // Everybody dozes off after a while with nothing to do. Here that comes sooner, with the same yawn.
            if (mind.Driver is { } driver && driver.Behaviour == mind.IdleState && IsBedtime(sleeper))
                driver.Behaviour = (mind.IdleState as Component)?.Find<SetBehaviourAfterDelay>()?.Behaviour ?? mind.SleepState;
        }
        Breathe(false);
    }

    static bool IsBedtime(Socketable sleeper) => sleeper.Find<TimeStateSleeper>()?.SleepTime == TimeStateManager.Instance?.TimeState;

    void Breathe(bool isBreathing)
    {
        if (Breath is not { } breath)
            return;
        breath.IsEnabled = isBreathing;
        // While it is on, it takes the spring's damping away again and again, and the blanket would never come to rest.
        breath.Spring?.Damping = breath.Damping;
    }
}
