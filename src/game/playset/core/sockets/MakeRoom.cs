using System.Collections.Immutable;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets nothing that stands on a floor be lost behind another: low things stand in front of high ones, and those in the same place
/// move apart a little. On something small they stay on top of it, too.
/// </summary>
public sealed partial class MakeRoom : SocketWatcher, ISocketDriver
{
    /// <summary>What a step adds to the speed of things that are closer than they should be, for each unit.</summary>
    const float Strength = 0.006f;

    readonly List<(float X, float Room)> m_Places = [];

    /// <summary>The least distance from the middle of one thing, or from the face of somebody, to that of the next, in scene units.</summary>
    [SceneData] public float Distance { get; set; }

    /// <summary>
    /// How wide it is on what the floor belongs to, in scene units, with the socket in its middle: whoever comes down at one side moves to
    /// where no part of them hangs in the air. 0 for a floor that goes on beyond its ends, or has room for all.
    /// </summary>
    [SceneData] public float Width { get; set; }

    /// <summary>
    /// How long either side of a plank is that tips, in scene units: whoever stands there shares their own side with the others on it, so that
    /// nobody is pushed across to where they weigh for the other side. 0 where nothing tips.
    /// </summary>
    [SceneData] public float Side { get; set; }

    /// <summary>Lets the driver run before the floor moves the things on it.</summary>
    public int DriverPriority => 1;

    /// <summary>Knows what may snap onto what.</summary>
    [FindAbove] partial SnappingPieceAcceptor? Rules { get; }

    /// <summary>
    /// Returns where something goes that comes down on a floor: there or, where two faces already fill a small one or a side of a plank, onto the
    /// nearest head. A third face would hide one of them, or be hidden.
    /// </summary>
    public static Socket FindPlace(Socket floor, ISocketable piece) => FindOf<MakeRoom>(floor)?.FindHead(floor, piece) ?? floor;

    public void UpdateDriver()
    {
        ImmutableArray<ISocketable> contents = Socket?.GetContents() ?? [];
        m_Places.Clear();
        for (int i = 0; i < contents.Length; i++)
        {
            if (Width > 0)
                HoldIn(contents[i]);
            m_Places.Add((PlaceOf(contents[i]), Side > 0 ? RoomBeside(contents[i], contents) : Distance));
            for (int j = 0; j < i; j++)
                Part(contents[i], contents[j], m_Places[i].X - m_Places[j].X, (m_Places[i].Room + m_Places[j].Room) / 2);
        }
    }

    protected override void Enabled()
    {
        base.Enabled();
        SocketManager.Instance?.AddDriver(this);
    }

    protected override void Disabled()
    {
        base.Disabled();
        SocketManager.Instance?.RemoveDriver(this);
    }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (SocketableUtil.GetSocketable(piece)?.Layer is not { } layer || socket.Layer is not { } floor)
            return;
        // At the front it doesn't count for the places of the others. Not only pieces have one: so have the splinters of the hay.
        floor.Add(layer);
        float height = HeightOf(piece);
        int place = 0;
        foreach (ISocketable other in socket.Contents)
        {
            if (other != piece && HeightOf(other) >= height && SocketableUtil.GetSocketable(other)?.Layer is { } behind)
                place = Math.Max(place, floor.IndexOf(behind) + 1);
        }
        floor.Insert(place, layer);
    }

    /// <summary>Pushes two things away from each other, if they are closer than they should be.</summary>
    void Part(ISocketable one, ISocketable other, float way, float distance)
    {
        float missing = distance - Math.Abs(way);
        if (missing <= 0)
            return;
        float push = missing * Strength * (way < 0 ? -1 : 1);
        Push(one, other, push);
        Push(other, one, -push);
    }

    /// <summary>On something small there isn't room for all: toys give way to those who have a face, as far as the edge.</summary>
    void Push(ISocketable piece, ISocketable other, float push)
    {
        if (piece.Moveable is not { } body || !body.Exists()
            || Width > 0 && (StackUtil.HasFace(piece as IPiece) ? !StackUtil.HasFace(other as IPiece) : body.LocalPosition.X * push > 0 && Overhang(body) >= 0))
            return;
        body.Velocity += new Vector2(push, 0);
    }

    /// <summary>The room for each of those who stand on the same side. Two have enough.</summary>
    float RoomBeside(ISocketable piece, ImmutableArray<ISocketable> contents)
    {
        int sharing = 0;
        foreach (ISocketable other in contents)
            sharing += SideOf(other) == SideOf(piece) ? 1 : 0;
        return sharing > 2 ? Side / sharing : Distance;
    }

    Socket? FindHead(Socket floor, ISocketable piece)
    {
        if (Side == 0 && Width == 0 || !StackUtil.HasFace(piece as IPiece) || Rules is not { } rules)
            return null;
        float x = (MoveableUtil.GetMoveable(piece)?.Position.X ?? 0) - floor.Position.X, least = float.PositiveInfinity;
        int sharing = 0;
        Socket? nearest = null;
        foreach (ISocketable other in floor.GetContents())
        {
            if (Side > 0 && SideOf(other) != x < 0 || !StackUtil.HasFace(other as IPiece))
                continue;
            sharing++;
            float distance = Math.Abs((MoveableUtil.GetMoveable(other)?.LocalPosition.X ?? 0) - x);
            // The rules also ask whether the face will be seen up there. Whether the head itself is hidden doesn't matter then.
            if (distance < least && StackUtil.GetTopSocket(other as ISocket) is { } top
                && SocketProximityPoint.FindInstance(top) is { IsOn: true } && rules.IsValidSocket(top, piece))
                (nearest, least) = (top, distance);
        }
        return sharing > 1 ? nearest : null;
    }

    static bool SideOf(ISocketable piece) => MoveableUtil.GetMoveable(piece)?.LocalPosition.X < 0;

    /// <summary>From left to right: where the face is, since a pony has it far before its middle, or else the middle.</summary>
    static float PlaceOf(ISocketable piece) =>
        AlignableUtil.GetAnchor<FaceAnchor>(piece) is null ? MoveableUtil.GetMoveable(piece)?.Position.X ?? 0 : FaceUtil.GetFace(piece).X;

    void HoldIn(ISocketable piece)
    {
        if (MoveableUtil.GetMoveable(piece) is not { } body)
            return;
        float x = body.LocalPosition.X, missing = Overhang(body);
        // Whoever is wider than all of it stands in its middle.
        if (missing > 0)
            body.Velocity -= new Vector2(Math.Min(missing, Math.Abs(x)) * Strength * Math.Sign(x), 0);
    }

    /// <summary>How far a body hangs over the nearer edge of something small, in scene units; less than 0 if it doesn't.</summary>
    float Overhang(Moveable body) => Math.Abs(body.LocalPosition.X) + (body.Find<TouchArea>()?.Extents.X ?? 0) - Width / 2;

    /// <summary>The height of a piece with all that it carries, as far as a finger finds them: somebody in a wheelchair is higher than the wheelchair.</summary>
    static float HeightOf(ISocketable piece) => MoveableUtil.GetMoveable(piece)?.Find<TouchArea>() is { } area ? TopOf(piece) - area.Bounds.Min.Y : 0;

    static float TopOf(ISocketable piece)
    {
        float top = MoveableUtil.GetMoveable(piece)?.Find<TouchArea>()?.Bounds.Max.Y ?? float.MinValue;
        if (SocketUtil.GetSocket(piece) is { } socket)
        {
            foreach (ISocketable carried in socket.Contents)
                top = Math.Max(top, TopOf(carried));
        }
        return top;
    }
}
