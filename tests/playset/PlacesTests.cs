using Content.Playset;
using DezoCore.Depth;
using DezoCrew;
using DezoCrew.Storage;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoPlayset.Spots.Trash;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Spots.Water;
using DezoPlayset.Time;
using DezoTouch;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>All places of the meadow, whichever there are, and all who are there when it begins, with as many friends as a child can make.</summary>
public sealed class PlacesTests() : PackedPlayset(friends: [MakeFriend("round"), MakeFriend("tall"), MakeFriend("small"), MakeFriend("tall"), MakeFriend("round")])
{
    const string Friend = "DezoCrew.Pieces.CrewMember";

    static readonly string[][] s_Towers =
    [
        ["bear", "rabbit", "ball", "hat-tall", "pony"], ["pony", "bear", "drum"], ["hedgehog", "teapot"], ["ball", "drum", "bear", "rabbit"], ["cookie"], ["hat-straw", "bird", "teapot", "bear"],
    ];

    static CrewCharacterDefinition MakeFriend(string build)
    {
        CrewCharacterDefinition friend = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition($"body-{build}", build);
        friend.Parts![0].Slots = [new() { Identifier = "head", Part = new() { Identifier = "head-round-wide" } }];
        return friend;
    }

    /// <summary>Where something can snap that isn't a piece.</summary>
    static Socket[] Places => [.. Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!).Where(static place => place.Owner is null)];

    static string Describe(Socket place) => $"{place.Transform.Parent!.Name}/{place.Name}";

    void Show(float x)
    {
        Projector.ParallaxPosition = new(Math.Clamp(x + View, HalfWidth - 19.2f, 19.2f - HalfWidth), 0);
        Tick();
    }

    [Fact]
    public void Whoever_is_accepted_somewhere_shows_a_face()
    {
        Rest();
        foreach (Piece piece in Pieces.Values)
        {
            if (piece.SKU.StartsWith(nameof(DezoCrew), StringComparison.Ordinal))
                piece.SceneObject.Destroy();
            else
                PieceManager.Instance!.StashPiece(piece);
        }
        List<string> hidden = [];
        // What is swallowed is gone for a while.
        foreach (Socket place in Places.Where(static place => place.Find<EatsToys>() is null && place.Find<HollowTop>() is null))
        {
            Show(place.Position.X);
            foreach (string[] tower in s_Towers)
            {
                Piece[] pieces = [.. tower.Select(static kind => (Piece)PieceManager.Instance!.GetPiece(kind)!)];
                Socket? top = place;
                foreach (Piece piece in pieces)
                {
                    if (top is null || LetGo(piece, top) != top)
                        break;
                    top = piece.Socket;
                    // Tops follow the parts on which they lie.
                    Tick(20);
                }
                foreach (Piece piece in pieces)
                {
                    if (piece.Socketable!.Root.Socket == place && FindCover(piece, drawn => !pieces.Contains(drawn.FindAbove<Piece>())) is { } cover)
                        hidden.Add($"In {Describe(place)}, '{cover}' hides the {piece.SKU} of {string.Join(", ", tower)}.");
                }
                foreach (Piece piece in pieces)
                    PieceManager.Instance!.StashPiece(piece);
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    /// <summary>A house that is tapped gives way with whoever looks out of it.</summary>
    [Fact]
    public void Whoever_is_in_a_place_that_gives_way_stays_there()
    {
        Rest();
        Piece rabbit = Pieces["rabbit"];
        foreach (Piece other in Pieces.Values.Where(other => other != rabbit))
            PutAway(other);
        List<string> tried = [], lost = [];
        foreach (Socket place in Places.Where(static place => place.FindAbove<StretchSpring>() is not null && place.FindAbove<SocketSlide>() is null && place.Find<EatsToys>() is null))
        {
            Show(place.Position.X);
            if (LetGo(rabbit, place) != place)
                continue;
            tried.Add(Describe(place));
            Tick(60);
            Vector2 seat = rabbit.Moveable!.Position;
            for (int tap = 0; tap < 5; tap++)
            {
                place.FindAbove<StretchSpring>()!.ApplyForce(-Vector2.UnitY);
                Tick(7);
            }
            Tick(60);
            if (!place.Contains(rabbit) || Vector2.Distance(rabbit.Moveable.Position, seat) > 0.1f)
                lost.Add(tried[^1]);
        }
        Assert.Contains("house/window", tried);
        Assert.Empty(lost);
    }

    /// <summary>A child doesn't aim well, and what lies on the ground is never what it means.</summary>
    [Theory]
    [InlineData(0, -0.25f)]
    [InlineData(0.3f, -0.25f)]
    [InlineData(-0.3f, 0.1f)]
    public void Who_is_let_go_beside_a_place_comes_to_one_and_not_onto_what_lies_below(float right, float up)
    {
        Rest();
        Piece pony = Pieces["pony"], hat = Pieces["hat-straw"];
        foreach (Piece other in Pieces.Values.Where(other => other != pony && other != hat))
            PutAway(other);
        List<string> lost = [];
        foreach (Socket place in Places.Where(static place => place.FindAbove<SocketSlide>() is null))
        {
            Show(place.Position.X);
            // Along the ground: where that falls away, the hat would be in the air, and go to a free seat.
            hat.Floorable!.KeepsToFloor = true;
            hat.Moveable!.Position = new(place.Position.X, hat.Moveable.Position.Y);
            Tick(20);
            Assert.Equal("path", HomeOf(hat));
            // Another place can be as near.
            if (hat.Socket!.Position.Y < place.Position.Y && LetGo(pony, place, up, right) is var other && (SocketSnapper.FindInstance(other) is null || other!.Owner is not null))
                lost.Add($"Whoever is let go beside {Describe(place)} goes to {(other is null ? "nobody" : Describe(other))}.");
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>Whoever finds no seat in the car comes to stand before it, with feet on the ground and not in the air before its doors.</summary>
    [Fact]
    public void At_the_start_the_path_before_the_car_is_as_low_as_its_wheels()
    {
        Rest();
        VehicleMover car = Scene.FindAllAnywhere<VehicleMover>().Single(static vehicle => vehicle.Name == "car");
        MeshRenderer[] drawn = [.. car.FindAllBelow<MeshRenderer>().Where(static part => part.Name.StartsWith("car-", StringComparison.Ordinal))];
        FloorPath path = Scene.FindAllAnywhere<FloorPath>().Single(static floor => floor.Name == "path floor");
        float ground = drawn.Where(static part => part.Name.StartsWith("car-wheel", StringComparison.Ordinal)).Min(static wheel => wheel.Bounds.Min.Y);
        for (float x = drawn.Min(static part => part.Bounds.Min.X); x < drawn.Max(static part => part.Bounds.Max.X); x += 0.25f)
            Assert.InRange(path.GetFloorAt(x).Position.Y - ground, -0.1f, 0.1f);
    }

    /// <summary>A child that gives somebody a hat holds it before the face, wherever they are.</summary>
    [Fact]
    public void A_hat_that_is_let_go_on_a_face_comes_onto_that_head()
    {
        Rest();
        Piece bear = Pieces["bear"], friend = Pieces.Values.First(static piece => piece.SKU.StartsWith(nameof(DezoCrew), StringComparison.Ordinal));
        foreach (Piece toy in Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is null))
            PieceManager.Instance!.StashPiece(toy);
        List<string> lost = [];
        foreach (Piece wearer in (Piece[])[bear, friend])
        {
            // Right below a roof, nobody would see a hat.
            foreach (Socket place in Places.Where(static place => place.Find<EatsToys>() is null && place.FindAbove<SocketSlide>() is null && place.Name is not ("loft" or "room")))
            {
                Piece? guest = place.GetFirstContent() as Piece;
                guest?.SceneObject.IsActive = false;
                Show(place.Position.X);
                if (LetGo(wearer, place) == place)
                {
                    Tick(60);
                    foreach (string kind in (string[])["hat-straw", "hat-tall", "hat-wool", "hat-rain"])
                    {
                        foreach (Vector2 aside in (ReadOnlySpan<Vector2>)[default, new(0.25f, -0.15f), new(-0.25f, 0.15f)])
                        {
                            Piece hat = (Piece)PieceManager.Instance!.GetPiece(kind)!;
                            hat.Moveable!.Position += FaceUtil.GetFace(wearer) + aside - hat.Find<TouchArea>()!.Bounds.Center.AsVector2();
                            DetacherUtil.Attach(hat);
                            if (hat.Socketable!.Root != wearer.Socketable!.Root)
                                lost.Add($"In {Describe(place)}, the {kind} for the {wearer.SKU} goes to {Describe(hat.Socketable!.Socket!)}.");
                            PieceManager.Instance.StashPiece(hat);
                            // Until it is heard no more.
                            Tick(4);
                        }
                    }
                }
                PutAway(wearer);
                wearer.SceneObject.IsActive = true;
                guest?.SceneObject.IsActive = true;
            }
            PutAway(wearer);
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>A child who brings somebody to a friend holds them before that face, wherever it is.</summary>
    [Fact]
    public void Whoever_is_let_go_on_a_face_hides_nobody_and_is_not_hidden()
    {
        Rest();
        Piece[] friends = [.. Pieces.Values.Where(static piece => piece.SKU.StartsWith(nameof(DezoCrew), StringComparison.Ordinal)).Take(2)];
        Piece bear = Pieces["bear"], rabbit = Pieces["rabbit"];
        List<string> hidden = [];
        foreach (Piece other in Pieces.Values)
            PutAway(other);
        foreach ((Piece first, Piece second) in (ReadOnlySpan<(Piece, Piece)>)[(bear, rabbit), (rabbit, bear), (friends[0], friends[1]), (friends[1], rabbit)])
        {
            foreach (Socket place in Places.Where(static place => place.Find<EatsToys>() is null && place.FindAbove<SocketSlide>() is null))
            {
                first.SceneObject.IsActive = true;
                Show(place.Position.X);
                if (LetGo(first, place) == place)
                {
                    Tick(60);
                    foreach (Vector2 aside in (ReadOnlySpan<Vector2>)[default, new(0.25f, -0.15f), new(-0.25f, 0.15f), new(0, 0.4f), new(0.1f, 0.6f), new(-0.1f, 0.8f), new(0, 1)])
                    {
                        second.SceneObject.IsActive = true;
                        TakeUp(second);
                        second.Moveable!.Position += FaceUtil.GetFace(first) + aside - FaceUtil.GetFace(second);
                        DetacherUtil.Attach(second);
                        Tick(150);
                        foreach (Piece piece in (ReadOnlySpan<Piece>)[first, second])
                        {
                            if (FindCover(piece, drawn => drawn.FindAbove<Piece>() != piece) is { } cover)
                                hidden.Add($"In {Describe(place)}, '{cover}' hides the {piece.SKU}, as the {second.SKU} was let go {aside} from the face of the {first.SKU}.");
                        }
                        PutAway(second);
                        Tick(4);
                    }
                }
                PutAway(first);
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    /// <summary>A ring and a raft are no higher than a seat, but there is water between.</summary>
    [Fact]
    public void Whoever_is_put_down_before_the_pond_stays_ashore()
    {
        Rest();
        FloorPath path = Scene.FindAllAnywhere<FloorPath>().Single(static floor => floor.Name == "path floor");
        Socket[] afloat = [.. Places.Where(static place => place.FindAbove<PondDriver>() is not null)];
        Assert.Equal(4, afloat.Length);
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        List<string> wet = [];
        foreach (Piece piece in all)
        {
            piece.SceneObject.IsActive = true;
            foreach (Socket place in afloat)
            {
                Show(place.Position.X);
                foreach (float aside in (ReadOnlySpan<float>)[-0.3f, 0, 0.3f])
                {
                    TakeUp(piece);
                    piece.Moveable!.Position = new(place.Position.X + aside, 0);
                    piece.Floorable!.SnapToFloor(path);
                    DetacherUtil.Attach(piece);
                    if (HomeOf(piece) != "path")
                        wet.Add($"The {piece.SKU}, {aside} beside {Describe(place)}, comes to {HomeOf(piece)}.");
                }
            }
            PutAway(piece);
        }
        Assert.True(wet.Count == 0, string.Join('\n', wet));
    }

    /// <summary>A finger on the front of a potty or a car means its seat, though it is so low that whoever it holds stands on the ground already.</summary>
    [Fact]
    public void Whoever_is_put_down_before_a_low_seat_sits_there()
    {
        Rest();
        FloorPath path = Scene.FindAllAnywhere<FloorPath>().Single(static floor => floor.Name == "path floor");
        Socket[] low = [.. Places.Where(place => SocketSnapper.FindInstance(place)!.IsSeat && place.FindAbove<PondDriver>() is null && place.FindAbove<SocketSlide>() is null
            && place.Position.Y - path.GetFloorAt(place.Position.X).Position.Y < 1)];
        Assert.NotEmpty(low);
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        List<string> missed = [];
        foreach (Piece piece in all)
        {
            foreach (Socket seat in low)
            {
                Show(seat.Position.X);
                foreach (float aside in (ReadOnlySpan<float>)[-0.25f, 0, 0.25f])
                {
                    piece.SceneObject.IsActive = true;
                    TakeUp(piece);
                    piece.Moveable!.Position = new(seat.Position.X + aside, 0);
                    piece.Floorable!.SnapToFloor(path);
                    DetacherUtil.Attach(piece);
                    if (!seat.Contains(piece))
                        missed.Add($"The {piece.SKU}, {aside} beside {Describe(seat)}, comes to {HomeOf(piece)}.");
                    PutAway(piece);
                    // Until it is heard no more.
                    Tick(12);
                }
            }
        }
        Assert.True(missed.Count == 0, string.Join('\n', missed));
    }

    [Fact]
    public void Whoever_comes_down_on_the_hay_stands_in_it()
    {
        Rest();
        FloorSegment hay = Scene.FindAllAnywhere<FloorSegment>().Single(static floor => floor.Name == "hay floor");
        Bounds nest = Scene.FindAllAnywhere<MeshRenderer>().Single(static drawn => drawn.Name == "hay-nest-front").Bounds;
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in all)
            PutAway(piece);
        foreach (Piece piece in all)
        {
            piece.SceneObject.IsActive = true;
            // At either end; from above, and a little too low, where others lie on the path.
            foreach ((float x, float height) in (ReadOnlySpan<(float, float)>)[(hay.LeftPoint!.Position.X + 0.05f, 0.3f), (hay.RightPoint!.Position.X - 0.05f, -0.4f)])
            {
                TakeUp(piece);
                piece.Moveable!.Position += new Vector2(x, hay.GetFloorAt(x).Position.Y + height) - piece.Floorable!.FootAnchor!.Position;
                DetacherUtil.Attach(piece);
                Tick(150);
                Assert.Equal("hay", HomeOf(piece));
                Assert.InRange(Math.Abs(piece.Moveable.Position.X - nest.Center.X), 0, Math.Max(0, nest.Extents.X - piece.Find<TouchArea>()!.Extents.X) + 0.25f);
            }
            PutAway(piece);
        }
    }

    /// <summary>The pony has its head far before its middle, and friends have the widest ones.</summary>
    [Theory]
    [InlineData("see-saw", "rabbit", "pony")]
    [InlineData("see-saw", "bear", "pony")]
    [InlineData("see-saw", Friend + "00", Friend + "04")]
    [InlineData("hay", Friend + "00", Friend + "04")]
    public void Two_at_one_end_both_show_their_eyes(string place, params string[] two)
    {
        Rest();
        FloorSegment floor = Scene.FindAllAnywhere<FloorSegment>().Single(floor => floor.Name == $"{place} floor");
        Show(floor.LeftPoint!.Position.X);
        foreach (Piece piece in Pieces.Values.Where(piece => HomeOf(piece) == place))
            PutAway(piece);
        for (int i = 0; i < two.Length; i++)
        {
            Piece piece = Pieces[two[i]];
            piece.SceneObject.IsActive = true;
            TakeUp(piece);
            piece.Moveable!.Position += floor.LeftPoint.Position + new Vector2(0.4f + 0.6f * i, 0.5f) - piece.Floorable!.FootAnchor!.Position;
            SocketManager.Instance!.AirSocket!.Attach(piece);
            Tick(200);
            Assert.Equal(place, HomeOf(piece));
        }
        // On the plank heads lean to the side, and eyes with them.
        foreach (float eye in (ReadOnlySpan<float>)[-0.15f, 0.15f])
            Assert.All(two, kind => Assert.Null(FindCover(Pieces[kind], drawn => drawn.FindAbove<Piece>() != Pieces[kind], eye)));
    }

    /// <summary>Wherever the third is let go, right above the floor, where no head catches them.</summary>
    [Theory]
    [InlineData("see-saw", 0.4f, 0.9f)]
    [InlineData("hay", -0.5f, 0.5f)]
    public void Of_three_at_one_end_nobody_is_hidden(string place, float firstPlace, float secondPlace)
    {
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        // In the window the cat is smaller than elsewhere.
        foreach (Piece piece in all)
            SocketManager.Instance!.AirSocket!.Attach(piece);
        Rest();
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        FloorSegment floor = Scene.FindAllAnywhere<FloorSegment>().Single(floor => floor.Name == $"{place} floor");
        Socket socket = floor.Socket!;
        float half = (floor.RightPoint!.Position.X - floor.LeftPoint!.Position.X) / 2;
        Show(socket.Position.X);
        List<string> wrong = [];
        int round = 0;
        foreach (Piece third in all)
        {
            for (int i = 0; i < all.Length; i++, round++)
            {
                // Each with each other one, and in turn at the left and the right end.
                Piece first = all[i], second = all[(i + 1 + round / all.Length % (all.Length - 1)) % all.Length];
                if (first == third || second == third)
                    continue;
                float end = round % 2 == 0 ? half : -half;
                foreach ((Piece piece, float x) in (ReadOnlySpan<(Piece, float)>)[(first, firstPlace), (second, secondPlace), (third, 0.2f + round % 5 * 0.18f)])
                {
                    piece.SceneObject.IsActive = true;
                    TakeUp(piece);
                    piece.Moveable!.Position += floor.GetFloorAt(socket.Position.X + x * end).Position + new Vector2(0, 0.05f) - piece.Floorable!.FootAnchor!.Position;
                    if (piece == third)
                        DetacherUtil.Attach(piece);
                    else
                        socket.Attach(piece);
                    Tick(2);
                    // Faces are elsewhere in sleep.
                    piece.FindOwn<RigBehaviourDriver>()!.DispatchMessage(new TriggerSleepMessage(false));
                    Tick(80);
                }
                foreach (Piece piece in (ReadOnlySpan<Piece>)[first, second, third])
                {
                    if (piece.Socketable!.Root.Socket != socket)
                        wrong.Add($"Where {first.SKU} and {second.SKU} are, the {piece.SKU} goes to {HomeOf(piece)}.");
                    else if (FindCover(piece, drawn => drawn.FindAbove<Piece>() != piece) is { } cover)
                        wrong.Add($"'{cover}' hides the {piece.SKU} of {first.SKU}, {second.SKU} and {third.SKU}, who came last.");
                }
                foreach (Piece piece in (ReadOnlySpan<Piece>)[third, second, first])
                    PutAway(piece);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Theory]
    [InlineData(Friend + "00", Friend + "04")]
    [InlineData("rabbit", Friend + "02")]
    [InlineData("pony", "bear")]
    public void No_toy_pushes_those_in_the_hay(params string[] two)
    {
        Rest();
        Piece[] toys = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        FloorSegment hay = Scene.FindAllAnywhere<FloorSegment>().Single(static floor => floor.Name == "hay floor");
        Show(hay.Socket!.Position.X);
        List<string> wrong = [];
        foreach (Piece toy in toys)
        {
            foreach (float x in (ReadOnlySpan<float>)[0, -0.7f, 0.7f])
            {
                PutInto(Pieces[two[0]], -0.5f);
                PutInto(Pieces[two[1]], 0.5f);
                Tick(60);
                PutInto(toy, x);
                Tick(200);
                wrong.AddRange(two.Where(kind => HomeOf(Pieces[kind]) != "hay").Select(kind => $"The {toy.SKU}, put in at {x}, pushes the {kind} onto the {HomeOf(Pieces[kind])}."));
                foreach (string kind in two)
                {
                    if (FindCover(Pieces[kind], drawn => drawn.FindAbove<Piece>() is { } other && other != toy && other != Pieces[kind]) is not null)
                        wrong.Add($"The {toy.SKU}, put in at {x}, pushes somebody before the {kind}.");
                }
                if (toy.Socketable!.Root.Socket != hay.Socket)
                    wrong.Add($"The {toy.SKU}, put in at {x}, is in the {HomeOf(toy)}.");
                PutAway(toy);
                foreach (string kind in two)
                    PutAway(Pieces[kind]);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void PutInto(Piece piece, float x)
        {
            piece.SceneObject.IsActive = true;
            TakeUp(piece);
            piece.Moveable!.Position += hay.GetFloorAt(hay.Socket!.Position.X + x).Position + new Vector2(0, 0.05f) - piece.Floorable!.FootAnchor!.Position;
            hay.Socket.Attach(piece);
        }
    }

    [Fact]
    public void Whoever_is_in_the_water_is_before_those_on_the_jetty()
    {
        Socket jetty = Scene.FindAllAnywhere<Socket>().Single(static place => place.Name == "jetty");
        Assert.True(jetty.Find<Layer>()!.Rank < Scene.FindAnywhere<PondSocketDriver>()!.Find<Layer>()!.Rank);
    }

    /// <summary>Neither while it sinks nor while something else comes up.</summary>
    [Fact]
    public void Whoever_comes_down_on_a_stump_is_seen_on_top_of_what_stands_there()
    {
        Rest();
        Vector2 stump = Pieces["lantern"].Floorable!.FootAnchor!.Position;
        foreach (Piece piece in Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null))
        {
            foreach (float side in (ReadOnlySpan<float>)[-0.3f, 0.3f])
            {
                TakeUp(piece);
                piece.Moveable!.Position += stump + new Vector2(side, 1.2f) - piece.Floorable!.FootAnchor!.Position;
                DetacherUtil.Attach(piece);
                Tick(150);
                Assert.Null(FindCover(piece, drawn => drawn.FindAbove<Piece>() != piece));
                Assert.Equal(stump.X, piece.Floorable.FootAnchor.Position.X, 0.1f);
            }
            PutAway(piece);
        }
    }

    [Fact]
    public void Nothing_sticks_out_through_the_funnel()
    {
        Rest();
        Socket place = Places.Single(static place => place.Name == "place" && place.Find<HollowTop>() is not null);
        MapPieceSpawnerDriver machine = place.FindAbove<MapPieceSpawnerDriver>()!;
        Show(place.Position.X);
        Bounds funnel = Scene.FindAllAnywhere<MeshRenderer>().Single(static drawn => drawn.Name == "juice-machine-funnel").Bounds;
        HashSet<string> tried = [], seen = [];
        foreach (Piece first in Pieces.Values.Where(static piece => piece.Socketable!.Socket?.Owner is null))
        {
            // Whatever comes out goes in again, until it has all been there.
            for (Piece? piece = first; piece is not null && tried.Add(piece.SKU) && LetGo(piece, place) == place; piece = place.GetFirstContent() as Piece)
            {
                for (int i = 0; i < 12 || machine.IsArmed || machine.SocketMoveable!.LocalVelocity.Length() > 0.001f; i++)
                {
                    Tick();
                    // What lies on the rim hangs over it.
                    float room = machine.SocketRestPoint.Y - machine.SocketMoveable!.LocalPosition.Y > 0.1f ? 0.05f : 0.3f;
                    if (place.GetFirstContent() is Piece there && there.FindAllBelow<MeshRenderer>().FirstOrDefault(drawn => SticksOut(drawn, room)) is { } part)
                        seen.Add($"'{part.Name}' of the {there.SKU}");
                }
            }
            if (place.GetFirstContent() is Piece last)
                PutAway(last);
            PutAway(first);
        }
        Assert.True(seen.Count == 0, string.Join('\n', seen));

        // It becomes narrower towards its neck.
        bool SticksOut(MeshRenderer drawn, float room) => drawn.IsVisible && !drawn.Name.EndsWith("-shadow", StringComparison.Ordinal)
            && (drawn.Find<MeshFilter>()?.SharedMesh?.Vertices.ToArray() ?? []).Select(drawn.Transform.ToScenePoint).Any(point => point.Y < funnel.Max.Y - 0.1f
                && Math.Abs(point.X - funnel.Center.X) > funnel.Extents.X * float.Lerp(0.45f, 1, Math.Max(0, (point.Y - funnel.Min.Y) / funnel.Size.Y)) + room);
    }

    /// <summary>They are held by the head, and their feet hang far below.</summary>
    [Fact]
    public void Whoever_is_let_go_with_the_face_at_the_balloons_basket_is_in_it()
    {
        Rest();
        Socket basket = Places.Single(static place => place.Name == "basket");
        Show(basket.Position.X);
        foreach (Piece piece in Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null))
        {
            TakeUp(piece);
            piece.Moveable!.Position += basket.Position - FaceUtil.GetFace(piece);
            DetacherUtil.Attach(piece);
            Assert.Equal("basket", HomeOf(piece));
            PutAway(piece);
            // Until it has come up again.
            Tick(200);
        }
    }

    /// <summary>They are carried by the scruff, and a finger doesn't aim well.</summary>
    [Fact]
    public void Whoever_is_let_go_with_the_finger_on_a_seat_sits_there()
    {
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        List<string> lost = [];
        foreach (Socket place in Places.Where(static place => SocketSnapper.FindInstance(place)?.AnchorType == typeof(ButtAnchor) && place.FindAbove<SocketSlide>() is null
            // The car can stand before a small room.
            && place.Scale > 0.8f))
        {
            Show(place.Position.X);
            foreach (Piece piece in all)
            {
                foreach (float height in (ReadOnlySpan<float>)[0.1f, -0.2f])
                {
                    piece.SceneObject.IsActive = true;
                    piece.Floorable!.ClearFloor();
                    piece.Moveable!.Velocity = Vector2.Zero;
                    piece.Moveable.Position = place.Position + new Vector2(0, height);
                    DetacherUtil.Attach(piece);
                    if (piece.Socketable!.Socket != place)
                        lost.Add($"With the finger {height} above {Describe(place)}, the {piece.SKU} goes to the {HomeOf(piece)}.");
                    PutAway(piece);
                    // Until it is heard no more.
                    Tick(12);
                }
            }
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>The end of the slide is right behind the drum: whoever was put onto that came to stand on the jetty.</summary>
    [Fact]
    public void Whoever_is_put_down_on_a_toy_before_the_slide_stays_there_and_else_slides()
    {
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        Piece[] toys = [.. Pieces.Values.Where(piece => !all.Contains(piece) && piece.Socket is not null && HomeOf(piece) == "path")];
        Socket[] slide = [.. Places.Where(static place => place.FindAbove<SocketSlide>() is not null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        Show(slide[^1].Position.X);
        List<string> wrong = [];
        foreach (Piece piece in all)
        {
            piece.SceneObject.IsActive = true;
            foreach ((Socket seat, float height) in slide.SelectMany(static seat => new[] { (seat, 0.1f), (seat, -0.1f) }))
            {
                // With the finger on the slide.
                TakeUp(piece);
                piece.Moveable!.Position = seat.Position + new Vector2(0, height);
                if (!slide.Contains(SocketManager.Instance!.FindAcceptingSocket(piece)))
                    wrong.Add($"The {piece.SKU} doesn't slide.");
            }
            PutAway(piece);
        }
        foreach (Piece toy in toys)
        {
            toy.SceneObject.IsActive = true;
            SocketManager.Instance!.AirSocket!.Attach(toy);
            Until($"the {toy.SKU} lies there", () => HomeOf(toy) == "path");
            foreach (Socket seat in slide)
            {
                toy.Moveable!.Position = new(seat.Position.X, toy.Moveable.Position.Y);
                Tick(20);
                foreach (Piece piece in all)
                {
                    piece.SceneObject.IsActive = true;
                    foreach (Vector2 beside in (ReadOnlySpan<Vector2>)[default, new(0.2f, 0.1f), new(-0.2f, 0.1f), new(0, 0.2f), new(0, -0.2f)])
                    {
                        TakeUp(piece);
                        piece.Moveable!.Position += toy.Socket!.Position + beside - piece.Floorable!.FootAnchor!.Position;
                        if (SocketManager.Instance.FindAcceptingSocket(piece) is var other && other != toy.Socket)
                            wrong.Add($"The {piece.SKU} was put {beside} from the top of the {toy.SKU}, and goes to {(other is null ? "nobody" : Describe(other))}.");
                    }
                    PutAway(piece);
                }
            }
            PutAway(toy);
        }
        Assert.True(toys.Length > 5, $"{toys.Length}");
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void Whoever_is_pulled_on_where_a_vehicle_ends_comes_out_and_nobody_before()
    {
        Rest();
        Piece rider = Pieces["hedgehog"];
        foreach (Piece other in Pieces.Values.Where(other => other != rider))
            PutAway(other);
        List<string> wrong = [];
        foreach ((VehicleMover vehicle, int way) in Scene.FindAllAnywhere<VehicleMover>().SelectMany(static vehicle => new[] { (vehicle, -1), (vehicle, 1) }))
        {
            // Whoever sits in a basket comes out as soon as they are held.
            foreach (Socket seat in vehicle.Find<VehicleDragger>()!.Plucks.Select(static pluck => pluck.Socket!))
            {
                Moveable chassis = vehicle.Moveable!;
                float end = way < 0 ? vehicle.LeftBound : vehicle.RightBound, start = Math.Clamp(end - 4 * way, vehicle.LeftBound, vehicle.RightBound);
                chassis.LocalPosition = chassis.LocalPosition with { X = start };
                chassis.Velocity = default;
                seat.Attach(rider);
                Show(seat.Position.X);
                Tick(60);
                Vector2 from = rider.Find<TouchArea>()!.Bounds.Center.AsVector2(), to = from + new Vector2(end - start, 0);
                // At the edge of the picture there is no room to pull on.
                if (HalfWidth - way * to.X < 1.1f)
                    continue;
                Finger(1, FingerPhase.Began, from);
                Tick();
                Pull(from, to, 5);
                Tick(60);
                if (!seat.Contains(rider) || Math.Abs(chassis.LocalPosition.X - end) > 0.1f)
                    wrong.Add($"In a hurry, whoever is in {Describe(seat)} of the {vehicle.Name} doesn't ride to its end at {end}.");
                float speed = Pull(to, to + new Vector2(2 * way, 0), 3);
                for (int i = 0; i < 20; i++)
                {
                    Tick();
                    speed = Math.Max(speed, SpeedInHand());
                }
                if (speed > 0.5f)
                    wrong.Add($"Whoever comes out of {Describe(seat)} at {end}, the end of the {vehicle.Name}, is flung away by a finger that lets go.");
                if (HomeOf(rider) != "hand")
                    wrong.Add($"Whoever is pulled from {Describe(seat)} at {end}, the end of the {vehicle.Name}, stays there.");
                Finger(1, FingerPhase.Ended, to);
                Tick();
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        float SpeedInHand() => HomeOf(rider) == "hand" ? rider.Moveable!.Velocity.Length() : 0;

        float Pull(Vector2 from, Vector2 to, int frames)
        {
            float speed = 0;
            for (int i = 1; i <= frames; i++)
            {
                Finger(1, FingerPhase.Moved, Vector2.Lerp(from, to, (float)i / frames));
                Tick();
                speed = Math.Max(speed, SpeedInHand());
            }
            return speed;
        }
    }

    /// <summary>A child holds a carrot there, or loses a kite.</summary>
    [Fact]
    public void Whatever_is_let_go_before_the_cart_the_pony_can_pull_it()
    {
        Rest();
        Socket shaft = Places.Single(static place => place.Find<NoToys>() is not null);
        Show(shaft.Position.X);
        Piece pony = Pieces["pony"];
        PutAway(pony);
        int tried = 0;
        foreach (Piece toy in Pieces.Values.Where(static piece => piece.IsOn && !StackUtil.HasFace(piece) && piece.Socketable!.Socket?.Owner is null).ToArray())
        {
            LetGo(toy, shaft);
            Tick(60);
            Assert.Null(shaft.GetFirstContent());
            pony.SceneObject.IsActive = true;
            Assert.True(LetGo(pony, shaft) == shaft, $"The {toy.SKU} keeps the pony from the shaft.");
            PutAway(pony);
            PutAway(toy);
            tried++;
        }
        Assert.True(tried > 10, $"{tried}");
        // It would stay there when the bear gets out.
        Piece crate = Pieces["crate"], bear = Pieces["bear"];
        crate.SceneObject.IsActive = true;
        crate.Socket!.Attach(bear);
        Tick(20);
        Assert.NotEqual(shaft, LetGo(crate, shaft));
    }

    [Fact]
    public void What_lies_on_the_swimming_ring_is_whole()
    {
        Rest();
        Socket ring = Places.Single(static place => place.Name == "hole");
        Show(ring.Position.X);
        PutAway((Piece)ring.GetFirstContent()!);
        MeshRenderer front = Scene.FindAllAnywhere<MeshRenderer>().Single(static drawn => drawn.Name == "tyre-front");
        List<string> cut = [];
        int tried = 0;
        foreach (Piece toy in Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is null && piece.Socketable!.Socket?.Owner is null))
        {
            if (LetGo(toy, ring) != ring)
                continue;
            tried++;
            Tick(120);
            // Only in the hole, the ring hides something.
            IEnumerable<Vector2> corners = toy.FindAllBelow<MeshRenderer>().Where(static part => part.IsVisible && !part.Name.EndsWith("-shadow", StringComparison.Ordinal))
                .SelectMany(static part => part.Find<MeshFilter>()!.SharedMesh!.Vertices.ToArray().Select(part.Transform.ToScenePoint)).Select(static corner => corner.AsVector2());
            if (corners.Any(corner => Math.Abs(corner.X - ring.Position.X) > 0.4f && Covers(front, corner)))
                cut.Add(toy.SKU);
            PutAway(toy);
        }
        Assert.True(tried > 10, $"{tried}");
        Assert.Empty(cut);
    }

    [Fact]
    public void Who_falls_into_the_pond_hides_nobody_in_the_swimming_ring()
    {
        Rest();
        Socket ring = Places.Single(static place => place.Name == "hole");
        Piece swimmer = (Piece)ring.GetFirstContent()!;
        Show(ring.Position.X);
        float x = ring.Position.X;
        foreach ((string kind, float way) in (ReadOnlySpan<(string, float)>)[("hedgehog", 0.3f), ("bear", -0.3f), ("crate", 0)])
        {
            Piece piece = Pieces[kind];
            // From the path it would only go back there.
            piece.Floorable!.ClearFloor();
            SocketManager.Instance!.AirSocket!.Attach(piece);
            piece.Moveable!.Position += ring.Position + new Vector2(way, 0.3f) - piece.Floorable.FootAnchor!.Position;
            piece.Moveable.Velocity = new(0, -0.1f);
            Until($"the {kind} floats", () => HomeOf(piece) == "place", 2);
            Tick(200);
            Assert.Null(FindCover(swimmer, drawn => drawn.FindAbove<Piece>() == piece));
            Assert.Equal(x, ring.Position.X, 0.05f);
            PieceManager.Instance!.StashPiece(piece);
        }
    }

    /// <summary>The widest first. Somebody is in the swimming ring already, and the bird on the raft.</summary>
    [Fact]
    public void Whoever_slides_into_the_pond_finds_a_place_where_everybody_shows_a_face()
    {
        Rest();
        Socket ring = Places.Single(static place => place.Name == "hole"), top = Places.First(static place => place.FindAbove<SocketSlide>() is not null);
        List<Piece> swimmers = [(Piece)ring.GetFirstContent()!, Pieces["bird"]];
        Show(ring.Position.X);
        foreach (Piece rider in Pieces.Values.Where(piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null && !swimmers.Contains(piece))
            .OrderByDescending(static piece => HollowTop.WidthOf(piece)).Take(3).ToArray())
        {
            top.Attach(rider);
            Until($"the {rider.SKU} floats", () => HomeOf(rider) == "place");
            swimmers.Add(rider);
            Tick(300);
            Assert.All(swimmers, piece => Assert.Null(FindCover(piece, drawn => drawn.FindAbove<Piece>() != piece)));
        }
    }

    /// <summary>Children let one slide after the other, and none of them means the head of the last one.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(240)]
    public void Whoever_slides_after_others_stands_on_a_head_only_where_the_water_is_full(int pause)
    {
        Rest();
        Socket ring = Places.Single(static place => place.Name == "hole"), top = Places.First(static place => place.FindAbove<SocketSlide>() is not null);
        Piece[] riders = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in riders)
            PutAway(piece);
        Show(ring.Position.X);
        foreach (Piece rider in riders)
        {
            rider.SceneObject.IsActive = true;
            top.Attach(rider);
            Tick(pause);
        }
        Until("all are in the water", () => riders.All(static rider => rider.Socketable!.Root.FindAbove<PondDriver>() is not null));
        Tick(300);
        Piece[] afloat = [.. riders.Where(static rider => rider.Socketable!.Socket!.Owner is null)];
        Assert.True(afloat.Length > 4, $"Only {string.Join(", ", afloat.Select(static piece => piece.SKU))} swim.");
        Assert.Equal(riders.Take(4), afloat.Take(4));
        foreach (Piece swimmer in afloat)
            Assert.InRange(StackSize(swimmer), 1, 3);

        static int StackSize(Piece lowest)
        {
            int size = 0;
            StackUtil.ForEachPiece(lowest, _ => size++);
            return size;
        }
    }

    [Fact]
    public void What_falls_into_the_pond_hides_behind_neither_frog_nor_reeds()
    {
        Rest();
        foreach (Piece piece in Pieces.Values.Where(static piece => HomeOf(piece) == "path"))
            PutAway(piece);
        PondDriver pond = Scene.FindAnywhere<PondDriver>()!;
        Show(pond.Transform.Position.X);
        List<string> hidden = [];
        foreach (string kind in (string[])["watering-can", "drum", "bear", "hedgehog"])
        {
            for (float x = pond.RightBound - 0.05f; x > pond.RightBound - 1.5f; x -= 0.35f)
            {
                Piece piece = Pieces[kind];
                piece.SceneObject.IsActive = true;
                piece.Floorable!.ClearFloor();
                SocketManager.Instance!.AirSocket!.Attach(piece);
                piece.Moveable!.Position += new Vector2(x, pond.WaterHeight + 0.2f) - piece.Floorable.FootAnchor!.Position;
                piece.Moveable.Velocity = new(0, -0.1f);
                Until($"the {kind} floats", () => HomeOf(piece) == "place", 2);
                Tick(240);
                if (FindCover(piece, drawn => drawn.FindAbove<Piece>() != piece) is { } cover)
                    hidden.Add($"'{cover}' hides the {kind} that fell in at {x - pond.Transform.Position.X:0.0}, now at {piece.Moveable.Position.X - pond.Transform.Position.X:0.0}.");
                PutAway(piece);
                Tick(4);
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    [Fact]
    public void Food_on_a_vehicle_goes_to_the_mouth_beside_it_and_drives_nowhere()
    {
        Rest();
        Piece bear = Pieces["bear"], sandwich = Pieces["sandwich"];
        RigBehaviourDriver mind = bear.FindBelow<RigBehaviourDriver>()!;
        List<string> wrong = [];
        foreach (VehicleDragger vehicle in Scene.FindAllAnywhere<VehicleDragger>().Where(static vehicle => vehicle.Plucks.Count > 1))
        {
            (Socket seat, Socket beside) = (vehicle.Plucks[0].Socket!, vehicle.Plucks[1].Socket!);
            foreach (ISocketable guest in vehicle.Plucks.SelectMany(static place => place.Socket!.GetContents()).ToArray())
                (guest as Component)!.SceneObject.IsActive = false;
            seat.Attach(bear);
            beside.Attach(sandwich);
            Show(seat.Position.X);
            Until("the bear has nothing to do", () => mind.Behaviour is Component { Name: "idle" });
            Tick(60);
            float place = vehicle.Mover!.Position.X;
            Vector2 mouth = bear.FindBelow<EatingMouth>()!.Position, from = TouchArea(sandwich);
            Carry(1, 30, from, Vector2.Lerp(from, mouth, 0.9f));
            Tick(2);
            if (mind.Behaviour is not Component { Name: "eating" })
                wrong.Add($"On the {vehicle.Name}, the bear gets nothing: the sandwich is in the {HomeOf(sandwich)}.");
            if (Math.Abs(vehicle.Mover.Position.X - place) > 0.1f)
                wrong.Add($"The sandwich drives the {vehicle.Name}.");
            sandwich = (Piece)PieceManager.Instance!.GetPiece("sandwich")!;
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        static Vector2 TouchArea(Piece piece) => piece.Find<TouchArea>()!.Bounds.Center.AsVector2();
    }

    /// <summary>Its doors hide whoever sits behind them, so that nobody can mean them there.</summary>
    [Fact]
    public void A_finger_on_the_front_of_a_vehicle_drives_it_and_takes_nobody_out()
    {
        Rest();
        Piece[] riders = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        List<string> wrong = [];
        int tried = 0;
        foreach (VehicleDragger vehicle in Scene.FindAllAnywhere<VehicleDragger>())
        {
            Socket[] seats = [.. vehicle.Plucks.Select(static pluck => pluck.Socket!)];
            foreach ((Socket seat, Piece rider) in seats.SelectMany(_ => riders, static (seat, rider) => (seat, rider)))
            {
                VehicleMover mover = vehicle.Mover!;
                rider.SceneObject.IsActive = true;
                seat.Attach(rider);
                for (float height = 0; height < 1; height += 0.1f)
                {
                    mover.Moveable!.LocalPosition = mover.Moveable.LocalPosition with { X = Math.Max(mover.LeftBound, mover.RightBound - 4) };
                    Show(seat.Position.X);
                    Tick(10);
                    Vector2 at = seat.Position + new Vector2(0, height);
                    if (!Scene.FindAllAnywhere<MeshRenderer>().Any(drawn => drawn.IsVisible && drawn.Transform.IsPartOf(mover.Transform)
                        && drawn.Transform.Position.Z < rider.Transform.Position.Z - 0.0001f && drawn.FindAbove<Piece>() is null && Covers(drawn, at)))
                        continue;
                    tried++;
                    float start = mover.Position.X;
                    Carry(1, 20, at, at + new Vector2(2, 1));
                    if (!seat.Contains(rider))
                        wrong.Add($"A finger {height} above {Describe(seat)} of the {mover.Name} takes out the {rider.SKU}.");
                    else if (mover.Position.X - start < 0.5f)
                        wrong.Add($"A finger {height} above {Describe(seat)} of the {mover.Name} moves it by {mover.Position.X - start}.");
                    seat.Attach(rider);
                }
                PutAway(rider);
            }
        }
        Assert.True(tried > 0 && wrong.Count == 0, $"{tried}\n" + string.Join('\n', wrong));
    }

    /// <summary>They may be put in again elsewhere.</summary>
    [Fact]
    public void A_vehicle_stands_still_when_whoever_has_driven_it_is_taken_out()
    {
        Rest();
        Piece rider = Pieces["bear"];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        foreach (VehicleDragger vehicle in Scene.FindAllAnywhere<VehicleDragger>())
        {
            VehicleMover mover = vehicle.Mover!;
            foreach (Socket seat in vehicle.Plucks.Select(static pluck => pluck.Socket!))
            {
                rider.SceneObject.IsActive = true;
                seat.Attach(rider);
                mover.Moveable!.LocalPosition = mover.Moveable.LocalPosition with { X = mover.RightBound };
                Show(seat.Position.X);
                Tick(10);
                Vector2 at = FaceUtil.GetFace(rider);
                Finger(1, FingerPhase.Began, at);
                for (int step = 0; seat.Contains(rider) && step < 60; step++, Tick())
                    Finger(1, FingerPhase.Moved, at += new Vector2(-0.05f, 0.04f));
                Assert.False(seat.Contains(rider), $"{Describe(seat)} of the {mover.Name} doesn't let go.");
                float place = mover.Position.X;
                Tick(40);
                Assert.Equal(place, mover.Position.X, 0.1f);
                Finger(1, FingerPhase.Ended, at);
                PutAway(rider);
            }
        }
    }

    [Fact]
    public void Rain_bursts_on_every_roof_and_not_in_the_air_above_it()
    {
        foreach (Bounds roof in Scene.FindAllAnywhere<MeshRenderer>().Where(static drawn => drawn.Name.EndsWith("-roof", StringComparison.Ordinal)).Select(static drawn => drawn.Bounds))
        {
            for (float part = -0.8f; part < 0.9f; part += 0.4f)
            {
                Vector2 drop = new(roof.Center.X + part * roof.Extents.X, roof.Max.Y + 2);
                while (drop.Y > roof.Min.Y && RainShelter.FindAt(drop) is null)
                    drop.Y -= 0.02f;
                Assert.InRange(drop.Y, roof.Min.Y, roof.Max.Y);
            }
        }
    }

    /// <summary>At the ends of their rides, and wherever a finger lets go of them on the way.</summary>
    /// <param name="heaviest">Where the bear is. The others are in the places that follow.</param>
    /// <param name="shift">Between two stops, as a part of the way to the next one.</param>
    [Theory]
    [InlineData("basket", 0, TimeState.Day, 1280, 800)]
    [InlineData("hole", 0.33f, TimeState.Night, 1024, 768)]
    [InlineData("room", 0.67f, TimeState.Day, 2400, 1080)]
    public void Wherever_vehicles_are_left_everybody_shows_a_face(string heaviest, float shift, TimeState time, int width, int height)
    {
        const int Stops = 16;
        DeviceProfile.Current.Screen.Resize(width, height);
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null).OrderByDescending(static piece => piece.Mass)];
        Socket[] seats = [.. Places.Where(static place => place.FindAbove<VehicleMover>() is not null || place.Name is "seat" or "hole" or "saddle" or "window" or "room")];
        // They all come at once.
        MusicManager.IsEnabled = false;
        foreach (Piece piece in all)
            piece.Socketable!.Socket!.Detach(piece);
        int first = Array.FindIndex(seats, seat => seat.Name == heaviest);
        foreach ((int i, Piece piece) in all.Index())
            seats[(first + i) % seats.Length].Attach(piece);
        foreach (Piece toy in Pieces.Values.Except(all))
            PieceManager.Instance!.StashPiece(toy);
        foreach ((int i, string hat) in ((string[])["hat-tall", "hat-wool", "hat-straw", "hat-daisies"]).Index())
            all[2 * i].Socket!.Attach((Piece)PieceManager.Instance!.GetPiece(hat)!);
        TimeStateManager.Instance!.SetTime(time);
        Scene.FindAnywhere<Fire>()!.IgniteFire();
        VehicleMover[] vehicles = Scene.FindAllAnywhere<VehicleMover>();
        List<string> hidden = [];
        for (int stop = 0; stop < Stops; stop++)
        {
            foreach ((int i, VehicleMover vehicle) in vehicles.Index())
            {
                float way = Math.Min((stop + 5 * i) % Stops + shift, Stops - 1) / (Stops - 1);
                vehicle.Moveable!.LocalPosition = new(float.Lerp(vehicle.LeftBound, vehicle.RightBound, way), vehicle.Moveable.LocalPosition.Y);
            }
            int still = 0;
            Until("all vehicles have come to rest", () => (still = vehicles.All(static vehicle => vehicle.Velocity.Length() < 0.001f) ? still + 1 : 0) > 65);
            foreach (Piece piece in all)
            {
                Show(piece.Transform.Position.X);
                if (FindCover(piece, drawn => !drawn.Transform.IsPartOf(piece.Transform)) is { } cover)
                    hidden.Add($"'{cover}' hides the {piece.SKU} in {Describe(piece.Socketable!.Socket!)}, "
                        + $"with vehicles at {string.Join(", ", vehicles.Select(vehicle => $"{vehicle.Position.X + View + 19.2f:0.0}"))}.");
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    /// <summary>The path is full of toys, and the car goes along behind them.</summary>
    [Fact]
    public void Nothing_on_the_path_stays_before_the_face_of_somebody_who_rides()
    {
        Rest();
        Piece bear = Pieces["bear"];
        foreach (Piece piece in Pieces.Values)
            PutAway(piece);
        VehicleMover car = Scene.FindAllAnywhere<VehicleMover>().Single(static vehicle => vehicle.Name == "car");
        Socket[] seats = [.. Places.Where(seat => seat.Transform.IsPartOf(car.Transform))];
        FloorPath path = Scene.FindAllAnywhere<FloorPath>().Single(static floor => floor.Name == "path floor");
        List<string> hidden = [];
        foreach (Socket seat in seats)
        {
            foreach (string kind in (string[])["crate", "umbrella", "pinwheel", "rabbit", "pony"])
            {
                bear.SceneObject.IsActive = true;
                car.Moveable!.LocalPosition = new((car.LeftBound + car.RightBound) / 2, car.Moveable.LocalPosition.Y);
                Show(car.Position.X);
                seat.Attach(bear);
                Piece toy = Pieces[kind];
                toy.SceneObject.IsActive = true;
                toy.Moveable!.Position = new(FaceUtil.GetFace(bear).X, 0);
                toy.Floorable!.SnapToFloor(path);
                path.Socket!.Attach(toy);
                Tick(400);
                if (FindCover(bear, drawn => drawn.FindAbove<Piece>() == toy) is { } cover)
                    hidden.Add($"In {Describe(seat)}, the {cover} of the {kind} hides the bear.");
                PutAway(toy);
                PutAway(bear);
                Tick(4);
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }

    /// <summary>A child looks for a vehicle where it was put. The path is full of toys, and between any two a face can look out.</summary>
    [Fact]
    public void A_vehicle_makes_no_more_way_than_whoever_rides_needs_to_be_seen()
    {
        Rest();
        Piece rider = Pieces[Friend + "00"];
        foreach (Piece piece in Pieces.Values.Where(piece => HomeOf(piece) != "path" || piece.SKU.StartsWith(nameof(DezoCrew), StringComparison.Ordinal)))
            PutAway(piece);
        MeshRenderer[] things = [.. Scene.FindAllAnywhere<MeshRenderer>().Where(static drawn => drawn.FindAbove<VehicleMover>() is null && drawn.FindAbove<TimeStateFader>() is null)];
        List<string> wrong = [];
        foreach (VehicleMover vehicle in Scene.FindAllAnywhere<VehicleMover>())
        {
            foreach (Socket seat in vehicle.Find<VehicleDragger>()!.Plucks.Select(static pluck => pluck.Socket!))
            {
                rider.SceneObject.IsActive = true;
                seat.Attach(rider);
                for (float start = vehicle.LeftBound; start <= vehicle.RightBound; start += 0.5f)
                {
                    vehicle.Moveable!.LocalPosition = vehicle.Moveable.LocalPosition with { X = start };
                    vehicle.Velocity = default;
                    Show(seat.Position.X);
                    Tick(5);
                    float? seen = null;
                    int still = 0;
                    Until($"the {vehicle.Name} rests", () =>
                    {
                        if (IsSeen())
                            seen ??= vehicle.Moveable.LocalPosition.X;
                        return (still = vehicle.Velocity.Length() < 0.001f ? still + 1 : 0) > 65;
                    });
                    float end = vehicle.Moveable.LocalPosition.X;
                    if (Math.Abs(end - (seen ?? end)) > 0.4f)
                        wrong.Add($"The {vehicle.Name} goes from {start:0.0} to {end:0.0}, though whoever is in {Describe(seat)} is seen at {seen:0.0}.");
                }
                PutAway(rider);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        // Eyes and mouth, with some room at either side.
        bool IsSeen()
        {
            Vector2 face = FaceUtil.GetFace(rider);
            for (float x = -0.3f; x < 0.31f; x += 0.1f)
            {
                if (things.Any(thing => thing.Transform.Position.Z < rider.Transform.Position.Z && (Covers(thing, face + new Vector2(x, 0)) || Covers(thing, face + new Vector2(x, -0.2f)))))
                    return false;
            }
            return true;
        }
    }

    /// <summary>A child who has made juice looks for it at the tap.</summary>
    [Fact]
    public void No_vehicle_stays_before_what_a_machine_has_made()
    {
        Rest();
        Socket tray = Scene.FindAnywhere<Outlet>()!.Socket!;
        Show(tray.Position.X);
        VehicleMover cart = Scene.FindAllAnywhere<VehicleMover>().Single(static vehicle => vehicle.Name == "cart");
        foreach (float aside in (ReadOnlySpan<float>)[-1, -0.5f, 0, 0.5f, 1])
        {
            cart.Moveable!.Position = new(tray.Position.X + aside, cart.Moveable.Position.Y);
            Piece juice = (Piece)PieceManager.Instance!.GetPiece("juice-apple")!;
            tray.Attach(juice);
            Tick(300);
            Assert.Null(FindCover(juice, drawn => drawn.Transform.IsPartOf(cart.Transform)));
            PieceManager.Instance.StashPiece(juice);
        }
    }

    [Fact]
    public void No_place_takes_whom_a_vehicle_hides()
    {
        Rest();
        Piece[] friends = [.. Pieces.Values.Where(static piece => piece.SKU.StartsWith(nameof(DezoCrew), StringComparison.Ordinal))];
        foreach (Piece piece in Pieces.Values.Except(friends))
            PieceManager.Instance!.StashPiece(piece);
        Socket aside = friends[^1].Socketable!.Socket!;
        int accepted = 0;
        List<string> hidden = [];
        foreach ((VehicleMover vehicle, bool isFull) in Scene.FindAllAnywhere<VehicleMover>().SelectMany(static vehicle => new[] { (vehicle, false), (vehicle, true) }))
        {
            Socket[] seats = [.. Places.Where(seat => seat.Transform.IsPartOf(vehicle.Transform))];
            foreach ((int i, Piece friend) in friends.Index())
                (isFull && i < seats.Length ? seats[i] : aside).Attach(friend);
            // Until a balloon has come down.
            Tick(isFull ? 200 : 1);
            Socket[] behind = [.. Places.Where(place => place.Layer!.Rank < vehicle.Find<Layer>()!.Rank && place.Find<EatsToys>() is null && place.FindAbove<SocketSlide>() is null)];
            foreach ((Socket place, Socket seat) in behind.SelectMany(place => seats.Select(seat => (place, seat))))
            {
                vehicle.Moveable!.Position += new Vector2(place.Position.X - seat.Position.X, 0);
                if (vehicle.Moveable.LocalPosition.X < vehicle.LeftBound || vehicle.Moveable.LocalPosition.X > vehicle.RightBound)
                    continue;
                Show(place.Position.X);
                foreach (string kind in (string[])["hedgehog", "cookie"])
                {
                    Piece piece = (Piece)PieceManager.Instance!.GetPiece(kind)!;
                    bool isThere = LetGo(piece, place) == place;
                    accepted += isThere ? 1 : 0;
                    if (isThere && FindCover(piece, drawn => drawn.Transform.IsPartOf(vehicle.Transform)) is { } cover)
                        hidden.Add($"In {Describe(place)}, '{cover}' of the {(isFull ? "full" : "empty")} {vehicle.Name} hides the {kind}.");
                    PieceManager.Instance.StashPiece(piece);
                    // Until it is heard no more.
                    Tick(4);
                }
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
        Assert.True(accepted > 50, $"Only {accepted} were accepted.");
    }

    /// <summary>What is carried in on top is no exception.</summary>
    [Fact]
    public void Stacks_end_where_nobody_would_see_them()
    {
        Rest();
        Piece bear = Pieces["bear"], hat = Pieces["hat-tall"], drum = Pieces["drum"], rabbit = Pieces["rabbit"];
        Socket window = Places.Single(static place => place.Name == "window");
        Show(window.Position.X);
        PieceManager.Instance!.StashPiece(Pieces["cat"]);
        (Piece Rider, Piece Below)[] tower = [(hat, bear), (drum, hat), (rabbit, drum)];
        foreach ((Piece rider, Piece below) in tower)
            below.Socket!.Attach(rider);
        Tick(20);
        Assert.Equal(window, LetGo(bear, window));
        Tick(20);
        Assert.All(tower.Select(static pair => pair.Rider).Where(piece => piece.Socketable!.Root == bear.Socketable), static piece =>
            Assert.Null(FindCover(piece, static drawn => drawn.SceneObject.FindAbove<IPiece>() is null)));
        Assert.NotEqual(bear.Socketable, rabbit.Socketable!.Root);
    }

    [Fact]
    public void At_the_start_nothing_stands_before_a_place()
    {
        Rest();
        Piece apple = (Piece)PieceManager.Instance!.GetPiece("apple")!;
        List<string> lost = [];
        foreach (Socket place in Places.Where(static place => place.IsEmpty && place.Find<NoToys>() is null))
        {
            Show(place.Position.X);
            if (LetGo(apple, place, height: 0.25f) is var other && other?.Transform.Parent?.Name != place.Transform.Parent!.Name)
                lost.Add($"What is let go over {Describe(place)} goes to {(other is null ? "nobody" : Describe(other))}.");
            // The last one has been heard by then.
            Tick(20);
            apple.Socketable!.Socket?.Detach(apple);
        }
        PieceManager.Instance.StashPiece(apple);
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>What is out of the picture falls in another way.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    public void At_the_start_whoever_slides_down_meets_nobody(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Tick();
        Show(-40);
        Rest();
        Socket[] slide = [.. Places.Where(static place => place.FindAbove<SocketSlide>() is not null)];
        Piece[] all = [.. Pieces.Values.Where(static piece => AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null)];
        foreach ((int i, Piece rider) in all.Index())
        {
            Piece? onHead = i % 3 == 0 ? (Piece)PieceManager.Instance!.GetPiece("berry")! : null;
            if (onHead is not null)
                StackUtil.GetTopSocket(rider)!.Attach(onHead);
            (Socket home, Vector2 place) = (rider.Socketable!.Socket!, rider.Moveable!.LocalPosition);
            foreach (Socket start in (Socket[])[slide[0], slide[^1]])
            {
                Dictionary<Piece, Vector2> others = all.Where(other => other != rider).ToDictionary(static other => other, static other => other.Moveable!.Position);
                start.Attach(rider);
                Until($"the {rider.SKU} has come to rest", () => HomeOf(rider) != "air" && rider.FindAbove<SocketSlide>() is null && rider.Moveable.Velocity.Length() < 0.001f);
                Assert.True(rider.Socketable.Socket!.Owner is null, $"The {rider.SKU} lands on the {rider.Socketable.Root.Name}.");
                Assert.All(others, other => Assert.InRange(Vector2.Distance(other.Value, other.Key.Moveable!.Position), 0, 0.4f));
            }
            home.Attach(rider);
            rider.Moveable.LocalPosition = place;
            if (onHead is not null)
                PieceManager.Instance!.StashPiece(onHead);
        }
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    public void Whoever_is_in_the_first_picture_shows_a_face_and_can_be_touched(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Tick();
        Show(-40);
        Rest();
        List<string> buried = [];
        // The slide is the last large thing in it, or else the first one beyond its edge.
        Bounds[] slide =
        [
            .. Scene.FindAllAnywhere<MeshRenderer>().Where(static part => part.Name.StartsWith("slide-", StringComparison.Ordinal) && part.Name != "slide-shadow")
                .Select(static part => part.Bounds),
        ];
        if (slide.Min(static part => part.Min.X) < HalfWidth && slide.Max(static part => part.Max.X) > HalfWidth + 0.1f)
            buried.Add("Of the slide, only a part is in the picture.");
        foreach (TimeState time in (TimeState[])[TimeState.Day, TimeState.Night])
        {
            TimeStateManager.Instance!.SetTime(time);
            Tick(240);
            foreach (Piece piece in Pieces.Values.Where(static piece => HomeOf(piece) != "stock" && piece.Find<TouchArea>()!.Bounds is var area && area.Min.X < HalfWidth && area.Max.X > -HalfWidth))
            {
                TouchArea own = piece.Find<TouchArea>()!;
                if (own.Bounds.Max.X > HalfWidth + 0.1f)
                    buried.Add($"Of the {piece.SKU}, only a part is in the picture.");
                if (FindCover(piece, drawn => drawn.SceneObject.FindAbove<Piece>() != piece) is { } cover)
                    buried.Add($"By {time}, '{cover}' hides the {piece.SKU}.");
                Vector3 middle = Camera.Main!.SceneToScreen(own.Bounds.Center);
                if (Pieces.Values.Select(static other => other.Find<TouchArea>()!).Where(other => other.IsOn && other.HitTest(middle)).MaxBy(static other => other.Priority) is { } hit && hit != own)
                    buried.Add($"By {time}, whoever touches the {piece.SKU} takes the {hit.Name}.");
            }
        }
        Assert.True(buried.Count == 0, string.Join('\n', buried));
    }

    /// <summary>Whoever has made a friend looks for it, whichever cabin it lives in. Of several, one is there and shows that the others have come.</summary>
    [Fact]
    public void Friends_are_met_at_once_on_every_screen()
    {
        CrewCharacterDefinition[] friends =
        [
            GuestTests.Make("round", "hat-sun"), GuestTests.Make("tall", "hat-crown", "wheelchair-sun"), GuestTests.Make("small", wheelchair: "wheelchair-star"),
            GuestTests.Make("tall", wheelchair: "wheelchair-motor"), GuestTests.Make("small"),
        ];
        List<string> missed = [], heard = [];
        Session.Sound.Began += sound => heard.Add(sound.Clip!.Name);
        foreach (int[] cabins in (int[][])[[0], [1], [2], [3], [4], [3, 4], [0, 1, 2, 3, 4]])
        {
            for (int i = 0; i < friends.Length; i++)
            {
                if (cabins.Contains(i))
                    CrewCharacterStorage.Save(new(i, friends[i]), null);
                else
                    CrewCharacterStorage.Delete(i, null);
            }
            // On wider ones, the left edge stays where it is.
            ScreenFit.Resize(900, 1600);
            Scene.FindAnywhere<PlaysetSceneController>()!.SceneObject.Scene!.Unload();
            Scene.Load("content/meadow/Meadow.scene").Finish();
            Until("everybody has come", static () => Scene.FindAnywhere<PlaysetSceneController>() is { IsReady: true });
            Tick(60);
            Piece[] here = [.. Scene.FindAllAnywhere<Piece>().Where(static piece => CrewPieces.Members.Contains(piece.SKU))];
            Assert.Equal(cabins.Select(static cabin => CrewPieces.Members[cabin]), here.Select(static piece => piece.SKU).Order());
            foreach ((int width, int height) in ((int, int)[])[(900, 1600), (1000, 1000), (1024, 768), (1280, 800), (1920, 1080), (2400, 1080)])
            {
                ScreenFit.Resize(width, height);
                Tick(2);
                if (!here.Any(friend => Math.Abs(FaceUtil.GetFace(friend).X) < HalfWidth - 0.4f && FindCover(friend, drawn => drawn.FindAbove<Piece>() != friend) is null))
                    missed.Add($"At {width} x {height}, nobody of {string.Join(", ", cabins)} is seen.");
            }
        }
        Assert.True(missed.Count == 0, string.Join('\n', missed));
        // They have been there all the time.
        Assert.DoesNotContain(heard, static sound => sound.StartsWith("land-", StringComparison.Ordinal) || sound.StartsWith("splash", StringComparison.Ordinal));
    }

    /// <summary>Takes a piece from where it is, so that it can be let go elsewhere.</summary>
    static void TakeUp(Piece piece)
    {
        piece.Socketable!.Socket?.Detach(piece);
        piece.Floorable!.ClearFloor();
        piece.Moveable!.Velocity = Vector2.Zero;
    }

    static void PutAway(Piece piece)
    {
        piece.Socketable!.Socket?.Detach(piece);
        piece.SceneObject.IsActive = false;
    }

    /// <summary>As a child does, right above the place.</summary>
    /// <returns>Where it goes.</returns>
    static Socket? LetGo(Piece piece, Socket place, float height = 0.05f, float aside = 0)
    {
        TakeUp(piece);
        Vector2 anchor = AlignableUtil.GetAnchor(piece, SocketSnapper.FindInstance(place)?.AnchorType)?.Position ?? piece.Moveable!.Position;
        piece.Moveable!.Position += place.Position + new Vector2(aside, height) - anchor;
        DetacherUtil.Attach(piece);
        return piece.Socketable!.Socket;
    }
}
