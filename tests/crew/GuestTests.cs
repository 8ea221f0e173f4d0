using DezoCrew;
using DezoCrew.Storage;
using DezoPlayset.Core;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Scene;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Trash;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Time;
using Tests.Playset;

namespace Tests.Crew;

/// <summary>Friends whom a child has made, in the meadow among the animals.</summary>
public sealed class GuestTests() : PackedPlayset(friends: [Make("round", "hat-crown"), Make("tall", wheelchair: "wheelchair-sun"), Make("small")])
{
    const string Member = "DezoCrew.Pieces.CrewMember0", Crown = "DezoCrew.Pieces.HatCrown", Wheelchair = "DezoCrew.Pieces.WheelchairManual";

    internal static CrewCharacterDefinition Make(string build, string? hat = null, string? wheelchair = null)
    {
        CrewCharacterDefinition friend = CrewCharacterDefinitionUtil.CreateEmptyRigDefinition($"body-{build}", build);
        friend.Parts![0].Slots =
        [
            new() { Identifier = "head", Part = new() { Identifier = "head-round-wide" } }, new() { Identifier = "hair-top", Part = new() { Identifier = "hair-curls-top" } },
            new() { Identifier = "hat", Part = new() { Identifier = hat } },
        ];
        CrewCharacterDefinitionUtil.MountPart(friend, friend.Parts![0].Identifier, wheelchair, "seat", null);
        return friend;
    }

    Piece Friend(int index) => Pieces[$"{Member}{index}"];

    static Socket Place(string above, string name = "seat") => Scene.FindAllAnywhere<Socket>().First(place => place.Name == name && place.Transform.Parent!.Name == above && place.IsEmpty);

    /// <summary>Lets go right there, whatever is in the way.</summary>
    static void Put(Piece piece, Socket place)
    {
        place.Attach(piece);
        Assert.True(place.Contains(piece));
    }

    [Fact]
    public void A_friend_is_carried_and_lends_its_hat()
    {
        Rest();
        Piece friend = Friend(0), crown = Pieces[Crown];
        AssertHair(friend, isSeen: false);
        Vector2 head = At(Crown);
        Carry(1, 20, At($"{Member}0"), At($"{Member}0") + new Vector2(0, 2));
        Assert.Equal("air", HomeOf(friend));
        Assert.InRange(At(Crown).Y - head.Y, 1, 3);
        Rest();

        Put(crown, Pieces["rabbit"].Socket!);
        Tick(60);
        AssertHair(friend, isSeen: true);
        Carry(1, 20, At($"{Member}0"), At($"{Member}0") + new Vector2(0, 2));
        Assert.InRange(Vector2.Distance(At(Crown), Pieces["rabbit"].Socket!.Position), 0, 1);
        Rest();
        AssertCostsNoMemory(() => Tick(10));
    }

    static void AssertHair(Piece friend, bool isSeen) => Assert.Equal(isSeen, friend.FindAllBelow<Transform>().Any(static part => part.Name == "hair-curls-top"));

    [Fact]
    public void Who_sits_in_a_wheelchair_can_sit_anywhere_else()
    {
        Rest();
        Arrange(("bear", 2), (Wheelchair, 5.7f));
        // Until it has got over that.
        Tick(300);
        Piece chair = Pieces[Wheelchair], friend = Friend(1);
        Transform foot = friend.FindAllBelow<Transform>().First(static part => part.Name.EndsWith("shin-left", StringComparison.Ordinal));
        float Leg() => -friend.Transform.ToLocalPoint(foot.Position).Y;
        float drawnUp = Leg();
        Assert.True(chair.Socket!.Contains(friend));
        Carry(1, 20, At($"{Member}1"), At($"{Member}1") + new Vector2(-1.6f, 1));
        Assert.Equal("path", HomeOf(chair));
        Arrange(($"{Member}1", 11.1f));
        Assert.True(Leg() > drawnUp + 0.01f);
        Put(Pieces["bear"], chair.Socket);
        Put(friend, Place("body"));
        Tick(60);
        Assert.Equal(drawnUp, Leg(), 0.02f);
    }

    [Fact]
    public void Who_sits_in_a_wheelchair_shows_no_legs_over_the_side_of_the_car()
    {
        Rest();
        MeshRenderer side = Scene.FindAllAnywhere<MeshRenderer>().Single(static drawn => drawn.Name == "car-body");
        SocketManager.Instance!.AirSocket!.Attach(Friend(0));
        foreach (Socket seat in Scene.FindAllAnywhere<Socket>().Where(place => place.Name == "seat" && place.Transform.Parent == side.FindAbove<VehicleSuspension>()!.Transform))
        {
            Put(Pieces[Wheelchair], seat);
            Tick(60);
            Assert.True(Pieces[Wheelchair].Socket!.Contains(Friend(1)));
            // Legs begin there.
            Assert.True(Covers(side, AlignableUtil.GetAnchor<ButtAnchor>(Friend(1))!.Position - new Vector2(0, 0.05f)));
        }
    }

