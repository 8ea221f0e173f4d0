using System.Collections.Immutable;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Trashing;

namespace DezoPlayset.Spots.Water;

/// <summary>
/// Lets things float: on the places of the pond, which are the sockets on its object and below it, and wherever they fall in. What
/// can be thrown away sinks after a while and is taken back by the inventory; whatever stands on it stays afloat. Velocities and
/// forces are those of one step, and only go up and down.
/// </summary>
public sealed partial class PondSocketDriver : Component
{
    /// <summary>A way or a speed that nobody sees: with less, an empty float rests.</summary>
    const float Smallest = 1e-4f;

    /// <summary>What a step adds to the speed of what drifts, for each unit that is left, and the part of the speed that it takes.</summary>
    const float DriftStrength = 0.006f, DriftDamping = 0.15f;

    readonly RoomOnWater m_Room = new();
    ImmutableArray<Float> m_Floats = [];

    /// <summary>The mass of each float; the larger, the lazier it is.</summary>
    [SceneData] public float Mass { get; set => field = Math.Max(IMass.Smallest, value); } = 1;

    /// <summary>What each unit of mass weighs.</summary>
    [SceneData] public float Gravity { get; set; }

    /// <summary>The most that anything weighs on a float; 0 is no limit.</summary>
    [SceneData] public float FloatWeightLimit { get; set; }

    [SceneData] public float FloatStiffness { get; set; }

    /// <summary>The part of the speed that a float loses in each step.</summary>
    [SceneData] public float FloatDamping { get; set; }

    /// <summary>Seconds until something begins to sink.</summary>
    [SceneData] public float SinkDelay { get; set; }
    [SceneData] public float SinkWeightLimit { get; set; }
    [SceneData] public float SinkDamping { get; set; }

    /// <summary>The socket for what is under water. Its height is where that begins.</summary>
    [SceneData] public partial Socket? SubmergedSocket { get; set; }

    /// <summary>How far below <see cref="SubmergedSocket"/> a piece has sunk when it is gone.</summary>
    [SceneData] public float SubmergedDepth { get; set; }

    /// <summary>Whether a piece dives when it falls in, at most as fast as <see cref="VelocityLimit"/>.</summary>
    [SceneData] public bool ImpartVelocityOnAttach { get; set; }
    [SceneData] public float VelocityLimit { get; set; }

    /// <summary>Places behind the floats, such as those on a raft. What falls in drifts away from whoever is there as well.</summary>
    [SceneData] public Socket?[] PlacesBehind { get; set; } = [];

    /// <summary>What is drawn before the floats, such as reeds. Things drift out from behind it.</summary>
    [SceneData] public MeshRenderer?[] Before { get; set; } = [];

    /// <summary>The template of a float, which is switched off. Each copy carries one thing, as long as that floats.</summary>
    [SceneData] public partial SceneObject? ClonablePondSocket { get; set; }

    [Find] public partial SnappingForce? SnappingForce { get; }
    [FindAbove] partial PondDriver? Pond { get; }

    /// <summary>Knows what may snap onto what.</summary>
    [FindAbove] partial SnappingPieceAcceptor? Rules { get; }

    /// <summary>Moves all that floats or sinks for one step.</summary>
    public void UpdateSockets()
    {
        foreach (ISocketable piece in SubmergedSocket?.Contents ?? [])
            GoDown(piece);
        foreach (Float at in m_Floats)
        {
            if (at.Copy is not null && at.Socket.IsEmpty)
                Remove(at);
            else if (at.SinksFrom is { } start && Clock.FixedNow > start && at.Body.LocalPosition.Y < 0)
                Sink(at);
            else
                Bob(at);
        }
        Drift();
    }

    /// <summary>Gives the piece a float where it is. Where the water is full, whoever has a face climbs from there onto the nearest head.</summary>
    public void TemporarilySocketPiece(IPiece piece)
    {
        if (ClonablePondSocket is not { } template || MoveableUtil.GetMoveable(piece) is not { } moveable)
            return;
        Vector2 velocity = ImpartVelocityOnAttach ? moveable.Velocity : Vector2.Zero;
        SceneObject copy = template.CopyOffStage();
        copy.Transform.LocalPosition = new(Transform.ToLocalPoint(moveable.Position.AsVector3()).X, 0, 0);
        copy.IsActive = true;
        copy.Transform.SetParent(Transform, keepScenePosition: false);
        Socket socket = copy.FindBelow<Socket>()!;
        Float? at = AddFloat(socket, copy);
        socket.Attach(piece);
        if (velocity.Length() > VelocityLimit)
            velocity *= VelocityLimit / velocity.Length();
        at?.Body.Velocity += velocity with { X = 0 };
        if (at is not null && StackUtil.HasFace(piece) && !HasRoom(at))
            FindHead(at, piece)?.Attach(piece);
    }

