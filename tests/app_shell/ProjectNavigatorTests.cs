using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoCore.AssetBundles;
using DezoCore.Submodules;
using DezoNavigation;
using DezoTouch;
using Tests.Engine;

namespace Tests.AppShell;

/// <summary>A scene that only has to be there.</summary>
sealed class PlainSceneController : SceneController;

/// <summary>Writes down what the navigator asks of it, and can fail.</summary>
sealed partial class DiaryContentInfo : ContentInfo
{
    public List<string> Diary = [];
    public string FailsAt = "";

    public override void OnProjectNavigatorWillActivateContent() => Note("will activate");
    public override void OnProjectNavigatorDidActivateContent() => Note("did activate");
    public override void OnProjectNavigatorWillDeactivateContent() => Note("will deactivate");
    public override void OnProjectNavigatorDidDeactivateContent() => Note("did deactivate");

    void Note(string what)
    {
        Diary.Add($"{Name} {what}");
        if (what == FailsAt)
            throw new InvalidOperationException($"{what} fails");
    }
}

/// <summary>A project with a title and two contents whose bundles come from the test.</summary>
public sealed class ProjectNavigatorTests : TestSession
{
    static readonly string[] s_Cages = [.. Enumerable.Range(1, 12).Select(static number => $"zoo/Cage{number}")];

    readonly List<string> m_Diary = [];
    readonly Dictionary<string, string> m_Errors = [];
    readonly StoredContent m_Stored;
    readonly MemoryAssets m_Assets = new();
    readonly DiaryContentInfo m_Zoo, m_Sea;

    public ProjectNavigatorTests()
    {
        string[] scenes = ["title", "way-in", "way-back", "error", "zoo/Main", .. s_Cages, "sea/Main"];
        m_Stored = new(scenes);
        Assets.Add(m_Assets);
        m_Assets.Put("named/AssetBundleMap", AssetFormats.Text, BundleMap(AssetBundleAdaptorType.StreamingAssets));
        AssetBundleReference.CreateAdaptor = name => new Adaptor(name, m_Errors.GetValueOrDefault(name));
        foreach (string name in scenes)
            PutScene(name);
        (m_Zoo, m_Sea) = (MakeContent("zoo"), MakeContent("sea"));
        m_Stored.PutNamed(nameof(SubmoduleMap), new SubmoduleMap
        {
            Elements = [new SubmoduleMapElement("animals", "zoo", typeof(DiaryContentInfo).FullName!)],
        });
        m_Stored.PutNamed(nameof(ProjectInfo), new ProjectInfo
        {
            ContentInfo = [m_Zoo, m_Sea],
            MainScene = new("title"),
            NavigateToContentScene = new("way-in"),
            NavigateToProjectScene = new("way-back"),
            NavigateToErrorScene = new("error"),
        });
        new StartPlan { FirstScene = "title", AfterFirstScene = [ProjectNavigator.Init] }.Run();
        WriteDiary();
    }

    /// <summary>Whoever leaves a content lets go of its bundles, which is told. Whoever quits there does so, too, and nothing is wrong.</summary>
    public override void Dispose()
    {
        Assert.All(TakeLog(), text => Assert.Contains("AssetBundleReference.Dispose()", text));
        base.Dispose();
    }

    static ProjectNavigator Navigator => ProjectNavigator.Instance!;
    static string CurrentScene => SceneNavigator.Instance!.CurrentScene.Guid!;

    /// <summary>A bundle that comes in, or fails, in its third frame.</summary>
    sealed class Adaptor(string name, string? failure) : IAssetBundleAdaptor
    {
        int m_Frames;
        public Bundle? assetBundle => null;
        public string assetBundleName => name;
        public string? error => isDone ? failure : null;
        public bool isDone => m_Frames > 2;
        public float progress => m_Frames / 3f;
        public bool canSkipLowDiskSpaceCheck => true;
        public bool KeepWaiting => m_Frames++ < 2;
        public void Dispose() { }
    }

    static string BundleMap(AssetBundleAdaptorType type)
    {
        IEnumerable<string> bundles = ((string[])["zoo", "zoo-scenes", "sea", "sea-scenes"])
            .Select(name => $$"""{ "name": "{{name}}", "hash": "{{new string('1', 32)}}", "adaptorType": {{(int)type}} }""");
        return $$"""{ "assetBundles": [{{string.Join(',', bundles)}}] }""";
    }

