using System.Diagnostics;
using System.Runtime.CompilerServices;
using DezoCrew;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Rigs;
using DezoNavigation;

namespace Benchmarks;

/// <summary>What children's friends cost when they appear, when they change, and while they stand about.</summary>
static class CrewBenchmark
{
    /// <summary>How many friends there are: between them they wear nearly all that there is.</summary>
    const int Friends = 40;

    public static void Run()
    {
        // The best round: the first ones wait for the compiler, and a busy machine takes its time from any of them.
        double longest = Enumerable.Range(0, 15).Min(static _ => LongestFrame());
        Console.WriteLine($"{"the longest frame while friends and their parts are loaded",-60} {longest,9:0.000} ms  (goal 4 ms{(longest > 4 ? ", MISSED" : "")})");
        RunWithLoadedParts();
        RunDrawn();
    }

    /// <summary>The longest frame, in milliseconds, while ten friends appear one after the other in real time: what is read in the background needs its own.</summary>
    static double LongestFrame()
    {
        using Session session = Open(new SystemTimeSource(), out CrewCharacterFactory factory, out CrewCharacterDefinition[] friends);
        TimeSpan longest = default;
        void Time(Action step)
        {
            long start = Stopwatch.GetTimestamp();
            step();
            TimeSpan time = Stopwatch.GetElapsedTime(start);
            longest = time > longest ? time : longest;
        }
        foreach (CrewCharacterDefinition friend in friends[..10])
        {
            CrewCharacter? character = null;
            Time(() => factory.Assemble(friend, (_, made) => (character = made).SceneObject.IsActive = true));
            while (character is null)
            {
                Time(session.Tick);
                Thread.Sleep(1);
            }
            character.SceneObject.Destroy();
        }
        return longest.TotalMilliseconds;
    }

    static void RunWithLoadedParts()
    {
        using Session session = Open(new SteppedTimeSource(), out CrewCharacterFactory factory, out CrewCharacterDefinition[] friends);
        CrewCharacter character = null!;
        int next = 0;
        void Make() => factory.Assemble(friends[next++ % Friends], (_, made) => (character = made).SceneObject.IsActive = true);
        void Clear()
        {
            character.SceneObject.Destroy();
            session.Tick();
        }
        for (int i = 0; i < Friends; i++)
        {
            character = null!;
            Make();
            while (character is null)
                session.Tick();
            Clear();
        }

        Make();
        CrewCharacter original = character;
        double copied = Measure.Milliseconds("a copy of a friend, awake", () => character = original.Copy(), between: Clear);
        double assembled = Measure.Milliseconds("a friend made of loaded parts, awake", Make, goal: Math.Min(2, 5 * copied), between: Clear);
        Console.WriteLine($"{"",-60} {assembled / copied,9:0.00} times the copy");
        double dressed = Measure.Milliseconds("a friend who changes everything at once",
            () => factory.Retrofit(original, friends[next++ % Friends], null), goal: Math.Min(2, 5 * copied), between: session.Tick);
        Console.WriteLine($"{"",-60} {dressed / copied,9:0.00} times the copy");

        original.SceneObject.Destroy();
        session.Tick();
        for (int i = 0; i < 8; i++)
            Make();
        Measure.Milliseconds("a frame with eight friends", session.Tick, goal: 0.2);
    }

    /// <summary>Times a frame with eight friends, prepared for the card. Each of them has many parts in colours of its own.</summary>
    static void RunDrawn()
    {
        using CountingDevice device = new();
        using Session session = Open(new SteppedTimeSource(), out CrewCharacterFactory factory, out CrewCharacterDefinition[] friends, device);
        int there = 0;
        foreach (CrewCharacterDefinition friend in friends[..8])
        {
            factory.Assemble(friend, (_, made) =>
            {
                made.Transform.Position = new(1.5f * there++ - 5, -2, 0);
                made.SceneObject.IsActive = true;
            });
        }
        while (there < 8)
            session.Tick();
        session.Tick();
        device.Draws = 0;
        session.Tick();
        int draws = device.Draws;
        Measure.Milliseconds("the same, drawn", session.Tick, goal: 0.6);
        Console.WriteLine($"{"",-60} {draws,9} draws");
    }

    /// <summary>Makes friends by chance, for benchmarks of other scenes.</summary>
    public static CrewCharacterDefinition[] MakeStrangers()
    {
        using Session session = Open(new SteppedTimeSource(), out _, out CrewCharacterDefinition[] friends);
        return friends;
    }

    static Session Open(TimeSource time, out CrewCharacterFactory factory, out CrewCharacterDefinition[] friends, GraphicsDevice? graphics = null)
    {
        Session session = new(new SessionSettings { Time = time, Graphics = graphics });
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "workshop", "workshop-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(session.Settings.ContentFolder, bundle)));
        Scene.Load("content/workshop/Crew.scene").Finish();
        factory = Scene.FindAnywhere<CrewCharacterFactory>()!;
        RandomCharacter chance = Scene.FindAnywhere<RandomCharacter>()!;
        friends = [.. Enumerable.Range(0, Friends).Select(_ => chance.Generate())];
        // As the creator has it; otherwise each part takes a frame.
        CrewAssetCatalog.IsResourceCacheEnabled = true;
        return session;
    }
}
