/*
 * Plays the packed game from its start through film, title, contents and errors, and back home.
 * The tests tap things by name, let frames pass with Tick or Until, and then look at the current
 * scene, the navigator and the audio. A wait has to come before each tap that needs a finished
 * transition, because scenes and buttons arrive only after some frames.
 */
using DezoApp;
using DezoApp.Project;
using DezoAudio;
using DezoPlatform;
using DezoPlayset.Pieces;
using Packer;
using PaperTheatre;

namespace Tests.AppShell;

public sealed class AppTests : PackedGame
{
    [Fact]
    public void The_build_knows_what_it_is() =>
        Assert.Equal(("Paper Theatre", "1.0-1", Platform.GooglePlay),
            (PlatformUtil.GetSettings<ProductInfo>()?.DisplayName, PlatformUtil.AppendVersion("1.0"), PlatformUtil.ActivePlatformVariant?.Platform));

    [Fact]
    public void A_content_has_names_for_its_layers() => Assert.Equal(4, Quillory.LayerMask.NameToLayer("Water"));

    [Fact]
    public void From_start_to_a_content_and_home_again()
    {
        UntilTitle(limit: 5);
        Tap("hub-crew");
        Until("the friends are there", () => Navigator.State == ProjectNavigatorState.Content && Navigator.IsReady);
        Assert.Equal("home", Current!.Name);
        HomeButton home = Current.FindBelow<HomeButton>()!;
        Assert.Equal(HomeButton.States.Hidden, home.State);
        // The button is hidden on arrival, so a tap before this point would find no way home.
        Until("the way home is open", () => home.State == HomeButton.States.Showing);
        Tick(60);
        // Going home takes two taps: the first only arms the button, the second leaves. The frames
        // in between keep them apart.
        Tap("Touch");
        Tick(30);
        Tap("Touch");
        UntilTitle(limit: 5);
        Assert.Null(Scene.Find("content/friends/Home.scene"));
        // Full volume alone would not do: the title clip must really be playing from some source.
        Until("the music is back", () => AudioManager.Instance!.Volume == 1 && Scene.FindAllAnywhere<SoundSource>().Any(source => source.IsPlaying && source.Clip?.Name == "title"));
    }

    /// <summary>What is only read at the touch holds up the answer to it.</summary>
    [Fact]
    public void The_title_brings_what_the_ways_from_it_need()
    {
        UntilTitle(limit: 5);
        Assert.All(["Resources/ProjectInfo.asset", "spinner/Spinner.template"], static path => Assert.True(Assets.TryGet(Assets.Find($"content/app/{path}")!.Guid, out _)));
    }

    [Fact]
    public void A_touch_skips_the_film_whose_sound_fades_first()
    {
        Until("the film has begun", () => Current is IntroSceneController);
        Tick(20);
        // The player is taken before the touch, so that the later check is about the same jingle
        // that was playing in the film.
        AudioPlayer jingle = ((IntroSceneController)Current!).BrandAudioPlayer!;
        Tap("camera");
        Tick(20);
        // Twenty frames after the touch the film must still be there and its jingle playing, but
        // at less than half volume. That tells a fade from a sudden cut.
        Assert.True(Current is IntroSceneController && jingle.IsPlaying && AudioManager.Instance!.Volume is > 0 and < 0.5f);
        Until("the title is there", () => Current is HubSceneController, limit: 0.3f);
        // The title has to begin almost silent and rise to full volume afterwards, or the change
        // would be heard as a jump.
        Assert.InRange(AudioManager.Instance!.Volume, 0, 0.1f);
        Until("its music is heard", static () => AudioManager.Instance!.Volume == 1, limit: 1.5f);
    }

