/*
 * Plays a child's discoveries in the meadow, one method for each, with a window to draw in. A
 * single theory takes a key from s_Rows and calls the method stored there on a test instance of
 * its own, which the constructor has given a screen of 1280 by 800 and let come to rest. Most
 * methods first bring a place into view with LookAt, then let pieces fall with Drop or move
 * fingers with Carry, and wait for the outcome with Until or Tick. Positions in the scene shift
 * with the view, so they have to be read after LookAt.
 */
using DezoCore.Depth;
using DezoUtils;
using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Time;
using DezoPlayset.Utils;
using DezoPlayset.Walking;

namespace Tests.Playset;

/// <summary>What a child finds out in the meadow. Each row is played as a child would, from wherever one can begin.</summary>
public sealed class DiscoveryTests : PackedPlayset
{
    /// <summary>
    /// A new discovery needs only an entry here: its key becomes the argument of the theory, and
    /// thereby the name that a failure shows. The table is static, so each action is handed the
    /// instance it plays on.
    /// </summary>
    static readonly Dictionary<string, Action<DiscoveryTests>> s_Rows = new()
    {
        ["Whatever falls on the drum drums, from however high"] = static child => child.FallOnDrum(),
        ["Whatever falls on a place stays there, from however high"] = static child => child.FallOnPlaces(),
        ["The funnel catches what falls while it comes up"] = static child => child.FallOnRisingFunnel(),
        ["Nothing stands on what hangs in the tree"] = static child => child.PutOnApple(),
        ["Whoever gets up carries nobody out of the picture"] = static child => child.GetUpBelowStack(),
        ["Held at the side of the screen, everybody walks on while the ground passes by"] = static child => child.WalkAtSide(),
        ["Three small ones lift the bear, however they sit"] = static child => child.LiftBear(),
        ["The balloon can be pulled along the sky, empty or with the bear"] = static child => child.PullBalloon(),
        ["A hat in the juice machine becomes another one"] = static child => child.ChangeHats(),
        ["The juice machine's crank can be turned, whatever stands before it at the beginning"] = static child => child.TurnCrank(),
        ["The stump lets a wreath grow out of it"] = static child => child.GrowWreath(),
        ["The teapot's lid rattles when the head below nods, and not when the view moves"] = static child => child.Rattle(),
        ["Whoever was just put down, or laughs, is hungry"] = static child => child.FeedAtOnce(),
        ["Who sleeps wears a nightcap, wherever"] = static child => child.WearNightcaps(),
        ["The sun can be tapped in a thunderstorm"] = static child => child.TapSunInStorm(),
        ["The weathercock brings the morning, wherever a finger comes down on it"] = static child => child.WakeWeathercock(),
        ["A campfire crackles for as long as it burns, and water puts it out, whatever stands before it"] = static child => child.LightFire(),
        ["Nothing is seen of whoever is behind a closed door, whatever they wear"] = static child => child.HideBehindDoors(),
        ["Now and then a breath of wind goes through leaves and flowers"] = static child => child.FeelWind(),
    };

    public DiscoveryTests() : base(graphics: TestWindow.Take())
    {
        DeviceProfile.Current.Screen.Resize(1280, 800);
        // Only where something is looked at.
        Session.Picture.DrawsScreen = false;
        Rest();
    }

    public static TheoryData<string> Rows => [.. s_Rows.Keys];

    static Socket Air => SocketManager.Instance!.AirSocket!;
    /// <summary>
    /// Found by what its driver makes. Single throws if there is none or more than one of them,
    /// which keeps the tests from playing at the wrong place.
    /// </summary>
    static Socket Potty => Scene.FindAllAnywhere<DezoPlayset.Pooping.PoopDriver>().Single(static driver => driver.PoopSKU == "poop-brown").Socket!;

    [Theory]
    [MemberData(nameof(Rows))]
    public void A_child_finds_out(string row) => s_Rows[row](this);

    /// <summary>
    /// The first match wins, so a name that several places share needs its parent's name as well,
    /// as with the basket below "swinging".
    /// </summary>
    static Socket SocketOf(string name, string? above = null) =>
        Scene.FindAllAnywhere<Socket>().First(socket => socket.Name == name && (above is null || socket.Transform.Parent!.Name == above));

