using Benchmarks;

// dotnet run -c Release --project benchmarks [name ...]
(string Name, Action Run)[] all =
[
    // Comes first, since it counts from the start of the program.
    ("first-picture", PictureBenchmark.RunFirstPicture),
    ("frame", FrameBenchmark.Run),
    ("picture", PictureBenchmark.Run),
    ("meadow", MeadowBenchmark.Run),
    ("particles", ParticleBenchmark.Run),
    ("sound", SoundBenchmark.Run),
    ("copy", CopyBenchmark.Run),
    ("load", LoadBenchmark.Run),
];

foreach ((string name, Action run) in all)
{
    if (args.Length == 0 || args.Contains(name))
        run();
}
