using Desktop;

try
{
    CommandLine line = CommandLine.Parse(args);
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
    Console.Error.WriteLine(problem.Message);
    return 1;
}
catch (BadDataException problem) when (HasTold(problem))
{
    Console.Error.WriteLine($"The game can't go on: {problem.Message.TrimEnd('.')}.");
    return 1;
}
catch (Exception problem) when (HasTold(problem))
{
    // Only what is caught takes the session down in order, and with it saves what the child has done.
    Console.Error.WriteLine(problem);
    return 1;
}

// This is asked before anything is taken down, so the game itself can still say what has happened to it.
static bool HasTold(Exception problem)
{
    if (Session.IsRunning)
        Session.Current.TellCrash(problem);
    return true;
}
