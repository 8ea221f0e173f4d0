/*
 * Checks the sockets that hold pieces: the events of a move and their order, the counts and masses
 * of nested stacks, the ways a piece gets from floor to hand to air, and the steps of the
 * SocketManager. AddSocket and AddToy build small trees of sockets and pieces, and Listen writes
 * their events into a shared diary that is compared as text. Listeners are added after the scene
 * is built, so that only the move under test is written down. Messages that a test provokes are
 * fetched with TakeLog.
 */
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace Tests.Playset;

public sealed class SocketTests : Playground
{
    /// <summary>
    /// Take joins what was written and empties the diary, so each comparison sees what came since
    /// the last one.
    /// </summary>
    readonly Diary m_Diary = [];

    /// <summary>
    /// With a carrier the socket hangs below that piece and moves with it; without one it stands at
    /// the root.
    /// </summary>
    Socket AddSocket(string name, Piece? carrier = null)
    {
        SceneObject home = Add(carrier?.SceneObject ?? Root, name);
        home.Add<DezoCore.Depth.Layer>();
        return home.Add<Socket>();
    }

    void Listen(string name, Socket socket)
    {
        socket.OnWillAttach += (at, piece) => m_Diary.Add($"{name} will attach");
        socket.OnContentAdded += (at, piece) => m_Diary.Add($"{name} added");
        socket.OnDidAttach += (at, piece) => m_Diary.Add($"{name} did attach");
        socket.OnWillDetach += (at, piece) => m_Diary.Add($"{name} will detach");
        socket.OnDidDetach += (at, piece) => m_Diary.Add($"{name} did detach");
        // These are told to the socket itself and to those above it; at is the socket where it
        // happens. So "t will attach in s" means that t hears of a piece coming to s.
        socket.OnWillAttachInChildren += (at, piece) => m_Diary.Add($"{name} will attach in {at.Name}");
        socket.OnDidAttachInChildren += (at, piece) => m_Diary.Add($"{name} did attach in {at.Name}");
        socket.OnWillDetachInChildren += (at, piece) => m_Diary.Add($"{name} will detach in {at.Name}");
        socket.OnDidDetachInChildren += (at, piece) => m_Diary.Add($"{name} did detach in {at.Name}");
    }

    [Fact]
    public void A_move_tells_everyone_in_order()
    {
        // The carrier stands in t and bears s, so t is above s and p is apart from both. x starts
        // in p.
        Socket t = AddSocket("t"), p = AddSocket("p");
        Piece carrier = AddToy("carrier", default, t);
        Socket s = AddSocket("s", carrier);
        Piece x = AddToy("x", new(2, 1), p);
        Listen("t", t);
        Listen("p", p);
        Listen("s", s);
        x.Socketable!.OnWillAttach += (at, _) => m_Diary.Add($"x will attach to {at.Name}");
        x.Socketable.OnDidAttach += (at, _) => m_Diary.Add($"x did attach to {at.Name}");
        x.Socketable.OnWillDetach += (at, _) => m_Diary.Add($"x will detach from {at.Name}");
        x.Socketable.OnDidDetach += (at, _) => m_Diary.Add($"x did detach from {at.Name}");

        // Attaching takes the piece out of its old socket first. That is over, with its did
        // events, before the new socket is told anything; at both, the piece hears first, then the
        // socket, then those above.
        s.Attach(x);
        Assert.Equal("x will detach from p, p will detach, p will detach in p, x did detach from p, p did detach, p did detach in p, "
            + "x will attach to s, s will attach, s will attach in s, t will attach in s, s added, "
            + "x did attach to s, s did attach, s did attach in s, t did attach in s", m_Diary.Take(", "));
        // The move changes the owner, not the place, size or rotation.
        Assert.Equal(new(2, 1), x.Moveable!.Position);
        Assert.Equal((Vector3.One, Quaternion.Identity), (x.Transform.LocalScale, x.Transform.LocalRotation));
        // Already there, and already gone: neither tells anybody anything.
        s.Attach(x);
        p.Detach(x);
        Assert.Equal("", m_Diary.Take(", "));
    }

