using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Pooping;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Trash;
using DezoPlayset.Toggles;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>Eating, throwing away and growing in the meadow, as it is packed.</summary>
public sealed class FeastTests : PackedPlayset
{
    const string Friend = "DezoCrew.Pieces.CrewMember01";

    public FeastTests() : base(friends: [GuestTests.Make("round"), GuestTests.Make("small")])
    {
        Tick(120);
        // The basket is opened.
        Scene.FindAllAnywhere<PanelLid>().Single().Panel!.ApplyTap();
        Until("something looks out of the basket", () => Basket.Any(static place => !place.IsEmpty));
    }

    static PieceManager Manager => PieceManager.Instance!;
    static Socket Ground => SocketOf("path");

    static Socket[] Basket => [.. Scene.FindAllAnywhere<PanelLid>().Single().Contents!.FindAllBelow<PieceSpawner>().Select(static spawner => spawner.Socket!)];

    static Socket SocketOf(string name) => Scene.FindAllAnywhere<Socket>().First(socket => socket.Name == name);

    /// <summary>On a floor it comes down from above.</summary>
    static void Put(IPiece piece, Socket place)
    {
        piece.Moveable!.Position = place.Position + new Vector2(0, 3);
        (place.Find<FlooredPieceDriver>() is null ? place : SocketOf("air")).Attach(piece);
    }

    static void Feed(Piece animal, string food)
    {
        EdiblePieceSocket meal = Scene.FindAnywhere<EdiblePieceSocket>()!;
        meal.Eater = animal.FindOwn<EatingMouth>();
        if (Manager.GetPiece(food) is { } piece)
            meal.Find<Socket>()!.Attach(piece);
    }

    static Dictionary<string, int> CountPieces() => Scene.FindAnywhere<PieceInventory>()!.Catalog.Keys
        .ToDictionary(static kind => kind, static kind => Manager.GetInventorySupply(kind) + Manager.ActivePieces.Count(piece => piece.SKU == kind));

    [Fact]
    public void What_the_can_has_swallowed_is_in_the_basket()
    {
        Socket tongue = Scene.FindAnywhere<TrashDriver>()!.Socket!;
        string[] swallowed = ["ball", "drum", "lantern"];
        foreach (string kind in swallowed)
        {
            Put(Manager.ActivePieces.Single(piece => piece.SKU == kind), tongue);
            Until($"the {kind} is gone", () => tongue.IsEmpty);
        }
        HashSet<string> found = [];
        Until("all are found", () =>
        {
            foreach (Socket place in Basket)
            {
                if (place.GetFirstContent() is not IPiece piece)
                    continue;
                found.Add(piece.SKU);
                // What is eaten meanwhile doesn't run out.
                place.Detach(piece);
                if (swallowed.Contains(piece.SKU))
                    Put(piece, Ground);
                else
                    Manager.StashPiece(piece);
            }
            return found.IsSupersetOf(swallowed);
        }, 20);
    }

    [Theory]
    [InlineData("poop-brown", false)]
    [InlineData("hat-melon", true)]
    public void What_falls_onto_a_head_stays_there_unless_it_belongs_elsewhere(string kind, bool stays)
    {
        Piece bear = (Piece)Manager.ActivePieces.Single(static piece => piece.SKU == "bear");
        IPiece thing = Manager.GetPiece(kind)!;
        thing.Moveable!.Position = bear.Moveable!.Position + new Vector2(0, 3);
        SocketOf("air").Attach(thing);
        Until("it has come down", () => !SocketOf("air").Contains(thing), 5);
        Assert.Equal(stays, bear.Socket!.Contains(thing));
    }

    [Fact]
    public void An_egg_that_was_opened_and_swallowed_is_laid_whole_again()
    {
        IPiece egg = Manager.GetPiece("hay-egg")!;
        Toggle looks = ((Piece)egg).FindBelow<Toggle>(includeInactive: true)!;
        Projector.ParallaxPosition = new(View + SocketOf("hay").Position.X, 0);
        for (int round = 0; round < 2; round++)
        {
            Put(egg, SocketOf("hay"));
            for (int look = 0; look < 3; look++)
            {
                Tick(30);
                Assert.Equal($"hay-egg-{look}", Assert.Single(looks.Transform.Children, static look => look.SceneObject.IsActive).Name);
                Assert.DoesNotContain(((Piece)egg).FindAllBelow<MeshRenderer>(), drawn => drawn.IsVisible && drawn.FindAbove<Toggle>() != looks);
                if (look < 2)
                    Carry(1, 2, egg.Moveable!.Position, egg.Moveable.Position);
            }
            Manager.StashPiece(egg);
            Assert.Same(egg, Manager.GetPiece("hay-egg"));
        }
    }