    /// <summary>The one that makes something of that kind.</summary>
    static MapPieceSpawnerDriver MachineFor(string kind) => Scene.FindAllAnywhere<MapPieceSpawnerDriver>().Single(machine => machine.Spawner!.Map!.GetMapping(kind) is not null);

    /// <summary>Brings the place into the middle of the screen, as far as the view goes.</summary>
    void LookAt(Vector2 place)
    {
        // A place's X is counted from the view, so the view is added to it. The limits keep the
        // edges of the screen within 19.2 to either side: with a half width of 8 the view stays
        // between -11.2 and 11.2, and a place that would need 14 ends up beside the middle. A half
        // width above 19.2 would make Math.Clamp throw.
        Projector.ParallaxPosition = new(Math.Clamp(View + place.X, HalfWidth - 19.2f, 19.2f - HalfWidth), 0);
        Tick();
    }

    static void Drop(Piece piece, Vector2 from)
    {
        // Its speed is cleared together with the move, so that the height alone decides how fast
        // it lands, even if it was falling before.
        Air.Attach(piece);
        (piece.Moveable!.Position, piece.Moveable.Velocity) = (from, default);
    }

    /// <summary>
    /// The packed piece of that kind if there is one, otherwise one from the manager.
    /// </summary>
    Piece Take(string kind) => Pieces.GetValueOrDefault(kind) ?? (Piece)PieceManager.Instance!.GetPiece(kind)!;

    void FallOnDrum()
    {
        // Where no other place lies behind it, nor anybody beside it.
        const float Free = 30.4f;
        foreach ((string other, Piece piece) in Pieces)
        {
            // The sum turns a place in view into the measure that Arrange uses, which counts from
            // the left end. With the view at 0, an X of 11 is 30.2, only 0.2 from the drum's
            // place, so that piece moves to 24.
            if (HomeOf(piece) == "path" && Math.Abs(At(other).X + View + 19.2f - Free) < 2)
                Arrange((other, 24));
        }
        Arrange(("drum", Free));
        Shut("windmill-door");
        LookAt(At("drum"));
        using SoundRecording recording = new(Session);
        foreach (string toy in (string[])["ball", "bucket", "carrot"])
        {
            foreach (float height in (float[])[1, 2.5f, 4.5f])
            {
                // Only sounds after this count are the toy's own doing.
                int before = recording.Heard.Count;
                Drop(Pieces[toy], At("drum") + new Vector2(0.2f, height));
                Tick(90);
                Assert.True(recording.Heard.Skip(before).Any(static sound => sound.Clip.Contains("drum-")), $"The {toy} fell from {height} to the {HomeOf(Pieces[toy])}, and the drum was silent.");
                // The toy is put aside and has time to land, so whatever is heard of that comes
                // before the next count.
                Drop(Pieces[toy], At("drum") + new Vector2(4, 0));
                Tick(60);
            }
        }
    }

    void FallOnPlaces()
    {
        using SoundRecording recording = new(Session);
        // Each place with the sound it makes. The carrot's own name stands where no sound is asked
        // for, and there it is enough that the carrot gets in.
        foreach ((Socket place, string sound) in ((Socket, string)[])[(SocketOf("tongue"), "trash-burp"), (Potty, "carrot"), (MachineFor("poop-brown").Socket!, "carrot"), (SocketOf("hole"), "plop")])
        {
            LookAt(place.Position);
            foreach (float height in (float[])[1, 2.5f, 4])
            {
                Drop(Pieces["carrot"], place.Position + new Vector2(0.2f, height));
                Until($"what fell from {height} is in the {place.Name} of the {place.Transform.Parent!.Name}", () => place.Contains(Pieces["carrot"]), limit: 2);
                int before = recording.Heard.Count;
                Tick(120);
                Assert.True(sound == "carrot" || recording.Heard.Any(heard => heard.Clip.Contains(sound)));
                // Emptied again, or the next fall would find the carrot already inside.
                place.Detach(Pieces["carrot"]);
            }
        }
    }

