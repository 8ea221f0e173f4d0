using Quillory;
using Quillory.Environment;
using Quillory.Environment.Weather;
using Quillory.Players;
using Quillory.Triggers;

namespace Tests.FlyingGame;

/// <summary>What drifts, hangs and looks round in the land, and what it makes of the flyer.</summary>
public sealed class SurroundingsTests : FlightStage
{
    static readonly Vector3 s_Far = new(50, 10, 0);

    [Fact]
    public void A_balloon_that_the_flyer_pops_comes_back_elsewhere()
    {
        Material[] colours = [.. Enumerable.Range(0, 5).Select(static colour => new Material(Shaders.VertexColor, $"{colour}"))];
        BalloonController balloon = Build<BalloonController>(new(31.5f, 6, 0), made =>
        {
            foreach (string part in (string[])["BalloonIdle", "BalloonHit", "StringIdle", "StringHit"])
            {
                SceneObject element = new(part, made.FindChild("Container") ?? new("Container", made));
                AddBook(element, part.EndsWith("Hit") ? 3 : 1, 12);
                element.Add<BalloonElement>();
            }
            AddReach(made, 0.4f);
        });
        balloon.Materials = colours;
        Tick(2);
        Vector3 place = balloon.Wrap!.Position;
        HashSet<string> seen = [];
        string Colour() => balloon.FindBelow<MeshRenderer>()!.SharedMaterial!.Name;
        for (int round = 0; round < 10; round++)
        {
            string popped = Colour();
            Until("it pops", () =>
            {
                Player.Move(balloon.Transform.Position);
                return balloon.State == BalloonController.BalloonState.Hit;
            }, limit: 20);
            Assert.Equal("BalloonHit StringHit", Shown(balloon));
            place = balloon.Wrap.Position;
            Until("it is back", () => balloon.State == BalloonController.BalloonState.Idle, limit: 1);
            Assert.Equal(Quillory.Game.WidthInMeters / 2, MathF.Abs(balloon.Wrap.Position.X - place.X), 0.1f);
            Assert.Equal("BalloonIdle StringIdle", Shown(balloon));
            Assert.Equal(6, balloon.Wrap.Position.Y, 0.05f);
            Assert.NotEqual(popped, Colour());
            seen.Add(Colour());
            Player.Move(Player.Transform.Position + Vector3.UnitY);
            Play(1);
            Wrapping.WrapImmediate(balloon.Wrap);
        }
        Assert.InRange(seen.Count, 2, 5);

        static string Shown(BalloonController balloon) =>
            string.Join(' ', balloon.FindAllBelow<MeshRenderer>().Where(static renderer => renderer.IsEnabled).Select(static renderer => renderer.Name).Order());
    }

    [Fact]
    public void A_balloon_that_drifts_into_a_flyer_at_rest_stays_whole_until_that_moves()
    {
        BalloonController balloon = Build<BalloonController>(Player.Transform.Position with { X = 40, Z = 0 }, static made =>
        {
            foreach (string part in (string[])["BalloonIdle", "BalloonHit", "StringIdle", "StringHit"])
            {
                SceneObject element = new(part, made.FindChild("Container") ?? new("Container", made));
                AddBook(element, 3, 12);
                element.Add<BalloonElement>();
            }
            AddReach(made, 0.4f);
        });
        balloon.Materials = [new(Shaders.VertexColor)];
        Tick(2);
        balloon.Wrap!.Position = balloon.Wrap.Position with { X = Player.Transform.Position.X };
        Play(1);
        Assert.Equal((PlayerState.Idle, BalloonController.BalloonState.Idle), (Player.State, balloon.State));

        // Sent on, the flyer doesn't fly through it.
        Until("it is popped", () =>
        {
            Player.Move(balloon.Transform.Position + new Vector3(2, 0, 0));
            return balloon.State == BalloonController.BalloonState.Hit;
        }, limit: 1);
    }

