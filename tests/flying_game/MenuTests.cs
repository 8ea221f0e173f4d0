using DezoApp.Project;
using PaperTheatre;
using Quillory;
using Tests.AppShell;

namespace Tests.FlyingGame;

public sealed class MenuTests : PackedGame
{
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(768, 1024)]
    [InlineData(1000, 1001)]
    [InlineData(1000, 1000)]
    [InlineData(1024, 768)]
    [InlineData(1280, 800)]
    [InlineData(2520, 1080)]
    public void Both_seasons_are_seen_in_a_room_that_fills_every_screen(int width, int height)
    {
        Camera eye = Open(width, height);
        foreach (MenuButton season in Current!.FindAllBelow<MenuButton>())
        {
            foreach (Renderer part in season.FindAllBelow<Renderer>())
            {
                Vector3 from = eye.SceneToViewport(part.Bounds.Min), to = eye.SceneToViewport(part.Bounds.Max);
                Assert.True(from is { X: >= 0, Y: >= 0 } && to is { X: <= 1, Y: <= 1 }, $"{part.Name} leaves the picture.");
            }
        }
        Bounds room = Current!.FindAllBelow<Renderer>().First(static part => part.Name == "menu-room").Bounds;
        Vector3 lowest = eye.SceneToViewport(room.Min), highest = eye.SceneToViewport(room.Max);
        Assert.True(lowest is { X: <= 0.001f, Y: <= 0.001f } && highest is { X: >= 0.999f, Y: >= 0.999f }, "The room ends in the picture.");
    }

    /// <summary>There is room for them on high screens. On others, only their tips would be in the picture.</summary>
    [Theory]
    [InlineData(1000, 1000)]
    [InlineData(1280, 1024)]
    [InlineData(1024, 768)]
    public void Nothing_on_the_floor_or_the_ceiling_peeps_over_the_edge(int width, int height)
    {
        Camera eye = Open(width, height);
        Renderer[] things = [.. Current!.FindAllBelow<Transform>().Where(static part => part.Name is "floor" or "ceiling").SelectMany(static part => part.FindAllBelow<Renderer>())];
        Assert.NotEmpty(things);
        foreach (Renderer thing in things)
            Assert.True(eye.SceneToViewport(thing.Bounds.Min).Y >= 1 || eye.SceneToViewport(thing.Bounds.Max).Y <= 0, $"{thing.Name} peeps over the edge.");
    }

    Camera Open(int width, int height)
    {
        DeviceProfile.Current.Screen.Resize(width, height);
        Beginning.OpenTitle("sky");
        Until("the menu is there", static () => Navigator is { State: ProjectNavigatorState.Content, IsReady: true } && Current is MenuSceneController);
        return Current!.FindBelow<Camera>()!;
    }
}
