using DezoPlayset.Audio;
using DezoPlayset.Eating;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Time;
using DezoTouch;

namespace Tests.Playset;

/// <summary>Children on the real meadow, as it is packed.</summary>
public sealed class MeadowTests : PackedPlayset
{
    /// <summary>By its name, as loud as it is heard now.</summary>
    static SoundSource Loop(string name) => Scene.FindAllAnywhere<SoundSource>().Single(source => source.Name == name);

    [Fact]
    public void Each_place_has_a_tune_and_all_tunes_keep_time()
    {
        MusicManager.Instance!.FadeIn();
        foreach ((string near, string far, float view) in (ReadOnlySpan<(string, string, float)>)[("house", "pond", -15), ("pond", "mill", -0.5f), ("mill", "house", 11)])
        {
            Projector.ParallaxPosition = new(view, 0);
            Tick(90);
            Assert.InRange(Loop($"meadow-{near}").Volume, 0.5f, 1);
            Assert.InRange(Loop($"meadow-{far}").Volume, 0, 0.01f);
        }
        float time = Loop("meadow-day").Time;
        Assert.All((string[])["meadow-night", "meadow-house", "meadow-pond", "meadow-mill", "meadow-tree"], tune => Assert.Equal(time, Loop(tune).Time));
        // Whatever flies up is soon gone, and then a frame costs nothing again.
        Rest();
        Tick(200);
        AssertCostsNoMemory(() => Tick(10));
    }

    [Fact]
    public void A_child_plays()
    {
        Rest();
        // Nobody's head is in the way.
        Arrange(("drum", 11.2f), ("rabbit", 14.5f), ("kite", 12.4f), ("bear", 4.2f), ("cushion", 5.4f));
        Assert.Equal(("path", "on the plate", "other stump"), (HomeOf(Pieces["ball"]), HomeOf(Pieces["sandwich"]), HomeOf(Pieces["lantern"])));

        // The cake is pulled down from the blanket, until it stands on the path, where nobody's mouth is near.
        Vector2 cake = At("cake-slice");
        Carry(1, 20, cake, cake + new Vector2(1.25f, -1.6f), cake + new Vector2(1.25f, -1.6f));
        Rest();
        Assert.Equal("path", HomeOf(Pieces["cake-slice"]));

        // The ball goes onto the picnic blanket, the lantern from its stump onto the cushion, and the kite flies.
        Carry(1, 20, At("ball"), cake + new Vector2(0, 2), cake + new Vector2(1.3f, 0.6f), cake + new Vector2(1.3f, 0.6f));
        Carry(1, 20, At("lantern"), At("lantern") + new Vector2(0.8f, 0.5f), new(At("cushion").X, -1.5f), new(At("cushion").X, -1.5f));
        Carry(1, 5, At("kite"), At("kite") + new Vector2(0, 2), At("kite") + new Vector2(3, 4));
        Assert.Equal("air", HomeOf(Pieces["kite"]));
        // A tap is no grab.
        Carry(1, 5, At("drum"), At("drum"));
        Rest();
        Assert.Equal("blanket", HomeOf(Pieces["ball"]));
        Assert.True(Pieces["cushion"].Socket!.Contains(Pieces["lantern"]));

        // Far off the side, and back within reach.
        Carry(1, 6, At("cushion") - new Vector2(0, 0.3f), At("cushion") + new Vector2(0, 3), new(-12, 3));
        Rest();
        Assert.InRange(At("cushion").X + View, -19.2f, HalfWidth + View);
        Assert.True(Pieces["cushion"].Socket!.Contains(Pieces["lantern"]));

        // The drum is held at the side until the pond comes, and dropped there.
        Carry(1, 50, At("drum"), new(HalfWidth - 0.3f, 0), new(HalfWidth - 0.3f, 0), new(HalfWidth - 0.3f, 0));
        Assert.InRange(View, -10, 19);
        Rest();
        // On a wide screen it is above the water by then.
        Assert.True(HomeOf(Pieces["drum"]) is "path" or "place");
        Assert.All(Pieces.Values, static toy => Assert.True(toy.Socketable!.Socket?.Contains(toy)));
    }

