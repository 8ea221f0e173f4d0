using System.Collections;
using DezoEasing;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Trashing;
using DezoTouch;

namespace DezoPlayset.Spots.Trash;

/// <summary>
/// Swallows what is put on its platform and can be thrown away. The platform rises a little, sinks by the height of the piece, and
/// comes up without it. Whoever stood on the piece then stands on the platform, and is next if it can be thrown away, too.
/// </summary>
public sealed partial class TrashDriver : PlatformDriver
{
    /// <summary>The shortest time that a part of a meal takes, in seconds. Less counts as this.</summary>
    const float Shortest = 1e-3f;

    /// <summary>How long what it gives back lies there until it is thrown out, in seconds.</summary>
    const float Rest = 0.6f;

    // The times of a meal, in seconds: it waits, rises, sinks, and holds still at the bottom.

    [SceneData] public float Delay { get; set; }
    [SceneData] public float AnticipationTime { get; set; }
    [SceneData] public float PrincipalTime { get; set; }
    [SceneData] public float RecoveryTime { get; set; }

    /// <summary>How high the platform rises before it sinks.</summary>
    [SceneData] public float AnticipationDistance { get; set; }

    /// <summary>The body of the can. It grows longer while the platform is above its goal, and shorter below it.</summary>
    [SceneData, FindBelow] public partial Stretchable? Stretchable { get; set; }
    [SceneData] public float StretchResponse { get; set; }
    [SceneData] public float StretchLimit { get; set; }

    /// <summary>How hard a stack is pushed to the side while the platform goes up or down.</summary>
    [SceneData] public float TeeterResponse { get; set; }
    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>Kinds that it chews and then gives back, such as the hats of guests.</summary>
    [SceneData] public partial PieceSKUList? Spared { get; set; }

    /// <summary>The velocity with which it throws out what it gives back, in scene units a step.</summary>
    [SceneData] public Vector2 Toss { get; set; }

    /// <summary>All that is seen of a piece once it is gone.</summary>
    [SceneData] public partial ParallaxParticles? Particles { get; set; }

    public Moveable? Moveable => Platform;
    public SocketSnapper? Snapper => SocketSnapper.FindInstance(Socket);

    /// <summary>The piece that is being swallowed.</summary>
    public IPiece? Trashable
    {
        get => field.OrNull();
        set
        {
            field = value;
            TimeSinceTrashed = 0;
        }
    }

    /// <summary>Where the platform is when it is empty, seen from its parent.</summary>
    public Vector2 StartPosition { get; private set; }

    /// <summary>Where the spring pulls the platform now, seen from its parent.</summary>
    public Vector2 TargetPosition { get; private set; }

    public float TimeSinceTrashed { get; private set; }

    /// <summary>How far the piece has sunk, from 0 to 1.</summary>
    public float Depth => Trashable is null ? 0 : Math.Clamp((TimeSinceTrashed - Delay - AnticipationTime) / Math.Max(Shortest, PrincipalTime), 0, 1);

    public override void UpdateDriver()
    {
        UpdateTimer();
        UpdateTargetPosition();
        UpdateMoveable();
        UpdateStretchable();
        TeeterStack();
        UpdateTrashable();
    }

    public void UpdateTimer()
    {
        if (Trashable is not null)
            TimeSinceTrashed += Clock.FixedDelta;
    }

    public void UpdateTargetPosition()
    {
        TargetPosition = StartPosition;
        if (Trashable is not { } piece)
            return;
        float rise = Math.Clamp((TimeSinceTrashed - Delay) / Math.Max(Shortest, AnticipationTime), 0, 1);
        float way = Sine.EaseInOut(0, AnticipationDistance, rise) - Sine.EaseInOut(0, AnticipationDistance + CalculateTrashableDistance(piece), Depth);
        TargetPosition += new Vector2(0, way);
    }

    public void UpdateMoveable() => MovePlatform(TargetPosition);

    public void UpdateStretchable()
    {
        if (Moveable is { } platform && Stretchable is { } body)
            body.StretchDistance = Math.Clamp((platform.LocalPosition - TargetPosition).Y * StretchResponse, -StretchLimit, StretchLimit);
    }