    protected override void Enabled()
    {
        foreach (Socket socket in SnappingForce?.Sockets ?? [])
        {
            if (!m_Floats.Any(at => at.Socket == socket))
                AddFloat(socket, copy: null);
        }
    }

    /// <summary>Lets a socket float: the body on its object bobs, or else the one that carries it.</summary>
    Float? AddFloat(Socket socket, SceneObject? copy)
    {
        if (socket.FindAbove<Moveable>() is not { } body || !body.Transform.IsPartOf(Transform))
            return null;
        Float made = new(socket, body, copy);
        m_Floats = m_Floats.Add(made);
        socket.OnDidAttach += OnDidAttach;
        socket.OnDidDetach += OnDidDetach;
        foreach (ISocketable piece in socket.GetContents())
            OnDidAttach(socket, piece);
        return made;
    }

    /// <summary>Removes an empty float at once: in a moment something else could land on it.</summary>
    void Remove(Float at)
    {
        m_Floats = m_Floats.Remove(at);
        at.Copy!.DestroyNow();
    }

    void OnDidAttach(Socket socket, ISocketable piece)
    {
        // Whoever stood on something that has sunk doesn't wait again.
        if (FindFloat(socket) is { } at && socket.Contains(piece))
            at.SinksFrom = TrashableUtil.IsTrashable(piece) ? at.SinksFrom ?? Clock.FixedNow + SinkDelay : null;
    }

    void OnDidDetach(Socket socket, ISocketable piece) => FindFloat(socket)?.SinksFrom = null;

    [ListensTo(nameof(SnappingForce))]
    void OnForceAtSocket(Vector2 force, Socket socket)
    {
        if (FindFloat(socket) is { } at)
            Push(at.Body, force.Y);
    }

    /// <summary>Lets others stand again on what was taken out of the water.</summary>
    [ListensTo(nameof(SubmergedSocket), nameof(Socket.OnDidDetach))]
    void OnDidSurface(Socket socket, ISocketable piece) => AllowRiders(piece, true);

    Float? FindFloat(Socket socket)
    {
        foreach (Float at in m_Floats)
        {
            if (at.Socket == socket)
                return at;
        }
        return null;
    }

    void Push(Moveable body, float force) => body.Velocity += new Vector2(0, force / Mass);

    void Weigh(Moveable body, float damping, float mass, float limit)
    {
        body.Velocity *= 1 - damping;
        float weight = Gravity * mass;
        Push(body, -(limit > 0 ? Math.Min(weight, limit) : weight));
    }

    void Bob(Float at)
    {
        float depth = at.Body.LocalPosition.Y;
        if (at.Socket.IsEmpty && Math.Abs(depth) < Smallest && at.Body.LocalVelocity.Length() < Smallest)
            return;
        Weigh(at.Body, FloatDamping, at.Socket.NestedChildMass, FloatWeightLimit);
        Push(at.Body, -FloatStiffness * depth);
        at.Body.ApplyVelocity();
    }

    void NoteThings()
    {
        m_Room.Clear();
        foreach (Float at in m_Floats)
            m_Room.Add(at.Drifting is null ? ToLocal(at.Socket.Position.X) : at.Goal, HalfWidthOf(at.Socket));
        foreach (Socket? place in PlacesBehind)
        {
            if (place.Exists())
                m_Room.Add(ToLocal(place.Position.X), HalfWidthOf(place));
        }
        foreach (MeshRenderer? drawn in Before)
        {
            if (drawn.Exists() && drawn.Bounds is var shape)
                m_Room.Add(ToLocal(shape.Center.X), shape.Extents.X);
        }
    }

    /// <summary>Takes whatever has fallen in before somebody, or behind them, to where both are seen. The places of the pond stay where they are.</summary>
    void Drift()
    {
        if (Pond is not { } pond || m_Floats.All(static at => at.Drifting is null))
            return;
        NoteThings();
        // Whoever came last makes room for those who have been there.
        for (int i = m_Floats.Length - 1; i >= 0; i--)
        {
            if (m_Floats[i] is not { Drifting: { } body, Socket.IsEmpty: false } at)
                continue;
            at.Goal = m_Room.MakeRoom(i, ToLocal(pond.LeftBound), ToLocal(pond.RightBound));
            float way = at.Goal - body.LocalPosition.X;
            if (Math.Abs(way) < Smallest && body.Velocity.Length() < Smallest)
                continue;
            body.Velocity = (body.Velocity + new Vector2(way * DriftStrength, 0)) * (1 - DriftDamping);
            body.ApplyVelocity();
        }
    }

