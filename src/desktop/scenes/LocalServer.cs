using System.Diagnostics;

namespace Desktop.Scenes;

/// <summary>
/// The server that the project brings for developers, as a process of its own that ends with the game, however the game ends. It
/// listens on this machine only.
/// </summary>
sealed class LocalServer : IDisposable
{
    /// <summary>How long the server may take to say something. Only one that hangs takes longer: on a busy machine it comes up late, and that it has ended is known at once.</summary>
    static readonly TimeSpan s_LongestSilence = TimeSpan.FromMinutes(2);

    static readonly TimeSpan s_LongestEnd = TimeSpan.FromSeconds(10);

    readonly Process m_Process;

    LocalServer(Process process, string address) => (m_Process, Address) = (process, address);

    public string Address { get; }

    static string Program => Path.Combine(AppContext.BaseDirectory, "server", "Server.dll");

    /// <summary>Starts the server. Null, and the log says why, when there is none on this machine or it doesn't come up.</summary>
    /// <param name="port">0 for any that is free.</param>
    public static LocalServer? Start(int port = 0)
    {
        if (!File.Exists(Program))
        {
            Log.Warning($"There is no server to talk to: it would be {Program}. ./play puts it there; what families get has none.");
            return null;
        }
        ProcessStartInfo start = new("dotnet", [Program, $"{port}"]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        try
        {
            Process process = Process.Start(start)!;
            if (ReadLine(process) is { } address)
                return new(process, address);
            End(process);
            Log.Warning("The server didn't come up. It needs the ASP.NET runtime, which is part of the .NET SDK.");
        }
        catch (System.ComponentModel.Win32Exception problem)
        {
            Log.Warning($"The server can't be started: {problem.Message}");
        }
        return null;
    }

    /// <summary>Changes how everything below a path answers from now on: "right", "slow", "breaks", 403 and whatever else the server's <c>Answer</c> knows by name.</summary>
    public void Answer(string path, string how)
    {
        string line = $"{path} {how}";
        m_Process.StandardInput.WriteLine(line);
        if (ReadLine(m_Process) is var said && said != line)
            Log.Warning(said ?? "The server says nothing any more.");
    }

    public void Dispose() => End(m_Process);

    /// <summary>Ends the server, which goes by itself when it hears nothing any more.</summary>
    static void End(Process process)
    {
        process.StandardInput.Dispose();
        if (!process.WaitForExit(s_LongestEnd))
            process.Kill();
        process.Dispose();
    }

    static string? ReadLine(Process process)
    {
        Task<string?> line = process.StandardOutput.ReadLineAsync();
        return line.Wait(s_LongestSilence) ? line.Result : null;
    }
}
