/*
 * Checks how the creatures of the packed playset fall asleep, lie, are disturbed and wake up.
 * Tests that look at one sleeper at a time draw from Everybody, a lazy iterator that clears the
 * path, sets the next creature on it awake and then lets the loop body run; the others call Rest
 * and place the creatures themselves. They send TriggerSleepMessage or set the time, step the
 * scene with Tick, and read back behaviours, poses and meshes. The scene is shared by the rounds
 * of a loop, so a body has to put away what it brought onto the path. Several tests gather their
 * findings in a list and assert at the end, so one run names more than the first culprit.
 */
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Spots.Water;
using DezoPlayset.Time;
using DezoTouch;
using Tests.Crew;

namespace Tests.Playset;

/// <summary>Whoever falls asleep in the meadow, animals as well as friends, and wakes up again.</summary>
public sealed class SleeperTests() : PackedPlayset(friends: [GuestTests.Make("round"), GuestTests.Make("tall", "hat-crown"), GuestTests.Make("small")])
{
    /// <summary>Where each of them sleeps, from the left edge.</summary>
    const float Place = 7.5f;

    /// <summary>
    /// Place as an x in the scene, which moves along with View: at a View of 0 it is 7.5 - 19.2 =
    /// -11.7.
    /// </summary>
    float Middle => Place - 19.2f - View;

    /// <summary>Everybody, one after the other, each alone on the path.</summary>
    IEnumerable<(string Name, Piece Who, RigBehaviourDriver Mind)> Everybody()
    {
        // Runs when the caller asks for the first creature, not when Everybody is called.
        Rest();
        (string Name, Piece Who)[] all = [.. Pieces.Where(static piece => piece.Value.FindBelow<RigBehaviourDriver>()?.FindAbove<Piece>() == piece.Value)
            .Select(static piece => (piece.Key, piece.Value))];
        // The list above is copied out before anything moves. It takes a piece if the first driver
        // below it has that piece as its nearest one above, so a piece that merely carries a
        // creature doesn't count as one.
        foreach ((string name, Piece who) in all)
        {
            // The one before, too, from wherever it has been.
            foreach ((_, Piece other) in all.Where(other => other.Who == who || Math.Abs(At(other.Name).X - Middle) < 7))
            {
                // Out of its socket and off its floor first, then 12 to the right. Whatever stood
                // less than 7 from the middle ends up at least 5 beyond it, so it can't touch the
                // one that is tested.
                SocketManager.Instance!.AirSocket!.Attach(other);
                other.Floorable!.ClearFloor();
                other.Moveable!.Position += new Vector2(12, 0);
            }
            Arrange((name, Place));
            RigBehaviourDriver mind = who.FindBelow<RigBehaviourDriver>()!;
            // It may have slept before, and each test wants to start with somebody awake. The 300
            // frames let it settle before the caller measures anything.
            mind.DispatchMessage(new TriggerSleepMessage(false));
            Tick(300);
            yield return (name, who, mind);
        }
    }

    /// <summary>
    /// Only asks for sleep; the pose changes in the frames after it, so callers tick before they
    /// look.
    /// </summary>
    static void FallAsleep(RigBehaviourDriver mind) => mind.DispatchMessage(new TriggerSleepMessage(true));

    /// <summary>How high the top of its body is, without what it wears.</summary>
    static float HeightOf(Piece who) =>
        who.FindAllBelow<MeshRenderer>().Where(drawn => drawn.FindAbove<Piece>() == who && !drawn.Name.StartsWith("nightcap", StringComparison.Ordinal)).Max(static drawn => drawn.Bounds.Max.Y);

    /// <summary>Where the mouth is drawn, also on a head that lies.</summary>
    static Vector2 MouthOf(Piece who) =>
        who.FindAllBelow<MeshRenderer>().FirstOrDefault(drawn => drawn.Name.EndsWith("-asleep-head", StringComparison.Ordinal) && drawn.FindAbove<Piece>() == who)?.Transform.Position.AsVector2()
            + new Vector2(0, 0.15f) ?? who.FindBelow<EatingMouth>()!.Position;