    void TurnCrank()
    {
        MeshRenderer crank = Scene.FindAllAnywhere<MeshRenderer>().Single(static drawn => drawn.Name == "juice-machine-crank");
        LookAt(crank.Transform.Position.AsVector2());
        float view = View, turned = 0, last = crank.Transform.Angles.Z;
        // By its knob.
        Vector2 knob = crank.Bounds.Min.AsVector2() + new Vector2(0.1f);
        Finger(1, FingerPhase.Began, knob);
        for (int i = 1; i <= 120; i++)
        {
            // The finger goes 0.02 a frame and reaches 0.6 after 30 frames. For the other 90 it
            // rests there while the crank may still turn.
            Finger(1, FingerPhase.Moved, knob + new Vector2(Math.Min(i * 0.02f, 0.6f), 0));
            Tick();
            // The remainder brings a step across the full circle back to its real size: from 355
            // to 5 degrees the difference is -350, which becomes 10. Steps in either direction add
            // up.
            turned += Math.Abs(MathF.IEEERemainder(crank.Transform.Angles.Z - last, 360));
            last = crank.Transform.Angles.Z;
        }
        Finger(1, FingerPhase.Ended, knob);
        // About one turn, from three quarters to one and a quarter. The view must not have moved,
        // or the finger would have pulled the meadow and not the crank.
        Assert.InRange(turned, 270, 450);
        Assert.Equal(view, View, 0.01f);
    }

    void FallOnRisingFunnel()
    {
        MapPieceSpawnerDriver machine = MachineFor("hat-straw");
        Socket funnel = machine.Socket!;
        LookAt(funnel.Position);
        Vector2 above = funnel.Position + new Vector2(0, 2);
        // Eight rounds that wait 0, 3, 6 and up to 21 frames, so that the pear meets the funnel at
        // a different moment of its coming up in each.
        for (int wait = 0; wait < 24; wait += 3)
        {
            Drop((Piece)PieceManager.Instance!.GetPiece("apple")!, above);
            // The machine is armed from the moment something is in until the result is out, so the
            // two waits follow one whole round of it.
            Until("the apple is in", () => machine.IsArmed);
            Until("the glass is out", () => !machine.IsArmed);
            Tick(wait);
            Piece next = (Piece)PieceManager.Instance.GetPiece("pear")!;
            Drop(next, above);
            // This only says that the pear has left the air. Where it went is checked next, so
            // that a miss can name the place it fell to.
            Until("the next one is in", () => !Air.Contains(next));
            Assert.True(funnel.Contains(next), $"{wait} steps later it falls past the funnel, to the {HomeOf(next)}.");
            Until("it is out, too", () => !machine.IsArmed);
            // Stashing changes the active pieces, so the glasses are copied into an array before
            // the first one goes.
            foreach (Piece glass in PieceManager.Instance.ActivePieces.OfType<Piece>().Where(static piece => piece.SKU.StartsWith("juice-", StringComparison.Ordinal)).ToArray())
                PieceManager.Instance.StashPiece(glass);
            Tick(120);
        }
    }

    void PutOnApple()
    {
        Piece apple = Pieces["apple"];
        LookAt(At("apple"));
        Vector2 top = apple.Socket!.Position;
        Drop(Pieces["hat-wool"], top + new Vector2(2, 0.5f));
        // Two ways to put a hat on the hanging apple, and neither may work: one is carried there
        // by a finger, the other falls from 1 above.
        Carry(1, 20, At("hat-wool"), top + new Vector2(0, 0.6f), top + new Vector2(0, 0.4f), top + new Vector2(0, 0.4f));
        Drop(Pieces["hat-straw"], top + new Vector2(0, 1));
        Tick(60);
        Assert.True(apple.Socket.IsEmpty);
        // On the ground it is a hat stand like any other.
        Drop(apple, top - new Vector2(1.4f, 0.5f));
        Rest();
        // The same socket takes a hat once the apple is down, so it is the hanging that keeps it
        // empty.
        apple.Socket.Attach(Pieces["hat-tall"]);
        Tick(10);
        Assert.True(apple.Socket.Contains(Pieces["hat-tall"]));
    }

