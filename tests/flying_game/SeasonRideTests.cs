using Quillory;
using Quillory.Actions.Concrete;
using Quillory.Actions.Traps;
using Quillory.Environment;
using Quillory.Flows;

namespace Tests.FlyingGame;

/// <summary>A finger on the flyer, wherever it is, gets the flyer.</summary>
public sealed class SeasonRideTests : PackedSeason
{
    /// <summary>The child has found it in its house, and pulls at it at once; later it sends it home, and gets it out again with the same finger.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void The_finger_that_opens_the_house_steers_the_flyer(string season)
    {
        Open(season);
        HouseController house = Season.FindBelow<HouseController>()!;
        Vector2 finger = new(640, 400);
        Point(FingerPhase.Began, finger);
        Tick(10);
        UntilItFollows();
        Point(FingerPhase.Ended, finger);
        UntilReady(house);

        Point(FingerPhase.Began, finger = Eye.SceneToScreen(Roof(house) - new Vector3(0, 0.2f, 0)).AsVector2());
        Until("it is at home", () => house is { State: TrapState.Done, HoldsPlayer: true });
        Tick(60);
        Assert.True(house.HoldsPlayer, "A finger that only waits leaves it in peace.");
        UntilItFollows();

        void UntilItFollows()
        {
            float end = finger.X + 80;
            Until("it has come out to the finger", () =>
            {
                Point(FingerPhase.Moved, finger = finger with { X = MathF.Min(finger.X + 5, end) });
                return IsFree && Vector2.Distance(Eye.SceneToScreen(Flyer.Transform.Position).AsVector2(), finger) < 50;
            }, limit: 4);
        }
    }

    /// <summary>It rests there since the menu.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void A_finger_that_has_long_rested_leaves_it_at_home(string season)
    {
        Open(season, static () => Point(FingerPhase.Began, new(640, 100), finger: 3));
        Tick(200);
        Assert.True(Season.FindBelow<HouseController>()!.HoldsPlayer);
        UntilOut();
        Vector3 before = Flyer.Transform.Position;
        Tick(60);
        Assert.True(Vector3.Distance(Flyer.Transform.Position, before) < 0.2f, "It flies to the finger that rests.");
    }

    /// <summary>A wrist lies on the house while the finger before it taps.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void A_hand_that_rests_on_the_house_calls_it_home_only_once(string season)
    {
        Open(season);
        UntilOut();
        HouseController house = Season.FindBelow<HouseController>()!;
        UntilReady(house);
        Point(FingerPhase.Began, Eye.SceneToScreen(Roof(house) - new Vector3(0, 0.2f, 0)).AsVector2(), finger: 3);
        Until("it is at home", () => house is { State: TrapState.Done, HoldsPlayer: true });
        for (int tap = 0; tap < 5; tap++)
        {
            Point(FingerPhase.Began, new(1000, 600));
            Tick(6);
            Point(FingerPhase.Ended, new(1000, 600));
            Tick(80);
            Assert.True(IsFree || tap == 0, $"Tap {tap} finds it at home again.");
        }
    }

    /// <summary>It is so near that it touches what would take it in.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Tapped_above_its_house_it_stays_out(string season)
    {
        Open(season);
        UntilOut();
        HouseController house = Season.FindBelow<HouseController>()!;
        UntilReady(house);
        Flyer.Move(Roof(house) + new Vector3(0, 0.3f, 0));
        Tick(90);
        Assert.True(IsFree && house.Flow!.Next!.IsColliding);
        Vector2 seen = Eye.SceneToScreen(Flyer.Transform.Position).AsVector2();
        Point(FingerPhase.Began, seen);
        Tick(6);
        Point(FingerPhase.Ended, seen);
        Tick(30);
        Assert.True(IsFree, "It goes home.");
    }

    /// <summary>The child sends it home, and then wants it elsewhere.</summary>
    [Theory]
    [InlineData("menu-spring", TrapState.Snap)]
    [InlineData("menu-spring", TrapState.Trapped)]
    [InlineData("menu-winter", TrapState.Snap)]
    [InlineData("menu-winter", TrapState.Trapped)]
    public void A_finger_that_waits_elsewhere_while_it_goes_home_gets_it(string season, TrapState state)
    {
        Open(season);
        UntilOut();
        HouseController house = Season.FindBelow<HouseController>()!;
        UntilReady(house);
        Flyer.Move(Roof(house));
        Until("it is on its way", () => house.State == state);
        Vector2 finger = new(700, 600);
        Point(FingerPhase.Began, finger);
        Until("it has come out, and flies there", () => IsFree && Vector3.Distance(Flyer.ScreenToWorldPoint(finger.X, finger.Y), Flyer.PositionTarget) < 0.1f, limit: 6);
    }

