using DezoLocalization;
using DezoStore;
using DezoStore.Dev;
using Desktop.Scenes;

namespace Tests.Desktop;

public sealed class WalkSceneTests : TestSession
{
    readonly StoreLocalizationViewController m_Walker;

    public WalkSceneTests() : base(contentFolder: Path.Combine(Directory.CreateTempSubdirectory().FullName, "content"))
    {
        m_Walker = WalkScene.Open();
        Tick(2);
    }

    string Folder => Path.GetDirectoryName(Session.Settings.ContentFolder)!;
    string Shown => m_Walker.View.View!.Name;

    void Press(KeyCode key)
    {
        Input.Post(new KeyInput(key, true));
        Tick();
        Input.Post(new KeyInput(key, false));
        Tick();
    }

    public override void Dispose()
    {
        Directory.Delete(Folder, recursive: true);
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void A_walk_shows_every_page_in_every_language_and_leaves_the_language_as_it_was()
    {
        HashSet<string> seen = [];
        int completed = 0, calls = 0;
        m_Walker.OnAutomatedCaptureComplete += _ => completed++;
        m_Walker.StartAutomatedCapture(new() { Restart = true, IncludeAllLanguages = true }, () => calls++);
        Assert.False(m_Walker.IsGuiVisible);
        while (m_Walker.IsCycling)
        {
            Tick();
            seen.Add(m_Walker.AutoPlayInfo);
        }
        Tick();
        seen.ExceptWith(["Starting", "Complete"]);
        Assert.Equal(StorePrefs.Instance.Views.ViewReferences.Count * Language.DefaultLanguages.Count, seen.Count);
        Assert.Equal((1, 1, 1), (completed, calls, m_Walker.AutoPlayProgress));
        Assert.Equal("en-US", Locale.Current.PreferredLanguages[0].Identifier);
        Assert.Equal(Path.Combine(Folder, "ZumaraStoreScreens"), StoreLocalizationViewController.LastOutputFilePath);

        m_Walker.StartAutomatedCapture(new() { DelaySeconds = 1 }, () => calls++);
        Tick(100);
        Press(KeyCode.Escape);
        Assert.Equal((false, true, 1, 2), (m_Walker.IsCycling, m_Walker.IsGuiVisible, completed, calls));
    }

    [Fact]
    public void Keys_lead_round_through_pages_and_languages()
    {
        string first = Shown;
        Press(KeyCode.Left);
        Assert.Equal(m_Walker.Views.Count - 1, m_Walker.Index);
        Assert.Equal(m_Walker.Views[^1].Name, Shown);
        Press(KeyCode.Right);
        Assert.Equal(first, Shown);
        Assert.Single(m_Walker.Canvas!.SceneObject.FindAllBelow<AnimatedView>());
        foreach ((KeyCode key, string language) in ((KeyCode, string)[])[(KeyCode.Comma, "pt-BR"), (KeyCode.Period, "de"), (KeyCode.Period, "en")])
        {
            Press(key);
            Assert.Equal(language, Locale.Current.PreferredLanguages[0].Identifier);
        }
    }

    [Fact]
    public void Pictures_lie_where_their_path_says()
    {
        ViewStruct shown = new(m_Walker.View.View, "12 3");
        string page = DefaultViewCapture.GetViewShotName(shown.View)!;
        foreach (ILocalizationScreenCapture capture in (ILocalizationScreenCapture[])[new DefaultViewCapture(), new CSVViewCapture()])
        {
            capture.InitializeCapture();
            for (int i = 0; i < 2; i++)
                m_Walker.StartRoutine(capture.CaptureScreenshot("-2", shown, new("de")));
            capture.CompleteCapture();
        }
        string[] files = [.. Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Select(path => Path.GetRelativePath(Folder, path).Replace('\\', '/')).Order(StringComparer.Ordinal)];
        Assert.Equal(
            [
                "CSVViewScreens/CSVViewScreens.csv", $"CSVViewScreens/123_{page}.png", $"ZumaraStoreScreens/Languages/de/de-{page}-2.png",
                $"ZumaraStoreScreens/Platforms/GooglePlay/{page}-de-2.png", $"ZumaraStoreScreens/StoreLocalizationView/{page}/{page}-de-2.png",
            ],
            files.Order(StringComparer.OrdinalIgnoreCase).OrderBy(static path => !path.EndsWith(".csv", StringComparison.Ordinal)));
        Assert.All(files.Where(static path => path.EndsWith(".png", StringComparison.Ordinal)), path => Assert.NotEmpty(File.ReadAllBytes(Path.Combine(Folder, path))));
        string line = $"""12 3,{page},<img src="123_{page}.png" alt="123_{page}.png" height="300">""";
        Assert.Equal($"GUID, Name, Image\n{line}\n{line}", File.ReadAllText(Path.Combine(Folder, "CSVViewScreens/CSVViewScreens.csv")));
    }
}
