using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>A machine that takes in what its map knows and, after a while, gives back what it has become. Its socket bounces at both.</summary>
public sealed partial class MapPieceSpawnerDriver : PlatformDriver
{
    /// <summary>How fast the socket sinks with what the machine takes in, in scene units a step, however gently it was put there. It comes up again with what the machine gives back.</summary>
    [SceneData] public float Gulp { get; set; }

    /// <summary>How long it takes the machine to turn one piece into another, in seconds.</summary>
    [SceneData] public float Delay { get; set; }
    [SceneData] public partial ParallaxParticles? Particles { get; set; }
    [SceneData] public partial SceneObject? InputAudio { get; set; }
    [SceneData] public partial SceneObject? OutputAudio { get; set; }

    [FindBelow] public partial DetachOnPluck? Pluck { get; }
    [Find] public partial MapPieceSpawner? Spawner { get; }

    public Moveable? SocketMoveable => Platform;

    /// <summary>Whether it has taken something in and hasn't given anything back yet.</summary>
    public bool IsArmed { get; private set; }

    /// <summary>Where the socket is when nothing moves it, seen from its parent.</summary>
    public Vector2 SocketRestPoint { get; private set; }

    public float TimeAttached { get; private set; }
    public float TimeSinceAttached => Clock.FixedNow - TimeAttached;

    public override void UpdateDriver()
    {
        UpdateSocketMoveable();
        UpdatePieceSwap();
    }

    public void UpdateSocketMoveable() => MovePlatform(SocketRestPoint);

    /// <summary>
    /// Gives back what the piece in the socket has become, once its time has come. A piece that a finger holds stays what it is.
    /// </summary>
    public void UpdatePieceSwap()
    {
        if (!IsArmed || TimeSinceAttached <= Delay)
            return;
        IPiece? piece = Socket?.GetFirstContent() as IPiece;
        if (GrabbableUtil.IsGrabbed(piece))
            return;
        IPiece? rider = PieceUtil.GetChild(piece);
        // The machine stays armed until the swap is over: what it gives back can be something that it would take in.
        if (Spawner?.IsMapped(piece) == true)
            SwapPiece(piece);
        ComeUp();
        IsArmed = false;
        // What fell in on top of the other has its turn now, if that came out elsewhere.
        if (rider is not null && Socket?.GetFirstContent() == rider)
            TakeIn(rider);
    }

    public void SwapPiece(IPiece? input)
    {
        if (input is null || Socket is not { } socket || PieceManager.Instance is not { } manager)
            return;
        // The lowest of those that stand on the input stands on the output; the others find a place of their own.
        ISocketable? rider = DetacherUtil.LiftRider(input);
        IPiece? carrier = input;
        if (manager.StashPiece(input))
        {
            carrier = Spawner?.Spawn(input) ?? manager.GetPiece(input.SKU);
            if (carrier is not null)
            {
                // From below: it jumps up into its place.
                MoveableUtil.GetMoveable(carrier)?.Position = socket.Position - Vector2.UnitY;
                socket.Attach(carrier);
                Particles?.Play();
                AudioUtil.PlayAudio(OutputAudio);
            }
        }
        if (rider is not null)
            DetacherUtil.Attach(rider, SocketUtil.GetSocket(carrier));
    }

    /// <summary>Takes in what lies there, unless it is at work.</summary>
    public void StartAnew()
    {
        if (!IsArmed)
            TakeIn(Socket?.GetFirstContent() as IPiece);
    }

    protected override void Start() => SocketRestPoint = SocketMoveable?.LocalPosition ?? default;

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece) => TakeIn(piece as IPiece);

    [ListensTo(nameof(Pluck))]
    void OnDetach(Socket socket, ISocketable piece)
    {
        if (IsArmed)
            ComeUp();
        IsArmed = false;
    }

    void TakeIn(IPiece? piece)
    {
        if (!IsArmed && Spawner?.IsMapped(piece) == true)
        {
            IsArmed = true;
            PushPlatform(-Gulp);
            AudioUtil.PlayAudio(InputAudio);
        }
        TimeAttached = Clock.FixedNow;
    }

    /// <summary>Sends the socket up, at the speed that damping lets end where it rests.</summary>
    void ComeUp()
    {
        if (Gulp > 0 && SpringDamping < 1 && SocketMoveable is { } body)
            body.LocalVelocity = (SocketRestPoint - body.LocalPosition) * SpringDamping / (1 - SpringDamping);
    }
}