    [Fact]
    public void The_see_saw_tips_to_where_more_weighs()
    {
        Rest();
        Projector.ParallaxPosition = new(4, 0);
        Rest();
        Arrange(("watering-can", 19.6f), ("hat-tall", 27));
        FloorSegment plank = Scene.FindAllAnywhere<FloorSegment>().Single(static floor => floor.Name.StartsWith("see-saw", StringComparison.Ordinal));
        float Rise() => plank.RightPoint!.Position.Y - plank.LeftPoint!.Position.Y;
        Assert.InRange(Rise(), 0.4f, 0.6f);
        foreach ((string toy, FloorPoint seat, int rise) in (ReadOnlySpan<(string, FloorPoint, int)>)
            [("hat-tall", plank.GetFloorAt(plank.RightPoint!.Position.X - 0.5f), -1), ("watering-can", plank.GetFloorAt(plank.LeftPoint!.Position.X + 0.5f), 1)])
        {
            Carry(1, 20, At(toy), seat.Position + new Vector2(0, 2), seat.Position + new Vector2(0, 2));
            Rest();
            Tick(200);
            Assert.Equal(("see-saw", rise), (HomeOf(Pieces[toy]), Math.Sign(Rise())));
        }
        Assert.All(["hat-tall", "watering-can"], toy => Assert.Equal(0, Vector2.Distance(plank.GetFloorAt(At(toy).X).Position, Pieces[toy].Floorable!.FootAnchor!.Position), 0.001f));
    }

    [Fact]
    public void Who_goes_into_the_house_is_gone_behind_its_door()
    {
        Projector.ParallaxPosition = new(HalfWidth - 19.2f, 0);
        Rest();
        Arrange(("bear", 7), ("hat-straw", 10), ("rabbit", 11.2f));
        SceneObject handle = HandleOf("hut-door");
        SlidingPanel door = handle.Find<SlidingPanel>()!;
        void Tap(float progress)
        {
            Vector2 place = handle.Transform.Position.AsVector2();
            Carry(1, 2, place, place);
            Until($"the door is at {progress}", () => door.Progress == progress);
        }

        Assert.Equal(0, door.Progress);
        Tap(1);
        Vector2 inside = handle.Transform.Position.AsVector2();
        void Bring(string toy) => Carry(1, 20, At(toy), inside + new Vector2(0, 0.5f), inside, inside);

        // Nobody goes in through a closed door.
        Bring("hat-straw");
        Rest();
        Assert.NotEqual("room", HomeOf(Pieces["hat-straw"]));
        Tap(0);
        Bring("bear");
        Rest();
        Assert.Equal("room", HomeOf(Pieces["bear"]));
        Tap(1);
        // Where the bear was seen, there is only the door now, and nothing lands on a head that nobody sees.
        SocketManager.Instance!.AirSocket!.Attach(Pieces["hat-straw"]);
        Pieces["hat-straw"].Moveable!.Position = At("bear") + new Vector2(0, 2.5f);
        Rest();
        Assert.True(Pieces["bear"].Socket!.IsEmpty);
        Tap(0);
        Carry(1, 20, At("bear"), At("bear") + new Vector2(2, 1));
        Rest();
        Assert.NotEqual("room", HomeOf(Pieces["bear"]));
    }