    void PutScene(string name)
    {
        SceneObject scene = Author.Object(name);
        Author.Add<PlainSceneController>(scene);
        m_Stored.PutScene(name, scene);
    }

    DiaryContentInfo MakeContent(string name)
    {
        DiaryContentInfo content = new()
        {
            Name = name,
            Diary = m_Diary,
            ResourceAssetBundleName = name,
            SceneAssetBundleName = $"{name}-scenes",
            m_MainScene = new($"{name}/Main"),
            DynamicsManager = new(),
            Physics2DSettings = new(),
            TimeManager = Author.Data<TimeManager>(),
        };
        Assets.Adopt($"{name}-info", content);
        foreach (DataAsset settings in (DataAsset[])[content.DynamicsManager, content.Physics2DSettings, content.TimeManager])
            Assets.Adopt($"{name}-{settings.GetType().Name}", settings);
        return content;
    }

    void WriteDiary()
    {
        ProjectNavigator on = Navigator;
        on.WillNavigateToContent += content => m_Diary.Add($"> will navigate to {content.Name}");
        on.NavigateToContentWillLoadAssetBundles += content => m_Diary.Add($"> will load bundles of {content.Name}");
        on.NavigateToContentDidLoadAssetBundles += (content, isThere) => m_Diary.Add($"> did load bundles of {content.Name}: {isThere}");
        on.NavigateToContentWillLoadMainScene += content => m_Diary.Add($"> will load scene of {content.Name}");
        on.NavigateToContentDidLoadMainScene += (content, isThere) => m_Diary.Add($"> did load scene of {content.Name}: {isThere}");
        on.DidNavigateToContent += content => m_Diary.Add($"> did navigate to {content.Name} ({on.State}, {CurrentScene})");
        on.WillNavigateToProject += content => m_Diary.Add($"> will leave {content?.Name}");
        on.WillExitFromContent += content => m_Diary.Add($"> will exit {content.Name}");
        on.DidExitFromContent += content => m_Diary.Add($"> did exit {content.Name}");
        on.DidNavigateToProject += content => m_Diary.Add($"> did leave {content?.Name} ({on.State}, {CurrentScene})");
        on.WillNavigateToError += (content, error, type, _) => m_Diary.Add($"> will tell of {error} ({content?.Name}, {type})");
        on.DidNavigateToError += (_, error, _, _) => m_Diary.Add($"> did tell of {error} ({on.State}, {CurrentScene})");
    }

    string[] TakeDiary()
    {
        string[] diary = [.. m_Diary];
        m_Diary.Clear();
        return diary;
    }

    void Arrive()
    {
        Until("the navigator has arrived", () => Navigator.IsReady, limit: 20);
        Assert.True(TouchDispatcher.Instance!.IsEnabled);
        Tick(2);
        Assert.Empty(Navigator.Transform.Children);
    }

    static readonly string[] s_Entered =
    [
        "> will navigate to zoo", "zoo will activate", "> will load bundles of zoo", "> did load bundles of zoo: True", "zoo did activate",
        "> will load scene of zoo", "> did load scene of zoo: True", "> did navigate to zoo (Content, zoo/Main)",
    ];

