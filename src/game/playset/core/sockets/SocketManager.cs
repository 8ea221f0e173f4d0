using DezoPlayset.Spots.Air;
using DezoPlayset.Utils.Collections;

namespace DezoPlayset.Sockets;

/// <summary>Offers a place to pieces that have just lost theirs.</summary>
public interface IPieceAcceptor
{
    /// <summary>Acceptors with a higher priority are asked first.</summary>
    int AcceptorPriority { get; }

    Socket? GetAcceptingSocket(ISocketable piece);
}

/// <summary>Moves what a socket holds.</summary>
public interface ISocketDriver : IDriver;

/// <summary>
/// Knows where a piece goes next, by asking its acceptors, and steps what moves the pieces in their sockets. Its scene
/// controller steps it once a frame.
/// </summary>
public sealed class SocketManager : Component
{
    static readonly SceneService<SocketManager> s_Instance = new();
    readonly PieceAcceptorRegistry m_AcceptorRegistry = new();
    readonly SocketDriverRegistry m_DriverRegistry = new();

    /// <summary>Actions that run once, after the next step of the drivers.</summary>
    public event Action? DelayCall;

    public static SocketManager? Instance => s_Instance.Instance;

    /// <summary>
    /// The socket in which pieces fall; the last resort for one that nobody else takes. A playset can have air in several places: the one
    /// whose name is "air" goes before the others.
    /// </summary>
    public Socket? AirSocket
    {
        get
        {
            AirSpot[] spots = Transform.Root.SceneObject.FindAllBelow<AirSpot>();
            AirSpot? air = spots.LastOrDefault(static spot => spot.Name.Equals("air", StringComparison.OrdinalIgnoreCase)) ?? spots.FirstOrDefault();
            return air?.Find<Socket>();
        }
    }

    public void AddAcceptor(IPieceAcceptor acceptor) => m_AcceptorRegistry.Add(acceptor);
    public void RemoveAcceptor(IPieceAcceptor acceptor) => m_AcceptorRegistry.Remove(acceptor);
    public void AddDriver(ISocketDriver driver) => m_DriverRegistry.Add(driver);
    public void RemoveDriver(ISocketDriver driver) => m_DriverRegistry.Remove(driver);

    /// <summary>The first socket that an acceptor offers.</summary>
    public Socket? FindAcceptingSocket(ISocketable piece) => m_AcceptorRegistry.FindAcceptingSocket(piece);

    public void UpdateDrivers()
    {
        m_DriverRegistry.UpdateDrivers();
        EnvokeDelayCall();
    }

    /// <summary>Runs the delayed actions now. Those that they add wait for the next time.</summary>
    public void EnvokeDelayCall()
    {
        if (DelayCall is not { } calls)
            return;
        DelayCall = null;
        Log.GuardEach(calls, static call => call());
    }

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);

    public sealed class SocketDriverRegistry : DriverRegistry<ISocketDriver>;

    public sealed class PieceAcceptorRegistry
    {
        readonly Utils.Collections.SortedSet<IPieceAcceptor> m_Acceptors = new(Compare);

        public static int Compare(IPieceAcceptor x, IPieceAcceptor y) => y.AcceptorPriority.CompareTo(x.AcceptorPriority);

        public void Add(IPieceAcceptor acceptor) => m_Acceptors.Add(acceptor);
        public void Remove(IPieceAcceptor acceptor) => m_Acceptors.Remove(acceptor);

        public Socket? FindAcceptingSocket(ISocketable piece)
        {
            foreach (IPieceAcceptor acceptor in m_Acceptors.Snapshot)
            {
                if (acceptor.GetAcceptingSocket(piece).OrNull() is { } socket)
                    return socket;
            }
            return null;
        }
    }
}
