using DezoCrew.Creator.Views.Controls;
using DezoNavigation;
using DezoPlayset.Pieces;
using Desktop.Scenes;

namespace Tests.Desktop;

/// <summary>Each developers' scene, in every shape that a window can have.</summary>
public sealed class EverySceneTests() : TestSession(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
{
    static readonly (int Width, int Height)[] s_Shapes = [(1280, 800), (900, 1600), (1000, 1000), (2100, 900)];

    /// <summary>Without those that show the same as another one, or more of it.</summary>
    public static TheoryData<string> Names => [.. DeveloperScenes.All.Keys.Except(["accounts-offline", "crowd", "slow", "statistics-online", "walk-pictures"])];

    [Theory, MemberData(nameof(Names))]
    public void What_is_there_is_on_the_screen_and_whole_and_what_waits_is_not(string scene)
    {
        DeveloperScenes.All[scene]();
        Tick(60);
        Until("the way there is over", static () => SceneNavigator.Instance is not { IsReady: false });
        List<string> wrong = [];
        foreach ((int width, int height) in s_Shapes)
        {
            ScreenFit.Resize(width, height);
            Tick(5);
            ScreenFit.Check(wrong);
            wrong.AddRange(Scene.FindAllAnywhere<Piece>().Where(static piece => !ScreenFit.Shows(piece.Transform))
                .Select(piece => $"At {width} x {height}, '{piece.Name}' is out of sight."));
            wrong.AddRange(Scene.FindAllAnywhere<WaypointMover>().Where(static page => page.IsAtWaypoint(0) && ScreenFit.ShowsAnyOf(page))
                .Select(page => $"At {width} x {height}, '{page.Name}' is seen while it waits."));
            wrong.AddRange(ScreenFit.FindCutOff().Select(name => $"At {width} x {height}, '{name}' is cut off."));
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}