    void GetUpBelowStack()
    {
        LookAt(At("bear"));
        // The stack is built while the bear lies down for the night. Getting up in the morning
        // then lifts all of it.
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Tick(180);
        Piece below = Pieces["bear"];
        // The upper edge of the screen: twice the orthographic size is its height, added to its
        // lower edge. A size of 4 and a lower edge at -1 give 7.
        float top = Camera.Main!.OrthographicSize * 2 + Camera.Main.BoundsAtZ(0).Min.Y;
        foreach (string toy in (string[])["crate", "barrel", "drum", "hat-tall", "bucket"])
        {
            // Each toy goes onto the one before it. The first that does not stay ends the stack,
            // since the toys after it would have nothing to stand on.
            below.Socket!.Attach(Pieces[toy]);
            Tick(20);
            if (!below.Socket.Contains(Pieces[toy]))
                break;
            below = Pieces[toy];
        }
        TimeStateManager.Instance.SetTime(TimeState.Day);
        Tick(180);
        // Whoever has the bear as its root is part of the stack, however high up, and so is the
        // bear itself.
        foreach (Piece piece in Pieces.Values.Where(piece => piece.Socketable!.Root == Pieces["bear"].Socketable))
            Assert.True(FaceUtil.GetFace(piece).Y < top + 0.2f, $"The {piece.SKU} is out of sight.");
    }

    void WalkAtSide()
    {
        LookAt(At("rabbit") + new Vector2(4, 0));
        foreach (string who in (string[])["rabbit", "bear"])
        {
            // Half a unit inside the right edge, where holding somebody makes the view move on.
            Vector2 from = At(who), side = new(HalfWidth - 0.5f, from.Y);
            CompoundCycle walk = Pieces[who].FindBelow<CompoundCycle>()!;
            Finger(1, FingerPhase.Began, from);
            Tick();
            float view = View, steps = 0;
            for (int i = 0; i < 240; i++)
            {
                Finger(1, FingerPhase.Moved, Vector2.Lerp(from, side, Math.Min(i / 60f, 1)));
                float phase = walk.Phase;
                Tick();
                // The finger is at the side after 60 frames. Another 60 let the walk become
                // steady, and only the second half of the 240 is measured.
                if (i == 120)
                    (view, steps) = (View, 0);
                // The phase runs in a circle of length 1 and falls while walking to the right, so
                // the new one is taken from the old. From 0.05 to 0.95 is -0.9, which wraps to 0.1
                // of a cycle.
                steps += MathUtil.WrappedPeriodic(phase - walk.Phase, 1);
            }
            Assert.True(View - view > 1);
            // One cycle of steps covers 1.2 of ground: five of them must go with about 6 of the
            // view, or the feet would slide.
            Assert.Equal(View - view, steps * 1.2f, 0.3f);
            Finger(1, FingerPhase.Ended, side);
            Rest();
            LookAt(At("bear"));
        }
    }

    void LiftBear()
    {
        Socket plank = SocketOf("see-saw");
        LookAt(plank.Position);
        FloorSegment floor = FloorSegment.FindInstance(plank)!;
        string[] small = ["rabbit", "cat", "bird", "hedgehog"];
        for (int round = 0; round < 8; round++)
        {
            // The small ones sit on the right in even rounds and on the left in odd ones, with the
            // bear opposite.
            int side = round % 2 == 0 ? 1 : -1;
            // Two rounds leave out the same small one, one for each side, and over the eight
            // rounds it is everybody's turn.
            List<string> three = [.. small.Where((_, i) => i != round / 2)], all = [.. three];
            // The bear comes first, second, third or last. In round 5 the bird is left out, and
            // they sit down as rabbit, bear, cat, hedgehog.
            all.Insert(round % 4, "bear");
            foreach (string who in all)
            {
                // Each beside the last one, or in its place.
                float x = who == "bear" ? -side : side * (0.5f + 0.4f * ((three.IndexOf(who) + round) % 3));
                // The small ones sit 0.5, 0.9 or 1.3 from the middle, and the round shifts who
                // sits where. In round 5 the side is -1: the rabbit is at -1.3, the cat at -0.5,
                // the hedgehog at -0.9 and the bear at 1.
                plank.Attach(Pieces[who]);
                Pieces[who].Moveable!.LocalPosition = new(x, 0);
                Tick(40);
            }
            // The side turns the sign, so that one condition serves both directions: the small
            // ones' end must be more than 0.3 below the bear's.
            Until($"{string.Join(", ", three)} lift the bear", () => (floor.RightPoint!.Position.Y - floor.LeftPoint!.Position.Y) * side < -0.3f, limit: 5);
            Assert.All(all, who => Assert.True(plank.Contains(Pieces[who])));
            // They all go to where the ball lies, which leaves the plank empty for the next round.
            all.ForEach(who => Pieces["ball"].Socketable!.Socket!.Attach(Pieces[who]));
        }
    }

