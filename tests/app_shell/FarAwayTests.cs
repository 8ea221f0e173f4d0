using DezoApp.Project;
using DezoNavigation;
using PaperTheatre;
using Stagehand.UI;

namespace Tests.AppShell;

/// <summary>A content of the packed game that would have to come over a network first.</summary>
public sealed class FarAwayTests() : TestSession(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"), dataFolder: Directory.CreateTempSubdirectory("far-away").FullName)
{
    public override void Dispose()
    {
        string data = Session.Settings.DataFolder!;
        base.Dispose();
        Directory.Delete(data, recursive: true);
    }

    /// <summary>Parents can help with each of them, once they know which it is.</summary>
    [Theory]
    [InlineData(NetworkKind.None, 1 << 30, "internet")]
    [InlineData(NetworkKind.Carrier, 1 << 30, "WiFi")]
    [InlineData(NetworkKind.LocalArea, 0, "space")]
    [InlineData(NetworkKind.LocalArea, 1 << 30, "went wrong")]
    public void The_sign_says_what_keeps_it_away(NetworkKind network, long disk, string reason)
    {
        (DeviceProfile.Current.Network, DeviceProfile.Current.AvailableDisk) = (network, disk);
        Beginning.Run();
        Beginning.OpenTitle("treehouse");
        Until("the sign is up", static () => ProjectNavigator.Instance is { State: ProjectNavigatorState.Error, IsReady: true });
        Assert.Contains(reason, SceneNavigator.Instance!.CurrentSceneController!.FindBelow<Label>()!.Text);
        Assert.NotEmpty(TakeLog());
    }
}
