using DezoApp;
using DezoAudio;
using DezoLocalization;
using DezoMesh;
using DezoTouch;

namespace Tests.AppShell;

/// <summary>What moves and sounds on the title screens.</summary>
public sealed partial class TitleEffectTests : TestSession
{
    static AudioAnimation Track(string sound) => new()
    {
        FrameCount = 4,
        Elements = [new AudioAnimationElement { FrameIndex = 2, AudioClip = SoundClip.FromSamples(sound, new float[400]), Pitch = 2, Volume = 1 }],
    };

    [Fact]
    public void Each_play_has_another_track_and_a_shorter_list_is_safe()
    {
        using SoundRecording sound = new(Session);
        AudioManager.InitializeOnLoad();
        SceneObject home = SceneObject.OffStage("curtain");
        home.Add<MeshAnimationSource>().Animation = new() { FramesPerSecond = 20, Frames = [new(), new(), new(), new()] };
        MeshAnimator animator = home.Add<MeshAnimator>();
        Brannock.MeshAudioAnimator audio = home.Add<Brannock.MeshAudioAnimator>();
        audio.AudioAnimations = [Track("a"), Track("b"), Track("c")];
        Scene.Active.Add(home);
        Tick();
        for (int i = 0; i < 3; i++)
            Play();
        Assert.Equal(["a x2", "b x2", "c x2"], Heard().Order());
        audio.AudioAnimations = [Track("d")];
        Play();
        Assert.Equal("d x2", Heard()[^1]);

        string[] Heard() => [.. sound.Heard.Select(static sound => $"{sound.Clip} x{sound.Pitch}")];

        void Play()
        {
            animator.Play();
            Tick(20);
        }
    }

    /// <summary>Its animator wakes before the animation has been read.</summary>
    [Fact]
    public void A_title_plays_by_itself_in_its_language_and_material()
    {
        StoredContent content = new([], "en", "de");
        foreach (string language in (string[])["en", "de"])
            content.PutNamed(language, new MeshAnimation { Name = language, FramesPerSecond = 20, Layers = [new()], Frames = [new(), new()], Version = language });
        content.PutNamed("titles", new Brenwy.LocalizedMeshAnimation { Identifiers = ["en", "de"], Guids = ["en", "de"] });
        Brenwy.TitleLoader loader = SceneObject.OffStage("title").Add<Brenwy.TitleLoader>();
        (loader.m_LocalizedMeshAnimation, loader.m_Material) = (NamedResources.Load<Brenwy.LocalizedMeshAnimation>("titles"), new Material(Shaders.VertexColor));
        MeshAnimator letters = loader.SceneObject.Add<MeshAnimator>();
        letters.AutoPlay = true;
        Locale.Current = new("en");
        Scene.Active.Add(loader.SceneObject);
        Until("it has played", () => letters.IsComplete, limit: 1);
        Assert.Equal("en", letters.Animation!.Name);
        Assert.Same(loader.m_Material, loader.FindBelow<MeshRenderer>()!.SharedMaterial);

        // The language is chosen on another page.
        loader.SceneObject.IsActive = false;
        Locale.Current = new("de");
        loader.SceneObject.IsActive = true;
        Until("it is there in German", () => letters.Animation.Name == "de", limit: 1);
    }

