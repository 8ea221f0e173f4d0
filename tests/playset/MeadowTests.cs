using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Time;
using DezoTouch;

namespace Tests.Playset;

/// <summary>Children on the real meadow, as it is packed.</summary>
public sealed class MeadowTests : TestSession
{
    readonly Dictionary<string, Piece> m_Toys;
    readonly ParallaxProjector m_Projector;

    public MeadowTests()
    {
        foreach (string bundle in (string[])["app", "meadow", "meadow-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
        Scene.Load("content/meadow/Meadow.scene");
        Until("the meadow is there", () => Scene.FindAnywhere<Piece>() is not null);
        Tick();
        // Of several of a kind, the second is called "apple 2".
        m_Toys = Scene.FindAllAnywhere<Piece>().GroupBy(static toy => toy.SKU).SelectMany(static kind => kind.Index())
            .ToDictionary(static toy => toy.Index == 0 ? toy.Item.SKU : $"{toy.Item.SKU} {toy.Index + 1}", static toy => toy.Item);
        m_Projector = Scene.FindAnywhere<ParallaxProjector>()!;
    }

    float View => m_Projector.ParallaxPosition.X;
    static float HalfWidth => Camera.Main!.OrthographicSize * Camera.Main.Aspect;

    /// <summary>What the can has swallowed comes back from stock.</summary>
    static string HomeOf(Piece toy) => toy.Socketable!.Socket?.Name ?? (PiecePool.IsReady(toy) ? "stock" : "nowhere");
    Vector2 At(string toy) => m_Toys[toy].Moveable!.Position;

    static void Finger(int finger, FingerPhase phase, Vector2 place) =>
        Input.Post(new FingerInput(finger, phase, Camera.Main!.SceneToScreen(place.AsVector3()).AsVector2()));

    /// <summary>Takes hold of something, carries it along a way, a part of it in so many frames, and lets go.</summary>
    void Carry(int finger, int frames, params ReadOnlySpan<Vector2> way)
    {
        Finger(finger, FingerPhase.Began, way[0]);
        Tick();
        for (int part = 1; part < way.Length; part++)
        {
            for (int i = 1; i <= frames; i++)
            {
                Finger(finger, FingerPhase.Moved, Vector2.Lerp(way[part - 1], way[part], (float)i / frames));
                Tick();
            }
        }
        Finger(finger, FingerPhase.Ended, way[^1]);
        Tick();
    }

    void Rest(float limit = 10) =>
        Until("everything lies still", () => m_Projector.Find<Moveable>()!.Velocity.Length() < 0.0001f && m_Toys.Values.All(toy => PiecePool.IsReady(toy) || HomeOf(toy) is not ("air" or "hand" or "nowhere") && toy.Moveable!.Velocity.Length() < 0.001f), limit);

    /// <summary>By its name, as loud as it is heard now.</summary>
    static SoundSource Loop(string name) => Scene.FindAllAnywhere<SoundSource>().Single(source => source.Name == name);

    [Fact]
    public void Each_place_has_a_tune_and_all_tunes_keep_time()
    {
        MusicManager.Instance!.FadeIn();
        foreach ((string near, string far, float view) in (ReadOnlySpan<(string, string, float)>)[("house", "pond", -15), ("pond", "mill", -0.5f), ("mill", "house", 11)])
        {
            m_Projector.ParallaxPosition = new(view, 0);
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

    /// <summary>Toys change their places on the path now and then; what is played needs some of them here.</summary>
    void Arrange(params ReadOnlySpan<(string Toy, float X)> places)
    {
        foreach ((string toy, float x) in places)
            m_Toys[toy].Moveable!.Position += new Vector2(x - 19.2f - View - At(toy).X, 0);
        Rest();
    }

    [Fact]
    public void A_child_plays()
    {
        Rest();
        // Nobody's head is in the way.
        Arrange(("drum", 10), ("rabbit", 11.2f), ("kite", 12.4f), ("bear", 4.2f), ("cushion", 5.4f));
        Assert.Equal(("path", "blanket", "other stump"), (HomeOf(m_Toys["ball"]), HomeOf(m_Toys["teapot"]), HomeOf(m_Toys["lantern"])));

        // The cake is pulled down from the blanket, until it stands on the path, where nobody's mouth is near.
        Vector2 cake = At("cake-slice");
        Carry(1, 20, cake, cake + new Vector2(1.25f, -1.6f), cake + new Vector2(1.25f, -1.6f));
        Rest();
        Assert.Equal("path", HomeOf(m_Toys["cake-slice"]));

        // The ball goes onto the picnic blanket, the lantern from its stump onto the cushion, and the kite flies.
        Carry(1, 20, At("ball"), At("teapot") + new Vector2(0.5f, 2), At("teapot") + new Vector2(0.5f, 1.5f));
        Carry(1, 20, At("lantern"), At("lantern") + new Vector2(-0.8f, 0.5f), new(At("cushion").X, -1.5f), new(At("cushion").X, -1.5f));
        Carry(1, 5, At("kite"), At("kite") + new Vector2(0, 2), At("kite") + new Vector2(3, 4));
        Assert.Equal("air", HomeOf(m_Toys["kite"]));
        // A tap is no grab.
        Carry(1, 5, At("drum"), At("drum"));
        Rest();
        Assert.Equal("blanket", HomeOf(m_Toys["ball"]));
        Assert.True(m_Toys["cushion"].Socket!.Contains(m_Toys["lantern"]));

        // Far off the side, and back within reach.
        Carry(1, 6, At("cushion") - new Vector2(0, 0.3f), At("cushion") + new Vector2(0, 3), new(-12, 3));
        Rest();
        Assert.InRange(At("cushion").X + View, -19.2f, HalfWidth + View);
        Assert.True(m_Toys["cushion"].Socket!.Contains(m_Toys["lantern"]));

        // The drum is held at the side until the pond comes, and dropped there.
        Carry(1, 90, At("drum"), new(HalfWidth - 0.3f, 0), new(HalfWidth - 0.3f, 0), new(HalfWidth - 0.3f, 0));
        Assert.InRange(View, -10, 19);
        Rest();
        Assert.Equal("path", HomeOf(m_Toys["drum"]));
        Assert.All(m_Toys.Values, static toy => Assert.True(toy.Socketable!.Socket?.Contains(toy)));
    }

    [Fact]
    public void The_see_saw_tips_to_where_more_weighs()
    {
        Rest();
        m_Projector.ParallaxPosition = new(4, 0);
        Rest();
        FloorSegment plank = Scene.FindAllAnywhere<FloorSegment>().Single(static floor => floor.Name.StartsWith("see-saw", StringComparison.Ordinal));
        float Rise() => plank.RightPoint!.Position.Y - plank.LeftPoint!.Position.Y;
        Assert.InRange(Rise(), 0.4f, 0.6f);
        foreach ((string toy, FloorPoint seat, int rise) in (ReadOnlySpan<(string, FloorPoint, int)>)
            [("hat-tall", plank.GetFloorAt(plank.RightPoint!.Position.X - 0.5f), -1), ("watering-can", plank.GetFloorAt(plank.LeftPoint!.Position.X + 0.5f), 1)])
        {
            Carry(1, 20, At(toy), seat.Position + new Vector2(0, 2), seat.Position + new Vector2(0, 2));
            Rest();
            Tick(200);
            Assert.Equal(("see-saw", rise), (HomeOf(m_Toys[toy]), Math.Sign(Rise())));
        }
        Assert.All(["hat-tall", "watering-can"], toy => Assert.Equal(0, Vector2.Distance(plank.GetFloorAt(At(toy).X).Position, m_Toys[toy].Floorable!.FootAnchor!.Position), 0.001f));
    }

    static SceneObject HouseDoor => Scene.FindAllAnywhere<SlidingPanel>().Single(static panel => panel.SceneObject.Parent!.Name == "hut-door").SceneObject;

    [Fact]
    public void Who_goes_into_the_house_is_gone_behind_its_door()
    {
        m_Projector.ParallaxPosition = new(-12.8f, 0);
        Rest();
        Arrange(("hat-straw", 10), ("rabbit", 11.2f));
        SlidingPanel door = HouseDoor.Find<SlidingPanel>()!;
        void Tap(float progress)
        {
            Vector2 place = HouseDoor.Transform.Position.AsVector2();
            Carry(1, 2, place, place);
            Until($"the door is at {progress}", () => door.Progress == progress);
        }

        Vector2 inside = HouseDoor.Transform.Position.AsVector2();
        void Bring(string toy) => Carry(1, 20, At(toy), inside + new Vector2(0, 0.5f), inside, inside);

        // Nobody goes in through a closed door.
        Bring("hat-straw");
        Rest();
        Assert.NotEqual("room", HomeOf(m_Toys["hat-straw"]));
        Tap(0);
        Bring("bear");
        Rest();
        Assert.Equal("room", HomeOf(m_Toys["bear"]));
        Tap(1);
        // Where the bear was seen, there is only the door now.
        Tap(0);
        Carry(1, 20, At("bear"), At("bear") + new Vector2(2, 1));
        Rest();
        Assert.NotEqual("room", HomeOf(m_Toys["bear"]));
    }

    [Fact]
    public void Whatever_is_touched_answers_in_the_same_frame()
    {
        Rest();
        using SoundRecording recording = new(Session);
        Stretchable ball = m_Toys["ball"].FindBelow<Stretchable>()!;
        Stretchable door = HouseDoor.Parent!.FindBelow<Stretchable>()!;
        Finger(1, FingerPhase.Began, At("ball"));
        Finger(2, FingerPhase.Began, HouseDoor.Transform.Position.AsVector2());
        Tick();
        Assert.InRange(ball.StretchScale, 0.9f, 0.97f);
        Assert.InRange(door.StretchScale, 0.9f, 0.99f);
        Finger(1, FingerPhase.Ended, At("ball"));
        Finger(2, FingerPhase.Ended, door.Position);
        Tick(60);
        Assert.Equal((1, 1), (ball.StretchScale, door.StretchScale), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.002f);
        string[] heard = [.. recording.Heard.Select(sound => sound.Clip)];
        Assert.Contains(heard, name => name.Contains("door-latch"));

        // Grabbed again and again it never sounds the same twice.
        for (int i = 0; i < 8; i++)
            Carry(1, 30, At("ball"), At("ball"));
        heard = [.. recording.Heard.Select(sound => sound.Clip).Where(name => name.Contains("grab"))];
        Assert.Equal(9, heard.Length);
        Assert.DoesNotContain(heard.Zip(heard[1..]), pair => pair.First == pair.Second);
    }

    [Fact]
    public void Toys_speak_in_their_own_way()
    {
        Rest();
        Arrange(("drum", 10), ("rabbit", 11.2f), ("kite", 12.4f), ("cushion", 5.4f));
        List<string> heard = [];
        Session.Sound.Began += source => heard.Add(source.Clip!.Name);
        bool Hears(string sound, Action play)
        {
            heard.Clear();
            play();
            return heard.Exists(name => name.StartsWith(sound, StringComparison.Ordinal));
        }

        // A drum has three voices, and plays one for whatever falls on it.
        Vector2 drum = At("drum");
        Assert.True(Hears("drum-low", () => Carry(1, 20, drum, drum)));
        Assert.True(Hears("drum-high", () => Carry(1, 20, drum + new Vector2(0.45f, 0), drum + new Vector2(0.45f, 0))));
        Assert.True(Hears("drum", () => Carry(1, 20, At("ball"), drum + new Vector2(0, 2), drum + new Vector2(0, 0.9f), drum + new Vector2(0, 0.9f))));
        Assert.True(m_Toys["drum"].Socket!.Contains(m_Toys["ball"]));

        // Thrown, a ball is round until it comes down.
        Stretchable ball = m_Toys["ball"].FindBelow<Stretchable>()!;
        Carry(1, 6, At("ball"), At("ball") + new Vector2(0.5f, 2.5f));
        Tick(12);
        for (int frame = 0; HomeOf(m_Toys["ball"]) == "air" && m_Toys["ball"].Moveable!.Velocity.Y < 0 && At("ball").Y > -2; frame++, Tick())
            Assert.Equal(1, ball.StretchScale, 0.03f);

        // The lid of a teapot rattles on a head, too, when whoever wears it is shaken; held still, it pours.
        // The bear stands in front of it.
        Carry(1, 20, At("bear"), At("bear") + new Vector2(-2, 1.5f), At("bear") + new Vector2(-2, 1.5f));
        // At the side of the screen the view would follow.
        m_Projector.ParallaxPosition = new(View + 2.4f, 0);
        Rest();
        Vector2 pot = At("teapot") + new Vector2(0, -0.3f), head = At("rabbit") + new Vector2(0, 1.2f);
        Assert.True(Hears("teapot-pour", () => Carry(1, 40, pot, pot + new Vector2(0, 2), head + new Vector2(0, 1), head, head)));
        Assert.True(m_Toys["rabbit"].Socket!.Contains(m_Toys["teapot"]));
        Tick(60);
        Vector2 rabbit = At("rabbit") - new Vector2(0, 0.4f);
        Assert.True(Hears("teapot-lid", () => Carry(1, 5, rabbit, rabbit + new Vector2(0.8f, 1), rabbit + new Vector2(-0.8f, 1), rabbit + new Vector2(0.8f, 1))));
    }

    /// <summary>Each thing is touched where nothing lies over it: at once something there gives way, or flies up, and is heard.</summary>
    [Fact]
    public void Nothing_in_the_meadow_is_deaf()
    {
        int sounds = 0;
        Session.Sound.Began += _ => sounds++;
        HashSet<Component> tried = [];
        List<string> deaf = [];
        for (float view = -12.8f; view <= 12.8f; view += 5.12f)
        {
            m_Projector.ParallaxPosition = new(view, 0);
            Rest();
            MeshFilter[] drawn = [.. m_Projector.FindAllBelow<MeshFilter>().Where(IsSeen).OrderBy(static thing => -thing.Transform.Position.Z)];
            for (int i = 0; i < drawn.Length; i++)
            {
                if (tried.Contains(drawn[i]) || FindOpenPlace(drawn[i], drawn[(i + 1)..]) is not { } place)
                    continue;
                tried.Add(drawn[i]);
                int before = sounds;
                bool gives = Answers([.. m_Projector.FindAllBelow<MeshFilter>().Where(thing => IsNear(thing, place))], () => Finger(1, FingerPhase.Began, place));
                if (sounds == before)
                    deaf.Add($"{drawn[i].Name} is silent at {place + new Vector2(View, 0)}");
                if (!gives)
                    deaf.Add($"{drawn[i].Name} keeps still at {place + new Vector2(View, 0)}");
                Finger(1, FingerPhase.Ended, place);
                Tick(25);
                if (TimeStateManager.Instance is not { TimeState: TimeState.Night } time)
                    continue;
                // Whoever sleeps lies elsewhere than he stood.
                time.SetTime(TimeState.Day);
                Tick(150);
            }
        }
        Assert.True(tried.Count > 150);
        Assert.True(deaf.Count == 0, string.Join('\n', deaf));
    }

    /// <summary>Whether any of them changes its way within a twentieth of a second, or something flies up. What sways by itself just goes on.</summary>
    bool Answers(MeshFilter[] things, Action touch)
    {
        Vector2[] first = Corners(things);
        Tick();
        Vector2[] second = Corners(things);
        int flying = CountParticles();
        touch();
        for (int frame = 0; frame < 3; frame++)
        {
            Tick();
            Vector2[] third = Corners(things);
            if (CountParticles() > flying || third.Where((corner, at) => Vector2.Distance(corner - second[at], second[at] - first[at]) > 0.002f).Any())
                return true;
            (first, second) = (second, third);
        }
        return false;
    }

    static int CountParticles() => Scene.FindAllAnywhere<ParticleSystem>().Sum(static system => system.Count);

    static Vector2[] Corners(MeshFilter[] things) => [.. things.SelectMany(static thing => (IEnumerable<Vector3>)[thing.SharedMesh?.Bounds.Min ?? default, thing.SharedMesh?.Bounds.Max ?? default],
        static (thing, corner) => thing.Transform.ToScenePoint(corner).AsVector2())];

    static bool IsSeen(MeshFilter thing)
    {
        for (Transform? at = thing.Transform; at is not null; at = at.Parent)
        {
            if (at.Find<Tint>() is { Color.A: 0 })
                return false;
        }
        return thing.SharedMesh is not null && thing.Transform.LocalToScene.GetDeterminant() != 0 && !thing.Name.EndsWith("-shadow", StringComparison.Ordinal);
    }

    static bool Covers(MeshFilter thing, Vector2 place) =>
        thing.SharedMesh is { } mesh && mesh.Bounds.Transformed(thing.Transform.LocalToScene) is var box && Vector2.Clamp(place, box.Min.AsVector2(), box.Max.AsVector2()) == place
        && mesh.IsHitBy(new Ray(new(place, -1000), Vector3.UnitZ), thing.Transform.LocalToScene, 2000, out _);

    /// <summary>A finger that misses something by a little means it.</summary>
    static bool IsNear(MeshFilter thing, Vector2 place) =>
        thing.SharedMesh?.Bounds.Transformed(thing.Transform.LocalToScene) is { } box && Vector2.Distance(place, Vector2.Clamp(place, box.Min.AsVector2(), box.Max.AsVector2())) < 0.6f;

    /// <summary>A place in the picture where the thing is seen.</summary>
    static Vector2? FindOpenPlace(MeshFilter thing, MeshFilter[] before)
    {
        const int Tries = 25;
        if (thing.SharedMesh is not { } mesh)
            return null;
        int triangles = mesh.Indices.Length / 3;
        for (int i = 0; i < Tries && i < triangles; i++)
        {
            int at = i * triangles / Math.Min(Tries, triangles) * 3;
            Vector3 middle = (mesh.Vertices[mesh.Indices[at]] + mesh.Vertices[mesh.Indices[at + 1]] + mesh.Vertices[mesh.Indices[at + 2]]) / 3;
            Vector2 place = thing.Transform.ToScenePoint(middle).AsVector2();
            if (Math.Abs(place.X) < HalfWidth - 0.2f && Math.Abs(place.Y) < 3.8f && !before.Any(other => Covers(other, place)))
                return place;
        }
        return null;
    }

    [Fact]
    public void The_apple_tree_is_picked_empty_and_is_full_again()
    {
        Rest();
        m_Projector.ParallaxPosition = new(12.8f, 0);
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
    public void The_machine_makes_juice_of_each_fruit_and_fruit_of_the_juice()
    {
        Rest();
        m_Projector.ParallaxPosition = new(9, 0);
        MapPieceSpawnerDriver machine = Scene.FindAllAnywhere<MapPieceSpawnerDriver>().Single(static machine => machine.Name == "machine's works");
        Socket funnel = machine.Socket!;
        foreach (string kind in (string[])["apple", "pear", "carrot", "berry", "hat-straw"])
        {
            Piece thing = (Piece)PieceManager.Instance!.GetPiece(kind == "hat-straw" ? "hat-melon" : kind)!;
            thing.Moveable!.Position = funnel.Position + new Vector2(0.2f, 1.2f);
            Scene.FindAnywhere<DroppedPieceAcceptor>()!.Socket!.Attach(thing);
            string[] seen = new string[2];
            for (int i = 0; i < 2; i++)
            {
                // Held above the funnel and let go, like a child does.
                Piece held = i == 0 ? thing : (Piece)funnel.GetFirstContent()!;
                Vector2 place = held.Moveable!.Position;
                Carry(1, 10, place, funnel.Position + new Vector2(0, 2), funnel.Position + new Vector2(0, 0.9f), funnel.Position + new Vector2(0, 0.9f));
                Until($"the {held.SKU} is in", () => machine.IsArmed);
                Until($"the {held.SKU} has changed", () => !machine.IsArmed && !funnel.IsEmpty);
                Tick(60);
                seen[i] = ((Piece)funnel.GetFirstContent()!).SKU;
            }
            if (kind == "hat-straw")
                Assert.All(seen, static hat => Assert.StartsWith("hat-", hat));
            else
                Assert.Equal([$"juice-{kind}", kind], seen);
            PieceManager.Instance.StashPiece((IPiece)funnel.GetFirstContent()!);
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
                place = Chance.Range(0, 3) == 0 ? place : m_Toys.Values.ElementAt(Chance.Range(0, m_Toys.Count)).Moveable!.Position;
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
        foreach (Piece sunk in m_Toys.Values.Where(PiecePool.IsReady).ToArray())
            m_Toys.Remove(m_Toys.First(toy => toy.Value == sunk).Key);
        // Each can be reached by panning.
        Piece[] toys = [.. m_Toys.Values.Where(static toy => HomeOf(toy) != "stock")];
        Assert.All(toys, toy => Assert.InRange(toy.Moveable!.Position.X + View, -19.2f, 19.2f));
        Assert.All(toys, toy => Assert.InRange(toy.Moveable!.Position.Y, -3.8f, 4));
        Assert.All(toys, toy => Assert.True(CanBeTouched(toy), $"The {toy.SKU} is buried."));
    }

    /// <summary>Somewhere on it, no other toy of its place lies over it. What stands in front of that place can be taken away first.</summary>
    bool CanBeTouched(Piece toy)
    {
        TouchArea area = toy.Find<TouchArea>()!;
        TouchArea[] before = [.. m_Toys.Values.Where(other => HomeOf(other) == HomeOf(toy)).Select(static other => other.Find<TouchArea>()!).Where(other => other.Priority > area.Priority)];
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
