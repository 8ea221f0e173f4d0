using System.Diagnostics;

namespace Tests;

/// <summary>A disk that stops in the middle of the next write of a file, until it is let go on. A pipe that is full takes nothing until somebody reads.</summary>
sealed class StalledDisk : IDisposable
{
    readonly byte[] m_Full = new byte[1 << 16];
    readonly FileStream m_Pipe;

    public StalledDisk(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        string pipe = SafeFile.NextBeside(file);
        Process.Start("mkfifo", pipe).WaitForExit();
        m_Pipe = new(pipe, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite, bufferSize: 0);
        m_Pipe.Write(m_Full);
    }

    public void Dispose()
    {
        m_Pipe.ReadExactly(m_Full);
        m_Pipe.Dispose();
    }
}
