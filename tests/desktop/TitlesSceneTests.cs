using Desktop.Scenes;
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

    static Button? Find(string part, string button) => Scene.FindAllAnywhere<Transform>().FirstOrDefault(found => found.Name == part)?.SceneObject.FindAllBelow<Button>().FirstOrDefault(found => found.Name == button);
}