    [Fact]
    public void The_pony_stands_on_the_ground_before_the_cart_and_wears_a_wreath_around_its_head()
    {
        Projector.ParallaxPosition = new(19.2f - HalfWidth, 0);
        Rest();
        Arrange(("crate", 27), ("hat-straw", 28.5f), ("hat-wool", 29.7f));
        Piece pony = Pieces["pony"], wreath = (Piece)PieceManager.Instance!.GetPiece("hat-daisies")!;
        Socket shaft = Scene.FindAllAnywhere<Socket>().Single(static place => place.Name == "seat" && place.Transform.Parent!.Name == "cart");
        Vector2 above = shaft.Position + new Vector2(0, 1.2f);
        Carry(1, 20, At("pony"), above + new Vector2(0, 0.8f), above, above);
        Rest();
        Assert.Equal("seat", HomeOf(pony));
        Transform shadow = pony.SceneObject.FindChild("shadow")!.Transform;
        Assert.Equal(1, shadow.LocalScale.X);
        Assert.Equal(shaft.Position, shadow.Position.AsVector2(), static (a, b) => Vector2.Distance(a, b) < 0.01f);

        pony.Socket!.Attach(wreath);
        Tick();
        float Depth(string part) => wreath.FindAllBelow<Transform>().Single(drawn => drawn.Name == part).Position.Z;
        Assert.True(Depth("hat-daisies-front") < pony.Transform.Position.Z && pony.Transform.Position.Z < Depth("hat-daisies-back"));
    }

    [Fact]
    public void The_apple_tree_is_picked_empty_and_is_full_again()
    {
        Rest();
        Projector.ParallaxPosition = new(19.2f - HalfWidth, 0);
        Socket[] stalks = [.. Scene.FindAllAnywhere<PieceSpawner>().Select(static spawner => spawner.Socket!)];
        Assert.Equal(6, stalks.Length);
        Assert.All(stalks, static stalk => Assert.Equal("apple", (stalk.GetFirstContent() as Piece)?.SKU));
        for (int round = 0; round < 2; round++)
        {
            Piece[] picked = [.. stalks.Select(static stalk => (Piece)stalk.GetFirstContent()!)];
            foreach (Piece apple in picked)
            {
                Vector2 place = apple.Moveable!.Position - new Vector2(0, 0.3f);
                Carry(1, 10, place, new(0, 1), new(0, 0));
                Assert.True(apple.Socketable!.Socket is { } home && !stalks.Contains(home));
            }
            Until("the tree is full again", () => stalks.All(static stalk => !stalk.IsEmpty && stalk.Scale == 1));
            Assert.Equal(1, stalks.Count(static stalk => ((Piece)stalk.GetFirstContent()!).SKU == "cake-slice"));
        }
    }

    [Fact]
    public void The_machine_pours_juice_of_each_fruit_and_makes_fruit_of_the_juice()
    {
        Rest();
        Projector.ParallaxPosition = new(9, 0);
        MapPieceSpawnerDriver machine = Scene.FindAllAnywhere<MapPieceSpawnerDriver>().Single(static machine => machine.Name == "machine's works");
        Socket funnel = machine.Socket!;
        float rim = funnel.Position.Y;
        Outlet tap = Scene.FindAnywhere<Outlet>()!;
        Socket tray = tap.Socket!;
        foreach (string kind in (string[])["apple", "pear", "carrot", "berry"])
        {
            Piece thing = (Piece)PieceManager.Instance!.GetPiece(kind)!;
            thing.Moveable!.Position = funnel.Position + new Vector2(0.2f, 1.2f);
            Scene.FindAnywhere<DroppedPieceAcceptor>()!.Socket!.Attach(thing);
            string[] seen = new string[2];
            for (int i = 0; i < 2; i++)
            {
                // Held above the funnel and let go, like a child does.
                Piece held = i == 0 ? thing : (Piece)tray.GetFirstContent()!;
                Vector2 place = held.Moveable!.Position, end = funnel.Position + new Vector2(0, 0.9f);
                Socket outlet = i == 0 ? tray : funnel;
                Carry(1, 10, place, funnel.Position + new Vector2(0, 2), end, end);
                Until($"the {held.SKU} is in", () => machine.IsArmed);
                Tick(30);
                Assert.InRange(funnel.Position.Y, rim - 1.3f, rim - 0.5f);
                Until($"the {held.SKU} has changed", () => !machine.IsArmed && !outlet.IsEmpty);
                Piece made = (Piece)outlet.GetFirstContent()!;
                float Juice() => made.SceneObject.FindChild($"swinging/body/{made.SKU}-juice")!.Transform.LocalScale.Y;
                Assert.True(i > 0 || Juice() == 0);
                // It is greeted where it appears.
                Assert.NotNull((i > 0 ? tap.InletParticles : tap.Particles)!.CurrentSystem);
                Tick(75);
                Assert.True(i > 0 || Juice() == 1);
                Assert.Equal(rim, funnel.Position.Y, 0.2f);
                seen[i] = made.SKU;
            }
            Assert.Equal([$"juice-{kind}", kind], seen);
            Vector2 crank = Scene.FindAllAnywhere<Crank>().Single().Find<MeshRenderer>()!.Bounds.Center.AsVector2();
            Carry(1, 5, crank, crank);
            Until($"the {kind} in the funnel is squeezed, too", () => !machine.IsArmed && tray.GetFirstContent() is Piece glass && glass.SKU == seen[0]);
            Assert.True(funnel.IsEmpty);
            PieceManager.Instance.StashPiece((IPiece)tray.GetFirstContent()!);
        }
    }