    [Fact]
    public void What_shows_the_waiting_is_seen_only_after_a_while_and_leaves_by_itself()
    {
        UntilTitle(limit: 5);
        SceneObject home = new("home");
        // After 20 frames nothing may have been shown yet; after 70 and 300 there must be a star.
        // All rounds share one home object, so each has to leave it empty for the next.
        foreach ((int frames, bool isSeen) in ((int, bool)[])[(20, false), (70, true), (300, true)])
        {
            LoadingSpinner spinner = LoadingSpinner.Create()!;
            spinner.Transform.SetParent(home.Transform);
            spinner.SceneObject.IsActive = true;
            Tick(frames);
            spinner.OnSceneWillTransitionIn(null, null);
            spinner.SceneObject.Destroy();
            Tick();
            // The spinner is destroyed by now, so a star found here has outlived it under the home
            // object and must go by itself.
            Assert.Equal(isSeen, home.FindBelow<WaitingStar>() is not null);
            // Inactive ones are included, so a star that was merely switched off would not count
            // as gone.
            Until("they are gone", () => home.FindBelow<WaitingStar>(includeInactive: true) is null, limit: 2);
        }
    }

    [Fact]
    public void Every_step_of_the_way_can_be_heard()
    {
        using SoundRecording sound = new(Session);
        // Counts the sounds already looked at. Each check covers only what was heard since the one
        // before, so the "title" expected at the end can't be the one from the beginning.
        int known = 0;
        void AssertHeard(params string[] clips)
        {
            string[] heard = [.. sound.Heard.Skip(known).Select(static heard => NumberedName.WithoutNumber(heard.Clip))];
            known = sound.Heard.Count;
            // Only presence is checked: the order is free and further sounds are allowed. Numbers
            // are stripped from the names first, so any numbered variant of a clip will do.
            Assert.All(clips, clip => Assert.Contains(clip, heard));
        }
        UntilTitle(limit: 5);
        AssertHeard("intro-jingle", "title");
        Tick(120);
        Tap("hub-crew");
        Until("the title has faded out", static () => AudioManager.Instance!.Volume < 0.05f, limit: 0.5f);
        Until("the way home is open", () => Current?.FindBelow<HomeButton>() is { State: HomeButton.States.Showing });
        AssertHeard("curtain-close", "crew-home", "curtain-open");
        Tap("Touch");
        Tick(30);
        AssertHeard("home-arm");
        Tap("Touch");
        UntilTitle(limit: 5);
        AssertHeard("home-go", "curtain-close", "curtain-open", "title");
    }

    [Fact]
    public void A_stage_that_leads_nowhere_only_answers()
    {
        UntilTitle(limit: 5);
        // Takes the destination away from a stage that normally opens the meadow, leaving its tap
        // with nothing to open.
        Current!.FindAllBelow<HubStage>().First(static stage => stage.Name == "hub-meadow").ContentInfo = null;
        Tap("hub-meadow");
        Tick(60);
        Assert.IsType<HubSceneController>(Current);
        // It has cost nothing: another one still opens.
        Tap("hub-flight");
        Until("the sky is there", () => Navigator.State == ProjectNavigatorState.Content);
        Assert.IsType<Quillory.MenuSceneController>(Current);
    }

    [Fact]
    public void Two_hands_on_two_stages_open_one()
    {
        UntilTitle(limit: 5);
        // The phases form the outer loop, so both fingers are down before either is lifted. Finger
        // 1 comes first in each phase, and its stage is the one that must open.
        foreach (FingerPhase phase in (FingerPhase[])[FingerPhase.Began, FingerPhase.Ended])
        {
            Input.Post(new FingerInput(1, phase, PlaceOf("hub-flight")));
            Input.Post(new FingerInput(2, phase, PlaceOf("hub-crew")));
            Tick(4);
        }
        Until("one is there", () => Navigator.State == ProjectNavigatorState.Content);
        // This type is what the other tests find behind "hub-flight" too, so it shows which of the
        // two stages has won.
        Assert.IsType<Quillory.MenuSceneController>(Current);
    }