    [Fact]
    public void The_grumpy_cloud_honks_to_its_end_and_is_out_of_reach_in_the_rain()
    {
        CloudMonsterController cloud = Build<CloudMonsterController>(new(31.5f, 6, 0), static made =>
        {
            AddBook(made, 4, 12, isLoop: true);
            AddBook(new("Honk", made), 6, 12);
            made.Add<BoxCollider>().Size = Vector3.One;
            made.Add<TouchTrigger>();
            made.Add<CloudMonsterWeatherElement>();
        });
        CloudMonsterWeatherElement rain = cloud.Find<CloudMonsterWeatherElement>()!;
        MeshRenderer sulking = cloud.Find<MeshRenderer>()!, honking = cloud.SceneObject.FindChild("Honk")!.Find<MeshRenderer>()!;
        Tap();
        Play(0.25f);
        // Once more doesn't begin anew.
        Tap();
        Assert.Equal((CloudMonsterController.CloudMonsterState.Honking, false, true, PlayerState.Idle), (cloud.State, sulking.IsEnabled, honking.IsEnabled, Player.State));
        rain.Play();
        Play(0.3f);
        Assert.Equal((CloudMonsterController.CloudMonsterState.Idle, false, false), (cloud.State, sulking.IsEnabled, honking.IsEnabled));

        Tap();
        Assert.Equal((CloudMonsterController.CloudMonsterState.Idle, PlayerState.Move), (cloud.State, Player.State));
        rain.Stop();
        Assert.True(sulking.IsEnabled);

        void Tap()
        {
            Vector3 place = Rig.Camera!.SceneToViewport(cloud.Transform.Position);
            Touch(place.X, place.Y);
            Tick();
            Lift();
            Tick();
        }
    }

    [Fact]
    public void Petals_spring_off_flutter_down_and_wait_for_the_next_time()
    {
        SceneObject tree = new("tree", Contents) { IsActive = false }, pool = new("pool", tree), dispenser = new("petals", tree);
        tree.Transform.Position = s_Far;
        dispenser.Add<CherryPetalDispenser>();
        pool.Add<CherryPetalPool>().Maximum = 1;
        SceneObject petal = new("petal", pool);
        new SceneObject("Mesh", petal).Add<MeshRenderer>();
        petal.Add<CherryPetalController>();
        SceneObject place = new("place", dispenser);
        place.Add<CherryPetalTrigger>();
        AddReach(place, 0.3f);
        tree.IsActive = true;

        Player.Move(s_Far);
        Until("a petal comes off", () => place.Transform.Children.Count == 1);
        CherryPetalController first = place.FindBelow<CherryPetalController>()!;
        Vector3 branch = first.Transform.Position;
        Tick();
        Assert.True(first.Transform.Position != branch, "It hangs in the air for a frame.");
        Play(0.5f);
        Assert.True(Vector3.Distance(first.FindBelow<MeshRenderer>()!.Transform.Position, s_Far) > 0.2f, "It has hardly moved.");
        float height = first.Transform.Position.Y;
        Play(1.5f);
        Assert.InRange(first.Transform.Position.Y, height - 2, height - 0.5f);
        Assert.True(first.IsActive);
        Play(3.5f);
        Assert.Equal((false, false, pool), (first.IsActive, first.FindBelow<MeshRenderer>()!.IsEnabled, first.SceneObject.Parent!));

        // The tree has two petals, and one more than it may copy.
        for (int i = 0; i < 10; i++)
            dispenser.Find<CherryPetalDispenser>()!.Play(place.Transform);
        Assert.Equal(2, place.Transform.Children.Count);
        Play(5);
        AssertCostsNoMemory(() => Tick(30));
    }

    /// <summary>From whichever side the flyer comes.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void The_seeds_of_a_dandelion_fly_up_and_away(int side)
    {
        SceneObject dandelion = new("dandelion", Contents) { IsActive = false }, head = new("head", dandelion);
        dandelion.Transform.Position = new(Player.Transform.Position.X - 3 * side, 5, 0);
        head.Transform.LocalPosition = new(0, 0.7f, 0);
        ParticleSystem seeds = head.Add<ParticleSystem>();
        seeds.Rate = 0;
        seeds.Bursts = [new(0, 5)];
        seeds.Duration = 0.1f;
        seeds.Loops = false;
        seeds.PlaysOnWake = false;
        seeds.Space = ParticleSpace.Scene;
        seeds.Heading = 90;
        dandelion.Add<DandelionController>();
        head.Add<DandelionTrigger>();
        AddReach(head, 0.35f);
        dandelion.IsActive = true;
        Player.Move(dandelion.Transform.Position with { Y = 6 });
        Until("it is blown", () => seeds.Count > 0, limit: 3);
        Play(0.5f);
        foreach (ref readonly Particle seed in seeds.Living)
        {
            Vector3 way = seed.Position - head.Transform.Position;
            Assert.True(way.X * side < -0.1f && way.Y > 0.1f, $"A seed went {way}.");
        }
    }

