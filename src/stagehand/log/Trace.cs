using System.Diagnostics;

namespace Stagehand;

/// <summary>Writes down the way that an exception has come. A stack that has overflowed is a hundred thousand calls deep; the first and the last of them say everything.</summary>
static class Trace
{
    const int First = 40, Last = 10;

    /// <summary>The stack trace of the exception, without its middle where it is very long; null for one that was never thrown.</summary>
    public static string? Of(Exception exception)
    {
        StackTrace trace = new(exception, fNeedFileInfo: false);
        if (trace.FrameCount <= First + Last)
            return exception.StackTrace;
        StackFrame[] frames = trace.GetFrames();
        return $"{Write(frames[..First])}   ... and {frames.Length - First - Last} more ...\n{Write(frames[^Last..]).TrimEnd()}";
    }

    static string Write(StackFrame[] frames) => new StackTrace(frames).ToString();
}