    [Fact]
    public void Into_a_content_on_to_another_and_home_again()
    {
        m_Zoo.TimeManager.m_TimeScale = 0.5f;
        Navigator.NavigateToContent(m_Zoo, false);
        Assert.False(TouchDispatcher.Instance!.IsEnabled);
        Assert.False(Navigator.TryNavigateToContent(m_Sea, true));
        Assert.Equal("Cannot navigate to content. Is Ready? False | Current State: NavigateToContent | Content Info: sea (DiaryContentInfo)",
            Assert.Throws<InvalidOperationException>(() => Navigator.NavigateToContent(m_Sea, false)).Message);
        Arrive();
        Assert.Equal(s_Entered, TakeDiary());
        Assert.Equal((m_Zoo, 0.5f), (Navigator.ContentInfo, Clock.Scale));
        Assert.False(Navigator.CanNavigateToContent(m_Zoo, true) || Navigator.CanNavigateToContent(m_Sea, false));

        Navigator.NavigateToContent(m_Sea, true);
        Arrive();
        Assert.Equal(
        [
            "> will navigate to sea", "> will exit zoo", "zoo will deactivate", "zoo did deactivate", "> did exit zoo", "sea will activate",
            "> will load bundles of sea", "> did load bundles of sea: True", "sea did activate", "> will load scene of sea", "> did load scene of sea: True",
            "> did navigate to sea (Content, sea/Main)",
        ], TakeDiary());
        Assert.Equal(1, Clock.Scale);

        Navigator.NavigateToProject();
        Arrive();
        Assert.Equal(["> will leave sea", "> will exit sea", "sea will deactivate", "sea did deactivate", "> did exit sea", "> did leave sea (Project, title)"], TakeDiary());
        Assert.Equal((null, null, null), (Navigator.ContentInfo, Navigator.ResourceAssetBundle, Navigator.SceneAssetBundle));
        Assert.Equal("Cannot navigate to project. Is Ready? True | Current State: Project | Content Info: ", Assert.Throws<InvalidOperationException>(Navigator.NavigateToProject).Message);
        TakeLog();
        Assert.Empty(AssetBundleReference.References);
    }

    [Theory]
    [InlineData(LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError, AssetBundleAdaptorType.HostedAssetBundle, NetworkKind.None, ProjectNavigatorError.LowDiskSpace)]
    [InlineData(AssetBundleAdaptorError.NoInternet, AssetBundleAdaptorType.StreamingAssets, NetworkKind.LocalArea, ProjectNavigatorError.OdrErrorNoInternet)]
    [InlineData(AssetBundleAdaptorError.NoInternet, AssetBundleAdaptorType.HostedAssetBundle, NetworkKind.Carrier, ProjectNavigatorError.OdrErrorNoWiFi)]
    [InlineData("it is broken", AssetBundleAdaptorType.StreamingAssets, NetworkKind.None, ProjectNavigatorError.OdrErrorUnknown)]
    [InlineData("it is broken", AssetBundleAdaptorType.HostedAssetBundle, NetworkKind.Carrier, ProjectNavigatorError.OdrErrorNoWiFi)]
    [InlineData("it is broken", AssetBundleAdaptorType.CloudContentDelivery, NetworkKind.None, ProjectNavigatorError.OdrErrorNoInternet)]
    public void A_broken_bundle_is_told_and_can_be_tried_again(string failure, AssetBundleAdaptorType type, NetworkKind network, ProjectNavigatorError error)
    {
        m_Assets.Put("named/AssetBundleMap", AssetFormats.Text, BundleMap(type));
        DeviceProfile.Current.Network = network;
        m_Errors["zoo"] = failure;
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        Assert.Equal(
        [
            "> will navigate to zoo", "zoo will activate", "> will load bundles of zoo", "> did load bundles of zoo: False",
            $"> will tell of {error} (zoo, {type})", $"> did tell of {error} (Error, error)",
        ], TakeDiary());
        Assert.Equal((m_Zoo, error), (Navigator.ContentInfo, Navigator.Error));
        Assert.Contains(TakeLog(), text => text.EndsWith(failure));

        m_Errors.Clear();
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        Assert.Equal([s_Entered[0], "> will exit zoo", "zoo will deactivate", "zoo did deactivate", "> did exit zoo", .. s_Entered[1..]], TakeDiary());
        Assert.Equal(error, Navigator.Error);
        TakeLog();
    }

    /// <summary>What goes wrong inside a content must never leave a child before a scene that answers to nothing.</summary>
    [Theory]
    [InlineData("will activate", "error")]
    [InlineData("did activate", "error")]
    [InlineData("no scene", "error")]
    [InlineData("will deactivate", "title")]
    [InlineData("did deactivate", "title")]
    [InlineData("no error scene", "title")]
    public void Whatever_fails_the_way_ends_where_it_goes_on(string failure, string end)
    {
        m_Zoo.FailsAt = failure;
        if (failure.StartsWith("no "))
            m_Stored.Remove("zoo/Main");
        if (failure == "no error scene")
            m_Stored.Remove("error");
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        if (Navigator.State == ProjectNavigatorState.Content)
        {
            Navigator.NavigateToProject();
            Arrive();
        }
        Assert.Equal(end, CurrentScene);
        Assert.Equal(end == "error" ? ProjectNavigatorState.Error : ProjectNavigatorState.Project, Navigator.State);
        Assert.NotEmpty(TakeLog());
        Assert.True(Navigator.CanNavigateToContent(m_Sea, false));
    }

