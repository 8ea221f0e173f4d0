using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoCore.Depth;
using DezoCrew.Playset;
using DezoNavigation;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Gestures;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Time;
using DezoTouch;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>Whoever leaves the meadow in the middle of chaos finds it again.</summary>
public sealed class ComingBackTests : PackedGame
{
    readonly Random m_Random = new(3);

    [Fact]
    public void All_is_where_it_was()
    {
        UntilTitle(limit: 5);
        Enter();
        (string, float)[] fresh = Describe();
        Tick(200);
        Shuffle();
        Scene.FindAnywhere<TimeStateManager>()!.SetTime(TimeState.Night);
        Scene.FindAnywhere<WeatherManager>()!.Change(WeatherState.Rainbow);
        Scene.FindAnywhere<Fire>()!.IgniteFire();
        Scene.FindAnywhere<VehicleMover>()!.Find<Moveable>()!.Position += new Vector2(1.5f, 0);
        // Until apples have grown again, and all that fell lies still.
        Tick(600);
        (string, float)[] left = Describe();
        Assert.NotEqual(fresh, left);
        Leave();
        Enter();
        AssertSame(left, Describe());
        // Nothing is pushed away or falls through. Only the machine goes on with what is in it.
        Tick(200);
        AssertSame([.. left.Where(IsOutside)], [.. Describe().Where(IsOutside)]);
        static bool IsOutside((string What, float) piece) => !piece.What.EndsWith("funnel", StringComparison.Ordinal);
    }

    [Fact]
    public void Who_was_put_to_bed_still_sleeps_there()
    {
        UntilTitle(limit: 5);
        Enter();
        Tick(60);
        Scene.FindAnywhere<TimeStateManager>()!.SetTime(TimeState.Night);
        Bed.Attach(Bear);
        Until("the bear sleeps", IsAsleep);
        Vector2 place = Bear.Moveable!.LocalPosition;
        Leave();
        Enter();
        Assert.True(Bed.Contains(Bear));
        Until("it sleeps again", IsAsleep);
        Assert.Equal(0, Vector2.Distance(place, Bear.Moveable!.LocalPosition), 0.01f);

        static bool IsAsleep() => Bear.FindBelow<RigBehaviourDriver>()!.Behaviour is Component { Name: "sleeping" };
    }

    /// <summary>A finger began the gesture, and there is none when the child comes back.</summary>
    [Fact]
    public void What_went_on_on_a_head_still_does_so_and_is_silent()
    {
        UntilTitle(limit: 5);
        Enter();
        Tick(200);
        string[] kinds = [.. Worn().Select(static toy => toy.SKU)];
        Assert.Contains("umbrella", kinds);
        foreach (string kind in kinds)
        {
            Piece toy = Worn().First(toy => toy.SKU == kind);
            Bear.Socket!.Attach(toy);
            Touch finger = new();
            toy.Grabbable!.Grab(Camera.Main, finger);
            Tick(60);
            toy.Grabbable.Release(finger);
            Bear.Socket.Attach(toy);
            Tick(100);
            Assert.True(IsOn(toy));
            List<string> heard = [];
            Leave();
            Session.Sound.Began += source => heard.Add(source.Clip!.Name);
            Enter();
            Tick(100);
            toy = Worn().First(toy => toy.SKU == kind);
            Assert.Equal((true, true), (Bear.Socket!.Contains(toy), IsOn(toy)));
            Assert.DoesNotContain(heard, sound => sound.StartsWith(kind, StringComparison.Ordinal));
            Bear.Socket.Detach(toy);
            SocketManager.Instance!.AirSocket!.Attach(toy);
            Tick(100);
            Assert.False(IsOn(toy));
        }

        static IEnumerable<Piece> Worn() => Current!.FindAllBelow<WhileCarried>().Where(static gesture => gesture.GoesOnOnHeads).Select(static gesture => gesture.Find<Piece>()!);
        static bool IsOn(Piece toy) => toy.Find<WhileCarried>()!.Gesture!.IsActive;
    }

    static Socket Bed => Scene.FindAnywhere<Bed>()!.Socket!;
    static Piece Bear => Current!.FindAllBelow<Piece>().First(static piece => piece.SKU == "bear");

    [Fact]
    public void The_back_key_forgets_nothing_either()
    {
        UntilTitle(limit: 5);
        Enter();
        Tick(60);
        Scene.FindAnywhere<TimeStateManager>()!.SetTime(TimeState.Night);
        Tick(60);
        PressBack();
        Tick(60);
        Enter();
        Tick(2);
        Assert.Equal(TimeState.Night, Scene.FindAnywhere<TimeStateManager>()!.TimeState);
    }

    /// <summary>A place may stop all layers while it goes, but those of the next one have to find theirs.</summary>
    [Fact]
    public void Whatever_was_left_things_lie_in_front_of_each_other()
    {
        UntilTitle(limit: 5);
        foreach (ContentInfo content in ProjectInfo.Instance!.ContentInfo!)
        {
            Beginning.OpenTitle(content.SubmoduleName!);
            Until($"{content.SubmoduleName} is there", static () => Navigator is { State: ProjectNavigatorState.Content, IsReady: true });
            Tick(60);
            PressBack();
            Layer friend = new SceneObject("friend").Add<Layer>(), hat = new SceneObject("hat", friend.SceneObject).Add<Layer>();
            Assert.True(hat.Rank > friend.Rank, $"After {content.SubmoduleName}, nothing lies in front of anything.");
        }
    }

