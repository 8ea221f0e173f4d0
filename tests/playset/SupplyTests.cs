/*
 * Checks that pieces drawn from a limited supply are neither duplicated nor lost, whether a test,
 * a spawner or a machine draws them. Furnish fills the stage's supply from s_Stock; Take then
 * draws a piece through the shared Manager and puts it into a socket, and StashPiece gives it
 * back. The spawner and machine tests build their scenery off stage with Build and then advance
 * time with Tick, so their numbers of steps depend on the delays set there. Other tests build an
 * inventory, SKU lists and a map of their own and leave the stocked supply alone.
 */
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>Where pieces come from, what becomes of them, and that none is lost on the way.</summary>
public sealed class SupplyTests : Playground
{
    /// <summary>
    /// The tests count on these numbers. Apple and cake must stay single, since tests expect the
    /// same apple back and a second cake to be missing, and the spawner's expected sequence needs
    /// exactly three pears.
    /// </summary>
    static readonly (string Kind, int Count)[] s_Stock = [("apple", 1), ("pear", 3), ("crate", 4), ("juice", 2), ("cake", 1)];

    static PieceManager Manager => PieceManager.Instance!;

    /// <summary>
    /// Every toy gets a socket on top, because the tests stack pieces on one another and use that
    /// socket without a null check. The toy is added to the supply first, and then its kind is
    /// stocked with the count.
    /// </summary>
    private protected override void Furnish(PlaysetStage stage)
    {
        foreach ((string kind, int count) in s_Stock)
        {
            Piece toy = MakeToy(kind);
            toy.SceneObject.Add<RigDriver>();
            Stacks.AddTop(toy, Add(toy.SceneObject, "body"), new(0, 1), 3);
            stage.Supply.Add(toy);
            stage.Supply.Stock(kind, count);
        }
    }

    /// <summary>
    /// Draws one piece and lets it go 2 units above the ground, in the air unless a home is given.
    /// The kind must still have supply: GetPiece answers null when it has run out, and the next
    /// line would throw. A handed-out piece is inactive until a socket takes it, so Attach is what
    /// brings it into play.
    /// </summary>
    Piece Take(string kind, Socket? home = null, float x = 0)
    {
        Piece piece = (Piece)Manager.GetPiece(kind)!;
        piece.Moveable!.Position = new(x, Ground + 2);
        (home ?? Air).Attach(piece);
        return piece;
    }

    /// <summary>Something in the scenery, complete before it comes on stage.</summary>
    SceneObject Build(string name, Vector2 place, Action<SceneObject> fill)
    {
        // The parent is set last, so that the components fill adds come on stage with their fields
        // already assigned.
        SceneObject built = PlaysetStage.AddLayer(name, SceneObject.OffStage());
        built.Transform.LocalPosition = place.AsVector3();
        fill(built);
        built.Transform.SetParent(Scenery.Transform);
        return built;
    }

    [Fact]
    public void What_is_handed_out_is_nobody_elses_and_comes_back_once()
    {
        // Two of the same kind are two objects, and neither shows in the scene before it is
        // attached.
        IPiece first = Manager.GetPiece("pear")!, second = Manager.GetPiece("pear")!;
        Assert.NotSame(first, second);
        Assert.False(((Piece)first).SceneObject.IsActiveInTree);
        Assert.Equal("pear", ((Piece)second).Name);
        Air.Attach(first);
        Assert.True(((Piece)first).SceneObject.IsActiveInTree);

        // The only one of its kind is always the same object.
        Piece apple = Take("apple");
        Assert.Null(Manager.GetPiece("apple"));
        Until("it lies on the ground", () => Floor.Contains(apple));
        // Stashing twice succeeds both times but counts once: the supply is 1 afterwards, not 2.
        // The piece has also left its floor, so it doesn't come back believing that it still lies
        // there.
        Assert.True(Manager.StashPiece(apple) && Manager.StashPiece(apple));
        Assert.Equal(1, Manager.GetInventorySupply("apple"));
        Assert.Null(apple.Floorable!.CurrentFloor);
        Assert.Same(apple, Take("apple"));

        // A piece whose kind was never stocked is refused with a log entry, and stays in the
        // socket it was in.
        Piece stranger = AddToy("stranger", default);
        Assert.False(Manager.StashPiece(stranger));
        Assert.Equal(["No PieceInventoryEntry found for SKU stranger"], TakeLog());
        Assert.True(Air.Contains(stranger));
        // The only apple was taken again just above, which leaves 0, and two of the three pears
        // are out, which leaves 1.
        Assert.Equal((0, 0, 1), (Manager.GetInventorySupply("stranger"), Manager.GetInventorySupply("apple"), Manager.GetInventorySupply("pear")));
    }

