using Benchmarks;

// dotnet run -c Release --project benchmarks [name ...]
(string Name, Action Run)[] all =
[
    ("frame", FrameBenchmark.Run),
    ("picture", PictureBenchmark.Run),
    ("copy", CopyBenchmark.Run),
];

foreach ((string name, Action run) in all)
{
    if (args.Length == 0 || args.Contains(name))
        run();
}