    (ConcurrentFlow Slide, TrapController Trap) OpenWithSlide(string season)
    {
        Open(season);
        UntilOut();
        ConcurrentFlow slide = Season.FindAllBelow<ConcurrentFlow>().Single();
        return (slide, slide.FindAbove<TrapController>()!);
    }

    /// <summary>Also between the places where it takes in passers-by, and again after a ride.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void A_tap_on_the_slide_or_at_the_foot_of_the_hill_means_a_ride(string season)
    {
        (ConcurrentFlow slide, TrapController trap) = OpenWithSlide(season);
        BoxCollider[] parts = [.. slide.Elements.SelectMany(static place => place.PlayerTrigger!.FindAllBelow<BoxCollider>()).Where(static (part, number) => part.IsEnabled || number % 3 == 0)];
        Assert.True(parts.Length > 3);
        // Its end is what is seen of it after a ride.
        float end = slide.Elements[^1].PlayerBlocking!.OutPosition.X;
        Assert.Contains(parts, part => part.Bounds.Max.X > end - 0.8f);
        foreach (BoxCollider part in parts)
        {
            float height = ((float[])[1.3f, 1.8f, -1.3f]).First(height => !slide.Elements.Exists(place => place.PlayerTrigger!.Contains(part.Bounds.Center + new Vector3(0, height, 0))));
            Until("it is beside it, and free", () =>
            {
                // The land comes round meanwhile.
                Vector3 beside = part.Bounds.Center + new Vector3(0, height, 0);
                if (IsFree)
                    Flyer.Move(beside);
                return IsFree && trap.State == TrapState.Idle && Vector2.Distance(Flyer.Transform.Position.AsVector2(), beside.AsVector2()) < 0.2f;
            }, limit: 40);
            Vector2 finger = Eye.SceneToScreen(part.Bounds.Center).AsVector2();
            Point(FingerPhase.Began, finger);
            Tick(6);
            Point(FingerPhase.Ended, finger);
            Until($"it slides from {part.Bounds.Center - slide.Transform.Position}", () => trap.State == TrapState.Trapped, limit: 6);
            // It never goes up first.
            if (part.IsEnabled)
                Assert.Equal(part.FindAbove<FlowElement>(), slide.Current);
        }
    }

    /// <summary>Also when the child looks for a second or two after each tap. The slide lies in the way each time.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Whoever_taps_on_and_on_after_a_ride_gets_past_the_slide(string season)
    {
        (ConcurrentFlow slide, TrapController trap) = OpenWithSlide(season);
        foreach ((float height, int pause) in ((float, int)[])[(400, 100), (400, 150), (500, 100), (500, 150)])
        {
            Until("it has gone down the slide", () =>
            {
                if (IsFree && trap.State == TrapState.Idle)
                    Flyer.Move(slide.Elements[0].PlayerTrigger!.Transform.Position);
                return trap.State == TrapState.Trapped;
            }, limit: 60);
            Until("it is out", () => IsFree && trap.State == TrapState.Idle);
            for (int tap = 0; tap < 4; tap++)
            {
                Point(FingerPhase.Began, new(60, height));
                Tick(5);
                Point(FingerPhase.Ended, new(60, height));
                Tick(pause);
                Assert.True(IsFree, $"Tap {tap} at {height} leads back onto the slide.");
            }
        }
    }