    [Fact]
    public void What_is_taken_out_of_a_hand_comes_back_free_and_at_rest()
    {
        Piece apple = Take("apple");
        Until("it lies on the ground", () => Floor.Contains(apple));
        // The finger is never lifted, so the apple is stashed while held and moving. Take sets
        // only position and socket; grab and velocity have to be cleared by the supply itself.
        Draw(1, Middle(apple), new(3, 1), 20);
        Assert.True(Hand.Contains(apple) && apple.Moveable!.Velocity != Vector2.Zero);
        Manager.StashPiece(apple);
        Assert.Same(apple, Take("apple"));
        Assert.Equal((false, Vector2.Zero), (apple.Grabbable!.IsGrabbed, apple.Moveable.Velocity));
    }

    [Fact]
    public void Entries_share_a_supply_and_singles_make_their_own()
    {
        // The whole tree is put together off stage, so that the inventory meets its entries and
        // singles complete when the root joins the scene.
        SceneObject root = SceneObject.OffStage("inventory"), shared = Add(root, "fruit"), singles = Add(root, "singles");
        PieceInventory inventory = root.Add<PieceInventory>();
        inventory.Singles = singles.Transform;
        shared.Add<PieceInventoryEntry>().Supply = 2;
        // Three of the six are there to be rejected: the second fig under one entry, the toy
        // without a name, and the plum among the singles, whose SKU the fruit entry already holds.
        // Each leaves one line in the log, and the catalog keeps three kinds.
        foreach ((string kind, SceneObject below) in (ReadOnlySpan<(string, SceneObject)>)[("plum", shared), ("fig", shared), ("fig", shared), ("", shared), ("hat", singles), ("plum", singles)])
            MakeToy(kind).Transform.SetParent(below.Transform);
        Stagehand.Scene.Active.Add(root);
        Assert.Equal(["fig", "hat", "plum"], inventory.Catalog.Keys.Order());
        Assert.Equal(["fruit already contains Piece with SKU fig", "No SKU found on ", "Inventory already contains PieceSKU plum"], TakeLog());
        IPiece plum = inventory.GetPiece("plum")!;
        Assert.NotNull(inventory.GetPiece("fig"));
        Assert.Null(inventory.GetPiece("plum"));
        // Plum and fig draw on the same supply of 2. One of each uses it up, so there is no second
        // plum and no fig left, while the hat has its own supply of 1.
        Assert.Equal((0, 1), (inventory.GetSupply("fig"), inventory.GetSupply("hat")));
        Air.Attach(plum);
        Assert.True(inventory.StashPiece(plum));
        // The plum that came back frees a place in the shared supply, and a fig may take it.
        Assert.NotNull(inventory.GetPiece("fig"));
    }