    void PullBalloon()
    {
        Socket basket = SocketOf("basket", "swinging");
        LookAt(basket.Position);
        for (int round = 0; round < 2; round++)
        {
            // The finger takes hold 1.8 above the basket, and the place is read again each round
            // because the balloon has moved.
            Vector2 envelope = basket.Position + new Vector2(0, 1.8f);
            Carry(1, 30, envelope, envelope - new Vector2(2, 0), envelope - new Vector2(2, 0));
            // The finger goes 2 to the left, and the basket must have followed by 1 to 3.
            Assert.InRange(basket.Position.X - envelope.X, -3, -1);
            basket.Attach(Pieces["bear"]);
            float height = basket.Position.Y;
            // In the first round the balloon is pulled empty and then sinks by more than 2 under
            // the bear. In the second the bear is in it from the start, so there is no more
            // sinking to wait for.
            Until("the bear draws it down", () => round > 0 || basket.Position.Y < height - 2);
        }
    }

    void ChangeHats()
    {
        MapPieceSpawnerDriver machine = MachineFor("hat-straw");
        LookAt(machine.Socket!.Position);
        Vector2 above = machine.Socket.Position + new Vector2(0, 2.5f);
        foreach (string kind in (string[])["hat-straw", "hat-daisies"])
        {
            Piece hat = Take(kind);
            for (int round = 0; round < 7; round++)
            {
                string before = hat.SKU;
                Drop(hat, above);
                Until($"the {before} is in", () => machine.IsArmed);
                Until($"the {before} has changed", () => !machine.IsArmed && !machine.Socket.IsEmpty);
                // What comes out goes in again next, so seven changes follow each other from one
                // hat.
                hat = (Piece)machine.Socket.GetFirstContent()!;
                Tick(60);
                Assert.StartsWith("hat-", hat.SKU);
                // It need only differ from the hat just before it; an earlier kind may come back.
                Assert.NotEqual(before, hat.SKU);
            }
            // The last hat is thrown aside, or the next kind would find the machine occupied.
            Drop(hat, above + new Vector2(3, 0));
        }
    }

    void GrowWreath()
    {
        MapPieceSpawnerDriver earth = MachineFor("poop-brown");
        LookAt(earth.Socket!.Position);
        for (int round = 0; round < 2; round++)
        {
            earth.Socket.Attach(Take("poop-brown"));
            // While the socket is empty the cast gives null, which simply counts as not yet.
            Until("something has become of it", () => (earth.Socket.GetFirstContent() as IPiece)?.SKU == "hat-daisies");
            Piece wreath = (Piece)earth.Socket.GetFirstContent()!;
            // Growing shows in this child's scale, not in the piece itself.
            Transform look = wreath.SceneObject.FindChild("swinging")!.Transform;
            float size = 0;
            for (int frame = 0; frame < 6; frame++)
            {
                // The lower limit is the size of the frame before, so within these six frames it
                // may never shrink, nor exceed 1.2.
                Assert.InRange(look.LocalScale.X, size, 1.2f);
                Assert.InRange(Vector2.Distance(look.Position.AsVector2(), earth.Socket.Position), 0, 0.6f);
                size = look.LocalScale.X;
                Tick();
            }
            // Had it stayed tiny, the checks in the loop would all have passed; this one makes
            // sure that it really grows.
            Assert.True(size > 0.3f);
            PieceManager.Instance!.StashPiece(wreath);
        }
    }

