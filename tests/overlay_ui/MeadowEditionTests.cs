/*
 * Plays the packed meadow edition as a player would, by touches and keys sent through Input, and
 * checks what comes of it on the film, the title, the parents' gate and the meadow. Most tests
 * first wait for a page with one of the Until helpers, then act through Touch, Press or Type, and
 * wait again. Title and Gate look their page up at each use, so they work only while that page is
 * there and at rest. The last tests leave the pages aside and ask single helpers about addresses,
 * installed apps and tracked events.
 */
using DezoApp;
using DezoApp.Project;
using DezoAudio;
using DezoCore.Scenes;
using DezoCrew.Playset;
using DezoDebug;
using DezoLocalization;
using DezoMesh;
using DezoNavigation;
using DezoPlatform;
using DezoStore;
using PaperTheatre;
using Stagehand.UI;
using Standalone.Branding;
using Standalone.Project;
using StandaloneStore;
using Tests.AppShell;

namespace Tests.Overlay;

/// <summary>The meadow as a game of its own, played by a finger.</summary>
public sealed class MeadowEditionTests() : PackedGame(Edition.Meadow)
{
    /// <summary>
    /// A page that is still coming or going counts as missing. That makes the Until helpers wait
    /// until it has settled and can be touched.
    /// </summary>
    static T? Page<T>() where T : View => Scene.FindAnywhere<T>() is { IsBusy: false } page ? page : null;
    /// <summary>
    /// Looked up anew at each use, so no test holds on to a page that was closed meanwhile. It
    /// throws when no title is at rest, so wait for the page first.
    /// </summary>
    static TitleViewBase Title => Page<TitleView>()!.Find<TitleViewBase>()!;
    static AgeVerificationParentalLockView Gate => Page<AgeVerificationParentalLockView>()!;

    void UntilTitlePage() => Until("the title page is there", static () => Page<TitleView>() is not null);
    void UntilMeadow() => Until("the meadow is there", static () => Navigator.State == ProjectNavigatorState.Content && Navigator.IsReady);

    /// <summary>
    /// Works out where the control lies on the screen and puts a finger there, so something lying
    /// over the control would be in the way as it is for a player. The finger stays down for three
    /// frames, and two more follow for the answer.
    /// </summary>
    void Touch(Component? control)
    {
        Vector2 place = control!.FindAbove<Canvas>()!.ToScreen(control.Transform.Position);
        Input.Post(new FingerInput(1, FingerPhase.Began, place));
        Tick(3);
        Input.Post(new FingerInput(1, FingerPhase.Ended, place));
        Tick(2);
    }

    void Press(KeyCode key)
    {
        // Down and up get a frame each.
        foreach (bool isDown in (bool[])[true, false])
        {
            Input.Post(new KeyInput(key, isDown));
            Tick();
        }
    }

    /// <summary>
    /// Can be called again after the gate has closed, since it begins by waiting for the title.
    /// </summary>
    void OpenGate()
    {
        UntilTitlePage();
        Touch(Title.ForParentsButton);
        Until("the gate is there", static () => Page<AgeVerificationParentalLockView>() is not null);
    }

    void Type(int year)
    {
        // Padding makes four digits of each year: 1980 is typed as 1, 9, 8, 0 and the year 0 as 0,
        // 0, 0, 0. Subtracting '0' turns the character '8' into the number 8.
        foreach (char digit in $"{year:0000}")
            Touch(Gate.KeypadButtonAt(digit - '0'));
    }

    [Fact]
    public void It_is_a_product_of_its_own() =>
        Assert.Equal(("The Meadow", "GooglePlay-Meadow", true),
            (PlatformUtil.GetSettings<ProductInfo>()?.DisplayName, PlatformUtil.ActivePlatformVariant?.Name, ProjectInfo.Instance!.IsStandaloneProject));

    [Fact]
    public void It_has_no_contents_of_other_games() =>
        Assert.Equal("There is no title 'friends'. There are: meadow.", Assert.Throws<ArgumentException>(static () => Beginning.OpenTitle("friends")).Message);

    [Fact]
    public void From_start_to_the_meadow_and_back()
    {
        Until("the film has begun", static () => Current is IntroSceneController);
        UntilTitlePage();
        Assert.True(AudioManager.Instance!.Volume > 0);
        Touch(Title.ContinueButton);
        UntilMeadow();
        Assert.Equal("meadow", Current!.Name);
        // Gives the button's spring time to come to rest, for its scale is read next. A hidden
        // button has a scale near 0.
        Tick(120);
        // The friends' home isn't part of this edition.
        Assert.InRange(Current.FindBelow<CrewPlaysetSceneCoordinator>(includeInactive: true)!.CrewButton!.Spring!.Scaleable!.Scale, 0, 0.01f);
        Press(KeyCode.Escape);
        UntilTitlePage();
        // The second visit shows that the way back has left nothing behind that blocks the button.
        Touch(Title.ContinueButton);
        UntilMeadow();
    }