    [Fact]
    public void Who_sits_in_a_wheelchair_goes_where_its_wheels_are_taken()
    {
        Rest();
        Arrange(("bear", 2), (Wheelchair, 5.7f));
        // Until it has got over that.
        Tick(300);
        Vector2 wheel = At(Wheelchair) + new Vector2(0.38f, -0.25f);
        Carry(1, 20, wheel, wheel + new Vector2(0, 3.5f));
        Assert.Equal("air", HomeOf(Pieces[Wheelchair]));
        Assert.True(Pieces[Wheelchair].Socket!.Contains(Friend(1)));
    }

    /// <summary>What a friend has that the bear hasn't, or the other way round. All else that makes animals live belongs to friends, too.</summary>
    static readonly Dictionary<string, string> s_Differences = new()
    {
        ["CrewPieceFrame"] = "It is a piece only here.",
        ["CrewPart"] = "It is made of parts,", ["CrewSlot"] = "which can be exchanged,", ["MoveableDock"] = "follow each other", ["MoveableAnchor"] = "and turn together,",
        ["AlignWithDock"] = "as does whatever it wears.",
        ["ColorSwatchApplier"] = "Children choose its colours", ["ColorSwatchCrewPartProperty"] = "and those of its clothes,", ["BrowColor"] = "and its brows follow.",
        ["VoiceApplier"] = "They choose its voice as well.",
        ["FaceFactoryPostProcessor"] = "Its face comes with the head:", ["PlaysetCrewCharacterInitializer"] = "who makes faces is told,", ["JawOfFace"] = "and so is who chews.",
        ["CrewBehaviourCatalog"] = "It has the same moods elsewhere.",
        ["PeriodicTorque"] = "It is shown in several sizes, and twists do the same to all,", ["TorqueRouting"] = "joint by joint,", ["PeriodicForce"] = "unlike pushes.",
        ["MountedRigPostProcessor"] = "It sits in wheelchairs", ["MountedKnees"] = "with its knees drawn up,", ["SittingFriend"] = "and everywhere else; the bear has another body for that.",
        ["LockStandingLegs"] = "It walks on its legs, and the bear waddles.",
        ["AnimatedRestAngle"] = "It waves, and eats with its hand.", ["RaisedArm"] = "Its hand is in front of its hair then.",
        ["CrewSlotWatcher"] = "Its hair hides below coverings,", ["HairUnderHats"] = "lies flat below hats,", ["OnBareHead"] = "and knows whether there is room for a nightcap.",
        ["DozingFriend"] = "It dozes off here, but not while it is dressed.",
        ["LaughAboutHats"] = "Nobody loves hats as the bear does.", ["Taste"] = "It likes everything.",
    };

    [Fact]
    public void Whatever_makes_animals_live_makes_friends_live()
    {
        static HashSet<string> ClassesOf(Piece piece) =>
            [.. piece.FindAllBelow<Component>(includeInactive: true).Where(part => part.FindAbove<Piece>() == piece).Select(static part => part.GetType().Name)];
        HashSet<string> bear = ClassesOf(Pieces["bear"]);
        for (int i = 0; i < 3; i++)
        {
            HashSet<string> different = ClassesOf(Friend(i));
            different.SymmetricExceptWith(bear);
            Assert.Empty(different.Except(s_Differences.Keys));
            Assert.Same(Friend(i).Socket, Friend(i).FindBelow<LookBehaviour>(includeInactive: true)!.HeadSocket);
        }
    }

    [Fact]
    public void They_are_alive_and_feel_the_rain()
    {
        Rest();
        // Until all have sat down.
        Tick(120);
        for (int i = 0; i < 3; i++)
            Joints.AssertAlive(Friend(i), () => Tick());
        Tick(180);
        Assert.All(Pieces.Values, static piece => Assert.NotNull(piece.Find<FeelRain>()));
        RigBehaviourDriver mind = Friend(2).FindBelow<RigBehaviourDriver>()!;
        Vector2 head = mind.FindAbove<Piece>()!.FindBelow<EatingMouth>()!.Position;
        RainShelter.FindAt(head)!.NotifyHit(head);
        Assert.Equal("laughing", (mind.Behaviour as Component)!.Name);
    }

