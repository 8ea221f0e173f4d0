namespace Stagehand;

/// <summary>
/// Holds a folder for one run of the game. Two would each write down only what they know themselves, and the last one would win. The
/// claim ends with the run, whatever ends that.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    const string FileName = "in-use";

    /// <summary>Milliseconds between two attempts.</summary>
    const int Pause = 50;

    readonly FileStream m_Held;

    FolderClaim(FileStream held) => m_Held = held;

    /// <param name="patience">How long it waits for another run, which may be about to end.</param>
    /// <returns>The claim, or null where the folder can't be written: then nobody is in the other's way.</returns>
    /// <exception cref="EngineException">Another run has it.</exception>
    public static FolderClaim? Take(string folder, TimeSpan patience = default)
    {
        long end = Environment.TickCount64 + (long)patience.TotalMilliseconds;
        while (true)
        {
            try
            {
                Directory.CreateDirectory(folder);
                return new(new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
            }
            catch (IOException problem) when (IsHeld(problem))
            {
                if (Environment.TickCount64 >= end)
                    throw new EngineException($"The game is running already: what it keeps in {folder} can only be written by one at a time.");
#pragma warning disable RS0030 // No session runs yet, so there is no frame to wait for.
                Thread.Sleep(Pause);
#pragma warning restore RS0030
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                return null;
            }
        }
    }

    public void Dispose() => m_Held.Dispose();

    static bool IsHeld(IOException problem)
    {
        const int LinuxWouldBlock = 11, MacWouldBlock = 35, WindowsSharingViolation = unchecked((int)0x80070020);
        return problem.HResult is LinuxWouldBlock or MacWouldBlock or WindowsSharingViolation;
    }
}
