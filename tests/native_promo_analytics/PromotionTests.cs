using DezoApp;
using DezoAudio;
using DezoBiz;
using DezoPlatform;
using DezoTouch;
using Server;
using Stagehand.UI;
using Tests.AppShell;

namespace Tests.NativePromoAnalytics;

/// <summary>The title with another title's tile on it, which comes from a real server.</summary>
public sealed class PromotionTests : PackedGame
{
    const string Tile = "/api/titleTile", Picture = "/titles/boat-200.png", Page = "/titles/page/boat";

    readonly TestServer m_Server = TestServer.Start();

    public PromotionTests()
    {
        Scene.FindAnywhere<BootstrapSceneController>()!.NextScene = new(Assets.Find("content/app/scenes/Title.scene")!.Guid);
        PlatformUtil.GetSettings<ServiceOptions>()!.Mode = ServiceMode.Development;
        (ServiceDebug.ConfigUrl, ServiceDebug.PromoUrl) = ($"{m_Server.Address}/appList", m_Server.Address + Tile);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_Server.Dispose();
    }

    static Controller Controller => Controller.Instance!;
    static DezoBiz.Content Shown => Controller.Promo!.Content!;
    static bool TouchesComeIn => TouchDispatcher.Instance!.IsEnabled && !Controller.IsWebViewLoading;
    static PromoPage? OpenPage => Scene.FindAnywhere<PromoPage>();

    void UntilTile() => Until("the tile is there", static () => Controller.Instance?.Promo?.Content?.State == ContentState.On, limit: 40);
    void UntilLoaded() => Until("the load has ended", static () => Controller.Instance?.Service is { IsLoaded: true } && Controller.Promo!.State != PromoState.Loading, limit: 80);

    /// <summary>Takes a step that asks the server, which then answers in this way. One that says nothing has done so for half a minute.</summary>
    void Ask(string path, Answer answer, Action ask)
    {
        m_Server.Switch(path, answer);
        int before = CountRequests();
        ask();
        Until("the server was asked", () => CountRequests() > before);
        Time.Skip(TimeSpan.FromSeconds(answer == Answer.Never ? 31 : 0));

        int CountRequests() => m_Server.Requests.Count(request => request.Path == path);
    }

    void Touch(Vector2 place)
    {
        Input.Post(new FingerInput(1, FingerPhase.Began, place));
        Tick(4);
        Input.Post(new FingerInput(1, FingerPhase.Ended, place));
        Tick(2);
    }

    void TouchTile() => Touch(Shown.Button!.Camera!.SceneToScreen(Shown.Button.Transform.Position).AsVector2());

    [Fact]
    public void The_tile_leads_to_a_page_and_back_to_the_title_as_it_was()
    {
        UntilTile();
        Assert.True(TouchesComeIn);
        TitleSceneController title = (TitleSceneController)Current!;
        Until("the music plays", () => title.MusicPlayer is { Source.IsPlaying: true });
        foreach (bool isByKey in (bool[])[false, true])
        {
            TouchTile();
            Assert.Equal((false, false, 0), (TouchesComeIn, title.MusicPlayer!.Source.IsPlaying, AudioManager.Instance!.Volume));
            Until("the page says something", static () => OpenPage!.Title!.Text == "The Little Boat");
            // Nothing on the title answers meanwhile, and a second tap opens no second page.
            TouchTile();
            Assert.Single(Scene.FindAllAnywhere<PromoPage>());
            if (isByKey)
                Input.Post(new KeyInput(KeyCode.Escape, true));
            else
                Touch(OpenPage!.CloseButton!.FindAbove<Canvas>()!.ToScreen(OpenPage.CloseButton!.Transform.Position));
            Until("the page has gone", static () => OpenPage is null);
            Assert.Equal((true, true), (TouchesComeIn, title.MusicPlayer.Source.IsPlaying));
        }
        Assert.Equal(ContentState.On, Shown.State);
    }

