using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>A machine that takes in what its map knows and, after a while, gives back what it has become. Its socket bounces at both.</summary>
public sealed partial class MapPieceSpawnerDriver : SpotDriver
{
    /// <summary>Of the socket, which hangs on a spring. Less than this counts as this.</summary>
    const float SmallestMass = 0.1f;

    /// <summary>A way that nobody sees: there the spring rests.</summary>
    const float Smallest = 1e-4f;

    [SceneData] public float Mass { get; set; } = 1;
    [SceneData] public float SpringStiffness { get; set; }

    /// <summary>The part of the velocity that a step takes.</summary>
    [SceneData] public float SpringDamping { get; set; }

    /// <summary>Seconds from one piece to the other.</summary>
    [SceneData] public float Delay { get; set; }
    [SceneData] public partial ParallaxParticles? Particles { get; set; }
    [SceneData] public partial SceneObject? InputAudio { get; set; }
    [SceneData] public partial SceneObject? OutputAudio { get; set; }

    [FindBelow] public partial DetachOnPluck? Pluck { get; }
    [Find] public partial SnappingForce? SnappingForce { get; }
    [Find] public partial MapPieceSpawner? Spawner { get; }

    public Socket? Socket => SnappingForce is { Sockets: [{ } socket, ..] } ? socket.OrNull() : null;
    public Moveable? SocketMoveable => Socket?.Find<Moveable>();

    /// <summary>It has taken something in and hasn't given anything back yet.</summary>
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

    public void UpdateSocketMoveable()
    {
        if (SocketMoveable is not { } body)
            return;
        Vector2 way = SocketRestPoint - body.LocalPosition;
        if (way.Length() < Smallest && body.LocalVelocity.Length() < Smallest)
            return;
        body.LocalVelocity *= 1 - SpringDamping;
        body.LocalVelocity += way * SpringStiffness / Math.Max(SmallestMass, Mass);
        body.ApplyVelocity();
    }

    /// <summary>A piece that a finger holds stays what it is.</summary>
    public void UpdatePieceSwap()
    {
        if (!IsArmed || TimeSinceAttached <= Delay)
            return;
        IPiece? piece = Socket?.GetFirstContent() as IPiece;
        if (GrabbableUtil.IsGrabbed(piece))
            return;
        // Only then: what it gives back can be something that it would take in.
        if (Spawner?.IsMapped(piece) == true)
            SwapPiece(piece);
        IsArmed = false;
    }

    public void SwapPiece(IPiece? input)
    {
        if (input is null || Socket is not { } socket || PieceManager.Instance is not { } manager)
            return;
        // The lowest of those that stand on the input stands on the output; the others find a place of their own.
        Socket? top = SocketUtil.GetSocket(input);
        ISocketable? rider = top?.GetFirstContent();
        if (rider is not null)
            top!.Detach(rider);
        if (manager.StashPiece(input))
        {
            IPiece? output = Spawner?.Spawn(input) ?? manager.GetPiece(input.SKU);
            top = SocketUtil.GetSocket(output);
            if (output is not null)
            {
                // From below: it jumps up into its place.
                MoveableUtil.GetMoveable(output)?.Position = socket.Position - Vector2.UnitY;
                socket.Attach(output);
                Particles?.Play();
                AudioUtil.PlayAudio(OutputAudio);
            }
        }
        if (rider is not null)
            DetacherUtil.Attach(rider, top);
    }

    protected override void Start() => SocketRestPoint = SocketMoveable?.LocalPosition ?? default;

    [ListensTo(nameof(SnappingForce))]
    void OnForceAt(Vector2 force, Vector2 point) => SocketMoveable?.Velocity += new Vector2(0, force.Y) / Math.Max(SmallestMass, Mass);

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        if (!IsArmed && Spawner?.IsMapped(piece as IPiece) == true)
        {
            IsArmed = true;
            AudioUtil.PlayAudio(InputAudio);
        }
        TimeAttached = Clock.FixedNow;
    }

    [ListensTo(nameof(Pluck))]
    void OnDetach(Socket socket, ISocketable piece) => IsArmed = false;
}