    [Fact]
    public void Fruit_that_follows_at_once_becomes_juice_as_well()
    {
        Rest();
        Projector.ParallaxPosition = new(9, 0);
        MapPieceSpawnerDriver machine = Scene.FindAllAnywhere<MapPieceSpawnerDriver>().Single(static machine => machine.Name == "machine's works");
        Vector2 funnel = machine.Socket!.Position;
        Piece[] fruit = [.. ((string[])["apple", "carrot"]).Select(static kind => (Piece)PieceManager.Instance!.GetPiece(kind)!)];
        for (int i = 0; i < fruit.Length; i++)
        {
            fruit[i].Moveable!.Position = funnel + new Vector2(-1.5f - i, 1);
            SocketManager.Instance!.AirSocket!.Attach(fruit[i]);
        }
        Tick(60);
        List<string> poured = [];
        Scene.FindAnywhere<Outlet>()!.Socket!.OnDidAttach += (_, piece) => poured.Add(((Piece)piece).SKU);
        foreach (Piece held in fruit)
            Carry(1, 5, held.Moveable!.Position, funnel + new Vector2(0, 2), funnel + new Vector2(0, 0.9f));
        Assert.Equal((true, 0), (machine.IsArmed, poured.Count));
        Until("both have been squeezed", () => poured.Count == 2 && !machine.IsArmed);
        Assert.Equal(["juice-apple", "juice-carrot"], poured);
        Assert.True(machine.Socket.IsEmpty);
    }

    /// <summary>Apples grow again for ever, and nobody drinks as fast as a child can squeeze them.</summary>
    [Theory]
    [InlineData("apple", "juice-apple")]
    [InlineData("carrot", "juice-carrot")]
    [InlineData("glass-empty", "juice-half")]
    public void The_machine_has_a_glass_for_all_that_comes_in(string source, string drink)
    {
        Rest();
        MapPieceSpawnerDriver machine = Scene.FindAllAnywhere<MapPieceSpawnerDriver>().Single(static machine => machine.Name == "machine's works");
        Socket tray = Scene.FindAnywhere<Outlet>()!.Socket!;
        for (int glass = 1; glass <= 40; glass++)
        {
            machine.Socket!.Attach(PieceManager.Instance!.GetPiece(source)!);
            Until($"glass {glass} is full", () => !machine.IsArmed);
            Assert.True(machine.Socket.IsEmpty && ((Piece)tray.GetFirstContent()!).SKU == drink);
            Tick(10);
        }
    }