    [Fact]
    public void Pulled_along_the_ground_friends_are_heard_and_wheels_roll()
    {
        Rest();
        Arrange(($"{Member}0", 5.7f), ("ball", 7.5f), (Wheelchair, 9.3f));
        int steps = 0;
        Session.Sound.Began += sound => steps += sound.Clip!.Name.Contains("land-soft") ? 1 : 0;
        // The path falls away there.
        Pull(Friend(0), default, new Vector2(1.5f, -0.4f));
        Assert.InRange(steps, 2, 8);
        Rest();

        // Who sits in a wheelchair is before all but its wheels.
        foreach ((string rolling, Vector2 grip) in ((string, Vector2)[])[(Wheelchair, new(0.38f, -0.25f)), ("ball", default)])
        {
            Piece piece = Pieces[rolling];
            Rotatable wheel = piece.FindBelow<Rolling>()!.Rotatable!;
            float radius = wheel.LocalLength * wheel.Transform.Parent!.ToSceneVector(Vector3.UnitY).Length(), turned = 0, last = wheel.Degrees;
            wheel.OnDidRotate += _ => (turned, last) = (turned + Angles.Difference(last, wheel.Degrees), wheel.Degrees);
            // To the side of the screen, where the view comes along.
            float way = Pull(piece, grip, new Vector2(HalfWidth - piece.Moveable!.Position.X - 0.6f, 0));
            Assert.True(way > 1, $"The {rolling} was pulled by {way}.");
            Assert.Equal(way / radius, Math.Abs(turned) * Angles.ToRadians, 0.3f);
            Rest();
            turned = 0;
            Pull(piece, grip, new Vector2(0, 2), new Vector2(-0.8f, 2));
            Assert.Equal(0, turned, 5f);
            Rest();
        }
    }

    /// <summary>Along a way that begins where it is. Returns how much ground it covered while it was held.</summary>
    float Pull(Piece piece, Vector2 grip, params ReadOnlySpan<Vector2> way)
    {
        Vector2 from = piece.Moveable!.Position + grip;
        float x = piece.Moveable.Position.X + View;
        Finger(1, FingerPhase.Began, from);
        Tick(2);
        Vector2 last = default;
        foreach (Vector2 next in way)
        {
            for (int i = 1; i <= 40; i++, Tick())
                Finger(1, FingerPhase.Moved, from + Vector2.Lerp(last, next, i / 40f));
            last = next;
        }
        Tick(19);
        float pulled = piece.Moveable.Position.X + View - x;
        // Wheels roll in each frame as far as the view went in the last one.
        Tick();
        Finger(1, FingerPhase.Ended, from + last);
        return pulled;
    }

    [Fact]
    public void The_trash_can_gives_back_what_friends_wear()
    {
        Rest();
        TrashDriver can = Scene.FindAnywhere<TrashDriver>()!;
        Put(Pieces[Crown], can.Socket!);
        Until("the can chews", () => can.Depth == 1);
        Until("it has thought about it", () => can.Trashable is null);
        Assert.True(can.Socket!.Contains(Pieces[Crown]));
    }

    /// <summary>Another toy would only stand on them, and stay.</summary>
    [Fact]
    public void What_the_trash_can_gives_back_makes_room_for_the_next()
    {
        Rest();
        TrashDriver can = Scene.FindAnywhere<TrashDriver>()!;
        Projector.ParallaxPosition = new(19.2f - HalfWidth, 0);
        Piece friend = Friend(1), crown = Pieces[Crown], wheelchair = Pieces[Wheelchair], ball = Pieces["ball"], drum = Pieces["drum"];
        Assert.Same(wheelchair.Socket, friend.Socketable!.Socket);
        Put(wheelchair, can.Socket!);
        Until("the wheelchair is out again", () => HomeOf(wheelchair) == "path");
        Assert.Same(wheelchair.Socket, friend.Socketable.Socket);
        // The next one falls there as well.
        wheelchair.Moveable!.Position -= new Vector2(3, 0);
        Put(crown, can.Socket!);
        Put(ball, crown.Socket!);
        Until("the crown is out again", () => HomeOf(crown) == "path");
        Until("the ball that lay on it is gone", () => HomeOf(ball) == "stock");
        Put(drum, can.Socket!);
        Until("the drum is gone as well", () => HomeOf(drum) == "stock");
    }

