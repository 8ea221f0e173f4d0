using Benchmarks;

// dotnet run -c Release --project benchmarks [name ...]
(string Name, Action Run)[] all =
[
    ("first-picture", PictureBenchmark.RunFirstPicture),
    ("first-scene", LoadBenchmark.RunFirst),
    ("frame", FrameBenchmark.Run),
    ("picture", PictureBenchmark.Run),
    ("meadow", MeadowBenchmark.Run),
    ("animals", MeadowBenchmark.RunAnimals),
    ("friends", MeadowBenchmark.RunFriends),
    ("situations", MeadowBenchmark.RunSituations),
    ("flight", FlightBenchmark.Run),
    ("painting", PaintingBenchmark.Run),
    ("way-in", WayInBenchmark.Run),
    ("particles", ParticleBenchmark.Run),
    ("sound", SoundBenchmark.Run),
    ("copy", CopyBenchmark.Run),
    ("crew", CrewBenchmark.Run),
    ("creator", CreatorBenchmark.Run),
    ("dressing-room", DressingRoomBenchmark.Run),
    ("load", LoadBenchmark.Run),
];

foreach ((string name, Action run) in all)
{
    if (args.Length > 0 && !args.Contains(name))
        continue;
    // What is measured for the first time needs a process in which nothing has happened yet.
    if (name.StartsWith("first-", StringComparison.Ordinal) && args.Length != 1)
        Measure.InNewProcess(name);
    else
        run();
}
