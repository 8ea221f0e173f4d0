using System.Reflection;
using System.Runtime.CompilerServices;
using Desktop.Scenes;
using DezoApp.Project;
using DezoApp;
using DezoAudio;
using DezoCrew.Creator;
using DezoCrew.Home;
using DezoDebug;
using DezoNavigation;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoStore;
using DezoTouch;
using Packer;
using PaperTheatre;
using Quillory.Players;
using StandaloneStore;
using Xunit.Abstractions;

namespace Tests.AppShell;

/// <summary>
/// Minutes of play by chance. Nothing of it may be logged, no way may be endless, and nobody may hang or be lost. Two taps lead home from wherever
/// it has led, and nothing is left there of what was played, neither seen nor held. And no sound is the same as the one before.
/// </summary>
public sealed class ClumsyPlayTests(ITestOutputHelper output) : PackedGame(Edition.Theatre, TestWindow.Take(), dataFolder: Directory.CreateTempSubdirectory("clumsy").FullName)
{
    /// <summary>In frames: 20 seconds.</summary>
    const int LongestWay = 1200;

    /// <summary>In bytes, on the title: twice of what is usual, which includes what pools keep for the next picture.</summary>
    const long MostMemory = 300_000_000;

    /// <summary>What the meadow measures from its middle, and half a toy: one that lies across its end is still seen.</summary>
    const float HalfMeadow = 19.2f + 0.5f;

    readonly List<WeakReference> m_Visited = [];
    readonly Dictionary<string, string> m_LastTakes = [];
    int m_FramesOnTheWay;

    /// <summary>In seconds of the game: one seed, and a longer play with each that <c>./test --play</c> asks for.</summary>
    public static TheoryData<int, int> Seeds =>
        int.TryParse(Environment.GetEnvironmentVariable("PLAY_SEED"), out int seed) ? new() { { seed, 600 } } : new() { { 8, 150 } };