    [Fact]
    public void The_server_is_told_what_it_needs_and_which_of_the_makers_titles_a_family_has()
    {
        DeviceProfile.Current.InstalledPackages = ["game.littleboat"];
        Preferences.SetText("dezoBizWebClientPreferences", Convert.ToBase64String("""{"LastPage":"7"}"""u8));
        UntilTile();
        Received[] asked = [.. m_Server.Requests.Where(static request => request.Method == "POST")];
        Assert.Equal(["/appList", Tile], asked.Select(static request => request.Path));
        Assert.All(asked, static request => Assert.Equal("application/json", request.Headers["Content-Type"]));
        Assert.Equal("""{"platform":"GooglePlay","kivobiz_sdk_version":5}""", asked[0].Text);
        Assert.Equal("""
            {"total_memory":4294967296,"bundle_id":"game.papertheatre","bundle_version":"1.0","bundle_version_code":"1",
            "apps":"[{\"bundle_id\":\"game.littleboat\",\"name\":\"The Little Boat\",\"installed\":true,\"url_scheme\":\"littleboat\",\"company_name\":null}]",
            "preferences":{"last_page":"7"},"internet_connection_type":"WIFI","language":"en","locale":"en-US","operating_system":"Android",
            "operating_system_version":"34","platform":"GooglePlay","platform_features":{"accelerometer":"true","gyroscope":"false",
            "location _service":"false","vibration":"false","has _camera":"false"},"region":"US","screen_density":240.0,
            "screen_orientation":"LandscapeLeft","screen_height":800,"screen_width":1280,"screen_adjusted_height":800,
            "screen_adjusted_width":1280,"time_zone":"UTC","url_scheme":"game.papertheatre","vendor_id":"0000000000000000",
            "company_name":"Vessano","kivobiz_sdk_version":5,"app_data":"","android_device_architecture":"arm64-v8a"}
            """.ReplaceLineEndings(""), asked[1].Text);
    }

    public static TheoryData<string, string?, string> BadReplies => new()
    {
        { "/appList", null, "Could not parse config data: " },
        { "/appList", "", "Could not parse config data: " },
        { "/appList", "null", "Could not parse config data: " },
        { Tile, null, "Could not parse promo data: " },
        { Tile, "null", "Could not parse promo data: " },
        { Tile, """{"image_url":"https://example.org/a.png"}""", "Could not parse promo data: it has no page_url" },
        { Tile, """{"image_url":"http://example.org/a.png","page_url":"https://example.org/a"}""", "Could not parse promo data: its image_url leads" },
        { Tile, """{"image_url":"%streamingAssetsPath%/../../secret","page_url":"https://example.org/a"}""", "Could not parse promo data: its image_url leads" },
        { Tile, """{"image_url":"https://example.org/a.png","page_url":"file:///etc/passwd"}""", "Could not parse promo data: its page_url leads" },
        { Picture, null, "Could not load image into texture: " },
        { Picture, "", "Could not load image into texture: " },
    };

    [Theory, MemberData(nameof(BadReplies))]
    public void Whatever_a_server_says_the_load_ends_and_nothing_is_seen(string path, string? reply, string error)
    {
        m_Server.Switch(path, reply is null ? Answer.Rubbish : Answer.With(200, reply));
        UntilLoaded();
        Assert.StartsWith(error, Controller.Service!.Error ?? Controller.Promo!.Error);
        Tick(60);
        Assert.False(Shown.SceneObject.IsActive);
        // The next visit asks again.
        m_Server.Switch(path, null);
        Controller.ReloadPromoContent(true);
        UntilTile();
    }

