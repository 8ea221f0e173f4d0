using DezoCrew;
using DezoCrew.Storage;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Scene;
using DezoPlayset.Scene.Restoring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Trash;
using DezoPlayset.Time;
using Tests.Playset;

namespace Tests.Crew;

/// <summary>Friends whom a child has made, in the meadow among the animals.</summary>
public sealed class GuestTests() : PackedPlayset(friends: [Make("round", "hat-crown"), Make("tall", wheelchair: "wheelchair-sun"), Make("small")])
{
    const string Member = "DezoCrew.Pieces.CrewMember0", Crown = "DezoCrew.Pieces.HatCrown", Wheelchair = "DezoCrew.Pieces.WheelchairManual";

    static CrewCharacterDefinition Make(string build, string? hat = null, string? wheelchair = null)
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

    static Socket Place(string above, string name = "seat") => Scene.FindAllAnywhere<Socket>().First(place => place.Name == name && place.Transform.Parent!.Name == above);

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
        float Leg() => friend.Transform.Position.Y - foot.Position.Y;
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
        Carry(1, 30, above, mouth, mouth);
        Until("it chews", () => mind.Behaviour is Component { Name: "eating" }, limit: 1);
        Until("it has enjoyed that", () => mind.Behaviour is Component { Name: "idle" }, limit: 5);

        float height = friend.Socket!.Position.Y;
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Until("it sleeps, sitting", () => mind.Behaviour is Component { Name: "sleeping" } && friend.Socket.Position.Y < height - 0.15f, limit: 3);
        // Only a bare head needs a nightcap.
        Assert.Equal((false, true), (HasNightcap(friend), HasNightcap(Friend(2))));
        Put(Pieces[Crown], Friend(2).Socket!);
        Assert.Equal((true, false), (HasNightcap(friend), HasNightcap(Friend(2))));
        TimeStateManager.Instance.SetTime(TimeState.Day);
        Until("it is up again", () => friend.Socket.Position.Y > height - 0.02f, limit: 3);
        Assert.False(HasNightcap(friend));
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
        // It falls down to the others, or onto one of them.
        Until("the new one has come in", static () => Scene.FindAllAnywhere<Piece>().FirstOrDefault(static piece => piece.SKU == $"{Member}3")?.Socketable!.Socket is { Name: "path" or "top" }, limit: 5);
    }
}
