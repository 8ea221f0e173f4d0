using System.Runtime.CompilerServices;
using DezoApp;
using DezoAudio;
using DezoCrew.Creator;
using DezoCrew.Home;
using DezoNavigation;
using DezoTouch;
using Packer;

namespace Tests.AppShell;

/// <summary>
/// Five fingers that know nothing, a back key that is hit by accident, a device that is turned and put away: minutes of play by
/// chance. Nothing of it may be logged, two taps lead home from wherever it has led, and nothing is left there of what was played, neither seen nor held.
/// And no sound is the same as the one before.
/// </summary>
public sealed class ClumsyPlayTests : PackedGame
{
    readonly Random m_Random = new(6);
    readonly Dictionary<int, (Vector2 Place, Vector2 Speed, int FramesLeft)> m_Fingers = [];

    readonly List<WeakReference> m_Visited = [];
    readonly Dictionary<string, string> m_LastTakes = [];

    static DeviceScreen Screen => DeviceProfile.Current.Screen;

    [Fact]
    public void From_wherever_play_has_led_two_taps_lead_home()
    {
        int? objects = null;
        Session.Sound.Began += Listen;
        for (int round = 0; round < 6; round++)
        {
            for (int frame = 0; frame < 1500; frame++)
            {
                MoveFingers();
                Meddle();
                Tick();
            }
            LiftFingers();
            NoteVisit();
            GoHome();
            Tick(120);
            Assert.Equal(1, AudioManager.Instance!.Volume);
            Assert.Equal("title", Assert.Single(Scene.FindAllAnywhere<SoundSource>(), static source => source is { IsPlaying: true, Loops: true }).Clip!.Name);
            // Services that come when they are first needed, and stay.
            int now = Scene.FindAllAnywhere<Transform>(includeInactive: true)
                .Count(static part => part.Name is not ("AudioPlayer" or "ResourceReferenceLoader" or "DezoCrew.Utils.Coroutines.CoroutineRunner"));
            Assert.Equal(objects ??= now, now);
            Until("nothing holds what has been left", () =>
            {
                GC.Collect();
                return !m_Visited.Exists(static scene => scene.IsAlive);
            });
            Tap(Pick("hub-meadow", "hub-crew", "hub-flight", "hub-painting"));
        }
    }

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
        if (Current is CharacterCreatorSceneController)
        {
            Vector2 corner = new(75, 725);
            Input.Post(new FingerInput(1, FingerPhase.Began, corner));
            Tick();
            Input.Post(new FingerInput(1, FingerPhase.Ended, corner));
            Tick(60);
        }
        return Current is CrewHomeSceneController && Navigator.IsReady;
    });

    void MoveFingers()
    {
        if (m_Fingers.Count < 5 && Happens(1f / (12 * (m_Fingers.Count + 1))))
        {
            int finger = Enumerable.Range(1, 5).First(number => !m_Fingers.ContainsKey(number));
            m_Fingers[finger] = (PickPlace(), Happens(0.5f) ? PickSpeed() : default, m_Random.Next(Pick(8, 8, 60, 300)));
            Input.Post(new FingerInput(finger, FingerPhase.Began, m_Fingers[finger].Place));
        }
        foreach ((int finger, (Vector2 place, Vector2 speed, int framesLeft)) in m_Fingers.ToArray())
        {
            FingerPhase phase = framesLeft > 0 ? FingerPhase.Moved : Pick(FingerPhase.Ended, FingerPhase.Ended, FingerPhase.Ended, FingerPhase.Cancelled);
            Input.Post(new FingerInput(finger, phase, place + speed));
            m_Fingers[finger] = (place + speed, Happens(0.1f) ? PickSpeed() : speed, framesLeft - 1);
            if (phase != FingerPhase.Moved)
                m_Fingers.Remove(finger);
        }
    }

    void Meddle()
    {
        if (Happens(0.001f))
        {
            Input.Post(new KeyInput(KeyCode.Escape, true));
            Input.Post(new KeyInput(KeyCode.Escape, false));
        }
        if (Happens(0.001f))
        {
            Session.Pause(true);
            m_Fingers.Clear();
            Session.Pause(false);
        }
        if (Happens(0.001f))
            Screen.Resize(m_Random.Next(300, 2400), m_Random.Next(200, 1100));
    }

    void LiftFingers()
    {
        foreach ((int finger, (Vector2 place, _, _)) in m_Fingers)
            Input.Post(new FingerInput(finger, FingerPhase.Ended, place));
        m_Fingers.Clear();
        Screen.Resize(1280, 800);
    }

    /// <summary>Half of all fingers find something that can be touched.</summary>
    Vector2 PickPlace()
    {
        TouchArea[] areas = Scene.FindAllAnywhere<TouchArea>();
        return areas.Length > 0 && Happens(0.5f) && Pick(areas) is { TouchAnywhere: false, Camera: { } camera } area
            ? camera.SceneToScreen(area.Bounds.Center).AsVector2()
            : new(m_Random.Next(Screen.Width), m_Random.Next(Screen.Height));
    }

    Vector2 PickSpeed() => new(m_Random.Next(-60, 61), m_Random.Next(-60, 61));

    bool Happens(float chance) => m_Random.NextSingle() < chance;

    T Pick<T>(params ReadOnlySpan<T> things) => things[m_Random.Next(things.Length)];
}