    [Fact]
    public void A_title_in_letters_comes_in_its_language_and_colour()
    {
        StoredContent content = new([], "en", "de");
        foreach (string language in (string[])["en", "de"])
            content.PutTemplate(language, Author.Add<MeshRenderer>(Author.Object(language)).SceneObject);
        content.PutNamed("titles", new LocalizedTemplateReference { Identifiers = ["en", "de"], Guids = ["en", "de"] });
        Velquist.LocalizedTitleText title = SceneObject.OffStage("title").Add<Velquist.LocalizedTitleText>();
        (title.m_LocalizedTitleMap, title.m_Material) = (NamedResources.Load<LocalizedTemplateReference>("titles"), new Material(Shaders.VertexColor));
        title.m_StartColor = Color.White.WithAlpha(0);
        title.m_EndColor = Color.White;
        title.m_FadeDuration = 1;
        Scene.Active.Add(title.SceneObject);
        foreach (string language in (string[])["en", "de"])
        {
            Locale.Current = new(language);
            Until("it comes", () => title.FadingProcess is not null);
            Tick(24);
            Assert.Equal((language, 0.5f), (title.CurrentText!.Name, title.GetTextColor().A), static (a, b) => a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < 0.03f);
            Until("it is there", () => title.FadingProcess is null, limit: 0.6f);
        }

        // Its text needn't be read again.
        Velquist.LocalizedTitleText copy = title.Copy();
        Tick();
        Assert.Equal(("de", null), (Assert.Single(copy.Transform.Children).Name, copy.LoadingProcess));
    }

    [Fact]
    public void A_greeting_gives_way_to_what_comes_after_it_even_if_it_was_hidden()
    {
        (SceneObject title, MeshAnimatorMultiplexer clips, MeshAnimator hello, MeshAnimator idle) = MakeClips();
        Gorwen.TitleScreen.TitleScreenAnimationController controller = title.Add<Gorwen.TitleScreen.TitleScreenAnimationController>();
        controller.m_Multiplexer = clips;
        controller.m_Animator_Intro = hello;
        controller.m_Animator_Idle = idle;
        Scene.Active.Add(title);
        Tick(5);
        Assert.Equal((hello, true), (clips.Animator, hello.IsPlaying));
        title.IsActive = false;
        Tick();
        title.IsActive = true;
        Until("it is idle", () => clips.Animator == idle && idle.IsPlaying, limit: 1);
        controller.Play_React();
        Assert.Equal(hello, clips.Animator);
        Until("it is idle again", () => clips.Animator == idle, limit: 1);
    }

    [Fact]
    public void A_copy_of_a_title_plays_its_second_clip_only_once_too()
    {
        (SceneObject title, _, MeshAnimator first, MeshAnimator second) = MakeClips();
        OssamorTitleController controller = title.Add<OssamorTitleController>();
        (controller.IntroClip, controller.LoopedClip) = (first, second);
        Scene.Active.Add(title);
        foreach (bool isCopy in (bool[])[false, true])
        {
            MeshAnimatorMultiplexer clips = (isCopy ? title.Copy() : title).FindBelow<MeshAnimatorMultiplexer>()!;
            Assert.Equal("hello", clips.Animator!.Name);
            Until("the second plays", () => clips.Animator.Name == "idle", limit: 1);
            clips.Animator.Stop();
            Assert.False(clips.Animator.IsPlaying);
        }
    }

    /// <summary>Two clips of half a second, the second without an end.</summary>
    static (SceneObject Title, MeshAnimatorMultiplexer Clips, MeshAnimator Hello, MeshAnimator Idle) MakeClips()
    {
        SceneObject title = SceneObject.OffStage("title"), clips = Author.Object("clips", title);
        MeshAnimator[] animators = [.. ((string[])["hello", "idle"]).Select(name =>
        {
            SceneObject clip = Author.Object(name, clips);
            clip.Add<MeshAnimationSource>().Animation = new() { Name = name, Version = name, FramesPerSecond = 20, Frames = [.. Enumerable.Range(0, 10).Select(static _ => new MeshAnimationFrame())] };
            return clip.Add<MeshAnimator>();
        })];
        animators[1].IsLoop = true;
        return (title, Author.Add<MeshAnimatorMultiplexer>(clips), animators[0], animators[1]);
    }