    /// <summary>The button is wired as in most titles.</summary>
    [Fact]
    public void A_title_that_is_played_standing_turns_the_device_until_its_home_button_leads_back()
    {
        SceneObject scene = Author.Object("shore");
        Author.Add<Brenwy.SkinnyAppSceneController>(scene);
        Author.Add<HomeButton>(Author.Object("home button", scene));
        m_Stored.PutScene("sea/Main", scene);
        DeviceScreen screen = DeviceProfile.Current.Screen;
        screen.RotatesToLandscapeRight = false;
        Brenwy.ContentInfo shore = new()
        {
            ResourceAssetBundleName = m_Sea.ResourceAssetBundleName,
            SceneAssetBundleName = m_Sea.SceneAssetBundleName,
            m_MainScene = m_Sea.MainScene,
            DynamicsManager = m_Sea.DynamicsManager,
            Physics2DSettings = m_Sea.Physics2DSettings,
            TimeManager = m_Sea.TimeManager,
        };
        Navigator.NavigateToContent(shore, false);
        Arrive();
        Assert.Equal((800, 1280, false, false), (screen.Width, screen.Height, screen.RotatesToLandscapeLeft, screen.RotatesToLandscapeRight));
        SceneNavigator.Instance!.CurrentSceneController!.FindBelow<HomeButton>()!.Action!();
        Arrive();
        Assert.Equal((1280, 800, true, false), (screen.Width, screen.Height, screen.RotatesToLandscapeLeft, screen.RotatesToLandscapeRight));
        Assert.Equal("title", CurrentScene);
        TakeLog();
    }

    [Fact]
    public void What_a_content_has_sent_for_does_not_come_after_it_was_left()
    {
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        foreach (string cage in s_Cages)
            SceneNavigator.Instance!.LoadScene(new(cage));
        Navigator.NavigateToProject();
        Arrive();
        Tick(60);
        Assert.DoesNotContain(s_Cages[^1], m_Stored.TakeReads());
        Assert.DoesNotContain(Scene.Loaded.ToArray(), static scene => scene.Path.StartsWith("zoo"));
        TakeLog();
    }

    [Fact]
    public void On_demand_resources_need_the_internet()
    {
        m_Assets.Put("named/AssetBundleMap", AssetFormats.Text, BundleMap(AssetBundleAdaptorType.OnDemandResources));
        DeviceProfile.Current.Network = NetworkKind.Carrier;
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        Assert.Equal((ProjectNavigatorError.OdrErrorNoWiFi, "error"), (Navigator.Error, CurrentScene));
        Navigator.DownloadViaWiFiOnly = false;
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        Assert.Equal("zoo/Main", CurrentScene);
        TakeLog();
    }

    [Fact]
    public void The_way_can_go_on_from_where_it_is_told_that_it_has_ended()
    {
        Navigator.DidNavigateToContent += content =>
        {
            if (content == m_Zoo)
                Navigator.NavigateToContent(m_Sea, true);
        };
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        Assert.Equal("sea/Main", CurrentScene);
        TakeLog();
    }

    [Fact]
    public void The_back_key_leads_home_unless_a_view_takes_it()
    {
        BackButtonController.Instance!.ShouldEnable = true;
        Navigator.NavigateToContent(m_Zoo, false);
        Arrive();
        SceneObject view = new("view");
        view.Add<KeyTaker>();
        Press();
        Assert.Equal(ProjectNavigatorState.Content, Navigator.State);
        view.DestroyNow();
        Press();
        Assert.Equal(ProjectNavigatorState.NavigateToProject, Navigator.State);
        Arrive();
        // Among several contents, the title is not the end of the game.
        Press();
        Assert.Equal((ProjectNavigatorState.Project, "title"), (Navigator.State, CurrentScene));
        TakeLog();

        void Press()
        {
            Input.Post(new KeyInput(KeyCode.Escape, true));
            Input.Post(new KeyInput(KeyCode.Escape, false));
            Tick();
        }
    }

    sealed class KeyTaker : Component
    {
        protected override void Update() => Input.Take(KeyCode.Escape);
    }
}