    /// <summary>
    /// Plays random acts and checks the whole bookkeeping after each. inPlay holds what sits in a
    /// socket, waiting what was handed out but never attached. An act whose guard fails does
    /// nothing, and time still goes on.
    /// </summary>
    [Fact]
    public void A_thousand_acts_keep_the_supply_whole()
    {
        List<Piece> inPlay = [];
        List<IPiece> waiting = [];
        for (int act = 0; act < 1000; act++)
        {
            string kind = Chance.Pick(s_Stock).Kind;
            Piece? any = inPlay.Count > 0 ? Chance.Pick(inPlay) : null;
            switch (Chance.Range(0, 6))
            {
                // The guard keeps Take from being asked for a kind that has run out.
                case 0 or 1 when Manager.GetInventorySupply(kind) > 0:
                    inPlay.Add(Take(kind, x: Chance.Range(-8f, 8f)));
                    break;
                case 2 when Manager.GetPiece(kind) is { } kept:
                    waiting.Add(kept);
                    break;
                // Two pieces with the same root are in one stack already. Attaching one to the top
                // of its own stack would close a ring, so such pairs are left out.
                case 3 when any is not null && Chance.Pick(inPlay) is var other && other.Socketable!.Root != any.Socketable!.Root:
                    StackUtil.GetTopSocket(other)!.Attach(any);
                    break;
                case 4 when any is not null:
                    // Others may be riding on this piece. They stay in inPlay, so the last check
                    // of the act demands that they are still active and held by a socket.
                    Manager.StashPiece(any);
                    inPlay.Remove(any);
                    break;
                case 5 when waiting.Count > 0:
                    // The second call must change nothing; if it counted, the sum below would
                    // exceed the stock.
                    Manager.StashPiece(waiting[0]);
                    Manager.StashPiece(waiting[0]);
                    waiting.RemoveAt(0);
                    break;
            }
            Tick(Chance.Range(0, 4));
            // What is in supply and what is out add up to the stock for each kind: with two pears
            // out, one must be left of three. Waiting pieces count as active here, although they
            // are in no socket.
            Assert.All(s_Stock, stock => Assert.Equal(stock.Count, Manager.GetInventorySupply(stock.Kind) + Manager.ActivePieces.Count(piece => piece.SKU == stock.Kind)));
            // Fails if one object was handed out twice without coming back in between.
            Assert.Equal(inPlay.Count + waiting.Count, inPlay.Concat(waiting).Distinct().Count());
            Assert.All(inPlay, piece => Assert.True(piece.SceneObject.IsActiveInTree && piece.Socketable!.Socket!.Contains(piece), $"In act {act}, the {piece.SKU} is lost."));
        }
    }

    [Fact]
    public void Lists_go_round_and_maps_know_the_first()
    {
        SceneObject holder = new("holder");
        PieceSKUList three = Kinds.AddList(holder, "a", "b", "c"), five = Kinds.AddList(holder, "0", "1", "2", "3", "4"), none = Kinds.AddList(holder);
        Assert.Equal("a b c a", string.Join(" ", Enumerable.Range(0, 4).Select(_ => three.GetNext())));
        // GetRandom avoids the current entry and the one before it. With three entries that leaves
        // a single choice: after c and a comes b, then c, then a.
        Assert.Equal("b c a", string.Join(" ", Enumerable.Range(0, 3).Select(_ => three.GetRandom())));
        // Indices wrap at both ends: -1 is the last entry, and 4 is 4 - 3 = 1, the second.
        Assert.Equal(("c", "b"), (three.GetSKUAt(-1), three.GetSKUAt(4)));
        Assert.Null(none.GetNext() ?? none.GetRandom() ?? none.GetSKUAt(0));
        HashSet<string> drawn = [];
        for (int i = 0; i < 100; i++)
        {
            // Each draw moves the index on, so it is put back to 2 every time. Entries 2 and 1 are
            // then barred, and a hundred draws are plenty to see the other three.
            five.CurrentIndex = 2;
            drawn.Add(five.GetRandom()!);
        }
        Assert.Equal(["0", "3", "4"], drawn.Order());

        SceneObject map = new("map");
        Kinds.Map(map, "a", "x");
        Kinds.MapAround(map, "a", "b");
        // Copies the last mapping twice and makes it take a list as input, once without any list.
        // The map has to pass over the empty one and still find "3" through the other.
        foreach (PieceSKUList? kinds in (PieceSKUList?[])[null, five])
        {
            PieceSKUMapping many = map.FindAllBelow<PieceSKUMapping>()[^1].SceneObject.Copy(map).Find<PieceSKUMapping>()!;
            (many.HasMultipleInput, many.InputList) = (true, kinds);
        }
        // Added only when the mappings are in place. "a" is mapped twice: the first mapping, to
        // "x", wins and the second is logged, while "b" is still known from the group.
        PieceSKUMap known = map.Add<PieceSKUMap>();
        Assert.Equal(("x", true), (known.GetMapping("a")?.OutputSKU, known.GetMapping("b")!.HasMultipleOutput));
        Assert.Equal(five, known.GetMapping("3")!.InputList);
        Assert.Null(known.GetMapping("c") ?? known.GetMapping(null));
        Assert.Equal(["a is already mapped"], TakeLog());
    }