    [Fact]
    public void Nobody_jumps_to_bed_or_out_of_it()
    {
        List<string> jumps = [];
        foreach ((string name, Piece who, RigBehaviourDriver mind) in Everybody())
        {
            // HeightOf takes the highest mesh whose nearest piece is the creature itself, so a hat
            // that is a piece of its own doesn't count. The ground is measured once, as the feet
            // stay the yardstick even while the body lies down.
            float before = HeightOf(who), ground = AlignableUtil.GetAnchor<FootAnchor>(who)!.Position.Y, most = 0;
            // Sleep is asked for at frames 0, 90 and 94, waking at 60, 92 and 96. The late ones
            // come two frames apart, so they break into a movement that has barely begun, and 84
            // frames remain to see it end.
            for (int frame = 0; frame < 180; frame++)
            {
                // Woken in the middle of it, too.
                if (frame is 0 or 90 or 94)
                    FallAsleep(mind);
                else if (frame is 60 or 92 or 96)
                    mind.DispatchMessage(new TriggerSleepMessage(false));
                Tick();
                float height = HeightOf(who);
                // The change within one frame as a share of the height before it. From 2.0 to 1.5
                // above the ground is 0.5 / 2.0 = 25 % and passes; from 2.0 to 1.3 is 35 % and
                // counts as a jump.
                most = Math.Max(most, Math.Abs(height - before) / (before - ground));
                before = height;
            }
            // Hair lies flat below a nightcap.
            if (most > 0.3f)
                jumps.Add($"The {name} jumps by {most:P0} of its height.");
        }
        Assert.True(jumps.Count == 0, string.Join('\n', jumps));
    }

    /// <summary>The water hides whoever lies.</summary>
    [Fact]
    public void Whoever_is_pushed_into_the_pond_asleep_sleeps_on_upright()
    {
        PondSocketDriver pond = Scene.FindAnywhere<PondSocketDriver>()!;
        int lay = 0;
        foreach ((string name, Piece who, RigBehaviourDriver mind) in Everybody())
        {
            FallAsleep(mind);
            Tick(60);
            // Counted on dry land, before the pond has any say.
            lay += Lies(who) ? 1 : 0;
            // It has to leave the path's floor before the pond takes it.
            who.Floorable!.ClearFloor();
            pond.TemporarilySocketPiece(who);
            Tick(30);
            Assert.False(Lies(who), $"The {name} lies in the water.");
        }
        // Without this the test would pass even if nobody had lain down in the first place, and
        // the check in the water would prove nothing.
        Assert.True(lay > 1);

        // Lying is read from the poses: one that needs a floor and whose Other is active.
        static bool Lies(Piece who) => who.FindAllBelow<PoseBehaviour>().Any(static pose => pose is { NeedsFloor: true, Other.IsActive: true });
    }

