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

    /// <summary>The same for every sound and every drawing of the whole game.</summary>
    sealed class Silence : IAssetSource, IDisposable
    {
        readonly Bundle[] m_Bundles = [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content")).Where(static file => Path.GetExtension(file) == "").Select(Bundle.Open)];

        public StoredAsset? Find(string guidOrPath) =>
            m_Bundles.Select(bundle => bundle.Find(guidOrPath)).FirstOrDefault(static asset => asset is not null) is { } found && AssetFormats.HasStandIn(found)
            ? new(found.Guid, found.Path, found.Format, static () => throw new BadDataException("it is damaged")) { WasGood = true }
            : null;

        public StoredAsset? FindNamed(string name) => null;

        public void Dispose() => Array.ForEach(m_Bundles, static bundle => bundle.Dispose());
    }

    static SceneController? Current => SceneNavigator.Instance?.CurrentSceneController;

    void Begin(params string[] damaged)
    {
        Assets.Add(new Damage(damaged));
        Beginning.Run();
    }

    [Fact]
    public void Sounds_and_drawings_that_are_damaged_keep_a_child_from_nothing()
    {
        using Silence silence = new();
        Assets.Add(silence);
        Beginning.Run();
        Until("the title is there", static () => Current is HubSceneController && ProjectNavigator.Instance!.IsReady, limit: 60);
        foreach (string title in (string[])["meadow", "friends", "sky", "painting"])
        {
            Beginning.OpenTitle(title);
            Until($"{title} is there", static () => ProjectNavigator.Instance is { State: ProjectNavigatorState.Content, IsReady: true }, limit: 30);
            Tick(120);
            ProjectNavigator.Instance!.NavigateToProject();
            Until("the title is back", static () => ProjectNavigator.Instance is { State: ProjectNavigatorState.Project, IsReady: true }, limit: 30);
        }
        Assert.DoesNotContain(TakeLog(), static text => !text.EndsWith("The game goes on without it.") && !text.Contains("AssetBundleReference.Dispose()"));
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