    [Fact]
    public void A_place_fills_again_and_every_third_time_with_something_special()
    {
        List<string> spawned = [];
        PieceSpawner spawner = Build("branch", new(0, 2), branch =>
        {
            PieceSpawnerLists kinds = Author.Add<PieceSpawnerLists>(branch);
            kinds.RegularSpawner = Kinds.AddSpawner(branch, "pear");
            kinds.SpecialSpawner = Kinds.AddSpawner(branch, "cake");
            // Two regular pieces come between special ones, so attempts 3 and 6 ask for the cake.
            kinds.SpecialRarity = 2;
            SceneObject stalk = PlaysetStage.AddLayer("stalk", branch);
            Author.Add<Socket>(stalk);
            Author.Add<SocketSnapper>(stalk).AnchorTypeName = typeof(FootAnchor).FullName!;
            SocketScaleSpring growth = Author.Add<SocketScaleSpring>(stalk);
            (growth.Stiffness, growth.Damping) = (0.05f, 0.2f);
            Author.Add<PieceSpawner>(stalk).SpawnDelay = 1;
            Author.Add<PieceSpawnCountCondition>(stalk).SpawnCountLimit = 7;
            Author.Add<PieceSpawnerDriver>(branch);
        }).FindBelow<PieceSpawner>()!;
        // The event is raised for failed attempts too, with null for the piece, which is how the
        // list can show "nothing".
        spawner.OnSpawnedPiece += (_, piece) => spawned.Add(piece?.SKU ?? "nothing");
        Socket stalk = spawner.Socket!;

        // 50 steps of 0.02 s are over the second only with the next one.
        Tick(50);
        Assert.True(stalk.IsEmpty);
        Tick();
        // A new piece starts tiny and grows with the spring to full size.
        Assert.InRange(stalk.Scale, 0.01f, 0.1f);
        Tick(90);
        Assert.Equal(1, stalk.Scale, 0.01f);
        Assert.Equal(stalk.Position, ((Piece)stalk.GetFirstContent()!).Moveable!.Position);
        // The pears run out with the third, and the cake was the only one: nothing comes, but attempts count.
        for (int i = 0; i < 6; i++)
        {
            if (stalk.GetFirstContent() is { } piece)
                DetacherUtil.Detach(stalk, piece);
            Tick(52);
        }
        Assert.Equal(["pear", "pear", "cake", "pear", "nothing", "nothing", "nothing"], spawned);
        PieceSpawnCountCondition limit = spawner.Find<PieceSpawnCountCondition>()!;
        Assert.Equal(7, limit.SpawnCount);
        // With a pear back in supply, only the limit of 7 can keep the stalk empty. Once it is
        // switched off, one more delay brings a piece.
        Manager.StashPiece(Manager.ActivePieces.First(static piece => piece.SKU == "pear"));
        Tick(120);
        Assert.True(stalk.IsEmpty);
        limit.IsEnabled = false;
        Tick(52);
        Assert.False(stalk.IsEmpty);
    }