    /// <summary>Lets the stack on the platform sway, odd ones to one side and even ones to the other.</summary>
    public void TeeterStack()
    {
        if (Trashable is null || Moveable is not { } platform || Socket is not { } socket)
            return;
        float way = socket.NestedChildCount % 2 == 0 ? 1 : -1;
        Moveable.TriggerAccelerationEvent(platform, new(way * TeeterResponse * Math.Abs(platform.Velocity.Y), 0));
    }

    /// <summary>Swallows the piece once its time has come, unless a finger holds it.</summary>
    public void UpdateTrashable()
    {
        if (Trashable is { } piece && TimeSinceTrashed > Delay + AnticipationTime + PrincipalTime + RecoveryTime && !GrabbableUtil.IsGrabbed(piece))
            AttachPiece(DetachNestedPiece(piece));
    }

    /// <summary>How high a piece is: from where it sits to where others stand on it or, where nothing can, as far up as a finger finds it.</summary>
    public float CalculateTrashableDistance(ITrashable piece)
    {
        float seat = GetSeat(piece).Y;
        return Math.Max(0, (SocketUtil.GetSocket(piece)?.Position.Y ?? MoveableUtil.GetMoveable(piece)?.Find<TouchArea>()?.Bounds.Max.Y ?? seat) - seat);
    }

    /// <summary>Puts the piece away and returns who stood on it. A piece that nobody takes comes up again, and stays; a spared one is thrown out soon.</summary>
    public ISocketable? DetachNestedPiece(ITrashable piece)
    {
        if (piece is IPiece spared && Spared?.Contains(spared.SKU) == true)
        {
            Trashable = null;
            StartRoutine(ThrowOut(spared));
            return null;
        }
        ISocketable? rider = DetacherUtil.LiftRider(piece);
        if (piece is not IPiece known || PieceManager.Instance?.StashPiece(known) != true)
        {
            Trashable = null;
            if (rider is not null)
                SocketUtil.GetSocket(piece)!.Attach(rider);
            return null;
        }
        Particles?.Play();
        AudioUtil.PlayAudio(Audio);
        return rider;
    }

    /// <summary>Lets the piece stand on the platform, which comes to meet it.</summary>
    public void AttachPiece(ISocketable? piece)
    {
        if (piece is null || Socket is not { } socket || Moveable is not { } platform)
            return;
        platform.Position = platform.Position with { Y = GetSeat(piece).Y };
        socket.Attach(piece);
        // Whoever stood on the last piece has waited already.
        TimeSinceTrashed = Delay;
    }

    /// <summary>
    /// Throws a piece out once it has come up again, or the next one would only stand on it. Toys that lie on it are next; whoever has a face
    /// stays on it.
    /// </summary>
    IEnumerator ThrowOut(IPiece piece)
    {
        yield return Wait.Seconds(Rest);
        if (Trashable is not null || Socket is not { } socket || !socket.Contains(piece) || SocketManager.Instance?.AirSocket is not { } air)
            yield break;
        ISocketable? rider = StackUtil.HasFace(piece) ? null : DetacherUtil.LiftRider(piece);
        socket.Detach(piece);
        MoveableUtil.GetMoveable(piece)?.Velocity = Toss;
        air.Attach(piece);
        AttachPiece(rider);
    }

    protected override void Start() => StartPosition = TargetPosition = Moveable?.LocalPosition ?? default;

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        if (socket.Contains(piece) && TrashableUtil.IsTrashable(piece))
            Trashable = piece as IPiece;
    }

    [ListensTo(nameof(Socket))]
    void OnDidDetach(Socket socket, ISocketable piece)
    {
        (Trashable, TargetPosition) = (null, StartPosition);
        if (Moveable is { } platform)
            (platform.LocalPosition, platform.LocalVelocity) = (StartPosition, Vector2.Zero);
    }

    Vector2 GetSeat(ISocketable piece) =>
        AlignableUtil.GetAnchor(piece, Snapper?.AnchorType)?.Position ?? MoveableUtil.GetMoveable(piece)?.Position ?? default;
}