    [Theory]
    [InlineData("home")]
    [InlineData("to the friends")]
    public void Music_fades_on_every_way_out(string way)
    {
        UntilTitle(limit: 5);
        Enter();
        UntilWaysAreOpen();
        Tick(60);
        MusicManager music = MusicManager.Instance!;
        Assert.Equal(1, music.MasterVolume);
        GoOut(way);
        List<float> heard = [];
        while (music.Exists())
        {
            heard.Add(music.MasterVolume);
            Tick();
        }
        Assert.Equal(0, heard[^1]);
        Assert.All(heard.Zip(heard.Skip(1)), static step => Assert.InRange(step.First - step.Second, 0, 0.1f));
    }

    [Theory]
    [InlineData("home")]
    [InlineData("to the friends")]
    public void No_toy_stands_in_the_way_out(string way)
    {
        UntilTitle(limit: 5);
        Enter();
        UntilWaysAreOpen();
        SceneController meadow = Current!;
        Piece bear = meadow.FindAllBelow<Piece>().First(static piece => piece.SKU == "bear");
        Vector2 toy = Camera.Main!.SceneToScreen(bear.Transform.Position).AsVector2();
        Input.Post(new FingerInput(2, FingerPhase.Began, toy));
        for (int frame = 1; frame <= 60; frame++)
        {
            Tick();
            Input.Post(new FingerInput(2, FingerPhase.Moved, Vector2.Lerp(toy, CornerOf(way), frame / 60f)));
        }
        Tick(60);
        Assert.True(bear.Find<TouchArea>()!.HitTest(new Vector3(CornerOf(way), 0)));
        GoOut(way);
        Until("the meadow is left", () => !meadow.Exists());
    }

    void UntilWaysAreOpen() => Until("both buttons are there", static () => Current!.FindBelow<HomeButton>() is { State: HomeButton.States.Showing }
        && Current.FindBelow<CrewPlaysetSceneCoordinator>()!.CrewButton!.Spring!.Scaleable!.Scale > 0.9f);

    static Vector2 CornerOf(string way) => way == "home" ? new(70, DeviceProfile.Current.Screen.Height - 70) : new(DeviceProfile.Current.Screen.Width - 70, DeviceProfile.Current.Screen.Height - 70);

    /// <summary>By the button in the corner. The one that leads home asks first.</summary>
    void GoOut(string way)
    {
        for (int tap = 0; tap < (way == "home" ? 2 : 1); tap++)
        {
            Input.Post(new FingerInput(1, FingerPhase.Began, CornerOf(way)));
            Tick(4);
            Input.Post(new FingerInput(1, FingerPhase.Ended, CornerOf(way)));
            Tick(tap == 0 && way == "home" ? 20 : 1);
        }
    }

    void PressBack()
    {
        Input.Post(new KeyInput(KeyCode.Escape, true));
        Tick();
        Input.Post(new KeyInput(KeyCode.Escape, false));
        UntilTitle(limit: 5);
    }

    void Enter()
    {
        Tap("hub-meadow");
        Until("the meadow is there", () => Navigator.State == ProjectNavigatorState.Content && Navigator.IsReady);
    }

    void Leave()
    {
        Until("the way home is open", static () => Current!.FindBelow<HomeButton>() is { State: HomeButton.States.Showing });
        Tap("Touch");
        Tick(20);
        Tap("Touch");
        UntilTitle(limit: 5);
        Tick(60);
    }

    /// <summary>Every piece goes where it has never been, and some onto others.</summary>
    void Shuffle()
    {
        foreach (Piece piece in Current!.FindAllBelow<Piece>())
        {
            if (piece.Socketable?.Socket is not { } socket)
                continue;
            piece.Moveable!.Position = new(m_Random.Next(-8, 30), m_Random.Next(-2, 3));
            DetacherUtil.Detach(socket, piece);
            Tick(6);
        }
    }

    /// <summary>What is where, from left to right.</summary>
    static (string What, float X)[] Describe() =>
    [
        ("view", Scene.FindAnywhere<ParallaxProjector>()!.ParallaxPosition.X),
        ($"{Scene.FindAnywhere<TimeStateManager>()!.TimeState}", 0),
        ($"{Scene.FindAnywhere<WeatherManager>()!.State}", 0),
        ("fire", Scene.FindAnywhere<Fire>()!.Ignited ? 1 : 0),
        .. Scene.FindAllAnywhere<VehicleMover>().Select(static vehicle => (vehicle.Name, vehicle.Transform.LocalPosition.X)),
        .. Scene.FindAllAnywhere<Piece>().Select(Describe).OrderBy(static piece => piece.What, StringComparer.Ordinal).ThenBy(static piece => piece.X),
    ];

    static (string What, float X) Describe(Piece piece)
    {
        Socket home = piece.Socketable!.Socket!;
        return ($"{piece.SKU} on {(home.Owner as Piece)?.SKU ?? home.Name}", piece.Moveable!.LocalPosition.X);
    }

    static void AssertSame((string What, float X)[] left, (string What, float X)[] found)
    {
        Assert.Equal(left.Select(static part => part.What), found.Select(static part => part.What));
        Assert.All(left.Zip(found), static part => Assert.True(Math.Abs(part.First.X - part.Second.X) < 0.05f, $"{part.First} is at {part.Second.X}."));
    }
}
