using DezoApp;
using DezoAudio;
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

    [Fact]
    public void A_title_is_shown_in_its_language_and_material()
    {
        StoredContent content = new([], "letters");
        content.PutNamed("letters", new MeshAnimation { Name = "letters", Layers = [new()], Frames = [new()], Version = "1" });
        content.PutNamed("titles", new Brenwy.LocalizedMeshAnimation { Identifiers = ["en-US"], Guids = ["letters"] });
        Brenwy.TitleLoader loader = SceneObject.OffStage("title").Add<Brenwy.TitleLoader>();
        (loader.m_LocalizedMeshAnimation, loader.m_Material) = (NamedResources.Load<Brenwy.LocalizedMeshAnimation>("titles"), new Material(Shaders.VertexColor));
        Scene.Active.Add(loader.SceneObject);
        Until("it is there", () => loader.IsComplete);
        Assert.Same(loader.m_Material, loader.FindBelow<MeshRenderer>()!.SharedMaterial);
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
