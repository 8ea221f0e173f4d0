using Desktop.Scenes;
using DezoApp.Content;
using DezoApp.ContentDownloader;
using DezoApp.Project;
using DezoNavigation;
using Stagehand.UI;

namespace Tests.Desktop;

public sealed class TitlesSceneTests() : TestSession(null, Path.Combine(AppContext.BaseDirectory, "content"), Directory.CreateTempSubdirectory("titles").FullName)
{
    public override void Dispose()
    {
        string data = Session.Settings.DataFolder!;
        Assert.All(TakeLog(), static text => Assert.Contains("AssetBundleReference.Dispose()", text));
        base.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void A_title_comes_in_and_is_played_without_a_network()
    {
        TitlesScene.Open();
        Until("the page is there", static () => Find("treehouse", "main")?.Clicked is not null);
        ContentDownloadItem title = ContentDownloader.Instance!.GetContentDownloadItem(ProjectInfo.Instance!.ContentInfo![0]);
        // From now on nothing comes slowly.
        Find("page", "server")!.Clicked!();
        Find("treehouse", "main")!.Clicked!();
        Until("it has come", () => title.State == ContentDownloadState.Complete, limit: 60);
        Find("page", "network")!.Clicked!();
        Tick(2);
        Find("treehouse", "main")!.Clicked!();
        ProjectNavigator navigator = ProjectNavigator.Instance!;
        Until("it is played", () => navigator is { State: ProjectNavigatorState.Content, IsReady: true }, limit: 20);
        Assert.Equal("Treehouse", SceneNavigator.Instance!.CurrentSceneController!.SceneObject.Scene!.Name);
        navigator.NavigateToProject();
        Until("the page is there again", () => navigator is { State: ProjectNavigatorState.Project, IsReady: true } && Find("treehouse", "main") is not null, limit: 20);
    }

    [Fact]
    public void A_title_that_was_damaged_on_the_disk_comes_anew()
    {
        TitlesScene.Open();
        Until("the page is there", static () => Find("treehouse", "main")?.Clicked is not null);
        Find("page", "server")!.Clicked!();
        ProjectNavigator navigator = ProjectNavigator.Instance!;
        ContentInfo title = ProjectInfo.Instance!.ContentInfo![0];
        Play();
        string file = Directory.GetFiles(Path.Combine(Session.Settings.DataFolder!, "bundles"), "treehouse-scenes.*").Single();
        byte[] bytes = File.ReadAllBytes(file), damaged = [.. bytes];
        damaged.AsSpan(bytes.Length / 2, 64).Fill(7);
        File.WriteAllBytes(file, damaged);

        navigator.NavigateToContent(title, false);
        Until("it can't be played", () => navigator is { State: ProjectNavigatorState.Error, IsReady: true }, limit: 20);
        navigator.NavigateToProject();
        Until("the page is there again", () => navigator is { State: ProjectNavigatorState.Project, IsReady: true }, limit: 20);
        Play();
        Assert.Equal(bytes, File.ReadAllBytes(file));
        Assert.NotEmpty(TakeLog());

        void Play()
        {
            navigator.NavigateToContent(title, false);
            Until("it is played", () => navigator is { State: ProjectNavigatorState.Content, IsReady: true }, limit: 60);
            navigator.NavigateToProject();
            Until("the page is there again", () => navigator is { State: ProjectNavigatorState.Project, IsReady: true }, limit: 20);
        }
    }

    static Button? Find(string part, string button) =>
        Scene.FindAllAnywhere<Transform>().FirstOrDefault(found => found.Name == part)?.SceneObject.FindAllBelow<Button>().FirstOrDefault(found => found.Name == button);
}