    /// <summary>They sleep at the bottom of their dens, and to either side.</summary>
    [Fact]
    public void A_tap_on_sleepers_wakes_them_every_time()
    {
        Open("menu-winter");
        UntilOut();
        TrackingEyesContainer[] dens = Season.FindAllBelow<TrackingEyesContainer>();
        Assert.NotEmpty(dens);
        foreach (TrackingEyesContainer sleepers in dens)
        {
            TrapController den = sleepers.FindAbove<TrapController>()!;
            for (int visit = 0; visit < 3; visit++)
            {
                Until("it is near, and they sleep", () =>
                {
                    Vector3 near = den.Transform.Position + new Vector3(3, 1.6f, 0);
                    if (IsFree)
                        Flyer.Move(near);
                    return IsFree && den is { State: TrapState.Idle, Flow.Next.IsLoaded: true } && Vector2.Distance(Flyer.Transform.Position.AsVector2(), near.AsVector2()) < 0.3f;
                }, limit: 40);
                Tick(60);
                Vector2 finger = Eye.SceneToScreen(sleepers.FindAllBelow<MeshRenderer>()[visit].Bounds.Center).AsVector2();
                Point(FingerPhase.Began, finger);
                Tick(8);
                Point(FingerPhase.Ended, finger);
                Until("they wake", () => den.State == TrapState.Trapped, limit: 5);
            }
        }
    }

    /// <summary>One rests where the flyer will come out, and the other one calls it. Whichever leaves first, the flyer knows who is left.</summary>
    [Theory]
    [InlineData("menu-spring", 1)]
    [InlineData("menu-spring", 2)]
    [InlineData("menu-winter", 1)]
    [InlineData("menu-winter", 2)]
    public void Two_hands_at_the_house_share_the_flyer(string season, int firstToLeave)
    {
        Open(season);
        UntilOut();
        HouseController house = Season.FindBelow<HouseController>()!;
        UntilReady(house);
        Flyer.Move(Roof(house));
        Until("it goes in", () => house.State == TrapState.Trapped);
        Vector2[] hands = [default, Eye.SceneToScreen(house.Flow!.Current!.PlayerBlocking!.OutPosition).AsVector2(), new(700, 600)];
        Point(FingerPhase.Began, hands[1], finger: 1);
        Until("it is at home", () => house is { State: TrapState.Done, HoldsPlayer: true });
        Point(FingerPhase.Began, hands[2], finger: 2);
        UntilItIsAt(2);
        Point(FingerPhase.Ended, hands[firstToLeave], firstToLeave);
        int last = 3 - firstToLeave;
        // Each is far enough from the flyer to mean the place, and not the flyer.
        Point(FingerPhase.Moved, hands[last] = new(500, 500), last);
        UntilItIsAt(last);
        Point(FingerPhase.Ended, hands[last], last);
        Tick(2);
        Point(FingerPhase.Began, hands[1] = new(750, 450), finger: 1);
        UntilItIsAt(1);

        void UntilItIsAt(int finger) =>
            Until($"it has come to finger {finger}", () => IsFree && Vector2.Distance(Eye.SceneToScreen(Flyer.Transform.Position).AsVector2(), hands[finger]) < 50, limit: 6);
    }

    /// <summary>The upper edge of what notices the flyer.</summary>
    static Vector3 Roof(HouseController house)
    {
        Bounds entry = house.Flow!.Elements[0].PlayerTrigger!.Find<BoxCollider>()!.Bounds;
        return entry.Center with { Y = entry.Max.Y };
    }

    void UntilReady(HouseController house) => Until("the house is ready again", () =>
    {
        if (IsFree)
            Flyer.Move(Roof(house) + new Vector3(0, 0.8f, 0));
        return house is { State: TrapState.Idle, Flow.Next.IsLoaded: true };
    });

    /// <summary>
    /// Every way out that opens early, at three moments of each ride: by a finger that comes, and by the one that called it there and is
    /// still down.
    /// </summary>
    [Theory]
    [InlineData("menu-spring", false)]
    [InlineData("menu-spring", true)]
    [InlineData("menu-winter", false)]
    [InlineData("menu-winter", true)]
    public void A_finger_pulls_it_out_where_it_is_seen(string season, bool hasCalledIt)
    {
        Open(season);
        UntilOut();
        // Those that are open at several places at once wait for the flyer itself.
        foreach (FlowElement ride in Rides().Where(ride => !hasCalledIt || ride.FindAbove<Flow>() is not ConcurrentFlow))
        {
            TrapController trap = ride.FindAbove<TrapController>()!;
            foreach (float moment in (float[])[0, 0.5f, 0.9f])
            {
                string name = $"{ride.FindAbove<Wrap>()!.Name}, {ride.Name}, {moment:0.0}";
                UntilItRides(ride, hasCalledIt, name);
                int frame = (int)float.Lerp(ride.EarlyExitFrame, ride.ExitFrame - 3, moment);
                Until($"{name} has come so far", () => trap.Flow!.Current!.HitAnimator!.CurrentFrame >= Math.Min(frame, trap.Flow.Current.ExitFrame - 3));
                Vector2 seen = Eye.SceneToScreen(trap.Flow!.Current!.PlayerBlocking!.OutPosition).AsVector2();
                Assert.InRange(seen.X, 0, 1280);
                Assert.InRange(seen.Y, 0, 800);
                if (hasCalledIt)
                {
                    // Wherever it waited, one of both is a pull.
                    Point(FingerPhase.Moved, seen + new Vector2(70, 0));
                    Tick();
                    Point(FingerPhase.Moved, seen - new Vector2(70, 0));
                }
                else
                {
                    Point(FingerPhase.Began, seen);
                }
                UntilItLeaves(trap, name, limit: 0.2f);
                float height = Flyer.Transform.Position.Y;
                Point(FingerPhase.Moved, seen with { Y = 780 });
                Until($"from {name} it follows the finger", () => Flyer.Transform.Position.Y > height + 0.3f, limit: 2);
                Point(FingerPhase.Ended, seen with { Y = 780 });
                Tick(2);
            }
        }
    }