    [Fact]
    public void Only_a_bare_head_sleeps_in_a_nightcap()
    {
        List<string> wrong = [];
        foreach ((string name, Piece who, RigBehaviourDriver mind) in Everybody())
        {
            Piece hat = Pieces["hat-straw"];
            // Taken off before the top piece is looked up, or the hat itself could be that piece
            // and the head would be the hat's own socket.
            hat.Socketable!.Socket?.Detach(hat);
            // The socket on top of the whole stack. If the creature already wears something, this
            // belongs to that piece and not to the creature, so isBare is false and no nightcap is
            // expected in any of the three rounds.
            Socket head = ((Piece)StackUtil.GetTopPiece(who)!).Socket!;
            bool isBare = head == who.Socket;
            // Without, with and without again: the last round shows that a nightcap comes back
            // once the hat is gone.
            foreach (bool hasHat in (ReadOnlySpan<bool>)[false, true, false])
            {
                if (hasHat)
                {
                    head.Attach(hat);
                }
                else
                {
                    // Does nothing in the first round, when the hat isn't in this socket. The hat
                    // is then lifted to a height of 20, away from the sleeper.
                    head.Detach(hat);
                    hat.Moveable!.Position = new(Middle, 20);
                }
                // A new hat can wake them.
                Tick(30);
                FallAsleep(mind);
                Tick(10);
                // Wrong in both directions: a nightcap below a hat, and a bare head without one.
                if (HasNightcap(who) != (isBare && !hasHat))
                    wrong.Add($"With{(hasHat ? "" : "out")} a hat, the {name} sleeps in {(HasNightcap(who) ? "a" : "no")} nightcap.");
            }
            // Off the head before Everybody moves on, so the hat doesn't travel with this
            // creature.
            SocketManager.Instance!.AirSocket!.Attach(hat);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        static bool HasNightcap(Piece who) =>
            who.FindAllBelow<MeshRenderer>().Any(drawn => drawn.Name.StartsWith("nightcap-", StringComparison.Ordinal) && drawn.FindAbove<Piece>() == who);
    }

    /// <summary>Wherever they are, whoever is on their heads, and whether they dozed off before, fell asleep with the others or only yawn when the morning comes.</summary>
    [Fact]
    public void Everybody_sleeps_at_their_time_and_wakes_up_after_it()
    {
        Rest();
        Piece[] all = [.. Pieces.Values.Where(static piece => piece.FindOwn<RigBehaviourSwitcher>() is not null)];
        // Free places to sit: sockets that no piece owns and that snap by the ButtAnchor, but no
        // slides, where nobody stays. The ball's present socket is added as a place of another
        // kind.
        Socket[] places =
        [
            .. Scene.FindAllAnywhere<SocketProximityPoint>().Select(static point => point.Socket!).Where(static place =>
                place.Owner is null && SocketSnapper.FindInstance(place)?.AnchorType == typeof(ButtAnchor) && place.FindAbove<SocketSlide>() is null),
            Pieces["ball"].Socketable!.Socket!,
        ];
        List<string> wrong = [];
        // Each round shifts creatures, places and starting behaviours by one, so the pairs differ
        // from round to round.
        for (int round = 0; round < all.Length; round++)
        {
            // Dissolves the stacks of the last round first. Otherwise a creature could be put onto
            // somebody who still stands on its own head, which a socket refuses.
            foreach (Piece who in all)
                SocketManager.Instance!.AirSocket!.Attach(who);
            // Every second one on the head of the one before.
            for (int i = 0; i < all.Length; i++)
            {
                // With four creatures in round 1 the order is 1, 2, 3, 0: creature 1 takes a
                // place, 2 goes onto the head of 1, 3 takes a place and 0 goes onto the head of 3.
                // The index i - 1 can't fall below zero, as it is used for odd i only.
                Piece who = all[(i + round) % all.Length];
                (i % 2 == 0 ? places[(i + round) % places.Length] : all[(i + round - 1) % all.Length].Socket!).Attach(who);
            }
            Tick(60);
            foreach (TimeState time in (TimeState[])[TimeState.Night, TimeState.Day])
            {
                for (int i = 0; i < all.Length; i++)
                {
                    RigBehaviourSwitcher mind = all[i].FindOwn<RigBehaviourSwitcher>()!;
                    // Whatever the idle state would change to after its delay; null if it has no
                    // such delay.
                    IRigBehaviour? yawning = ((Component)mind.IdleState!).Find<SetBehaviourAfterDelay>()?.Behaviour;
                    // Sets the start before the time changes: a third is asleep already, a third
                    // is in the behaviour that follows idling, and the rest go on with what they
                    // do.
                    mind.Driver!.Behaviour = ((i + round) % 3) switch { 0 => mind.SleepState, 1 => yawning, _ => mind.Driver.Behaviour };
                }
                TimeStateManager.Instance!.SetTime(time);
                Tick(300);
                foreach (Piece who in all)
                {
                    string doing = (who.FindOwn<RigBehaviourDriver>()!.Behaviour as Component)!.Name;
                    // Reads as (is sleeping) != (should sleep). SleepTime belongs to the creature,
                    // so one whose time is the day has to be awake at night.
                    if (doing == "sleeping" != (who.Find<TimeStateSleeper>()!.SleepTime == time))
                        wrong.Add($"By {time}, the {who.SKU} in the {HomeOf(who)} is {doing}, with {(who.Socket!.GetFirstContent() as Piece)?.SKU ?? "nobody"} on its head.");
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>They doze off when it has stopped.</summary>
    [Fact]
    public void Whoever_is_driven_about_stays_awake()
    {
        Rest();
        Piece bear = Pieces["bear"];
        RigBehaviourDriver mind = bear.FindOwn<RigBehaviourDriver>()!;
        foreach (VehicleMover vehicle in Scene.FindAllAnywhere<VehicleMover>())
        {
            // The first free seat that snaps its content; sockets owned by a piece, such as
            // another passenger's head, are passed over.
            vehicle.FindAllBelow<Socket>().First(static place => place.Owner is null && place.Find<SocketSnapper>() is not null).Attach(bear);
            mind.DispatchMessage(new TriggerSleepMessage(false));
            // The order matters: the ride is checked with a bear that was just woken, and since it
            // ends awake, the second check sees it doze off by itself.
            Assert.False(FallsAsleep(isDriven: true), $"The bear sleeps in the {vehicle.Name} on its way.");
            Assert.True(FallsAsleep(isDriven: false), $"The bear never sleeps in the {vehicle.Name}.");

            bool FallsAsleep(bool isDriven)
            {
                // Up to 50 times 60 frames, ending early as soon as it sleeps.
                for (int second = 0; second < 50; second++)
                {
                    // A push every fourth second, to the right at 0, 8 and 16 and to the left at
                    // 4, 12 and 20, so the vehicle keeps moving without leaving. It grows with the
                    // mass, so heavy vehicles are moved as well.
                    if (isDriven && second % 4 == 0)
                        vehicle.ApplyForce(new(vehicle.Mass * (second % 8 == 0 ? 0.1f : -0.1f), 0));
                    Tick(60);
                    if ((mind.Behaviour as Component)?.Name == "sleeping")
                        return true;
                }
                return false;
            }
        }
    }

    /// <summary>However short a finger holds it there, and wherever they sleep.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Food_that_is_let_go_at_the_mouth_of_a_sleeper_is_eaten(bool inSeat)
    {
        List<string> hungry = [];
        Socket seat = Scene.FindAllAnywhere<VehicleMover>().Single(static vehicle => vehicle.Name == "car").FindAllBelow<Socket>().First(static place => place.Name == "seat");
        foreach ((string name, Piece who, RigBehaviourDriver mind) in Everybody())
        {
            if (inSeat)
            {
                seat.Attach(who);
                Tick(60);
            }
            // The cookie rests at the mouth for 1, 11, 21 and 31 frames.
            for (int wait = 1; wait <= 31; wait += 10)
            {
                FallAsleep(mind);
                Tick(120);
                // Measured after the sleeper has lain down. MouthOf takes a point 0.15 above the
                // drawn sleeping head; without such a head the sum is null and the position of the
                // EatingMouth is used.
                Vector2 mouth = MouthOf(who), from = mouth + new Vector2(2, 2.2f);
                Piece cookie = (Piece)PieceManager.Instance!.GetPiece("cookie")!;
                SocketManager.Instance!.AirSocket!.Attach(cookie);
                cookie.Moveable!.Position = from;
                Vector2 hold = new(0, -0.2f);
                Finger(1, FingerPhase.Began, from + hold);
                // The way takes 15 frames: at i = 15 the share is 1 and the finger stays 0.25
                // above the mouth. With a wait of 1 that is the last frame, with 31 it stays there
                // until i = 45.
                for (int i = 0; i < 15 + wait; i++)
                {
                    Tick();
                    Finger(1, FingerPhase.Moved, Vector2.Lerp(from, mouth + new Vector2(0, 0.25f), Math.Min(i / 15f, 1)) + hold);
                }
                Finger(1, FingerPhase.Ended, mouth + new Vector2(0, 0.25f) + hold);
                Tick(2);
                if (mind.Behaviour is not Component { Name: "eating" })
                    hungry.Add($"The {name} doesn't notice what is held for {wait} frames, but is {(mind.Behaviour as Component)?.Name}; the cookie is in the {HomeOf(cookie)}.");
                // Eating has to be over before the next cookie comes, or its behaviour would be
                // mistaken for an answer to that one.
                Until("all is quiet", () => mind.Behaviour is Component { Name: "idle" }, limit: 12);
                // A cookie that the pool doesn't report as ready is still about, and would lie in
                // the way of the next round.
                if (!PiecePool.IsReady(cookie))
                    PieceManager.Instance.StashPiece(cookie);
            }
        }
        Assert.True(hungry.Count == 0, string.Join('\n', hungry));
    }

    /// <summary>Whether it comes onto the head or to the ground before them, and whether or not that wakes them for a while.</summary>
    [Fact]
    public void What_is_let_go_on_the_face_of_a_sleeper_hides_it_not_for_long()
    {
        List<string> hidden = [];
        foreach ((string name, Piece who, RigBehaviourDriver mind) in Everybody())
        {
            foreach (Piece other in (Piece[])[Pieces["cushion"], Pieces["ball"], Pieces["cat"], Pieces["rabbit"]])
            {
                foreach (float aside in (ReadOnlySpan<float>)[0, -0.25f, 0.25f])
                {
                    if (other == who)
                        continue;
                    FallAsleep(mind);
                    Tick(60);
                    // The cat and the rabbit may be asleep themselves; they are dropped awake. The
                    // cushion and the ball may have no driver, hence the question mark.
                    other.FindOwn<RigBehaviourDriver>()?.DispatchMessage(new TriggerSleepMessage(false));
                    other.Socketable!.Socket?.Detach(other);
                    other.Floorable!.ClearFloor();
                    other.Moveable!.Velocity = default;
                    // Moves the centre of its touch area, not its origin, to just above the mouth.
                    // With the centre at (3, 2) and the goal at (1, 1) it shifts by (-2, -1).
                    other.Moveable.Position += MouthOf(who) + new Vector2(aside, 0.1f) - other.Find<TouchArea>()!.Bounds.Center.AsVector2();
                    DetacherUtil.Attach(other);
                    Tick(180);
                    // Whatever fell on it may have woken it, and the question is whether a
                    // sleeper's face is free.
                    FallAsleep(mind);
                    Tick(120);
                    // Looked up again, since the head may have moved after the blow.
                    Vector2 mouth = MouthOf(who);
                    // A smaller z than the sleeper's counts as in front of it. The face is hidden
                    // if three points, at the mouth and 0.15 to either side, are all covered, be
                    // it by different meshes.
                    MeshRenderer[] before = [.. other.FindAllBelow<MeshRenderer>().Where(drawn => drawn.IsVisible && drawn.Transform.Position.Z < who.Transform.Position.Z)];
                    // The tip of a tail or an ear hides nobody.
                    if (((float[])[-0.15f, 0, 0.15f]).All(x => before.Any(drawn => Covers(drawn, mouth + new Vector2(x, 0)))))
                        hidden.Add($"The {other.SKU} hides the {name}, let go {aside} beside the face; it is in the {HomeOf(other)}.");
                    // Out of reach before the next one is dropped, so two things don't add up to
                    // one cover.
                    SocketManager.Instance!.AirSocket!.Attach(other);
                    other.Moveable.Position += new Vector2(12, 0);
                }
            }
        }
        Assert.True(hidden.Count == 0, string.Join('\n', hidden));
    }
}