    [Fact]
    public void Eyes_wake_together_follow_the_flyer_and_blink_together()
    {
        TrackingEye left = AddEye(new(28, 6, 0)), right = AddEye(new(28.5f, 6, 0));
        EyeLidController lids = left.EyeLidController!, others = right.EyeLidController!;
        (left.Slave, lids.Slave) = (right, others);
        left.SceneObject.Parent!.IsActive = true;
        Play(0.5f);
        Assert.Equal((0.1f, -0.1f), (Height(lids, "Top"), Height(lids, "Bottom")));

        right.Play();
        Assert.Equal(TrackingEye.TrackingEyeState.Tracking, left.State);
        Play(0.5f);
        Assert.Equal((0.3f, -0.3f), (Height(lids, "Top"), Height(lids, "Bottom")));
        Assert.Equal(new Vector3(0.05f, 0, 0), left.SceneObject.FindChild("Pupil")!.Transform.LocalPosition, (a, b) => Vector3.Distance(a, b) < 0.1f && a.X == b.X);

        int blinks = 0;
        for (int frame = 0; frame < 1200; frame++)
        {
            bool wasShut = Height(lids, "Top") == 0.1f;
            Tick();
            // One of them is a frame behind.
            Assert.Equal(Height(lids, "Top"), Height(others, "Top"), 0.08f);
            blinks += !wasShut && Height(lids, "Top") == 0.1f ? 1 : 0;
        }
        Assert.InRange(blinks, 5, 45);
        right.Stop();
        Assert.Equal(TrackingEye.TrackingEyeState.Tracking, left.State);
        AssertCostsNoMemory(() => Tick(60));

        static float Height(EyeLidController lids, string lid) => lids.SceneObject.FindChild(lid)!.Transform.LocalPosition.Y;
    }

    [Fact]
    public void Eyes_that_looked_out_hide_where_their_land_is_now()
    {
        SceneObject burrow = new("burrow", Contents), group = new("eyes", burrow), target = new("target", burrow);
        (group.Transform.LocalPosition, target.Transform.LocalPosition) = (new(0, -1, 0), new(0, 1, 0));
        TrackingEyesContainer eyes = group.Add<TrackingEyesContainer>();
        eyes.TargetPosition = target.Transform;
        eyes.TriggerEyes();
        Play(0.6f);
        Assert.Equal((true, target.Transform.Position, Vector3.One), (eyes.HasBeenTriggered, group.Transform.Position, group.Transform.LocalScale));
        burrow.Transform.Position += new Vector3(Quillory.Game.WidthInMeters, 0, 0);
        eyes.HideEyes();
        Play(0.6f);
        Assert.Equal(new Vector3(0, -1, 0), group.Transform.LocalPosition, static (a, b) => Vector3.Distance(a, b) < 1e-3f);
    }

    [Fact]
    public void What_fell_hangs_again_only_when_nobody_looks()
    {
        SceneObject tree = new("tree", Contents) { IsActive = false }, apple = new("apple", tree);
        tree.Transform.Position = new(33, 6, 0);
        AddBook(new("Idle", apple), 1, 12);
        AddBook(new("Done", apple), 3, 12);
        SceneObject look = new("ScreenTest", apple);
        AddBook(look, 1, 12).AnimationAsset!.Crop = new(default, new(0.3f, 2, 0));
        new SceneObject("Target", apple).Transform.LocalPosition = new(0, -1, 0);
        AddReach(apple, 0.3f);
        FallingObjectController falling = apple.Add<FallingObjectController>();
        falling.Camera = Rig.Camera;
        tree.IsActive = true;
        Player.Move(new(33, 6, 0));
        Until("it falls", () => falling.State == FallingObjectController.States.Falling);
        Transform idle = Contents.FindChild("Idle")!.Transform;
        Until("it lies", () => !idle.Find<MeshRenderer>()!.IsEnabled);
        Assert.Equal(5, idle.Position.Y, 0.05f);
        Play(20);
        Assert.Equal(FallingObjectController.States.Falling, falling.State);
        Player.Move(new(55, 6, 0));
        Until("it hangs again", () => falling.State == FallingObjectController.States.Idle, limit: 20);
        Assert.Equal((apple, Vector3.Zero), (idle.SceneObject.Parent!, idle.LocalPosition));
        Assert.Equal(0, apple.Transform.Position.Z);
        // What goes on by itself ends with the object, but not with the component.
        foreach (Action<bool> turn in (Action<bool>[])[isOn => apple.IsActive = isOn, isOn => falling.IsEnabled = isOn])
        {
            falling.OnTouchBegan(null!, null!);
            Play(0.2f);
            turn(false);
            turn(true);
            Play(0.2f);
            Assert.Equal((FallingObjectController.States.Idle, apple, Vector3.Zero), (falling.State, idle.SceneObject.Parent!, idle.LocalPosition));
        }
    }