    /// <summary>Three hands do as they like.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Nothing_is_ever_lost(int seed)
    {
        for (int i = 0; i < seed; i++)
            Chance.Range(0, 2);
        Vector2[] places = new Vector2[3];
        bool[] isDown = new bool[3];
        for (int frame = 0; frame < 3600; frame++)
        {
            int finger = frame % 3;
            Vector2 place = new(Chance.Range(-1.2f, 1.2f) * HalfWidth, Chance.Range(-4.5f, 4.5f));
            if (!isDown[finger] && Chance.Range(0, 2) == 0)
                place = Chance.Range(0, 3) == 0 ? place : Pieces.Values.ElementAt(Chance.Range(0, Pieces.Count)).Moveable!.Position;
            bool isUp = isDown[finger] && Chance.Range(0, 12) == 0;
            Finger(finger, isUp ? FingerPhase.Ended : isDown[finger] ? FingerPhase.Moved : FingerPhase.Began, Vector2.Lerp(places[finger], place, isDown[finger] ? 0.3f : 1));
            (isDown[finger], places[finger]) = (!isUp, place);
            Tick();
            Assert.InRange(View, HalfWidth - 19.9f, 19.9f - HalfWidth);
        }
        for (int finger = 0; finger < 3; finger++)
        {
            if (isDown[finger])
                Finger(finger, FingerPhase.Ended, places[finger]);
        }
        // A heap takes a while to spread.
        Rest(limit: 30);
        // What has sunk is in stock again.
        foreach (Piece sunk in Pieces.Values.Where(PiecePool.IsReady).ToArray())
            Pieces.Remove(Pieces.First(toy => toy.Value == sunk).Key);
        // Each can be reached by panning.
        Piece[] toys = [.. Pieces.Values.Where(static toy => HomeOf(toy) != "stock")];
        Assert.All(toys, toy => Assert.InRange(toy.Moveable!.Position.X + View, -19.2f, 19.2f));
        Assert.All(toys, toy => Assert.InRange(toy.Moveable!.Position.Y, -3.8f, 4));
        Assert.All(toys, toy => Assert.True(CanBeTouched(toy), $"The {toy.SKU} is buried."));
    }

    /// <summary>Somewhere on it, no other toy of its place lies over it. What stands in front of that place can be taken away first.</summary>
    bool CanBeTouched(Piece toy)
    {
        TouchArea area = toy.Find<TouchArea>()!;
        TouchArea[] before = [.. Pieces.Values.Where(other => HomeOf(other) == HomeOf(toy)).Select(static other => other.Find<TouchArea>()!).Where(other => other.Priority > area.Priority)];
        return Enumerable.Range(0, 81).Any(i =>
        {
            Vector3 place = area.Bounds.Center + area.Bounds.Extents * new Vector3(i % 9 / 4f - 1, i / 9 / 4f - 1, 0) * 0.98f;
            return !before.Any(other => other.HitTest(Camera.Main!.SceneToScreen(place)));
        });
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(2400, 1080)]
    [InlineData(1024, 768)]
    [InlineData(600, 1000)]
    public void The_view_ends_where_the_drawing_does(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Tick();
        Assert.True(View >= HalfWidth - 19.201f);
        for (int side = -1; side <= 1; side += 2)
        {
            for (int fling = 0; fling < 8; fling++)
                Carry(1, 8, new(side * HalfWidth * 0.9f, 2), new(-side * HalfWidth * 0.9f, 2));
            Tick(200);
            Assert.Equal(side * (19.2f - HalfWidth), View, 0.001f);
        }
        DeviceProfile.Current.Screen.Resize(2400, 1000);
        Tick();
        Assert.Equal(19.2f - HalfWidth, View, 0.001f);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        Rest();
        Tick(300);
        Vector2 place = At("ball");
        // Only when the weathercock looks round, a routine begins.
        AssertCostsNoMemory(() => Tick(60));
        Assert.Equal(place, At("ball"));
    }

