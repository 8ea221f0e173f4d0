namespace Stagehand;

/// <summary>
/// Holds a folder for one run of the game. Two would each write down only what they know themselves, and the last one would win. The
/// claim ends with the run, whatever ends that.
/// </summary>
public sealed class FolderClaim : IDisposable
{
    const string FileName = "in-use";

    readonly FileStream m_Held;

    FolderClaim(FileStream held) => m_Held = held;

    /// <returns>None where nobody can write, and so nobody in the other's way.</returns>
    /// <exception cref="EngineException">Another run has it.</exception>
    public static FolderClaim? Take(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new(new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException problem) when (IsHeld(problem))
        {
            throw new EngineException($"The game is running already: what it keeps in {folder} can only be written by one at a time.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Dispose() => m_Held.Dispose();

    static bool IsHeld(IOException problem)
    {
        const int LinuxWouldBlock = 11, MacWouldBlock = 35, WindowsSharingViolation = unchecked((int)0x80070020);
        return problem.HResult is LinuxWouldBlock or MacWouldBlock or WindowsSharingViolation;
    }
}