    /// <summary>A drawer is a place in the cupboard, and opens before its door.</summary>
    [Fact]
    public void A_socket_finds_what_belongs_to_it_behind_what_belongs_to_others()
    {
        Socket cupboard = AddSocket("cupboard"), drawer = Add(cupboard.SceneObject, "drawer").Add<Socket>();
        SocketProximityPoint inside = drawer.SceneObject.Add<SocketProximityPoint>();
        // The only point below the cupboard sits on the drawer, a socket of its own, so the
        // cupboard has none yet.
        Assert.Null(SocketProximityPoint.FindInstance(cupboard));
        SocketProximityPoint own = Add(cupboard.SceneObject, "door").Add<SocketProximityPoint>();
        Assert.Equal((own, inside), (SocketProximityPoint.FindInstance(cupboard), SocketProximityPoint.FindInstance(drawer)));
        // What lies in it has its own.
        Piece box = AddToy("box", default, drawer);
        AddSocket("top", box).SceneObject.Add<SocketProximityPoint>();
        // The point stays in the drawer's object but now belongs to the cupboard. The drawer must
        // then find none, and not take the one on the box that lies in it.
        inside.Socket = cupboard;
        Assert.Null(SocketProximityPoint.FindInstance(drawer));
    }

    /// <summary>Whatever is told, a listener may send the piece to a third place, and then only that one holds it.</summary>
    [Fact]
    public void A_listener_may_move_a_piece_on_at_any_moment()
    {
        // Each entry hooks moveOn to one moment of a move from one socket to another. The last two
        // listen to the piece itself and find it as the first content of from, so it has to lie
        // there before listen is called.
        Action<Socket, Socket, Action<Socket, ISocketable>>[] moments =
        [
            (from, to, moveOn) => from.OnWillDetach += moveOn, (from, to, moveOn) => from.OnDidDetach += moveOn,
            (from, to, moveOn) => to.OnWillAttach += moveOn, (from, to, moveOn) => to.OnContentAdded += moveOn, (from, to, moveOn) => to.OnDidAttach += moveOn,
            (from, to, moveOn) => from.GetFirstContent()!.Socketable!.OnWillDetach += (_, piece) => moveOn(from, piece.Find<Piece>()!),
            (from, to, moveOn) => from.GetFirstContent()!.Socketable!.OnWillAttach += (_, piece) => moveOn(to, piece.Find<Piece>()!),
        ];
        foreach (Action<Socket, Socket, Action<Socket, ISocketable>> listen in moments)
        {
            Socket from = AddSocket("from"), to = AddSocket("to"), elsewhere = AddSocket("elsewhere");
            Piece piece = AddToy("piece", default, from);
            // Attaching to the third place raises the same events again; without this flag the
            // listener would call itself over and over.
            bool isOn = false;
            listen(from, to, (_, moved) =>
            {
                if (isOn)
                    return;
                isOn = true;
                elsewhere.Attach(moved);
            });
            // The listener moves the piece while this call is still running, so the rest of it has
            // to notice and neither put the piece into to nor count it there.
            to.Attach(piece);
            // Proves that the moment came at all.
            Assert.True(isOn);
            // The nested counts, the own contents, the piece's socket and its parent are kept
            // separately, so all four are compared.
            Assert.Equal((0, 0, 1), (from.NestedChildCount, to.NestedChildCount, elsewhere.NestedChildCount));
            Assert.Equal((0, 0, 1), (from.Count, to.Count, elsewhere.Count));
            Assert.Equal((elsewhere, elsewhere.Transform), (piece.Socketable!.Socket, piece.Transform.Parent));
        }
    }