    void Rattle()
    {
        LookAt(At("bear"));
        foreach (string who in (string[])["bear", "rabbit"])
        {
            Pieces[who].Socket!.Attach(Pieces["teapot"]);
            // Putting the teapot on may rattle the lid as well, so it comes to rest before the
            // recording begins.
            Tick(120);
            using SoundRecording recording = new(Session);
            bool HasRattled() => recording.Heard.Any(static sound => sound.Clip.Contains("teapot-lid"));
            // A second finger pulls at the sky, 2 to the left, which moves the view. The lid has
            // to stay silent during that and for 300 frames after.
            Carry(2, 10, new(0, 3.5f), new(-2, 3.5f));
            Tick(300);
            Assert.False(HasRattled());
            Vector2 belly = At(who) - new Vector2(0, 0.3f);
            // A tap on the belly makes the head nod. The recording had no rattling until here, so
            // what is heard now comes from the tap.
            Carry(1, 2, belly, belly);
            Tick(60);
            Assert.True(HasRattled());
        }
    }

    void FeedAtOnce()
    {
        foreach (string who in (string[])["bear", "rabbit", "bird", "pony", "cat", "hedgehog"])
        {
            LookAt(At(who));
            EatingMouth mouth = Pieces[who].FindBelow<EatingMouth>()!;
            // Three moments at which one might not be ready to eat: 1 frame after standing again,
            // 31 frames after, and right after a tap that makes it laugh.
            for (int round = 0; round < 3; round++)
            {
                if (round == 2)
                {
                    Carry(1, 2, At(who), At(who));
                }
                else
                {
                    Vector2 aside = At(who) + new Vector2(0.6f, 0.7f);
                    Carry(1, 20, At(who), aside + new Vector2(0, 1), aside, aside);
                    Until($"the {who} stands", () => !Air.Contains(Pieces[who]));
                    Tick(1 + 30 * round);
                }
                Piece apple = Take("apple");
                // The known apple is used if it waits in the pool or is in no socket. One that
                // still hangs or lies somewhere is left there, and the manager gives another.
                apple = PiecePool.IsReady(apple) || apple.Socketable!.Socket is null ? apple : (Piece)PieceManager.Instance!.GetPiece("apple")!;
                Drop(apple, mouth.Position + new Vector2(0, 2.5f));
                Vector2 bite = mouth.Position - new Vector2(0, 0.2f);
                Carry(1, 25, At(apple), bite, bite);
                // An eaten apple is back in the pool. The short limit is the point of the test:
                // whoever first had to finish being put down would be too late.
                Until($"the {who} has eaten", () => PiecePool.IsReady(apple), limit: 0.2f);
                Tick(180);
            }
        }
    }

    /// <summary>
    /// Takes the piece itself and not its name, because an apple from the manager may not be the
    /// one kept under that name.
    /// </summary>
    static Vector2 At(Piece piece) => piece.Moveable!.Position - new Vector2(0, 0.2f);

    void WearNightcaps()
    {
        bool HasNightcap(string who) => Pieces[who].FindAllBelow<Transform>().Any(static part => part.Name.StartsWith("nightcap-", StringComparison.Ordinal));
        string[] animals = ["bear", "rabbit", "bird", "pony", "cat"];
        // Two rounds: first everybody sleeps where they are, then on the potty.
        foreach (Action<string> seat in (Action<string>[])[static _ => { }, who => Potty.Attach(Pieces[who])])
        {
            foreach (string who in animals)
            {
                seat(who);
                TimeStateManager.Instance!.SetTime(TimeState.Night);
                Until($"the {who} wears its nightcap", () => HasNightcap(who), limit: 3);
                TimeStateManager.Instance.SetTime(TimeState.Day);
                Until($"the {who} has taken it off", () => !HasNightcap(who), limit: 3);
                // Whoever sat there makes room for the next one. In the first round nobody does,
                // and nothing happens here.
                if (Potty.Contains(Pieces[who]))
                    Drop(Pieces[who], Potty.Position + new Vector2(2, 1));
                Rest();
            }
        }
    }

