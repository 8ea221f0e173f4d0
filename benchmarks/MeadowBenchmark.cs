/*
 * Times frames of the meadow scene in many states: at rest, with toys flying, without animals,
 * with friends, at night, in the rain and with a real picture. Each measurement starts with Open,
 * which loads the scene into a new session and lets it settle. Several goals are multiples of a
 * time measured just before, so the order of the measurements matters. Where a CountingDevice
 * stands in for the card, the work of preparing draws is timed without drawing. FlightBenchmark
 * takes its goals from RunPrepared.
 */
using System.Runtime.CompilerServices;
using DezoCrew;
using DezoCrew.Playset;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoNavigation;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;
using DezoPlayset.Time;

namespace Benchmarks;

/// <summary>What a frame of a real playset costs: toys, six animals that are awake, six layers, and all that moves by itself.</summary>
static class MeadowBenchmark
{
    /// <summary>Times a frame of the game alone, without a picture.</summary>
    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        Open(session);
        double atRest = Measure.Milliseconds("the meadow, without a picture", session.Tick, goal: 0.2);

        Piece[] toys = Scene.FindAllAnywhere<Piece>();
        int frame = 0;
        // Throws the toys up again at calls 0, 90, 180 and so on, so that most frames have toys in
        // the air. There is no goal here, only the ratio printed below.
        double flying = Measure.Milliseconds("the same while all toys fly", session.Tick, between: () =>
        {
            // From wherever they are by then, before they have come to rest.
            if (frame++ % 90 != 0)
                return;
            foreach (Piece toy in toys)
            {
                // Each toy is first handed to the air, then gets a push: 0.3 upwards and at most
                // 0.1 to either side.
                SocketManager.Instance!.AirSocket!.Attach(toy);
                toy.Moveable!.Velocity = new(Chance.Range(-0.1f, 0.1f), 0.3f);
            }
        });
        Console.WriteLine($"{"",-60} {flying / atRest,9:0.00} times the meadow at rest");
    }

    /// <summary>
    /// Times the meadow twice, each time in a session of its own. The first is closed before the
    /// second opens, so the animals stashed in it are back for the second, whose goal is twice the
    /// first result.
    /// </summary>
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

    /// <summary>Times a frame with eight friends of all kinds among the animals, three more than a child can make.</summary>
    public static void RunFriends()
    {
        // The session that makes the strangers is closed again before anything is measured; only
        // their definitions are kept.
        CrewCharacterDefinition[] friends = CrewBenchmark.MakeStrangers()[..8];
        // Mounts a wheelchair on the first part of the first friend, so that one is there whatever
        // chance has made. That friend must have a part.
        CrewCharacterDefinitionUtil.MountPart(friends[0], friends[0].Parts![0].Identifier, "wheelchair-star", "seat", null);
        // The empty meadow is measured first. The difference is shared among the eight: 0.4 ms
        // without and 1.2 ms with them would make 0.1 ms for each.
        double without = MeasureWith([]), with = MeasureWith(friends);
        Console.WriteLine($"{"",-60} {(with - without) / friends.Length,9:0.000} ms for each friend");
    }

    static double MeasureWith(CrewCharacterDefinition[] friends)
    {
        // So many friends are saved as living at home; the others are assembled in the open scene.
        // Of eight, five are saved and three assembled.
        const int Homes = 5;
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        // Saved before the scene is opened, with the places numbered from 0.
        foreach ((int home, CrewCharacterDefinition friend) in friends.Take(Homes).Index())
            CrewCharacterStorage.Save(new(home, friend), null);
        Open(session);
        // Waits only for a controller that exists and isn't ready. Without one the pattern doesn't
        // match and the loop ends at once.
        while (Scene.FindAnywhere<PlaysetSceneController>() is { IsReady: false })
            session.Tick();
        PlaysetCrewRoster roster = Scene.FindAnywhere<PlaysetCrewRoster>()!;
        foreach (CrewCharacterDefinition friend in friends.Skip(Homes))
            roster.Factory!.Assemble(friend, static (_, character) => Settle(character));
        // Ten seconds of game time, for the friends to be made and to come down before the clock
        // starts.
        Tick(session, 600);
        double time = Measure.Milliseconds($"the meadow with {friends.Length} friends, prepared for the card", session.Tick, goal: friends.Length == 0 ? null : 1);
        (device.Draws, device.Corners) = (0, 0);
        session.Tick();
        Console.WriteLine($"{"",-60} {device.Draws,9} draws with {device.Corners} corners");
        return time;
    }

    /// <summary>Lets a friend for whom no place at home is left fall down somewhere.</summary>
    static void Settle(CrewCharacter friend)
    {
        // Inactive pieces are handed to the air as well, as the friend may not be awake yet when
        // it arrives here.
        foreach (Piece piece in friend.FindAllBelow<Piece>(includeInactive: true))
            SocketManager.Instance!.AirSocket!.Attach(piece);
    }

    /// <summary>Times all that the processor does for a frame, up to the door of the card.</summary>
    public static void RunSituations()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        Open(session);
        // Lets the scene settle, times it and then counts the draws of one more frame. The
        // situations share one session, so each begins with what the one before has left.
        double Measured(string what, double? goal = null)
        {
            // Until everything has come to rest, or has come down.
            Tick(session, 600);
            double time = Measure.Milliseconds($"the meadow {what}, prepared for the card", session.Tick, goal);
            (device.Draws, device.Corners) = (0, 0);
            session.Tick();
            Console.WriteLine($"{"",-60} {device.Draws,9} draws with {device.Corners} corners");
            return time;
        }

        double atRest = Measured("at rest");
        // Read after the scene has come to rest, so that the finger comes down where the ball
        // lies. Without a ball, First throws.
        Vector3 ball = Scene.FindAllAnywhere<Piece>().First(static toy => toy.SKU == "ball").Moveable!.Position.AsVector3();
        // Takes a place in the scene and posts it as a place on the screen. The number 1 in each
        // phase makes them one touch.
        void Finger(FingerPhase phase, Vector3 place) => Input.Post(new FingerInput(1, phase, Camera.Main!.SceneToScreen(place).AsVector2()));
        Finger(FingerPhase.Began, ball);
        // Gives the press a frame of its own before the first move is posted.
        session.Tick();
        Measure.Milliseconds("the same while a ball is carried about", () =>
        {
            // The ball is led up to 2 to either side and between 0.5 and 2.5 above the place where
            // it lay.
            Finger(FingerPhase.Moved, ball + new Vector3(MathF.Sin(Clock.Now * 3) * 2, 1.5f + MathF.Sin(Clock.Now * 4), 0));
            session.Tick();
        }, goal: 1.5 * atRest);
        // The finger has to be lifted here, or the night would be measured with the ball still in
        // hand.
        Finger(FingerPhase.Ended, ball);
        TimeStateManager.Instance!.SetTime(TimeState.Night);
        Measured("at night", goal: 2 * atRest);
        // Back to day first, so that the rain isn't measured together with the night.
        TimeStateManager.Instance!.SetTime(TimeState.Day);
        LetRain();
        Measured("in the rain", goal: 6 * atRest);
    }

    static void LetRain()
    {
        // Without an end to the rain, no measurement can run on into dry weather.
        WeatherManager.Instance!.RainDuration = float.PositiveInfinity;
        WeatherManager.Instance!.Change(WeatherState.Rain);
    }

    /// <summary>Times a frame at rest and in the rain as <see cref="RunSituations"/> does, for benchmarks that are measured by it.</summary>
    public static (double AtRest, double InTheRain) RunPrepared()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        Open(session);
        Tick(session, 600);
        double atRest = Measure.Milliseconds("the meadow at rest, prepared for the card", session.Tick);
        LetRain();
        // The rain gets ten seconds to build up, so that its full cost is timed and not its
        // beginning.
        Tick(session, 600);
        return (atRest, Measure.Milliseconds("the same in the rain", session.Tick));
    }

    /// <summary>
    /// Times whole frames, from the tick to the swap of the window's buffers, and so includes any
    /// wait in the swap. The session is declared after the device and is therefore disposed before
    /// it.
    /// </summary>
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

    /// <summary>
    /// Brings the session to the state from which the measurements start: bundles added, scene
    /// loaded to the end, idle behaviours put off for good and 60 frames played. The bundles must
    /// be there before the scene is loaded from them.
    /// </summary>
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
        Tick(session, 60);
    }

    static void Tick(Session session, int frames)
    {
        for (int i = 0; i < frames; i++)
            session.Tick();
    }
}