    public override void Dispose()
    {
        string data = Session.Settings.DataFolder!;
        base.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void From_wherever_play_has_led_two_taps_lead_home(int seed, int seconds)
    {
        Dictionary<string, int> most = [];
        Session.Sound.Began += Listen;
        Play(seed, seconds, () =>
        {
            NoteVisit();
            GoHome();
            Tick(120);
            Assert.Equal(1, AudioManager.Instance!.Volume);
            Assert.Equal("title", Assert.Single(Scene.FindAllAnywhere<SoundSource>(), static source => source is { IsPlaying: true, Loops: true }).Clip!.Name);
            // Services come when they are first needed, and stay; there is one of each. Only voices are kept for later.
            foreach ((string name, int count) in Scene.FindAllAnywhere<Transform>(includeInactive: true).CountBy(static part => part.Name))
            {
                if (most.TryGetValue(name, out int before))
                    Assert.True(count <= before || name == "AudioPlayer", $"There are {count} of '{name}', where {before} were before.");
                most[name] = count;
            }
            Until("nothing holds what has been left", () =>
            {
                GC.Collect();
                return !m_Visited.Exists(static scene => scene.IsAlive);
            });
            AssertCostsNoMemory(() => Tick(10));
            Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, MostMemory);
        });
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void In_the_meadow_edition_the_back_key_leads_home(int seed, int seconds)
    {
        BeginAgain();
        Beginning.Run(Edition.Meadow);
        Play(seed, seconds / 4, () =>
        {
            Until("the title page is there and no other", () =>
            {
                Input.Post(new KeyInput(KeyCode.Escape, true));
                Input.Post(new KeyInput(KeyCode.Escape, false));
                Tick(60);
                return Navigator is { State: ProjectNavigatorState.Project, IsReady: true } && Scene.FindAllAnywhere<View>() is [BackgroundView, TitleView { IsBusy: false }];
            }, limit: 30);
            Until("the music is back", static () => AudioManager.Instance!.Volume == 1);
        });
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void A_developer_scene_bears_it_too(int seed, int seconds)
    {
        // Two hundred friends take minutes, and a dozen of them do the same. Where a network can be slow or cut, that is told.
        KeyValuePair<string, Action>[] scenes = [.. DeveloperScenes.All.Where(static scene => scene.Key is not ("accounts" or "crowd" or "titles"))];
        (string name, Action open) = scenes[seed % scenes.Length];
        output.WriteLine(name);
        BeginAgain();
        open();
        Play(seed, seconds / 4, static () => { });
    }

    void Play(int seed, int seconds, Action comeToRest)
    {
        ClumsyHands hands = new(seed, TestWindow.Open());
        Session.Picture.DrawsScreen = false;
        try
        {
            Random lengths = new(seed);
            for (int left = seconds * 60, length; left > 0; left -= length)
            {
                // Some places are found in a second, and others only by who stays.
                length = Math.Min(lengths.Next(300, seconds * 10), left);
                for (int frame = 0; frame < length; frame++)
                {
                    // The developers' panel has buttons that make the game fail, and some of their scenes open it.
                    DevUI.Current?.Hide();
                    hands.Play();
                    Tick();
                    AssertItGoesOn();
                }
                hands.LetGo();
                Tick(2);
                AssertNothingHangs();
                comeToRest();
            }
        }
        catch
        {
            string picture = Path.Combine(Path.GetTempPath(), $"clumsy-play-{seed}.png");
            File.WriteAllBytes(picture, ImageFile.ToPng(Session.Picture.Capture()));
            output.WriteLine($"Seed {seed} led to {picture}. The last deeds, with their frames:\n{hands.LastDeeds}");
            throw;
        }
    }

    /// <summary>In each frame.</summary>
    void AssertItGoesOn()
    {
        AssertQuiet();
        Assert.False(ProjectNavigator.Instance is { State: ProjectNavigatorState.Error or ProjectNavigatorState.NavigateToError }, "Something went wrong, says the game.");
        m_FramesOnTheWay = ProjectNavigator.Instance is not { IsBusy: true, State: not ProjectNavigatorState.Unknown } ? 0 : m_FramesOnTheWay + 1;
        Assert.True(m_FramesOnTheWay < LongestWay, "A way doesn't end.");
    }

    /// <summary>When all fingers are gone.</summary>
    void AssertNothingHangs()
    {
        foreach (IGrouping<Type, Component> kind in Scene.FindAllAnywhere<Component>(includeInactive: true).GroupBy(static component => component.GetType()))
        {
            foreach (FieldInfo field in FieldsOf(kind.Key).Where(static field => field.FieldType == typeof(Touch)))
                Assert.All(kind, component => Assert.True(field.GetValue(component) is null, $"{component} still holds a finger in {field.Name}."));
        }
        Assert.All(Scene.FindAllAnywhere<Transform>(includeInactive: true), static part =>
            Assert.True(float.IsFinite(part.Position.LengthSquared() + part.LocalScale.LengthSquared()), $"{part} is nowhere."));
        if (Scene.FindAnywhere<PlayerController>() is { } flyer)
        {
            Until("the flyer is free", () =>
            {
                Tap(new Vector2(10, 10));
                return !flyer.Exists() || flyer.State is PlayerState.Idle or PlayerState.Move;
            }, limit: 30);
        }
        if (Scene.Find("content/meadow/Meadow.scene") is not null && Scene.FindAnywhere<ParallaxProjector>() is { } view)
            Until("all toys are where a child finds them", () => !view.Exists() || Scene.FindAllAnywhere<Piece>().All(toy => IsAtHand(toy, view.ParallaxPosition.X)), limit: 30);
    }

    static bool IsAtHand(Piece toy, float view) => PiecePool.IsReady(toy)
        || toy.Socketable!.Socket is { Name: not ("air" or "hand") } && Math.Abs(toy.Moveable!.Position.X + view) <= HalfMeadow;

    /// <summary>Reflection keeps the private fields of its bases to itself.</summary>
    static IEnumerable<FieldInfo> FieldsOf(Type? type) => type == typeof(Component) || type is null
        ? []
        : type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly).Concat(FieldsOf(type.BaseType));

    /// <summary>The test itself must not hold it.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    void NoteVisit()
    {
        if (Current is not HubSceneController)
            m_Visited.Add(new(Current));
    }

    /// <summary>Where there are several takes of a sound, the last one never comes again.</summary>
    void Listen(SoundSource source)
    {
        string take = source.Clip!.Name, sound = NumberedName.WithoutNumber(take);
        if (StoredSound.TakesOf(Assets.Find($"content/sounds/{take}.ogg")!.Read().Span).Length == 0)
            return;
        Assert.NotEqual(m_LastTakes.GetValueOrDefault(sound), take);
        m_LastTakes[sound] = take;
    }

    void GoHome()
    {
        Until("the game has settled", static () => Navigator.IsReady && Current is not IntroSceneController);
        // A stage that was touched last opens half a second later.
        Tick(60);
        Until("the game has settled again", static () => Navigator.IsReady);
        // Where there is a menu, the way leads through it.
        while (Current is not HubSceneController)
        {
            if (Current is CharacterCreatorSceneController)
                LeaveDressingRoom();
            SceneController from = Current!;
            Until("the way home is open", () => from.FindBelow<HomeButton>() is { State: HomeButton.States.Showing });
            Tap("Touch");
            Tick(20);
            Tap("Touch");
            Until("it has led on", () => Current.Exists() && Current != from && Navigator.IsReady && SceneNavigator.Instance!.IsReady, limit: 5);
        }
        UntilTitle(limit: 5);
    }

    /// <summary>Its corner leads from a step to the wheel, and from there to the friends' home.</summary>
    void LeaveDressingRoom() => Until("the friends' home is there", () =>
    {
        if (Current is CharacterCreatorSceneController { NavigateBackButton: { } button })
            Tap(Camera.Main!.SceneToScreen(button.Transform.Position).AsVector2());
        Tick(60);
        return Current is CrewHomeSceneController && Navigator.IsReady;
    });

    void Tap(Vector2 place)
    {
        Input.Post(new FingerInput(1, FingerPhase.Began, place));
        Tick();
        Input.Post(new FingerInput(1, FingerPhase.Ended, place));
        Tick();
    }
}
