using System.Runtime.CompilerServices;
using DezoNavigation;
using DezoPlayset.Core;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Time;

namespace Benchmarks;

/// <summary>What a frame of a real playset costs, whatever goes on in it.</summary>
static class MeadowBenchmark
{
    public static void Run()
    {
        RunAlone();
        RunSituations();
    }

    /// <summary>The game alone.</summary>
    static void RunAlone()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        Open(session);
        double atRest = Measure.Milliseconds("the meadow, without a picture", session.Tick, goal: 0.2);

        Piece[] toys = Scene.FindAllAnywhere<Piece>();
        int frame = 0;
        double flying = Measure.Milliseconds("the same while all toys fly", session.Tick, between: () =>
        {
            // From wherever they are by then, before they have come to rest.
            if (frame++ % 90 != 0)
                return;
            foreach (Piece toy in toys)
            {
                SocketManager.Instance!.AirSocket!.Attach(toy);
                toy.Moveable!.Velocity = new(Chance.Range(-0.1f, 0.1f), 0.3f);
            }
        });
        Console.WriteLine($"{"",-60} {flying / atRest,9:0.00} times the meadow at rest");
    }

    /// <summary>All that the processor does for a frame, up to the door of the card.</summary>
    static void RunSituations()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        Open(session);
        Tick(session, 600);
        double Measured(string what)
        {
            double time = Measure.Milliseconds($"the meadow {what}", session.Tick, rounds: 600);
            (device.Draws, device.Corners) = (0, 0);
            session.Tick();
            Console.WriteLine($"{"",-60} {device.Draws,9} draws, {device.Corners} corners");
            return time;
        }

        static void Compare(double time, double other, string what, double goal) => Console.WriteLine(
            FormattableString.Invariant($"{"",-60} {time / other,9:0.00} times the meadow {what}  (goal {goal}{(time / other > goal ? ", MISSED" : "")})"));

        double awake = Measured("at rest");
        Piece toy = Scene.FindAllAnywhere<Piece>().First(static piece => piece.SKU == "ball");
        Vector3 place = toy.Moveable!.Position.AsVector3();
        void Finger(FingerPhase phase, Vector3 at) => Input.Post(new FingerInput(1, phase, Camera.Main!.SceneToScreen(at).AsVector2()));
        int frame = 0;
        Finger(FingerPhase.Began, place);
        session.Tick();
        Measure.Milliseconds("the meadow while a ball is carried about", () =>
        {
            Finger(FingerPhase.Moved, place + new Vector3(MathF.Sin(frame * 0.05f) * 2, 1.5f + MathF.Sin(frame * 0.07f), 0));
            frame++;
            session.Tick();
        }, rounds: 600);
        Finger(FingerPhase.Ended, place);
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Tick(session, 600);
        Compare(Measured("at night"), awake, "at rest", 2);
        TimeStateManager.Instance!.SetTime(TimeState.Day);
        WeatherManager.Instance!.Change(WeatherState.Rain);
        Tick(session, 600);
        Compare(Measured("in the rain"), awake, "at rest", 5);
        WeatherManager.Instance!.Change(WeatherState.Clear);
        Tick(session, 900);
        awake = Math.Min(awake, Measured("in the sun again"));
        foreach (RigDriver rig in Scene.FindAllAnywhere<RigDriver>())
            rig.FindAbove<Piece>()?.SceneObject.IsActive = false;
        Compare(awake, Measured("without its animals"), "without animals", 2);
    }

    public static double RunWithPicture(SdlWindow window, string how, int rounds)
    {
        using GlGraphicsDevice device = new(SdlWindow.GetProcAddress);
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        Open(session);
        return Measure.Milliseconds($"the meadow, {how}", () =>
        {
            session.Tick();
            session.Picture.Present(PictureBenchmark.Width, PictureBenchmark.Height);
            window.Swap();
        }, rounds: rounds);
    }

    static void Open(Session session)
    {
        // Content names classes of the game, and nobody here has needed that yet.
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "meadow", "meadow-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(session.Settings.ContentFolder, bundle)));
        Scene.Load("content/meadow/Meadow.scene").Finish();
        Tick(session, 60);
    }

    static void Tick(Session session, int frames)
    {
        for (int i = 0; i < frames; i++)
            session.Tick();
    }
}