    [Fact]
    public void Whoever_comes_back_finds_the_meadow_as_it_was()
    {
        Rest();
        Projector.ParallaxPosition = new(3, 0);
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Scene.FindAnywhere<WeatherManager>()!.Change(WeatherState.Rain);
        Scene.FindAnywhere<Fire>()!.IgniteFire();
        foreach (VehicleMover vehicle in Scene.FindAllAnywhere<VehicleMover>())
            vehicle.Moveable!.LocalPosition = vehicle.Moveable.LocalPosition with { X = float.Lerp(vehicle.LeftBound, vehicle.RightBound, 0.4f) };
        foreach (SlidingPanel panel in Scene.FindAllAnywhere<SlidingPanel>())
            panel.Moveable!.LocalPosition += Vector2.Lerp(panel.StopA, panel.StopB, 0.6f - panel.Progress) - panel.StopA;
        (string Name, float Value)[] before = Describe();
        Scene.FindAnywhere<PlaysetSceneRestorer>()!.SaveState();
        Projector.SceneObject.Scene!.Unload();
        Scene.Load("content/meadow/Meadow.scene").Finish();
        Until("it is back", static () => Scene.FindAnywhere<PlaysetSceneController>() is { IsReady: true });
        Tick(2);
        Assert.Equal(before, Describe(), static (a, b) => a.Name == b.Name && Math.Abs(a.Value - b.Value) < 0.02f);

        static (string Name, float Value)[] Describe() =>
        [
            ("view", Scene.FindAnywhere<ParallaxProjector>()!.ParallaxPosition.X), ("time", (int)TimeStateManager.Instance!.TimeState),
            ("weather", (int)Scene.FindAnywhere<WeatherManager>()!.State), ("fire", Scene.FindAnywhere<Fire>()!.Ignited ? 1 : 0),
            .. Scene.FindAllAnywhere<VehicleMover>().Select(static vehicle => (vehicle.Name, vehicle.Moveable!.LocalPosition.X)),
            .. Scene.FindAllAnywhere<SlidingPanel>().Select(static panel => (panel.SceneObject.Parent!.Name, panel.Progress)),
        ];
    }

    [Fact]
    public void Nobody_eats_rain()
    {
        RaindropPool crumbs = Scene.FindAnywhere<FoodSplatDriver>()!.Pool!;
        Assert.All(Scene.FindAllAnywhere<RaindropEmitter>(), emitter => Assert.NotEqual(crumbs, emitter.Source));
    }

    [Fact]
    public void Clouds_lead_from_rain_to_thunder_to_the_rainbow_and_all_is_as_it_was()
    {
        Rest();
        WeatherManager weather = Scene.FindAnywhere<WeatherManager>()!;
        WeatherVolume[] sounds = Scene.FindAllAnywhere<WeatherVolume>();
        RainLayer[] layers = Scene.FindAllAnywhere<RainLayer>();
        (float, float)[] Volumes() => [.. sounds.Select(static sound => sound.Find<MusicOnEnable>()!).Select(static music => (music.Volume, music.Loudness))];
        Color[] Colors() => [.. Scene.FindAllAnywhere<WeatherColorer>().Select(static colorer => colorer.Find<Tint>()!.Color)];
        ((float, float)[] volumes, Color[] colors) = (Volumes(), Colors());
        Vector2 cloud = Scene.FindAllAnywhere<WeatherSwitcher>().Where(static cloud => cloud.Name.StartsWith("cloud-", StringComparison.Ordinal))
            .Select(static cloud => cloud.Find<BoxCollider2D>()!).Select(static box => box.Transform.ToScenePoint(box.Center.AsVector3()).AsVector2())
            .First(place => Math.Abs(place.X) < HalfWidth - 0.5f && Math.Abs(place.Y) < 4);
        foreach (WeatherState next in (ReadOnlySpan<WeatherState>)[WeatherState.Rain, WeatherState.Thunder, WeatherState.Rainbow, WeatherState.Rain])
        {
            Carry(1, 2, cloud, cloud);
            Tick(3);
            Assert.Equal(next, weather.State);
            Tick(300);
        }
        Assert.True(layers.Sum(static layer => layer.Count) > 100);
        AssertCostsNoMemory(() => Tick(30));
        Assert.NotEqual(volumes, Volumes());
        // Nobody needs to do anything.
        Until("the sky is clear", () => weather.State == WeatherState.Clear && weather.Rain == 0, limit: 90);
        Until("the air is dry", () => layers.All(static layer => layer.Count == 0));
        Assert.All(Scene.FindAllAnywhere<RaindropPool>(includeInactive: true), static pool => Assert.Equal(Math.Max(pool.Count, 0) + 1, pool.Transform.Children.Count));
        Assert.Equal(volumes, Volumes());
        Assert.Equal(colors, Colors());
    }
}