    [Fact]
    public void Weather_that_was_switched_off_goes_on_once()
    {
        foreach (WeatherElement weather in (WeatherElement[])[Contents.Add<LightningWeatherElement>(), Contents.Add<RainWeatherElement>()])
        {
            weather.Play();
            string[] work = [.. weather.Routines.Select(static routine => routine.Name)];
            Assert.NotEmpty(work);
            weather.IsEnabled = false;
            Assert.Empty(weather.Routines);
            weather.IsEnabled = true;
            Assert.Equal(work, weather.Routines.Select(static routine => routine.Name));
        }
    }

    [Fact]
    public void A_butterfly_stays_in_the_land()
    {
        ButterflyController butterfly = Build<ButterflyController>(new(30, 12, 0), static _ => { });
        for (int second = 0; second < 600; second++)
        {
            Play(1);
            Assert.InRange(butterfly.Transform.Position.Y, -7, Quillory.Game.HeightInMeters + 7);
            Assert.InRange(butterfly.Transform.Position.X - Rig.Transform.Position.X, -Quillory.Game.WidthInMeters * 0.51f, Quillory.Game.WidthInMeters * 0.51f);
        }
    }

    [Fact]
    public void What_hangs_on_a_plant_goes_where_it_bends()
    {
        SceneObject stem = new("stem", Contents) { IsActive = false };
        stem.Transform.Position = Player.Transform.Position with { Z = 0 };
        stem.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        stem.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.Slope);
        PlantController plant = stem.Add<PlantController>();
        plant.MinSlope = new(-0.1f, 0);
        plant.MaxSlope = new(0.1f, 0);
        plant.Speed = new(1, 0);
        SceneObject leaf = new("leaf", stem);
        leaf.Transform.LocalPosition = new(0, 2, 0);
        leaf.Add<PlantFollower>().PlantController = plant;
        stem.IsActive = true;
        float least = 0, most = 0;
        for (int frame = 0; frame < 400; frame++)
        {
            Tick();
            float x = leaf.Transform.LocalPosition.X;
            Assert.Equal(-2 * plant.Slope.X, x, 1e-3f);
            (least, most) = (MathF.Min(least, x), MathF.Max(most, x));
        }
        Assert.Equal((-0.2f, 0.6f), (least, most), static (a, b) => MathF.Abs(a.Item1 - b.Item1) < 0.02f && MathF.Abs(a.Item2 - b.Item2) < 0.02f);
    }

    T Build<T>(Vector3 place, Action<SceneObject> fill) where T : Component, new()
    {
        SceneObject made = new(typeof(T).Name, Contents) { IsActive = false };
        made.Transform.Position = place;
        made.Add<Wrap>();
        fill(made);
        T component = made.Add<T>();
        made.IsActive = true;
        return component;
    }

    static void AddReach(SceneObject on, float radius)
    {
        SphereCollider reach = on.Add<SphereCollider>();
        (reach.Radius, reach.IsTrigger) = (radius, true);
    }

    /// <summary>Below something that sleeps until both are complete.</summary>
    TrackingEye AddEye(Vector3 place)
    {
        SceneObject face = Contents.FindChild("face") ?? new("face", Contents) { IsActive = false }, eye = new("eye", face);
        eye.Transform.Position = place;
        SceneObject pupil = new("Pupil", eye), lids = new("Lids", eye);
        new SceneObject("MaxDistanceX", pupil).Transform.LocalPosition = new(0.05f, 0, 0);
        new SceneObject("MaxDistanceY", pupil).Transform.LocalPosition = new(0, 0.05f, 0);
        new SceneObject("Top", lids).Transform.LocalPosition = new(0, 0.3f, 0);
        new SceneObject("Bottom", lids).Transform.LocalPosition = new(0, -0.3f, 0);
        lids.Add<EyeLidController>();
        return eye.Add<TrackingEye>();
    }
}