    [Fact]
    public void Friends_eat_and_sleep_like_everybody()
    {
        Rest();
        Arrange(("bear", 2), ($"{Member}0", 5.7f));
        // Until it has got over that.
        Tick(300);
        Piece friend = Friend(0);
        RigBehaviourDriver mind = friend.FindBelow<RigBehaviourDriver>()!;
        Vector2 mouth = friend.FindBelow<EatingMouth>()!.Position, above = mouth + new Vector2(0, 2.5f), belly = At($"{Member}0") - new Vector2(0, 0.2f);
        // Whoever laughs is hungry, too.
        Carry(1, 2, belly, belly);
        Until("it laughs", () => mind.Behaviour is Component { Name: "laughing" or "greeting" }, limit: 1);
        SocketManager.Instance!.AirSocket!.Attach(Pieces["apple"]);
        Pieces["apple"].Moveable!.Position = above;
        Finger(1, FingerPhase.Began, above);
        Tick();
        Vector2 before = mouth + new Vector2(0, 0.6f);
        for (int i = 0; i < 120; i++)
        {
            Finger(1, FingerPhase.Moved, Vector2.Lerp(above, before, Math.Min(i / 20f, 1)));
            Tick();
            // It doesn't look away from food.
            Assert.True(i < 60 || mind.Behaviour is Component { Name: "looking" });
        }
        Finger(1, FingerPhase.Ended, before);
        Until("it chews", () => mind.Behaviour is Component { Name: "eating" }, limit: 1);
        Until("it has enjoyed that", () => mind.Behaviour is Component { Name: "idle" }, limit: 5);

        float height = friend.Socket!.Position.Y;
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Until("it sleeps, sitting", () => mind.Behaviour is Component { Name: "sleeping" } && friend.Socket.Position.Y < height - 0.1f, limit: 3);
        // Only a bare head needs a nightcap.
        Assert.Equal((false, true), (HasNightcap(friend), HasNightcap(Friend(2))));
        Put(Pieces[Crown], Friend(2).Socket!);
        Assert.Equal((true, false), (HasNightcap(friend), HasNightcap(Friend(2))));
        TimeStateManager.Instance.SetTime(TimeState.Day);
        Until("it is up again", () => friend.Socket.Position.Y > height - 0.02f, limit: 3);
        Assert.False(HasNightcap(friend));
    }

    [Fact]
    public void With_whom_nobody_plays_dozes_off_by_day()
    {
        RigBehaviourDriver[] minds = [.. Enumerable.Range(0, 3).Select(i => Friend(i).FindBelow<RigBehaviourDriver>()!)];
        Until("all friends sleep", () => minds.All(static mind => mind.Behaviour is Component { Name: "sleeping" }), limit: 70);
        // The door of the car hides all else.
        Vector2 face = FaceUtil.GetFace(Friend(0));
        Carry(1, 2, face, face);
        Until("a tap wakes it", () => minds[0].Behaviour is Component { Name: "laughing" }, limit: 1);
    }

    static bool HasNightcap(Piece friend) => friend.FindAllBelow<Transform>().Any(static part => part.Name == "nightcap-bear");

    [Fact]
    public void Who_has_changed_meanwhile_stands_where_it_stood_and_who_is_new_comes_in()
    {
        Rest();
        Socket car = Place("body");
        Put(Friend(0), car);
        Put(Pieces[Crown], Pieces["bear"].Socket!);
        Put(Pieces["ball"], Friend(2).Socket!);
        Rest();
        Scene.FindAnywhere<PlaysetSceneRestorer>()!.SaveState();
        CrewCharacterStorage.Save(new(0, Make("tall", "hat-bear")), null);
        CrewCharacterStorage.Save(new(3, Make("small")), null);
        Projector.SceneObject.Scene!.Unload();
        int welcomes = 0;
        Session.Sound.Began += sound => welcomes += sound.Clip!.Name.StartsWith("presented", StringComparison.Ordinal) ? 1 : 0;
        Scene.Load("content/meadow/Meadow.scene").Finish();
        Until("they are back", static () => Scene.FindAnywhere<PlaysetSceneController>() is { IsReady: true });
        Tick();

        Dictionary<string, Piece> back = Scene.FindAllAnywhere<Piece>().GroupBy(static piece => piece.SKU).ToDictionary(static kind => kind.Key, static kind => kind.First());
        Assert.Equal("body", back[$"{Member}0"].Socketable!.Socket!.Transform.Parent!.Name);
        Assert.Equal("DezoCrew.Pieces.HatCat", ((Piece)back[$"{Member}0"].Socket!.GetFirstContent()!).SKU);
        Assert.True(back["bear"].Socket!.IsEmpty);
        Assert.True(back[$"{Member}2"].Socket!.Contains(back["ball"]));
        Assert.DoesNotContain(Crown, back.Keys);
        Assert.DoesNotContain($"{Member}3", back.Keys);
        // It falls down to the others, or onto whatever is there.
        Until("the new one has come in", static () =>
            Scene.FindAllAnywhere<Piece>().FirstOrDefault(static piece => piece.SKU == $"{Member}3")?.Socketable!.Socket is { Name: not ("waiting" or "air") }, limit: 5);
        Assert.Equal(1, welcomes);
    }
}