    /// <summary>Through the film, the title and the page that comes over it.</summary>
    [Fact]
    public void Whoever_can_not_wait_gets_there_all_the_same()
    {
        // Touches the same spot until the navigator leaves the project state, whatever lies there
        // at the time. One round takes 3 + 9 = 12 frames, so the way must be done within 30
        // rounds, or 360 frames.
        for (int taps = 0; Navigator.State == ProjectNavigatorState.Project; taps++)
        {
            Assert.True(taps < 30, "After 30 touches in the middle of the screen there is still no meadow.");
            Input.Post(new FingerInput(1, FingerPhase.Began, new(Session.Picture.Width / 2, Session.Picture.Height * 0.39f)));
            Tick(3);
            Input.Post(new FingerInput(1, FingerPhase.Ended, new(Session.Picture.Width / 2, Session.Picture.Height * 0.39f)));
            Tick(9);
        }
        UntilMeadow();
    }

    [Fact]
    public void The_first_button_that_a_keyboard_finds_leads_to_the_meadow()
    {
        UntilTitlePage();
        // Tab gives the keys to the first button, and Return presses it.
        Press(KeyCode.Tab);
        Press(KeyCode.Return);
        UntilMeadow();
    }

    /// <summary>A letter that hangs below the line, or a long name, would make all letters smaller.</summary>
    [Fact]
    public void The_sign_has_its_name_in_one_size_in_every_language()
    {
        UntilTitlePage();
        Vector2 room = Title.AppTitleMesh!.Transform.Rect.Size;
        float[] scales = [.. Language.DefaultLanguages.Select(language =>
        {
            Vector3 name = Title.AppTitleLocalizedMeshReference!.Load(language).asset!.Bounds.Size;
            // The factor by which a name fits its room, set by the tighter side: in a room of 400
            // by 100, a name of 800 by 100 gets min(0.5, 1) = 0.5.
            return Math.Min(room.X / name.X, room.Y / name.Y);
        })];
        // Each language may differ from the first by no more than 0.1.
        Assert.All(scales, scale => Assert.Equal(scales[0], scale, 0.1f));
    }