    [Fact]
    public void Sockets_know_all_that_stands_on_what_they_hold()
    {
        Socket place = AddSocket("place");
        Piece a = AddToy("a", default), b = AddToy("b", default), c = AddToy("c", default), beside = AddToy("beside", default);
        a.Mass = 1;
        b.Mass = 2;
        c.Mass = 3;
        // The stack is built before place takes its lowest piece, so b and c have to be counted
        // along with a: three pieces with a mass of 1 + 2 + 3 = 6.
        AddSocket("on a", a).Attach(b);
        AddSocket("on b", b).Attach(c);
        place.Attach(a);
        Assert.Equal((3, 6), (place.NestedChildCount, place.NestedChildMass));
        // From the top of the stack, the root is the lowest piece and the root socket the one that
        // holds it.
        Assert.Equal((place, a.Socketable), (c.Socketable!.Socket!.RootSocket, c.Socketable.Root));

        // A second piece in the socket that already holds b. The stack goes on through the first
        // content, so beside is left out of it, though place counts it.
        a.Socket!.Attach(beside);
        List<IPiece> stack = [];
        StackUtil.ForEachPiece(a, stack.Add);
        Assert.Equal([a, b, c], stack);
        Assert.Equal(c, StackUtil.GetTopPiece(a));
        // Nothing can stand on what stands on it.
        b.Socket!.Attach(a);
        Assert.Equal(["'on b' is part of 'a' and can't hold it."], TakeLog());

        // Whoever is destroyed leaves no hole.
        c.SceneObject.Destroy();
        Tick();
        // Four pieces less c: a, b and beside, with a mass of 1 + 2 + 1.
        Assert.Equal((3, 4), (place.NestedChildCount, place.NestedChildMass));
        place.Detach(a);
        Assert.Equal((0, 0), (place.NestedChildCount, place.NestedChildMass));
    }

    [Fact]
    public void A_piece_that_nobody_takes_falls()
    {
        Piece toy = AddToy("toy", new(0, Ground + 1));
        Until("it lies on the ground", () => Floor.Contains(toy));
        // With the acceptors of hand and air off, nobody takes the toy when it leaves the floor.
        Hand.Find<GrabbedPieceAcceptor>()!.IsEnabled = false;
        Air.Find<FlooredPieceAcceptor>()!.IsEnabled = false;
        DetacherUtil.Detach(Floor, toy);
        Assert.Equal(["No acceptor takes 'toy'; it falls."], TakeLog());
        Until("it lies on the ground again", () => Floor.Contains(toy));
    }

    [Fact]
    public void A_detacher_that_is_off_leaves_everything_in_place()
    {
        Piece toy = AddToy("toy", new(0, Ground + 1));
        Until("it lies on the ground", () => Floor.Contains(toy));
        DetachOnGrab detacher = Floor.Find<DetachOnGrab>()!;
        // While it is off, a drag and a lift leave the toy on the floor; once it is on, the same
        // drag takes it.
        detacher.IsEnabled = false;
        Draw(1, Middle(toy), Middle(toy) + Vector2.UnitY, 30);
        Lift(1, Middle(toy));
        Assert.True(Floor.Contains(toy));
        detacher.IsEnabled = true;
        Draw(1, Middle(toy), Middle(toy) + Vector2.UnitY, 30);
        Assert.True(Hand.Contains(toy));

        // A finger that leaves while the hand is off must not leave the toy in it.
        Hand.Find<DetachOnRelease>()!.IsEnabled = false;
        Lift(1, Middle(toy));
        Assert.True(Hand.Contains(toy));
        // No Tick comes before the next check, so switching it on has to let go at once of what no
        // finger holds any more.
        Hand.Find<DetachOnRelease>()!.IsEnabled = true;
        Assert.True(Air.Contains(toy));
    }

