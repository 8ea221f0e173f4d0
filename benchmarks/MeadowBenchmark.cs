using System.Runtime.CompilerServices;
using DezoNavigation;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;

namespace Benchmarks;

/// <summary>What a frame of a real playset costs: toys, six animals that are awake, six layers, and all that moves by itself.</summary>
static class MeadowBenchmark
{
    /// <summary>The game alone.</summary>
    public static void Run()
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

    public static void RunAnimals()
    {
        double without;
        using (Session session = new(new SessionSettings { Time = new SteppedTimeSource() }))
        {
            Open(session);
            foreach (TriggerRigReaction animal in Scene.FindAllAnywhere<TriggerRigReaction>())
                PieceManager.Instance!.StashPiece(animal.Piece!);
            without = Measure.Milliseconds("the meadow without animals", session.Tick);
        }
        using (Session session = new(new SessionSettings { Time = new SteppedTimeSource() }))
        {
            Open(session);
            double awake = Measure.Milliseconds("the same with six that are awake", session.Tick, goal: 2 * without);
            Console.WriteLine($"{"",-60} {awake / without,9:0.00} times the meadow without them");
        }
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
        // Nobody dozes off while the clock runs.
        foreach (SetBehaviourAfterDelay bored in Scene.FindAllAnywhere<SetBehaviourAfterDelay>().Where(static change => change.Name == "idle"))
            bored.Delay = float.PositiveInfinity;
        for (int i = 0; i < 60; i++)
            session.Tick();
    }
}