    [Theory]
    [InlineData("/appList"), InlineData(Tile), InlineData(Picture)]
    public void Servers_that_fail_break_off_say_nothing_or_are_gone_are_given_up(string path)
    {
        UntilTile();
        foreach (Answer answer in (Answer[])[Answer.With(404), Answer.BreaksOff, Answer.Never])
        {
            Ask(path, answer, static () => Controller.ReloadPromoContent(true));
            UntilLoaded();
            Assert.StartsWith("Could not download ", Controller.Service!.Error ?? Controller.Promo!.Error);
        }
    }

    [Fact]
    public void A_page_that_cannot_be_had_closes_and_touches_come_back()
    {
        UntilTile();
        foreach (Answer answer in (Answer[])[Answer.Rubbish, Answer.With(500), Answer.With(200, """{"title":"A","image_url":"http://example.org"}"""), Answer.Never])
        {
            Ask(Page, answer, () =>
            {
                TouchTile();
                Assert.False(TouchesComeIn);
            });
            Until("the page has given up", static () => OpenPage is null, limit: 40);
            Assert.True(TouchesComeIn);
            // It may be another title by now.
            UntilTile();
        }
    }

    [Fact]
    public void The_tile_shows_only_on_the_title_and_to_families_who_want_news()
    {
        UntilTile();
        Controller.OnSceneWillDisappear(true);
        Assert.Equal(ContentState.Off, Shown.State);
        Preferences.SetInt("dezoNews", 0);
        Controller.OnSceneDidAppear(true);
        Assert.Equal(ContentState.Off, Shown.State);
        Preferences.SetInt("dezoNews", 1);
        Controller.OnSceneDidAppear(true);
        Assert.Equal(ContentState.TurnOn, Shown.State);

        Session.Pause(true);
        Assert.Equal(ContentState.Off, Shown.State);
        Session.Pause(false);
        UntilTile();
        int asked = m_Server.Requests.Count;
        // After two minutes it is old.
        Time.Skip(TimeSpan.FromSeconds(121));
        Controller.OnSceneDidAppear(true);
        Assert.Equal(ContentState.Unknown, Shown.State);
        UntilTile();
        Assert.True(m_Server.Requests.Count > asked);
    }

    [Theory]
    [InlineData(1280, 800), InlineData(1024, 768), InlineData(2400, 1080), InlineData(800, 800), InlineData(800, 1280)]
    public void On_a_window_of_any_shape_the_tile_fits_and_leaves_all_ways_on_free(int width, int height)
    {
        UntilTile();
        float before = OnScreen(Shown.Button!.Align!.Bounds, Shown.Button.Camera!).Height;
        DeviceProfile.Current.Screen.Resize(width, height);
        // What is let down is there by then.
        Tick(120);
        Rect tile = OnScreen(Shown.Button.Align.Bounds, Shown.Button.Camera!);
        Assert.Equal(MathF.Min(width / 1280f, height / 800f), tile.Height / before, 0.05f);
        Assert.All(Current!.FindAllBelow<HubStage>(), stage =>
        {
            TouchArea area = stage.Find<TouchArea>()!;
            Rect way = OnScreen(area.Bounds, area.Camera!);
            Rect covered = way.Intersect(tile);
            // No more than the empty corner around something round.
            Assert.InRange(covered.Width * covered.Height / (way.Width * way.Height), 0, 0.03f);
        });

        static Rect OnScreen(in Bounds bounds, Camera camera) => Rect.FromMinMax(camera.SceneToScreen(bounds.Min).AsVector2(), camera.SceneToScreen(bounds.Max).AsVector2());
    }