    float ToLocal(float x) => x - Transform.Position.X;

    bool HasRoom(Float at)
    {
        NoteThings();
        return Pond is not { } pond || m_Room.HasRoom(m_Floats.IndexOf(at), ToLocal(pond.LeftBound), ToLocal(pond.RightBound));
    }

    /// <summary>Returns the nearest head that can carry whoever is on a float, the lowest first: nobody is at the top of a tower while others carry none.</summary>
    Socket? FindHead(Float from, IPiece piece)
    {
        Socket? nearest = null;
        float least = float.PositiveInfinity;
        foreach (Float at in m_Floats)
        {
            if (at != from && at.Socket.GetFirstContent() is IPiece other && StackUtil.HasFace(other) && Rules?.FindTop(other, piece) is { } top
                && Vector2.Distance(top.Position, from.Socket.Position) is var distance && distance < least)
                (nearest, least) = (top, distance);
        }
        return nearest;
    }

    void Sink(Float at)
    {
        Weigh(at.Body, SinkDamping, at.Socket.NestedChildMass, SinkWeightLimit);
        at.Body.ApplyVelocity();
        if (SubmergedSocket is { } under && at.Socket.GetFirstContent() is { } piece && HeightOf(piece) <= under.Position.Y)
            GoUnder(at, piece, under);
    }

    /// <summary>Puts a sinking piece under water, off its float. Whoever stood on it stands on the float from now on, at the same height.</summary>
    void GoUnder(Float at, ISocketable piece, Socket under)
    {
        IPiece? rider = PieceUtil.GetChild(piece as ISocket);
        float? start = at.SinksFrom;
        AllowRiders(piece, false);
        under.Attach(piece);
        MoveableUtil.GetMoveable(piece)?.Velocity = at.Body.Velocity;
        if (rider is null)
            return;
        at.SinksFrom = start;
        if ((AlignableUtil.GetAnchor(rider, SocketSnapper.FindInstance(at.Socket)?.AnchorType)?.Position ?? MoveableUtil.GetMoveable(rider)?.Position) is { } feet)
            at.Body.Position += new Vector2(0, feet.Y - at.Socket.Position.Y);
        at.Socket.Attach(rider);
    }

    void GoDown(ISocketable piece)
    {
        if (SubmergedSocket is not { } under || MoveableUtil.GetMoveable(piece) is not { } body)
            return;
        Weigh(body, SinkDamping, piece.Mass, SinkWeightLimit);
        body.ApplyVelocity();
        if (HeightOf(piece) > under.Position.Y - SubmergedDepth || piece is IPiece sunk && PieceManager.Instance?.StashPiece(sunk) == true)
            return;
        // Nobody takes it back, so it is washed ashore.
        under.Detach(piece);
        body.Velocity = Vector2.Zero;
        SocketManager.Instance?.AirSocket?.Attach(piece);
    }

    static void AllowRiders(ISocketable piece, bool areAllowed) => SocketProximityPoint.FindInstance(SocketUtil.GetSocket(piece))?.IsEnabled = areAllowed;

    /// <summary>The height at which others stand on a piece or, where nothing can, its own.</summary>
    static float HeightOf(ISocketable piece) => SocketUtil.GetSocket(piece)?.Position.Y ?? MoveableUtil.GetMoveable(piece)?.Position.Y ?? 0;

    /// <summary>Half the width of the widest in a place and on top of them; 0 if it is empty.</summary>
    static float HalfWidthOf(Socket socket)
    {
        float width = 0;
        for (IPiece? piece = socket.GetFirstContent() as IPiece; piece is not null; piece = PieceUtil.GetChild(piece))
            width = Math.Max(width, HollowTop.WidthOf(piece));
        return width / 2;
    }

    /// <param name="Copy">The copy that was made for one thing, and goes when it is empty; none for a place of the pond.</param>
    sealed record Float(Socket Socket, Moveable Body, SceneObject? Copy)
    {
        /// <summary>The body of the copy, if it can go aside.</summary>
        public Moveable? Drifting { get; } = Copy?.Find<Moveable>();

        /// <summary>Where it drifts to, seen from the driver.</summary>
        public float Goal { get; set; } = Copy?.Transform.LocalPosition.X ?? 0;

        /// <summary>When what lies there begins to sink, by the clock of fixed steps; none if it stays afloat.</summary>
        public float? SinksFrom { get; set; }
    }
}
