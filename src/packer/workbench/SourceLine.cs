using System.Diagnostics;

namespace Packer;

/// <summary>A line of the code in content/.</summary>
/// <param name="File">The path of the file, with all its folders.</param>
readonly record struct SourceLine(string File, int Line)
{
    const string Content = "/content/";

    /// <summary>The file's path as assets have it, beginning with "content/".</summary>
    public string Path => File[(File.LastIndexOf(Content, StringComparison.Ordinal) + 1)..];

    /// <summary>The lines of content/ through which the trace leads, from the innermost to the one that began.</summary>
    public static SourceLine[] WayOf(StackTrace trace) =>
    [
        .. from frame in trace.GetFrames()
           let file = frame.GetFileName()?.Replace('\\', '/')
           where file?.Contains(Content) == true
           select new SourceLine(file, frame.GetFileLineNumber()),
    ];

    public override string ToString() => $"{Path}({Line})";
}