    (MapPieceSpawnerDriver Machine, Socket Funnel) AddMachine()
    {
        MapPieceSpawnerDriver machine = Build("machine", default, works =>
        {
            SceneObject funnel = PlaysetStage.AddLayer("funnel", works), map = Add(works, "map");
            Author.Add<Moveable>(funnel);
            Stacks.AddPlace(funnel);
            Author.Add<DetachOnPluck>(funnel).Distance = 0.2f;
            Author.Add<PieceSKUMap>(map);
            // Pear and juice turn into each other, which would show a machine that takes back its
            // own product. Gold is not in stock, so the apple is known but can't be turned into
            // anything.
            Kinds.Map(map, "pear", "juice");
            Kinds.Map(map, "juice", "pear");
            Kinds.Map(map, "apple", "gold");
            Author.Add<SnappingForce>(works).ForceClamp = 0.02f;
            Author.Add<MapPieceSpawner>(works);
            MapPieceSpawnerDriver driver = Author.Add<MapPieceSpawnerDriver>(works);
            driver.SpringStiffness = 0.05f;
            driver.SpringDamping = 0.1f;
            driver.Delay = 0.5f;
        }).Find<MapPieceSpawnerDriver>()!;
        Tick();
        return (machine, machine.Socket!);
    }

    /// <summary>
    /// Lists the SKUs from the bottom of the stack upwards, so "pear crate" is a crate on a pear.
    /// </summary>
    static string Describe(Socket socket)
    {
        List<string> names = [];
        StackUtil.ForEachPiece(socket.GetFirstContent() as IPiece, piece => names.Add(piece.SKU));
        return string.Join(" ", names);
    }

    [Fact]
    public void A_machine_turns_what_it_knows_into_something_else()
    {
        (MapPieceSpawnerDriver machine, Socket funnel) = AddMachine();
        Vector2 rest = funnel.Position;
        Piece pear = Take("pear", funnel), crate = Take("crate"), cake = Take("cake");
        pear.Socket!.Attach(crate);
        pear.Socket.Attach(cake);
        Assert.True(machine.IsArmed);
        // After 25 steps the delay is only just reached: the pear is still there, but the funnel
        // has already moved from its rest. Ten steps later the change is done.
        Tick(25);
        Assert.Equal("pear crate", Describe(funnel));
        Assert.NotEqual(rest, funnel.Position);
        Tick(10);
        // The first rider stays on top, the other one is still in play; the machine doesn't take back what it gave.
        Assert.Equal("juice crate", Describe(funnel));
        Assert.NotNull(cake.Socketable!.Socket);
        // 240 steps are 4.8 s, more than nine delays, so a machine that worked on its own juice
        // would have turned it back by now.
        Tick(240);
        Assert.Equal("juice crate", Describe(funnel));
        Assert.Equal(0, Vector2.Distance(rest, funnel.Position), 0.001f);

        // What it doesn't know stays what it is; what can't become anything comes back.
        Manager.StashPiece((IPiece)funnel.GetFirstContent()!);
        funnel.Attach(cake);
        Assert.False(machine.IsArmed);
        Manager.StashPiece(cake);
        Piece apple = Take("apple", funnel);
        Assert.True(machine.IsArmed);
        Tick(60);
        Assert.Same(apple, funnel.GetFirstContent());
        Assert.False(machine.IsArmed);
    }

    [Fact]
    public void A_machine_waits_for_the_finger_and_lets_go_of_what_is_pulled_out()
    {
        (MapPieceSpawnerDriver machine, Socket funnel) = AddMachine();
        Piece pear = Take("pear", funnel);
        // Holds the pear still for 60 steps, 1.2 s, well beyond the delay. The machine stays armed
        // but waits, and two steps after the finger lifts the juice is there.
        Draw(1, Middle(pear), Middle(pear), 60);
        Assert.Equal(("pear", true), (Describe(funnel), machine.IsArmed));
        Lift(1, Middle(pear));
        Tick(2);
        Assert.Equal("juice", Describe(funnel));

        Manager.StashPiece((IPiece)funnel.GetFirstContent()!);
        pear = Take("pear", funnel);
        // The pull takes 12 steps, 0.24 s, so the pear is out before the delay is over. That
        // disarms the machine, and the pear must stay a pear in the hand and fall into the air
        // when let go.
        Draw(1, Middle(pear), Middle(pear) + new Vector2(3, 0), 12);
        Assert.Equal((true, false), (Hand.Contains(pear), machine.IsArmed));
        Tick(60);
        Lift(1, new(3, 0));
        Assert.True(pear.Socketable!.Socket == Air);
    }
}