    /// <summary>It comes out under the finger, and would hover there as if it still sat on its seat.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Tapped_on_a_ride_it_rides_on(string season)
    {
        Open(season);
        UntilOut();
        foreach (FlowElement ride in Rides())
        {
            TrapController trap = ride.FindAbove<TrapController>()!;
            string name = $"{ride.FindAbove<Wrap>()!.Name}, {ride.Name}";
            UntilItRides(ride, isCalled: false, name);
            FlowElement place = trap.Flow!.Current!;
            List<float> seats = [];
            for (int frame = place.EarlyExitFrame; frame < place.ExitFrame - 2; frame += 12)
            {
                Until($"{name} has come to picture {frame}", () => place.HitAnimator!.CurrentFrame >= frame, limit: 2);
                Vector2 seen = Eye.SceneToScreen(place.PlayerBlocking!.OutPosition).AsVector2();
                Point(FingerPhase.Began, seen);
                Tick(6);
                Assert.True(IsFree, $"In {name}, the finger doesn't get it.");
                seats.Add(trap.MeshSet!.ActiveElement!.Animator!.Transform.ToLocalPoint(Flyer.Transform.Position).X);
                Point(FingerPhase.Ended, seen);
                Until($"{name} goes on", () => trap.State == TrapState.Trapped, limit: 0.3f);
                Assert.InRange(place.HitAnimator!.CurrentFrame, frame, frame + 4);
                Tick(10);
                SoundSource[] sounds = [.. trap.FindAllBelow<SoundSource>().Where(static source => source.IsPlaying)];
                Assert.All(sounds, source => Assert.True(source.Volume == 1, $"{name} stays quiet: {source.Clip!.Name}."));
                Assert.Distinct(sounds.Select(static source => source.Clip));
            }
            Assert.NotEmpty(seats);
            // A swing or a sledge waits under it, from when it has come to the flyer until that leaps off.
            if (ride.Find<WayBack>() is not null)
                Assert.All(seats[1..^1], seat => Assert.Equal(seats[1], seat, 0.1f));
            Until($"{name} comes to its end", static () => IsFree, limit: 6);
            Assert.Equal(place.PlayerBlocking!.OutPosition.X, Flyer.Transform.Position.X, 0.1f);
        }
    }

    /// <summary>Another hand calls it before it rides on.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Sent_away_after_a_tap_it_flies_there(string season)
    {
        Open(season);
        UntilOut();
        foreach (FlowElement ride in Rides())
        {
            TrapController trap = ride.FindAbove<TrapController>()!;
            string name = $"{ride.FindAbove<Wrap>()!.Name}, {ride.Name}";
            UntilItRides(ride, isCalled: false, name);
            FlowElement place = trap.Flow!.Current!;
            Until($"{name} has come so far", () => place.HitAnimator!.CurrentFrame >= place.EarlyExitFrame);
            Vector2 seen = Eye.SceneToScreen(place.PlayerBlocking!.OutPosition).AsVector2();
            Point(FingerPhase.Began, seen);
            Tick(6);
            Assert.True(IsFree, $"In {name}, the finger doesn't get it.");
            Point(FingerPhase.Ended, seen);
            Tick(2);
            Flyer.Move(Flyer.Transform.Position + new Vector3(0, 2, 0));
            Tick(30);
            Assert.True(trap.State != TrapState.Trapped, $"{name} has it back.");
        }
    }