    [Fact]
    public void A_child_plays_on_the_meadow_and_goes_home()
    {
        UntilTitle(limit: 5);
        Tap("hub-meadow");
        Until("the way home is open", () => Current?.FindBelow<HomeButton>() is { State: HomeButton.States.Showing });
        Assert.Equal("meadow", Current!.Name);
        Piece ball = Current.FindAllBelow<Piece>().First(static toy => toy.SKU == "ball");
        Vector2 place = ball.Moveable!.Position;
        Input.Post(new FingerInput(1, FingerPhase.Began, Camera.Main!.SceneToScreen(place.AsVector3()).AsVector2()));
        Tick(30);
        // The finger moves up by one unit of the scene, converted to the screen, so the ball's
        // expected height doesn't depend on the window size.
        Input.Post(new FingerInput(1, FingerPhase.Moved, Camera.Main.SceneToScreen(new(place + Vector2.UnitY, 0)).AsVector2()));
        Tick(30);
        // The height may be off by less than 0.1, as the ball follows through floating-point
        // conversions; the socket's name must match exactly.
        Assert.Equal((place.Y + 1, "hand"), (ball.Moveable.Position.Y, ball.Socketable!.Socket!.Name), (a, b) => Math.Abs(a.Item1 - b.Item1) < 0.1f && a.Item2 == b.Item2);

        // With the ball in one hand.
        Tap("Touch", finger: 2);
        Tick(30);
        Tap("Touch", finger: 2);
        UntilTitle(limit: 5);
        Assert.Null(Scene.Find("content/meadow/Meadow.scene"));
        // Finger 1 was never lifted, so the scene is left while the ball is held. Inactive sources
        // are searched as well, to find any that stayed behind with a meadow clip.
        Assert.DoesNotContain(Scene.FindAllAnywhere<SoundSource>(includeInactive: true), static source => source.Clip?.Name.Contains("meadow") ?? false);
    }

    [Fact]
    public void The_back_key_leads_out_of_a_content_that_was_opened_at_once()
    {
        Beginning.OpenTitle("sky");
        Until("the sky is there", static () => Navigator.State == ProjectNavigatorState.Content);
        Input.Post(new KeyInput(KeyCode.Escape, true));
        UntilTitle(limit: 5);
        // There it leads nowhere, so the window may have it.
        Input.Post(new KeyInput(KeyCode.Escape, false));
        // The release gets frames of its own, so that the next post is a fresh press.
        Tick(2);
        Input.Post(new KeyInput(KeyCode.Escape, true));
        Tick();
        Assert.True(Input.WentDown(KeyCode.Escape));
    }

    [Theory]
    [InlineData("")]
    [InlineData("friends")]
    [InlineData("sky")]
    public void A_scene_that_is_left_alone_takes_no_memory(string content)
    {
        UntilTitle(limit: 5);
        if (content != "")
            Beginning.OpenTitle(content);
        // Opening a scene allocates, so these frames let it come to rest before the first reading.
        Tick(600);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Tick(300);
        // 2000 bytes over 300 frames is less than 7 a frame. Even one small object per frame would
        // exceed that, while a rare single allocation passes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
    }

    [Fact]
    public void A_broken_content_is_told_tried_again_and_left()
    {
        Beginning.OpenTitle("broken");
        Until("the sign is up", () => Navigator.State == ProjectNavigatorState.Error && Navigator.IsReady);
        Assert.Equal("Something went wrong.\nPlease try again!", Current!.FindBelow<Stagehand.UI.Label>()!.Text);
        Tap("button-retry");
        // The retry must have left the error state by now; otherwise the wait below would be met
        // by the old sign.
        Assert.Equal(ProjectNavigatorState.NavigateToContent, Navigator.State);
        Until("the sign is up again", () => Navigator.State == ProjectNavigatorState.Error && Navigator.IsReady);
        Tap("button-close");
        UntilTitle(limit: 5);
        Assert.Contains(TakeLog(), text => text.EndsWith("Could not create adaptor for asset bundle: broken"));
    }
}