    /// <summary>Food looks out of it, and goes on behind its wicker.</summary>
    [Fact]
    public void A_finger_at_the_open_basket_takes_what_is_seen_there()
    {
        const float Step = 0.15f;
        PanelLid lid = Scene.FindAllAnywhere<PanelLid>().Single();
        Projector.ParallaxPosition = new(View + lid.Transform.Position.X, 0);
        // It stands before the basket, and is taken from a little beside it, too.
        Manager.StashPiece(Pieces["cake-slice"]);
        Until("there is food at both sides", static () => Basket.All(static place => !place.IsEmpty));
        Tick(60);
        MeshRenderer[] drawn = [.. Scene.FindAllAnywhere<MeshRenderer>().Where(static drawn => drawn.IsVisible).OrderBy(static drawn => drawn.Transform.Position.Z)];
        Bounds wicker = drawn.Single(static drawn => drawn.Name == "picnic-basket-body").Bounds;
        Dictionary<Grabbable, int> taken = [];
        for (float y = wicker.Min.Y + Step; y < wicker.Max.Y + 2 * Step; y += Step)
        {
            for (float x = wicker.Min.X + Step; x < wicker.Max.X; x += Step)
            {
                MeshRenderer? seen = drawn.FirstOrDefault(drawn => Covers(drawn, new(x, y)));
                Grabbable? food = Basket.Select(static place => place.GetFirstContent() as Piece).FirstOrDefault(food => food == seen?.FindAbove<Piece>())?.Grabbable;
                if (food is null ? seen?.Name != "picnic-basket-body" : taken.ContainsKey(food))
                    continue;
                Grabbable expected = food ?? lid.Panel!.Grabbable!;
                Finger(1, FingerPhase.Began, new(x, y));
                // A tap would close it.
                Tick(25);
                Assert.True(expected.IsGrabbed, $"{expected.Name} can't be taken at {new Vector2(x, y)}, where {seen!.Name} is seen.");
                taken[expected] = taken.GetValueOrDefault(expected) + 1;
                Finger(1, FingerPhase.Ended, new(x, y));
                Tick(5);
            }
        }
        Assert.Equal(3, taken.Count);
        Assert.True(taken[lid.Panel!.Grabbable!] > 15);
    }

    [Theory]
    [InlineData("potty", "bear", "juice-berry", "poop-berry")]
    [InlineData("potty", "bear", "carrot", "poop-carrot")]
    [InlineData("hay", "bird", "apple", "hay-egg")]
    [InlineData("path", "pony", "juice-pear", "glass-empty")]
    [InlineData("path", Friend, "juice-pear", "glass-empty")]
    [InlineData("potty", Friend, "carrot", "poop-carrot")]
    public void Who_eats_there_gives_something_back(string place, string animal, string food, string gift)
    {
        Socket home = place == "potty" ? Scene.FindAllAnywhere<PoopDriver>().Single(static driver => driver.PoopSKU == "poop-brown").Socket! : SocketOf(place);
        Piece eater = Pieces[animal];
        if (home == Ground && !home.Contains(eater))
        {
            // From above, it would land on whatever stands there.
            eater.Moveable!.Position = Pieces["pony"].Moveable!.Position + new Vector2(1.2f, 0);
            home.Attach(eater);
        }
        else if (!home.Contains(eater))
        {
            Put(eater, home);
        }
        Until($"the {animal} is there", () => home.Contains(eater));
        Feed(eater, food);
        Until($"there is a {gift}", () => home.Contents.Any(piece => ((IPiece)piece).SKU == gift), 5);
    }

    [Fact]
    public void A_long_feast_loses_nothing_and_leaves_nothing_behind()
    {
        Dictionary<string, int> before = CountPieces();
        // As many of each kind as there will ever be.
        foreach (string kind in before.Keys)
        {
            List<IPiece> taken = [];
            while (Manager.GetPiece(kind) is { } piece)
                taken.Add(piece);
            taken.ForEach(static piece => Manager.StashPiece(piece));
        }
        Feast(200);
        int objects = CountObjects();
        Feast(400);
        Assert.Equal(before, CountPieces());
        Assert.InRange(CountObjects(), objects - 5, objects + 5);
        Assert.All(Manager.ActivePieces, static piece => Assert.True(piece.Socketable!.Socket?.Contains(piece), $"The {piece.SKU} is nowhere."));
    }

    static int CountObjects() => Scene.Active.Roots.Sum(static root => root.FindAllBelow<Transform>(includeInactive: true).Length);

    /// <summary>Whatever there is goes anywhere, and everybody is fed.</summary>
    void Feast(int acts)
    {
        Piece[] animals = [.. Manager.ActivePieces.OfType<Piece>().Where(static piece => piece.FindOwn<EatingMouth>() is not null)];
        Socket[] places = [Ground, .. Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!).Where(static socket => socket.Owner is null)];
        string[] foods = ["apple", "carrot", "berry", "juice-berry", "cookie", "cake-slice", "sandwich", "juice-half"];
        for (int i = 0; i < acts; i++)
        {
            IPiece piece = Manager.ActivePieces.ElementAt(Chance.Range(0, Manager.ActivePieces.Count));
            Socket place = places[Chance.Range(0, places.Length)];
            if (piece.Socketable!.Socket is not null && (place == Ground || place.IsEmpty))
                Put(piece, place);
            Feed(animals[i % animals.Length], foods[Chance.Range(0, foods.Length)]);
            Tick(15);
        }
        Tick(600);
    }
}