    /// <summary>Whoever has startled somebody stays away from him.</summary>
    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void Held_on_its_seat_and_left_there_it_rides_again(string season)
    {
        Open(season);
        UntilOut();
        foreach (FlowElement ride in Rides().Where(static ride => ride.Find<WayBack>() is not null || ride.FindAbove<Flow>() is ConcurrentFlow))
        {
            TrapController trap = ride.FindAbove<TrapController>()!;
            string name = $"{ride.FindAbove<Wrap>()!.Name}, {ride.Name}";
            UntilItRides(ride, isCalled: false, name);
            Until($"{name} has come so far", () => trap.Flow!.Current!.HitAnimator!.CurrentFrame > 8);
            Vector2 seen = Eye.SceneToScreen(trap.Flow!.Current!.PlayerBlocking!.OutPosition).AsVector2();
            Point(FingerPhase.Began, seen);
            Tick(60);
            Assert.True(IsFree, name);
            Point(FingerPhase.Ended, seen);
            Until($"{name} has it again", () => trap.State == TrapState.Trapped, limit: 3);
        }
    }

    [Theory]
    [InlineData("menu-spring")]
    [InlineData("menu-winter")]
    public void What_carried_it_to_the_end_comes_to_rest_there(string season)
    {
        Open(season);
        UntilOut();
        foreach (FlowElement ride in Rides())
        {
            string name = $"{ride.FindAbove<Wrap>()!.Name}, {ride.Name}";
            UntilItRides(ride, isCalled: false, name);
            UntilItLeaves(ride.FindAbove<TrapController>()!, name, limit: 10);
        }
    }

    /// <summary>The places whose ways out open early, but the flyer's home.</summary>
    static FlowElement[] Rides()
    {
        FlowElement[] rides = [.. Season.FindAllBelow<FlowElement>().Where(static place => place.EarlyExitFrame > 0 && place.FindAbove<TrapController>() is not HouseController)];
        Assert.NotEmpty(rides);
        return rides;
    }

    /// <param name="isCalled">Whether a finger calls it there, and stays down.</param>
    void UntilItRides(FlowElement ride, bool isCalled, string name)
    {
        TrapController trap = ride.FindAbove<TrapController>()!;
        bool isDown = false;
        Until($"{name} has it", () =>
        {
            // High above all others, which would have it first, and above this one until it is ready again. Where places take turns, all of them have theirs.
            Vector3 place = Flyer.Transform.Position, entry = (trap.Flow!.Next ?? ride).PlayerTrigger!.Transform.Position;
            if (IsFree && MathF.Abs(entry.X - place.X) > 0.5f)
                Flyer.Move(place.Y < 8 ? place with { Y = 11 } : entry with { Y = 11 });
            else if (IsFree && trap.State != TrapState.Idle)
                Flyer.Move(entry with { Y = 11 });
            else if (IsFree && !isCalled)
                Flyer.Move(entry);
            else if (IsFree && place.Y > entry.Y + 1.6f)
                Flyer.Move(entry with { Y = entry.Y + 1.5f });
            else if (IsFree && !isDown && trap.Flow!.Next is { IsLoaded: true } && Eye.SceneToScreen(entry) is { Y: > 50 } seat)
            {
                Point(FingerPhase.Began, seat.AsVector2());
                isDown = true;
            }
            return trap.State == TrapState.Trapped;
        }, limit: 40);
    }

    /// <summary>What carried it stays where it was left, and is never somewhere else from one picture to the next.</summary>
    void UntilItLeaves(TrapController trap, string name, float limit)
    {
        Bounds before = default;
        Until($"{name} has let it go", () =>
        {
            if (IsFree)
                return true;
            before = Shown();
            return false;
        }, limit);
        for (int i = 0; i < 40; i++)
        {
            Bounds now = Shown();
            Vector3 further = now.Extents == default ? default : Vector3.Max(before.Min - now.Min, now.Max - before.Max);
            Assert.True(MathF.Max(further.X, further.Y) < 0.5f, $"Without it, {name} jumps by {further}.");
            before = now;
            Tick();
        }

        Bounds Shown() => trap.MeshSet!.ActiveElement!.Animator!.MeshRenderer.Bounds;
    }
}