    [Fact]
    public void Sliding_in_and_out_never_pile_up()
    {
        UntilTile();
        DezoBiz.Content tile = Shown;
        (ContentState From, Action Do, ContentState To)[] table =
        [
            (ContentState.On, () => tile.TurnOn(true), ContentState.On),
            (ContentState.On, () => tile.TurnOff(true), ContentState.TurnOff),
            (ContentState.TurnOff, () => tile.TurnOff(true), ContentState.Off),
            (ContentState.Off, () => tile.TurnOff(true), ContentState.Off),
            (ContentState.Off, () => tile.TurnOn(true), ContentState.TurnOn),
            (ContentState.TurnOn, () => tile.TurnOn(true), ContentState.TurnOn),
            (ContentState.TurnOn, () => tile.TurnOn(false), ContentState.On),
            (ContentState.On, () => tile.TurnOff(false), ContentState.Off),
            (ContentState.Off, () => tile.TurnOn(true), ContentState.TurnOn),
            (ContentState.TurnOn, () => tile.TurnOff(true), ContentState.TurnOff),
            (ContentState.TurnOff, () => tile.TurnOn(true), ContentState.TurnOn),
            (ContentState.TurnOn, tile.Clear, ContentState.Unknown),
            (ContentState.Unknown, () => tile.TurnOn(false), ContentState.On),
        ];
        foreach ((ContentState from, Action act, ContentState to) in table)
        {
            Assert.Equal(from, tile.State);
            act();
            Assert.Equal((to, to is not (ContentState.Off or ContentState.Unknown)), (tile.State, tile.SceneObject.IsActive));
            Tick();
        }
    }
}

/// <summary>The game as families get it.</summary>
public sealed class DeliveredPromotionTests : PackedGame
{
    [Fact]
    public void As_delivered_nobody_is_asked_and_nothing_is_seen()
    {
        UntilTitle(limit: 60);
        Service service = Controller.Instance!.Service!;
        Assert.Equal((ServiceMode.Disabled, null, "Url is null -> Disabling the service.", 0f), (service.Mode, service.ConfigUrl, service.Error, service.Timestamp));
        Assert.False(Controller.Instance.Promo!.Content!.SceneObject.IsActive);
    }

    [Fact]
    public void Three_fingers_show_the_version_for_a_while()
    {
        UntilTitle(limit: 60);
        VersionDisplayUtil version = Current!.Find<VersionDisplayUtil>()!;
        void Hold(int fingers, FingerPhase phase)
        {
            for (int i = 1; i <= fingers; i++)
                Input.Post(new FingerInput(i, phase, new(10 + i, 10)));
        }
        Hold(3, FingerPhase.Began);
        Tick(170);
        Hold(1, FingerPhase.Ended);
        Tick(30);
        Assert.False(version.Display);

        Hold(1, FingerPhase.Began);
        Tick(190);
        Assert.True(version.Display);
        Assert.Equal("1.0.1 (GooglePlay) built with Stagehand 1.0", version.VersionText);
        // Fingers that stay don't show it again, and those that go don't keep it.
        Tick(605);
        Assert.False(version.Display);
        Hold(3, FingerPhase.Ended);
        Tick(5);
        Hold(3, FingerPhase.Began);
        Tick(190);
        Hold(3, FingerPhase.Ended);
        Tick(300);
        Assert.True(version.Display);
        Tick(310);
        Assert.False(version.Display);
    }

    [Theory]
    [InlineData(1280, 800), InlineData(2400, 1080), InlineData(800, 1280)]
    public void However_long_the_version_is_parents_can_read_it_out(int width, int height)
    {
        UntilTitle(limit: 60);
        DeviceProfile.Current.Screen.Resize(width, height);
        PlatformUtil.GetSettings<ProductInfo>()!.Version = "12.345.6789-the-one-with-the-whale.20300501+0123456789abcdef";
        VersionDisplayUtil version = new SceneObject("version").Add<VersionDisplayUtil>();
        for (int i = 1; i <= 3; i++)
            Input.Post(new FingerInput(i, FingerPhase.Began, new(10 + i, 10)));
        Until("it is shown", () => version.Display);
        Tick(2);
        List<string> wrong = [];
        foreach (Canvas canvas in Scene.FindAllAnywhere<Canvas>().Where(static canvas => canvas.Name == "version"))
            TextFit.Check(canvas.SceneObject, wrong);
        Assert.Equal([], wrong);
    }
}
