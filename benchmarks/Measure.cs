using System.Diagnostics;

namespace Benchmarks;

/// <summary>Times the same work again and again and prints the median, which a busy machine disturbs least.</summary>
static class Measure
{
    /// <summary>How many milliseconds the work runs at least before it is timed. What runs often is compiled a second time, far better, once the program has been busy for a while.</summary>
    const double WarmUp = 2000;

    /// <summary>
    /// Times the work, and prints and returns the median in milliseconds. What is done between two rounds isn't timed, though its memory
    /// counts.
    /// </summary>
    public static double Milliseconds(string what, Action work, double? goal = null, int rounds = 200, Action? between = null)
    {
        long begin = Stopwatch.GetTimestamp();
        for (int i = 0; i < rounds / 2 || Stopwatch.GetElapsedTime(begin).TotalMilliseconds < WarmUp; i++)
        {
            work();
            between?.Invoke();
        }
        double[] times = new double[rounds];
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < rounds; i++)
        {
            long start = Stopwatch.GetTimestamp();
            work();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            between?.Invoke();
        }
        long allocated = (GC.GetAllocatedBytesForCurrentThread() - before) / rounds;
        Array.Sort(times);
        double median = times[rounds / 2];
        string against = goal is null ? "" : $"  (goal {goal:0.###} ms{(median > goal ? ", MISSED" : "")})";
        Console.WriteLine($"{what,-60} {median,9:0.000} ms  best {times[0]:0.000}  {allocated} B{against}");
        return median;
    }

    /// <summary>Runs a benchmark of that name in a process of its own, and waits for it.</summary>
    public static void InNewProcess(string name, params (string Name, string Value)[] environment)
    {
        ProcessStartInfo again = new(Environment.ProcessPath!);
        foreach ((string variable, string value) in environment)
            again.Environment[variable] = value;
        if (Path.GetFileNameWithoutExtension(again.FileName) == "dotnet")
            again.ArgumentList.Add(typeof(Measure).Assembly.Location);
        again.ArgumentList.Add(name);
        using Process process = Process.Start(again)!;
        process.WaitForExit();
    }
}