    void TapSunInStorm()
    {
        Transform sun = Scene.FindAllAnywhere<TimeStateAlternator>().Single().Transform;
        // The width decides how much sky is seen, so the storm is played on a narrow, a middling
        // and a wide screen.
        foreach (int width in (int[])[1024, 1280, 1800])
        {
            DeviceProfile.Current.Screen.Resize(width, 800);
            Tick(2);
            LookAt(sun.Position.AsVector2());
            Scene.FindAnywhere<WeatherManager>()!.Change(WeatherState.Thunder);
            // The clouds need this time to come up before the sun.
            Tick(180);
            TimeState before = TimeStateManager.Instance!.TimeState;
            // On its mouth, which no cloud covers.
            Vector2 mouth = sun.ToScenePoint(new(0, -1.75f, 0)).AsVector2();
            Carry(1, 2, mouth, mouth);
            Tick();
            // The sun changes the time to another one, whichever it was, so any difference shows
            // that the tap arrived.
            Assert.NotEqual(before, TimeStateManager.Instance.TimeState);
        }
    }

    void WakeWeathercock()
    {
        SceneObject cock = Scene.FindAllAnywhere<TimeStateSwitcher>().Single(static time => time.Name == "weathercock").SceneObject;
        LookAt(cock.Transform.Position.AsVector2());
        Bounds drawn = cock.FindBelow<MeshRenderer>()!.Bounds;
        // Shares of the drawn height, from near the foot to near the top: with edges at 2 and 4, a
        // share of 0.15 is a finger at 2.3.
        foreach (float height in (float[])[0.15f, 0.5f, 0.85f])
        {
            // Set back to night for each height, so that a morning can only come from this tap.
            TimeStateManager.Instance!.SetTime(TimeState.Night);
            Tick(30);
            Vector2 place = new(drawn.Center.X, float.Lerp(drawn.Min.Y, drawn.Max.Y, height));
            Carry(1, 2, place, place);
            Tick();
            Assert.Equal(TimeState.Day, TimeStateManager.Instance.TimeState);
        }
    }

    void LightFire()
    {
        Fire fire = Scene.FindAnywhere<Fire>()!;
        // The loop plays even while the fire is out, only without volume. That is why it can be
        // found by IsPlaying here and why silence is checked by volume below.
        SoundSource crackle = Scene.FindAllAnywhere<SoundSource>().Single(static sound => sound is { IsPlaying: true, Clip: { } clip } && clip.Name.Contains("fire-loop"));
        VehicleMover car = Scene.FindAllAnywhere<VehicleMover>().Single(static vehicle => vehicle.Name == "car");
        // Nobody in it sits in flames.
        Assert.True(fire.Find<Layer>()!.Rank < car.Find<Layer>()!.Rank);
        LookAt(fire.Transform.Position.AsVector2());
        Rest();
        for (int round = 0; round < 2; round++)
        {
            Assert.True(!fire.Ignited && crackle.Volume < 0.001f);
            Vector2 flames = fire.Transform.Position.AsVector2() + new Vector2(0, 0.2f);
            Carry(1, 2, flames, flames);
            Until("it burns and is heard", () => fire.Ignited && crackle.Volume > 0.5f, limit: 1);
            // In the second round the car stands before the fire, but only once it burns: the tap
            // that lights it needs a free way.
            if (round > 0)
                car.Moveable!.Position = car.Position with { X = flames.X };
            // The can is held to the upper left of the flames, not over them, and the finger stays
            // down until they are out.
            Vector2 above = flames + new Vector2(-0.9f, 1.8f), can = At("watering-can");
            Finger(1, FingerPhase.Began, can);
            Tick();
            Finger(1, FingerPhase.Moved, above);
            Until("it is out, and silent", () => !fire.Ignited && crackle.Volume < 0.001f);
            Finger(1, FingerPhase.Ended, above);
            Rest();
        }
    }

