using DezoApp;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>Every place of the game, on every screen that a window can have.</summary>
public abstract class ScreenShapes : PackedGame
{
    static readonly (int Width, int Height)[] s_Shapes = [(180, 320), (240, 320), (240, 240), (320, 240), (320, 200), (320, 180), (420, 180), (640, 180)];

    public static IEnumerable<object[]> Shapes => s_Shapes.Select(static object[] (shape) => [shape.Width, shape.Height]);

    /// <summary>No drawing has it.</summary>
    static readonly Color s_Bare = new(1, 0, 1);

    protected ScreenShapes(Edition edition) : base(edition, TestWindow.Take())
    {
        DeviceProfile.Current.Screen.Resize(1280, 800);
        Session.Picture.DrawsScreen = false;
    }

    /// <summary>The picture reaches every edge, and all that leads on is within reach.</summary>
    protected void AssertFits()
    {
        List<string> wrong = [];
        foreach ((int width, int height) in s_Shapes)
        {
            ScreenFit.Resize(width, height);
            Tick(5);
            ScreenFit.Check(wrong);
            Camera.Main!.Background = s_Bare;
            Session.Picture.DrawsScreen = true;
            Tick();
            Session.Picture.DrawsScreen = false;
            Color32[] screen = Session.Picture.Capture().GetPixels();
            Assert.True(!screen.Contains((Color32)s_Bare), $"At {width} x {height}, {screen.Count(static pixel => pixel == (Color32)s_Bare) * 100f / screen.Length:0.0} % of the screen are bare.");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}

public sealed class ScreenShapeTests() : ScreenShapes(Edition.Theatre)
{
    [Theory, MemberData(nameof(Everywhere))]
    public void Every_place_fits(string[] way)
    {
        Follow(way);
        AssertFits();
    }

    [Theory, MemberData(nameof(Shapes))]
    public void What_is_let_down_comes_from_beyond_the_edge(int width, int height)
    {
        ScreenFit.Resize(width, height);
        Until("something waits to be let down", static () => Scene.FindAnywhere<ComeDown>() is not null, limit: 40);
        ComeDown[] coming = Scene.FindAllAnywhere<ComeDown>();
        Assert.DoesNotContain(coming, ScreenFit.ShowsAnyOf);
        Tick(120);
        Assert.All(coming, static thing => Assert.True(ScreenFit.ShowsAnyOf(thing)));
    }
}

public sealed class MeadowEditionShapeTests() : ScreenShapes(Edition.Meadow)
{
    [Fact]
    public void The_title_fits()
    {
        Until("the title is there", static () =>
            Current is TitleSceneController && Navigator.IsReady && StandaloneStore.StandaloneStore.Facade is { IsBusy: false, IsShowing: true }, limit: 40);
        Tick(120);
        AssertFits();
    }
}
