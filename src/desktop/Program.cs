using System.Runtime.InteropServices;
using Desktop;

// On Windows it is no console program, or a window for its text would open beside the game. Started from a console, it answers there.
if (OperatingSystem.IsWindows())
    AttachConsole(process: -1);

CommandLine? line = null;
try
{
    line = CommandLine.Parse(args);
    if (line.WantsHelp)
        Console.WriteLine(CommandLine.Help);
    else
        Theatre.Play(line);
    return 0;
}
catch (CommandLineException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 2;
}
catch (EngineException problem) when (!Session.IsRunning)
{
    // It never came to a game: the machine can't draw one.
    return Fail($"The game can't be shown here. A newer graphics driver may help.\n{problem.Message}");
}
catch (BadDataException problem) when (Theatre.HasTold(problem))
{
    return Fail($"The game can't go on: {problem.Message.TrimEnd('.')}.");
}
catch (Exception problem) when (Theatre.HasTold(problem))
{
    // Only what is caught takes the session down in order, and with it saves what the child has done.
    return Fail($"The game had to stop: {problem.Message}", problem.ToString());
}

[DllImport("kernel32")]
static extern int AttachConsole(int process);

// Whoever started it from a menu sees no console. Runs of a certain length have nobody who could read a message and close it.
int Fail(string message, string? details = null)
{
    Console.Error.WriteLine(details ?? message);
    if (line is { Offscreen: false, Frames: null })
        SdlWindow.ShowMessage(line.Edition.Title, message);
    return 1;
}