    void HideBehindDoors()
    {
        // They turn in front of the door.
        Scene.FindAllAnywhere<Breeze>().Single().SceneObject.IsActive = false;
        // A place, its door, and the part of the picture to compare: how far above the place its
        // middle lies, and its size.
        foreach ((string place, string door, float height, Vector2 size) in (ReadOnlySpan<(string, string, float, Vector2)>)
            [("room", "hut-door", 1.2f, new(1.2f)), ("window", "hut-shutter-left", 1.4f, new(0.7f, 1.1f)), ("loft", "windmill-door", 0.5f, new(0.5f))])
        {
            Socket room = SocketOf(place);
            LookAt(room.Position);
            // Whoever lives there is sent out first, or the picture of the empty room would
            // already show somebody.
            if (room.GetFirstContent() is Piece guest)
                Drop(guest, room.Position + new Vector2(5, 0));
            Vector2 handle = HandleOf(door).Transform.Position.AsVector2();
            Carry(1, 2, handle, handle);
            Shut(door);
            // The upper part of the door, and the wall above it; of the shutters, between which there is a gap, only that.
            Color32[] empty = Look(room.Position + new Vector2(0, height), size);
            foreach (string who in (string[])["bear", "rabbit"])
            {
                room.Attach(Pieces[who]);
                Piece top = Pieces[who];
                // Three hats on top of each other make them as tall as they get, so that something
                // would show above the door if it could.
                foreach (string hat in (string[])["hat-tall", "hat-straw", "hat-wool"])
                {
                    top.Socket!.Attach(Pieces[hat]);
                    top = Pieces[hat];
                }
                Tick(120);
                // The same part of the screen as before, so the pixels pair up one to one; this
                // needs the view to stay where it was. A pixel counts as changed if red and green
                // together differ by more than 12, and one in a hundred may: 50 of 5000.
                Color32[] full = Look(room.Position + new Vector2(0, height), size);
                // Between the door and its frame there is a hair's breadth.
                Assert.InRange(empty.Zip(full).Count(static pixel => Math.Abs(pixel.First.R - pixel.Second.R) + Math.Abs(pixel.First.G - pixel.Second.G) > 12), 0, empty.Length / 100);
                Drop(Pieces[who], room.Position + new Vector2(3, 0));
                Rest();
            }
        }
    }

    void Shut(string door)
    {
        SlidingPanel panel = HandleOf(door).Find<SlidingPanel>()!;
        // A door that is already shut gets no tap, so this can be called without knowing how the
        // door stands.
        if (panel.Progress != 1)
            panel.ApplyTap();
        Until("the door is shut", () => panel.Progress == 1);
        Tick(60);
    }

    Color32[] Look(Vector2 middle, Vector2 size)
    {
        Texture picture = Session.Picture.Capture();
        Color32[] pixels = picture.GetPixels();
        Vector2 from = Camera.Main!.SceneToScreen((middle - size / 2).AsVector3()).AsVector2(), to = Camera.Main.SceneToScreen((middle + size / 2).AsVector3()).AsVector2();
        // The pixels lie row after row, so row y begins at y times the width. In a picture 1280
        // wide, the part from (100, 50) to (300, 250) starts with 64100 up to 64300 and gives 200
        // rows of 200. It has to lie within the screen, or a slice would run into the next row.
        return [.. Enumerable.Range((int)from.Y, (int)(to.Y - from.Y)).SelectMany(y => pixels[(y * picture.Width + (int)from.X)..(y * picture.Width + (int)to.X)])];
    }

    void FeelWind()
    {
        BendsInWind[] plants = Scene.FindAllAnywhere<BendsInWind>();
        // The checks below speak of all plants there are, so a kind that lacked the component
        // would go unnoticed without this.
        foreach (string kind in (string[])["tree", "bush", "tuft", "grass", "bloom"])
            Assert.Contains(plants, plant => plant.Name.StartsWith(kind, StringComparison.Ordinal));
        // Both values must be exactly 0: the angle the spring pulls to, and the speed. A plant
        // without a spring would never count as calm.
        bool IsCalm() => plants.All(static plant => plant.Find<RotationSpring>() is { RestAngle: 0, Rotatable.AngularVelocity: 0 });
        for (int breath = 0; breath < 2; breath++)
        {
            Until("all is calm", IsCalm, limit: 20);
            // The wind need not reach all of them in the same frame, so those that have bent are
            // collected until none is missing.
            HashSet<BendsInWind> bent = [];
            Until("each has felt the wind", () =>
            {
                // Bent means more than a third of the plant's own limit, and to one side only:
                // with a Most of 9 it has to be below -3 degrees.
                bent.UnionWith(plants.Where(static plant => plant.Find<Rotatable>()!.Degrees < -plant.Most / 3));
                return bent.Count == plants.Length;
            }, limit: 25);
            // Measured right after the last plant has bent, while the breath still moves them, not
            // when all is calm.
            AssertCostsNoMemory(() => Tick(10));
        }
    }
}