    [Fact]
    public void The_title_rests_without_cost_while_its_sun_shines()
    {
        UntilTitlePage();
        // Lets the title's entrance pass, so that only the resting page is measured.
        Tick(300);
        MeshAnimatorMultiplexer sun = Current!.FindBelow<TitleAnimationController>()!.Find<MeshAnimatorMultiplexer>()!;
        Assert.Equal(("Shine", true), (sun.Animator!.Name, sun.Animator.IsPlaying));
        // Counts only what this thread allocates.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Tick(300);
        // 2000 bytes in 300 frames are less than 7 a frame. Even one smallest object of 24 bytes
        // in each frame would come to 7200 and fail.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    [Fact]
    public void Only_years_of_grown_ups_open_the_gate()
    {
        int now = Clock.LocalNow.Year;
        OpenGate();
        // Only the difference of the years counts, from 18 to 130. If it were the year 2000, then
        // 1983, 1869, 2001 and 0000 would be refused, while 1982 and 1870 open the gate.
        foreach (int wrong in (int[])[now - 17, now - 131, now + 1, 0])
        {
            float home = Gate.ShakeContainer!.LocalPosition.X;
            Type(wrong);
            Tick(5);
            Assert.NotEqual(home, Gate.ShakeContainer.LocalPosition.X);
            // A key touched while the gate still shakes must not count: afterwards the gate is
            // back in its place and has no digits.
            Touch(Gate.KeypadButtonAt(1));
            Tick(30);
            Assert.Equal((home, 0), (Gate.ShakeContainer.LocalPosition.X, Gate.Values.Count));
        }
        // Closed while it shakes its head, it begins anew.
        Type(now);
        Tick(5);
        Gate.SceneObject.IsActive = false;
        // Page doesn't find what is switched off, so Gate would throw here.
        Scene.FindAnywhere<AgeVerificationParentalLockView>(includeInactive: true)!.SceneObject.IsActive = true;
        Assert.Empty(Gate.Values);
        // Backspace with nothing typed must do nothing, and the year typed next must still be read
        // from its first digit.
        Touch(Gate.BackspaceButton);
        foreach (int right in (int[])[now - 18, now - 130])
        {
            Type(right);
            UntilTitlePage();
            // Passing the gate isn't remembered, so the next visit is asked again.
            Assert.False(ParentalLockCoordinator.HasPassedParentalLock);
            OpenGate();
        }
    }

    [Fact]
    public void A_gate_before_which_nobody_waits_closes()
    {
        OpenGate();
        // 3300 frames, a touch and 3300 more don't close the gate, so the touch has started the
        // count anew. 360 frames later, about 3660 after that touch, it must be closed: the limit
        // lies between the two.
        Tick(55 * 60);
        Touch(Gate.KeypadButtonAt(1));
        Tick(55 * 60);
        Assert.NotNull(Page<AgeVerificationParentalLockView>());
        Tick(6 * 60);
        UntilTitlePage();
        Until("the music is back", static () => AudioManager.Instance!.Volume == 1);
    }

    [Fact]
    public void One_press_of_the_back_key_does_one_thing()
    {
        OpenGate();
        // Press would send the release as well, and the key has to be looked at in the frame in
        // which it went down.
        Input.Post(new KeyInput(KeyCode.Escape, true));
        Tick();
        // Whoever comes after the layer, such as the window, has nothing left of it.
        Assert.False(Input.WentDown(KeyCode.Escape));
        Input.Post(new KeyInput(KeyCode.Escape, false));
        UntilTitlePage();
    }

    [Fact]
    public void On_the_title_the_back_key_leads_out_of_the_game()
    {
        UntilTitlePage();
        // The new log is given the handler that was there before.
        RecentLog log = new(Log.Handler);
        Log.Handler = log;
        Press(KeyCode.Escape);
        Assert.Single(log.Messages, static message => message.Text.EndsWith("to the background now."));
        // Whoever comes back finds it as it was.
        Assert.Equal((true, ProjectNavigatorState.Project), (Page<TitleView>() is not null, Navigator.State));
    }

    [Fact]
    public void When_play_leads_nowhere_the_page_comes_back()
    {
        UntilTitlePage();
        TitleSceneController scene = (TitleSceneController)Current!;
        (DezoApp.Content.ContentInfo? meadow, scene.ContentInfo) = (scene.ContentInfo, null);
        Touch(Title.ContinueButton);
        // Without this wait, the next one could be met by the page that hasn't left yet.
        Until("the page has gone", static () => Page<TitleView>() is null);
        UntilTitlePage();
        Assert.Contains("leads nowhere", Assert.Single(TakeLog()));
        scene.ContentInfo = meadow;
        Touch(Title.ContinueButton);
        UntilMeadow();
    }

    [Fact]
    public void The_sounds_are_back_whichever_page_goes_last()
    {
        UntilTitlePage();
        StandaloneStoreFacade store = (StandaloneStoreFacade)StandaloneStore.StandaloneStore.Facade!;
        // The title lets the music play; the gate above it doesn't.
        store.CoordinatorRunner!.OpenView(store.StoreFactory!.CreateViewLoader<ParentalLockView>(), animated: true, keepPrevious: true);
        Until("it is quiet", static () => AudioManager.Instance!.Volume == 0);
        for (int pages = 2; pages > 0; pages--)
        {
            // CloseIfNotBusy needs an idle layer, and the page before may still be on its way out.
            // The gate goes first, then the title, and the music must return though the page that
            // let it play went last.
            Until("the layer is idle", () => !store.IsBusy);
            store.CloseIfNotBusy();
        }
        Until("the music is back", static () => AudioManager.Instance!.Volume == 1);
    }

    [Fact]
    public void An_early_touch_on_the_splash_page_does_not_end_the_game()
    {
        Until("the film has begun", static () => Current is IntroSceneController && !SceneNavigator.Instance!.IsBusy);
        SceneNavigator.Instance!.NavigateToScene(SceneMap.GetSceneReference("content/edition/Splash.scene"), null, FadeTransition.Create(), null, true, true);
        // The page can be touched as soon as it has its action, which is before the fade has
        // ended.
        Until("the splash page comes in", static () => Scene.FindAnywhere<SplashView>() is { ContinueAction: not null });
        SplashView page = Scene.FindAnywhere<SplashView>()!;
        Assert.True(SceneNavigator.Instance.IsBusy);
        // Comes while the navigator is busy, so it must neither close the page nor use up the
        // action. The second Cancel, after the fade, is the one that counts.
        page.Cancel();
        Until("it is there", static () => !SceneNavigator.Instance!.IsBusy);
        Assert.True(page.SceneObject.IsActiveInTree);
        page.Cancel();
        Until("the film begins", static () => Current is IntroSceneController);
    }

    /// <summary>Nothing that grown-ups need may stand between a child and the meadow.</summary>
    [Fact]
    public void Without_a_page_the_theatre_has_a_button_of_its_own()
    {
        StorePrefs.Instance.Views.ViewReferences.Clear();
        // UntilTitlePage would never be met here, since no page can be made; the scene itself has
        // to do.
        Until("the title is there", static () => Current is TitleSceneController && Navigator.IsReady);
        Tick(60);
        Assert.Contains("View is null", Assert.Single(TakeLog()));
        Tap("play-rest-disc");
        UntilMeadow();
    }

    [Theory]
    [InlineData("", "still being written")]
    [InlineData("https://example.org", "no browser")]
    public void A_notice_says_why_no_page_opens_and_lies_on_no_button(string site, string reason)
    {
        (StandaloneStorePrefs.Instance!.ParentsSite, DeviceProfile.Current.HasBrowser) = (site, false);
        OpenGate();
        // Lies 18 to 130 years back for each clock from 1998 to 2110, so the gate opens.
        Type(1980);
        UntilTitlePage();
        // Waits until the notice is fully faded in.
        Until("there is a notice", static () => Scene.FindAnywhere<Notice>() is { Group.Alpha: 1 });
        Notice notice = Scene.FindAnywhere<Notice>()!;
        Assert.Contains(reason, notice.Label!.Text);
        Rect covered = OnScreen(notice.Group!);
        Assert.All((Button[])[Title.ContinueButton!, Title.ForParentsButton!, Title.PrivacyPolicyButton!], button => Assert.False(covered.Overlaps(OnScreen(button))));

        // Goes through the part's own canvas, so that rectangles from different canvases can be
        // compared.
        static Rect OnScreen(Component part) => part.FindAbove<Canvas>()!.ToScreen(part.Transform, part.Transform.Rect);
    }

    [Fact]
    public void Addresses_say_what_they_mean()
    {
        Assert.Null(OnboardingCoordinator.ForParentsAppUrl);
        StandaloneStorePrefs.Instance!.ParentsSite = "https://example.org";
        DeviceProfile.Current.Locale = "pt-BR";
        // Of "pt-BR", only the part before the hyphen is sent.
        Assert.Contains("?language=pt&", OnboardingCoordinator.ForParentsAppUrl);
        DeviceProfile.Current.Locale = "de&app=other";
        // The locale has no hyphen and goes in whole, but escaped: & becomes %26 and = becomes
        // %3D, so it can't add an app of its own to the address.
        Assert.Equal("https://example.org/view?language=de%26app%3Dother&platform=GooglePlay&app=PTM&standalone_version=v2", OnboardingCoordinator.ForParentsAppUrl);
    }

    /// <summary>
    /// An installed package matches if it is the name itself or goes on with a dot. "game.onetwo"
    /// begins with the same letters but has no dot there, and an empty name matches nothing.
    /// </summary>
    [Theory]
    [InlineData("game.one", "game.one", true)]
    [InlineData("game.one", "game.one.free", true)]
    [InlineData("game.one", "game.onetwo", false)]
    [InlineData("", "game.one", false)]
    public void The_main_app_is_known_by_its_whole_name(string name, string installed, bool expected)
    {
        StandaloneStorePrefs.Instance!.PlatformConfig = new() { PromotedAppIdentifier = name };
        DeviceProfile.Current.InstalledPackages = [installed];
        Assert.Equal(expected, new AndroidAppInstalledHelper().IsPromotedAppInstalled);
    }

    /// <summary>No edition shows a tile below its title page.</summary>
    [Fact]
    public void News_of_other_titles_are_off()
    {
        UntilTitlePage();
        // The default is 1, so a 0 proves that the setting was really written.
        Assert.Equal((0, false), (Preferences.GetInt("dezoNews", 1), DezoBiz.Controller.Instance!.PromoEnabled));
    }

    [Fact]
    public void What_is_tracked_is_text()
    {
        StandaloneStoreAnalyticsTracker tracker = new();
        // A list is joined with commas, a number gets a point, and null becomes an empty text.
        Dictionary<string, object?> sent = tracker.DecorateEventInfo("Event", new() { ["list"] = (string[])["a", "b"], ["number"] = 1.5f, ["none"] = null });
        Assert.Equal(("[Standalone] Event", "a,b", "1.5", ""), (tracker.DecorateEventName("Event"), sent["list"], sent["number"], sent["none"]));
    }
}