    [Fact]
    public void What_bobs_comes_through_a_moment_without_time()
    {
        Brannock.RotateAndBob boat = Author.Add<Brannock.RotateAndBob>(Author.Object("boat"));
        boat.Transform.LocalPosition = new(0, 1, 0);
        (boat.m_BobSine, boat.m_RotationSine) = (new(0.5f, 1, 0), default);
        Scene.Active.Add(boat.SceneObject);
        Tick();
        Clock.Scale = 0;
        Tick(5);
        Clock.Scale = 1;
        float highest = 0;
        for (int i = 0; i < 120; i++)
        {
            Tick();
            highest = Math.Max(highest, boat.Bob);
        }
        Assert.Equal(1.5f, highest, 0.001f);
    }

    [Fact]
    public void What_pulses_fades_and_grows_there_and_back()
    {
        SceneObject star = Author.Object("star");
        MeshRenderer drawn = Author.Add<MeshRenderer>(star);
        drawn.SharedMaterial = new Material(Shaders.VertexColor) { Color = Color.Black };
        Author.Add<Branding.Welkby.Fadable>(star);
        Author.Add<Branding.Welkby.Scalable>(star);
        Branding.Welkby.Fader fader = Author.Add<Branding.Welkby.Fader>(star);
        Branding.Welkby.Scaler scaler = Author.Add<Branding.Welkby.Scaler>(star);
        fader.m_Range = new(0.2f, 0.8f);
        scaler.m_Range = new(1, 2);
        scaler.m_MaxScale = 1.5f;
        foreach (Branding.Welkby.Pulse pulse in (Branding.Welkby.Pulse[])[fader, scaler])
            (pulse.m_Speed, pulse.m_Curve) = (1, Curve.Linear(0, 0, 1, 1));
        Scene.Active.Add(star);
        PropertyBlock seen = new();
        foreach ((float opacity, float size) in ((float, float)[])[(0.5f, 2), (0.8f, 3), (0.5f, 2), (0.2f, 1)])
        {
            Tick(30);
            drawn.GetProperties(seen);
            Assert.Equal(new(opacity, size), new Vector2(seen.GetColor(ShaderProperty.Color).A, star.Transform.LocalScale.Y), static (a, b) => Vector2.Distance(a, b) < 0.001f);
        }
    }

    [Fact]
    public void A_copy_stands_where_the_effects_of_the_first_have_put_it()
    {
        TransformController place = SceneObject.OffStage("cloud").Add<TransformController>();
        place.SceneObject.Add<Lift>().Height = 1;
        place.LocalPosition = new(5, 0, 0);
        TransformController copy = place.Copy();
        Assert.Equal(new(5, 1, 0), copy.Transform.LocalPosition);
        copy.LocalPosition = new(7, 0, 0);
        Assert.Equal(new(7, 1, 0), copy.Transform.LocalPosition);
    }

    /// <summary>It can stand anywhere in the scene.</summary>
    [Fact]
    public void A_start_button_keeps_to_the_title_that_it_was_given()
    {
        Title title = SceneObject.OffStage("title").Add<Title>();
        TitleSceneTouchAreaObserver button = SceneObject.OffStage("sign").Add<TitleSceneTouchAreaObserver>();
        button.TitleSceneController = title;
        button.Copy().TouchUpDelegate?.Invoke(button.SceneObject.Add<TouchArea>(), new());
        Assert.True(title.IsStarted);
    }

    [Fact]
    public void In_the_background_a_game_asks_for_few_frames()
    {
        FrameRateCrashFix.TryGettingInstance();
        Clock.TargetFrameRate = 60;
        Tick();
        Session.Pause(true);
        Assert.Equal(30, Clock.TargetFrameRate);
        Session.Pause(false);
        Assert.Equal(60, Clock.TargetFrameRate);
    }

    sealed partial class Lift : Component, ITransformEffect
    {
        [SceneData] public float Height { get; set; }

        public Vector3 LocalPositionOffset => new(0, Height, 0);
        public Vector3 LocalScaleFactor => Vector3.One;
    }

    sealed class Title : TitleSceneController
    {
        public bool IsStarted { get; private set; }

        public override void OnTouchStartButton(TouchArea touchArea, Touch touch) => IsStarted = true;
    }
}
