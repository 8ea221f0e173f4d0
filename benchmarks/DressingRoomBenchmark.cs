/*
 * Opens the steps of the dressing room one by one and times how soon their options show, then how
 * much a frame costs while the step rests, scrolls or changes colours. The scene is loaded once,
 * and the steps share its session. Each step is opened in six rounds; the last round leaves it
 * open, because the measurements after it need it on the screen. The hub is shown again before the
 * next step.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoNavigation;

namespace Benchmarks;

/// <summary>The dressing room under a child's hands, all but the drawing.</summary>
static class DressingRoomBenchmark
{
    /// <summary>
    /// The opening is in seconds, the frame in milliseconds.
    /// </summary>
    const double LongestOpening = 0.3, LongestFrame = 4;

    public static void Run()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource(), Graphics = device });
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "friends", "friends-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(session.Settings.ContentFolder, bundle)));
        Scene.Load("content/friends/DressingRoom.scene").Finish();
        CharacterCreatorSceneController room = Scene.FindAnywhere<CharacterCreatorSceneController>()!;
        CharacterCreatorView view = Scene.FindAnywhere<CharacterCreatorView>()!;
        Play(session, 300);
        if (!room.IsReady)
            throw new InvalidOperationException("The friend hasn't come.");
        Measure.Milliseconds("a frame before the wheel of steps", session.Tick, LongestFrame);

        foreach (PlainItemStepView step in view.ViewOptions.Select(static option => option.StepView).OfType<PlainItemStepView>())
        {
            double opening = double.MaxValue, longest = double.MaxValue;
            for (int round = 0; round < 6; round++)
            {
                long start = Stopwatch.GetTimestamp();
                double slowest = 0;
                view.Show(step, animated: true);
                int frames = 0;
                // Runs at least 3 frames and at most 60. In between it goes on while an option
                // that the scroller wants loaded is still a placeholder or waits to load.
                while (frames < 60 && (frames < 3 || step.ItemOptions.Any(option => (option.IsPlaceholder || option.ShouldOptionLoad) && step.ItemScroller!.ShouldElementLoad(option.Shown))))
                {
                    long before = Stopwatch.GetTimestamp();
                    session.Tick();
                    frames++;
                    slowest = Math.Max(slowest, Stopwatch.GetElapsedTime(before).TotalMilliseconds);
                }
                // The clock is stepped, so frames count as sixtieths of a second unless the real
                // time was longer: 12 frames done in 0.05 s count as 0.2 s, but 12 frames that
                // took 0.25 s count as 0.25 s.
                opening = Math.Min(opening, Math.Max(frames / 60.0, Stopwatch.GetElapsedTime(start).TotalSeconds));
                // Keeps the best round's slowest frame, so that one hiccup of the machine doesn't
                // decide the result.
                longest = Math.Min(longest, slowest);
                Play(session, 60);
                if (round == 5)
                    break;
                view.ShowCharacterHub();
                Play(session, 90);
            }
            Console.WriteLine($"{step.Name} shows its options after {opening:0.000} s{(opening > LongestOpening ? ", MISSED" : "")}, longest frame {longest:0.0} ms");
            Measure.Milliseconds($"a frame of {step.Name}", session.Tick, LongestFrame);
            ScrollView list = step.ItemScroller!;
            int frame = 0;
            Measure.Milliseconds($"a frame of pulling its list", () =>
            {
                // Turns round after 60 calls, so that the list is pulled back and forth: calls 0
                // to 59 pull one way, 60 to 119 the other.
                list.ScrollVelocity = frame++ / 60 % 2 == 0 ? 0.1f : -0.1f;
                session.Tick();
            }, LongestFrame);
            if (step is ColoredItemStepView { ColorWheel: { } wheel } colored)
            {
                // A wheel that is pushed hard passes a notch in every third frame.
                Measure.Milliseconds($"a frame of turning its colours", () =>
                {
                    // The counter runs on from the scrolling above. It has already been raised
                    // when the index is taken, so 3 gives 4 / 3 = 1. The remainder wraps round the
                    // colours, of which there must be at least one.
                    if (frame++ % 3 == 0)
                        wheel.SetSelectedObject(colored.ColorOptions[frame / 3 % colored.ColorOptions.Count].Shown, isAnimated: false);
                    session.Tick();
                }, LongestFrame);
            }
            view.ShowCharacterHub();
            Play(session, 90);
        }
    }

    static void Play(Session session, int frames)
    {
        for (int i = 0; i < frames; i++)
            session.Tick();
    }
}
