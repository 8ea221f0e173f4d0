using System.Diagnostics;

namespace Packer;

/// <summary>A line of the code in content/.</summary>
/// <param name="File">With its folders.</param>
readonly record struct SourceLine(string File, int Line)
{
    const string Content = "/content/";

    /// <summary>As assets are called.</summary>
    public string Path => File[(File.LastIndexOf(Content, StringComparison.Ordinal) + 1)..];

    /// <summary>The lines that were at work, from the innermost to the one that began.</summary>
    public static SourceLine[] WayOf(StackTrace trace) =>
    [
        .. from frame in trace.GetFrames()
           let file = frame.GetFileName()?.Replace('\\', '/')
           where file?.Contains(Content) == true
           select new SourceLine(file, frame.GetFileLineNumber()),
    ];

    public override string ToString() => $"{Path}({Line})";
}
