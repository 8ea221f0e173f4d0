using System.Runtime.CompilerServices;
using DezoEngine;
using Quillory;
using Quillory.Actions;
using Quillory.Actions.Portals;
using Quillory.Actions.Sensors.Concrete;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Environment.Weather;
using Quillory.Flows;
using Quillory.Players;
using Quillory.Triggers;

namespace Tests.FlyingGame;

public sealed class SeasonTests : PackedSeason
{
    readonly Random m_Random = new(7);

    /// <summary>A flip-book that only the season has: the menu's flyer just hovers. The test itself must not hold it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Book() => new(Flyer.SceneObject.FindChild("Animations/Turn")!.Find<MeshAnimator>()!.AnimationAsset);

    [Fact]
    public void It_begins_on_a_device_that_stands_and_can_still_be_laid_down()
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        screen.Resize(800, 1280);
        Open("menu-spring");
        Assert.True(screen.RotatesToLandscapeLeft && screen.RotatesToLandscapeRight);
    }

    /// <summary>
    /// A finger that knows nothing, and wherever it leads: whatever catches the flyer lets it go again, and in the end it still flies
    /// where the finger is.
    /// </summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void After_minutes_of_careless_steering_it_still_flies(string season)
    {
        const int Minutes = 5, LongestHold = 30;
        Open(season);
        DeviceScreen screen = DeviceProfile.Current.Screen;
        int held = 0;
        for (int frame = 0; frame < Minutes * 3600;)
        {
            Vector2 place = new(screen.Width * m_Random.NextSingle(), screen.Height * m_Random.NextSingle() * 0.85f);
            Input.Post(new FingerInput(1, FingerPhase.Began, place));
            for (int left = m_Random.Next(4, 240); left > 0; left--, frame++)
                Step();
            Input.Post(new FingerInput(1, FingerPhase.Ended, place));
            for (int left = m_Random.Next(4, 240); left > 0; left--, frame++)
                Step();
        }
        Until("it is free", static () =>
        {
            CallOut();
            return IsFree;
        }, LongestHold);
        float before = Flyer.Transform.Position.Y;
        Input.Post(new FingerInput(1, FingerPhase.Began, new(screen.Width * 0.5f, screen.Height * (before > 6 ? 0.05f : 0.8f))));
        Until("it flies to the finger", () => MathF.Abs(Flyer.Transform.Position.Y - before) > 0.5f, limit: 5);

        void Step()
        {
            Tick();
            held = Flyer.State is PlayerState.Idle or PlayerState.Move ? 0 : held + 1;
            Assert.True(held < LongestHold * 60, $"It has been {Flyer.State} for {LongestHold} s at {Flyer.Transform.Position}.");
        }
    }

    /// <summary>One after the other, wherever it lies in the lap.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Everything_that_catches_the_flyer_gives_it_back(string season)
    {
        Open(season);
        using SoundsCutShort cut = new(Session);
        UntilOut();
        Flyer.Move(new(20, 10, 0));
        Tick(180);
        HashSet<FlowElement> played = [];
        FlowElement[] all = [.. Season.FindAllBelow<FlowElement>().Where(static place => place.PlayerBlocking is not null && place.SceneObject.Parent!.Name != "Appear")];
        Assert.NotEmpty(all);
        foreach (FlowElement place in all)
        {
            Until($"the flyer was in {place.FindAbove<Wrap>()!.Name}", () =>
            {
                Vector3 entry = place.PlayerTrigger!.Transform.Position;
                // High above all others, which would have it first.
                if (Flyer.State is PlayerState.Idle or PlayerState.Move)
                    Flyer.Move(MathF.Abs(entry.X - Flyer.Transform.Position.X) > 0.5f ? entry with { Y = 11 } : entry);
                Watch();
                return played.Contains(place);
            }, limit: 60);
            Until("it is free again", () => Watch() && Flyer.State is PlayerState.Idle or PlayerState.Move, limit: 20);
            Until($"{place.FindAbove<Wrap>()!.Name} can have it again, and waits until it comes", () => Watch() && IsReadyAgain(place), limit: 3);
            Tick(30);
            Assert.True(Flyer.State is PlayerState.Idle or PlayerState.Move, "it was caught again though nobody wanted that");
            Flyer.Move(Flyer.Transform.Position + new Vector3(0, 4, 0));
            for (int frame = 0; frame < 120; frame++)
            {
                Watch();
                Tick();
            }
        }

        Assert.Empty(cut.All);

        // Who was startled wants to be left alone first.
        static bool IsReadyAgain(FlowElement place) => place.FindAbove<TrapController>() is { } trap ? trap is ScaredController || trap.State == TrapState.Idle
            : place.FindAbove<PortalController>() is { State: PortalState.Idle, OtherPortalController.State: PortalState.Idle };

        bool Watch()
        {
            CallOut();
            played.UnionWith(all.Where(static place => place.HitAnimator is { IsPlaying: true }));
            return true;
        }
    }

    /// <summary>Small children tap. Whatever the flyer comes out of, taps beside it lead away, to the left and to the right, high and low.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Taps_lead_away_from_everything_that_catches_the_flyer(string season)
    {
        const int Pause = 66, Tap = 9, Side = 360;
        Open(season);
        UntilOut();
        TouchTrigger[] triggers = Season.FindAllBelow<TouchTrigger>();
        FlowElement[] exits = [.. Season.FindAllBelow<FlowElement>().Where(static place => place.PlayerBlocking is not null && place.SceneObject.Parent!.Name != "Disappear")];
        Assert.NotEmpty(exits);
        foreach (FlowElement exit in exits)
        {
            string name = $"{exit.FindAbove<Wrap>()!.Name}, {exit.Name}";
            ActionLoader action = (exit.FindAbove<TrapController>()?.Loader ?? exit.FindAbove<PortalController>()?.Loader)!;
            foreach (Vector2 wanted in (Vector2[])[new(-Side, -120), new(Side, -120), new(-Side, 120), new(Side, 120)])
            {
                Until("it is free", static () =>
                {
                    CallOut();
                    return IsFree;
                }, limit: 20);
                Flyer.Release(exit.PlayerBlocking!);
                Until($"the camera sees it come out of {name}", () => action.IsVisible);
                int frame = 0;
                Until($"taps at {wanted} lead away from {name}", () =>
                {
                    Vector2 finger = new Vector2(640, 400) + wanted;
                    if (frame % (Pause + Tap) == 0)
                    {
                        // A tap on something calls the flyer there.
                        while (Array.Exists(triggers, trigger => Game.HitTest(trigger.Find<BoxCollider>(), Eye, finger.X, finger.Y) || trigger.IsDrawnAt(finger)))
                            finger.Y += 20;
                        Point(FingerPhase.Began, finger);
                    }
                    else if (frame % (Pause + Tap) == Tap)
                        Point(FingerPhase.Ended, finger);
                    frame++;
                    return !action.IsVisible;
                }, limit: 30);
                Point(FingerPhase.Ended, default);
            }
        }
    }

    /// <summary>A slide takes in whoever is sent there, but nothing shows where. Who taps on and on at one place wants to go on.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Who_taps_on_and_on_slides_once_at_most(string season)
    {
        const int Pause = 70, Tap = 8;
        Open(season);
        UntilOut();
        ConcurrentFlow slide = Season.FindAllBelow<ConcurrentFlow>().Single();
        TrapController trap = slide.FindAbove<TrapController>()!;
        List<string> fetched = [];
        foreach (Vector2 finger in from x in (int[])[80, 300, 1200] from y in (int[])[250, 340, 400, 460, 520] select new Vector2(x, y))
        {
            Until("it is free", static () =>
            {
                CallOut();
                return IsFree;
            }, limit: 20);
            Flyer.Release(slide.Elements[0].PlayerBlocking!);
            Until("the camera sees it come out", () => trap.Loader!.IsVisible);
            int rides = 0;
            for (int frame = 0; frame < 30 * 60 && trap.Loader!.IsVisible; frame++)
            {
                if (frame % (Pause + Tap) is 0 or Tap)
                    Point(frame % (Pause + Tap) == 0 ? FingerPhase.Began : FingerPhase.Ended, finger);
                TrapState before = trap.State;
                Tick();
                rides += trap.State == TrapState.Trapped && before != TrapState.Trapped ? 1 : 0;
            }
            if (rides > 1)
                fetched.Add($"{finger}: {rides}");
            Point(FingerPhase.Ended, finger);
        }
        Assert.Empty(fetched);
    }

    /// <summary>A pump makes its weather, and takes it away again the next time.</summary>
    [Theory]
    [InlineData("menu-spring", WeatherPatternType.RainyWithLightning, WeatherPatternType.SunnyWithRainbow)]
    [InlineData("menu-winter", WeatherPatternType.Snowy, WeatherPatternType.Sunny)]
    public void Who_pumps_changes_the_weather(string season, WeatherPatternType first, WeatherPatternType second)
    {
        Open(season);
        UntilOut();
        PumpController pump = Season.FindBelow<PumpController>()!;
        foreach (WeatherPatternType weather in (WeatherPatternType[])[first, second, first])
        {
            Ride(pump);
            Assert.Equal(weather, pump.WeatherManager!.CurrentWeatherPattern);
        }
    }

    [Fact]
    public void No_train_comes_while_a_tree_lies_on_the_rails()
    {
        Open("menu-winter");
        UntilOut();
        WinterTreeFallController tree = Season.FindBelow<WinterTreeFallController>()!;
        foreach (bool isFree in (bool[])[false, true, false])
        {
            Ride(tree);
            Until("the last train has arrived", () => tree.Train!.SceneObject.IsActive == isFree, limit: 5);
        }

        // Whoever thinks better of it while the last one is on its way loses no train.
        tree.EnableTrain();
        TrainController train = tree.Train!;
        train.Hit();
        tree.DisableTrain();
        tree.EnableTrain();
        Tick(300);
        Assert.Equal((true, true), (train.CurrentState != TrainController.TrainState.Moving, train.SceneObject.IsActive));
        tree.DisableTrain();
        Assert.False(train.SceneObject.IsActive);
    }

    /// <summary>Into it, out of it, and away, so that it is ready again.</summary>
    void Ride(TrapController trap)
    {
        Until($"{trap.GetType().Name} has the flyer", () =>
        {
            Vector3 entry = trap.Flow!.Next?.PlayerTrigger!.Transform.Position ?? default;
            // High above all others, which would have it first.
            if (IsFree && trap.State == TrapState.Idle)
                Flyer.Move(MathF.Abs(entry.X - Flyer.Transform.Position.X) > 0.5f ? entry with { Y = 11 } : entry);
            return trap.State == TrapState.Trapped;
        }, limit: 60);
        Until("it is free again", static () => IsFree, limit: 20);
        Flyer.Move(Flyer.Transform.Position with { Y = 11 });
        Until("it can have the flyer again", () => trap.State == TrapState.Idle, limit: 10);
    }

    /// <summary>Whatever sounds is soft before it stops, and what begins is soft, too.</summary>
    [Fact]
    public void The_sounds_of_a_season_fade_on_the_way_home()
    {
        Open("menu-spring");
        UntilOut();
        Season.FindBelow<WeatherManager>()!.ChangeWeather(WeatherPatternType.Rainy);
        Tick(300);
        Dictionary<SoundSource, float> before = Loops();
        Assert.True(before.Count >= 2, "Music and rain are heard.");
        for (int i = 0; i < 2; i++)
        {
            Tap("Touch");
            Watch(20);
        }
        Watch(180);
        Assert.IsType<MenuSceneController>(Current);
        Assert.Equal(1, Loops().Values.Max(), 0.01f);

        static Dictionary<SoundSource, float> Loops() => Scene.FindAllAnywhere<SoundSource>().Where(static source => source is { IsPlaying: true, Loops: true })
            .ToDictionary(static source => source, static source => source.Volume * Session.Current.Sound.ShareOf(source));

        void Watch(int frames)
        {
            for (int frame = 0; frame < frames; frame++)
            {
                Tick();
                Dictionary<SoundSource, float> now = Loops();
                foreach (SoundSource source in before.Keys.Union(now.Keys))
                    Assert.InRange(now.GetValueOrDefault(source) - before.GetValueOrDefault(source), -0.25f, 0.25f);
                before = now;
            }
        }
    }

    [Fact]
    public void Where_the_menu_cant_be_had_the_season_goes_on_and_is_heard()
    {
        Open("menu-winter");
        Season.m_MenuScene = new("nowhere");
        for (int i = 0; i < 2; i++)
        {
            Tap("Touch");
            Tick(20);
        }
        Assert.Equal(0, Season.Sounds!.Volume);
        Until("the way home is open again", static () => Season.HomeButton!.State == DezoApp.HomeButton.States.Showing);
        Assert.Contains(TakeLog(), static text => text.Contains("nowhere"));
        Tick(20);
        Assert.Equal((1, true), (Season.Sounds.Volume, Season.MusicController!.Source!.IsPlaying));
    }

    [Fact]
    public void Home_leads_back_to_the_menu_and_from_there_to_another_season()
    {
        Open("menu-winter");
        Assert.Equal(51.2f, Game.WidthInMeters, 0.001f);
        WeakReference book = Book();
        // Operations that nobody needs any more would have the rest released later, and hide who holds it now.
        Tick(300);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Tick(10);
        for (int i = 0; i < 2; i++)
        {
            Tap("Touch");
            Tick(20);
        }
        Until("the menu is back", static () => Current is MenuSceneController && DezoNavigation.SceneNavigator.Instance!.IsReady);
        Assert.False(book.IsAlive, "Something still holds the season, and with it all its pictures.");
        Tick(30);
        Tap("menu-spring");
        // The second world is out of reach by then.
        Tap("menu-winter");
        Until("spring has begun", static () => Current is GameController);
        Assert.Equal((MenuButtonType.Spring, 61.44f), (Season.Season, Game.WidthInMeters));
        Tick(120);
    }
}