    [Theory]
    [InlineData(false, 0.9f, 0, false)]
    [InlineData(false, 1.1f, 0, true)]
    [InlineData(true, 3, 0, false)]
    [InlineData(true, 3, -1.1f, true)]
    public void A_pluck_takes_a_pull(bool isDirectional, float x, float y, bool isTaken)
    {
        Socket branch = AddSocket("branch");
        DetachOnPluck pluck = branch.SceneObject.Add<DetachOnPluck>();
        // The rows of the test pull just under and just over this distance.
        pluck.Distance = 1;
        pluck.IsDirectional = isDirectional;
        // With a direction, only the pull along it counts. 90 points down here: 3 to the side does
        // nothing, but 3 to the side and 1.1 down is enough.
        pluck.Direction = 90;
        int plucked = 0;
        // Counts the calls, as one pluck must be told once, even though the finger pulls on for
        // several frames.
        pluck.OnDetach += (_, _) => plucked++;
        Piece apple = AddToy("apple", default, branch);
        Draw(1, Middle(apple), Middle(apple) + new Vector2(x, y), 10);
        Tick(2);
        Assert.Equal((isTaken, isTaken ? 1 : 0), (Hand.Contains(apple), plucked));
        Lift(1, default);
    }

    [Fact]
    public void Delayed_calls_run_once_and_those_they_add_run_in_the_next_step()
    {
        SocketManager manager = SocketManager.Instance!;
        manager.DelayCall += () =>
        {
            m_Diary.Add("first");
            // Added while the calls are being run, so it has to wait for the next step. Three
            // steps later it stands in the diary once.
            manager.DelayCall += () => m_Diary.Add("second");
        };
        Tick();
        Assert.Equal("first", m_Diary.Take(", "));
        Tick(3);
        Assert.Equal("second", m_Diary.Take(", "));
    }

    sealed class Driver(string name, int priority, List<string> told) : ISocketDriver
    {
        public int DriverPriority => priority;
        /// <summary>
        /// Runs after the name is written down, so even a driver that throws has left its mark.
        /// </summary>
        public Action? Then { get; set; }

        public void UpdateDriver()
        {
            told.Add(name);
            Then?.Invoke();
        }
    }

    [Fact]
    public void Drivers_are_stepped_by_priority_and_may_come_and_go()
    {
        SocketManager manager = SocketManager.Instance!;
        // Added out of order on purpose; higher priorities go first, so 9, 5, 2, 1.
        Driver[] drivers = [new("low", 1, m_Diary), new("high", 9, m_Diary), new("middle", 5, m_Diary), new("lower", 2, m_Diary)];
        foreach (Driver driver in drivers)
            manager.AddDriver(driver);
        Tick();
        Assert.Equal("high, middle, lower, low", m_Diary.Take(", "));

        // One that throws is logged and the drivers after it still get their turn.
        drivers[1].Then = () => throw new InvalidOperationException("It breaks.");
        // Changes the list in the middle of a step. The removed one, which would come later, is
        // skipped at once; the new one with priority 8 belongs before the running one and waits
        // for the next step. Then is cleared so that this happens once.
        drivers[2].Then = () =>
        {
            manager.RemoveDriver(drivers[3]);
            manager.AddDriver(new Driver("new", 8, m_Diary));
            drivers[2].Then = null;
        };
        Tick();
        Assert.Equal("high, middle, low", m_Diary.Take(", "));
        drivers[1].Then = null;
        Tick();
        Assert.Equal("high, new, middle, low", m_Diary.Take(", "));
        Assert.Equal(["InvalidOperationException: It breaks."], TakeLog());
    }

    [Fact]
    public void Equals_go_in_front_of_the_one_that_the_search_meets()
    {
        // Compares the first character alone, in falling order, so the items below are equal to
        // the set and only the search decides their order.
        DezoPlayset.Utils.Collections.SortedSet<string> set = new(static (x, y) => y[0].CompareTo(x[0]));
        foreach (string item in (string[])["7a", "7b", "7c", "7d"])
            set.Add(item);
        // The search starts in the middle. 7b meets 7a and goes before it, 7c meets 7b at index 0
        // of two, and 7d meets 7b at index 1 of three, which gives c, d, b, a.
        Assert.Equal(["7c", "7d", "7b", "7a"], set.Contents);
        // The index where the search meets an equal one, 1 of four, and not 3, where the same text
        // stands.
        Assert.Equal(1, set.Add("7a"));
        set.Remove("7e");
        Assert.Equal(4, set.Contents.Count);
    }
}
