using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using PaperTheatre;

namespace Tests.AppShell;

/// <summary>The packed game on a disk that has lost a part of it. No child may be left before a picture that answers to nothing.</summary>
public sealed class DamagedGameTests() : TestSession(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
{
    /// <summary>Lies before the game's own bundle.</summary>
    sealed class Damage(string[] scenes) : IAssetSource
    {
        public StoredAsset? Find(string guidOrPath) => scenes.Any(scene => guidOrPath.EndsWith($"/{scene}"))
            ? new(guidOrPath, guidOrPath, AssetFormats.Scene, static () => throw new BadDataException("it is damaged"))
            : null;

        public StoredAsset? FindNamed(string name) => null;
    }

    static SceneController? Current => SceneNavigator.Instance?.CurrentSceneController;

    void Begin(params string[] damaged)
    {
        Assets.Add(new Damage(damaged));
        Beginning.Run();
    }

    [Fact]
    public void Without_its_film_the_game_begins_with_the_title()
    {
        Begin("Intro");
        Until("the title is there", static () => Current is HubSceneController && ProjectNavigator.Instance!.IsReady);
        Assert.NotEmpty(TakeLog());
    }

    [Fact]
    public void Without_its_title_it_says_so_and_can_be_asked_again()
    {
        Begin("Title");
        for (int i = 0; i < 2; i++)
        {
            Until("the sign is up", static () => Current is NavigateToErrorSceneController && ProjectNavigator.Instance!.IsReady);
            Tick(10);
            ((NavigateToErrorSceneController)Current!).Retry();
            Assert.Equal(ProjectNavigatorState.NavigateToProject, ProjectNavigator.Instance!.State);
        }
        Assert.NotEmpty(TakeLog());
    }

    [Fact]
    public void With_nothing_to_show_it_gives_up()
    {
        Begin("Title", "Error");
        Until("it gives up", () => Session.Failure is not null);
        Assert.NotEmpty(TakeLog());
    }
}
