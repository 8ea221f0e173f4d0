using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Packer;

/// <summary>
/// Leads from a failed builder to the line that has to change. Most often a name is wrong, which has gone through helpers and tables before
/// somebody missed what it names; messages quote it first.
/// </summary>
static partial class Mistake
{
    [GeneratedRegex("""(?<=["'])[^"']+(?=["'])""")]
    private static partial Regex Quoted();

    /// <summary>Names as they are written in code. Those with braces are put together by a helper.</summary>
    [GeneratedRegex("""(?<=")[^"{}\\]{2,}(?=")""")]
    private static partial Regex Written();

    /// <param name="asset">The path of what was being built.</param>
    /// <param name="known">The paths of all assets, among which the right one may be.</param>
    public static ContentException Explain(Exception exception, string asset, IEnumerable<string> known)
    {
        (string File, int Line)[] way = [.. WayOf(exception)];
        string wrong = Quoted().Match(exception.Message).Value, message = exception.Message;
        if (message.EndsWith($"no asset '{wrong}'", StringComparison.Ordinal))
            message += NearestName.Suggest(wrong, known.Where(path => Path.GetExtension(path) == Path.GetExtension(wrong)));
        (string file, int line) = FindWritten(wrong, way) ?? (way.Length > 0 ? way[0] : (asset, 0));
        int content = file.LastIndexOf("/content/", StringComparison.Ordinal);
        return new(file[(content + 1)..], line, file == asset ? message : $"{asset} can't be built: {message}", exception);
    }

    /// <summary>The builders that were at work, from the one that failed to the one that began.</summary>
    static IEnumerable<(string File, int Line)> WayOf(Exception exception) =>
        from frame in new StackTrace(exception, fNeedFileInfo: true).GetFrames()
        let file = frame.GetFileName()?.Replace('\\', '/')
        where file?.Contains("/content/") == true
        select (file, frame.GetFileLineNumber());

    /// <summary>Where most of the name is written in one of their files, and of several such lines the one nearest to where the builder was.</summary>
    static (string File, int Line)? FindWritten(string wrong, (string File, int Line)[] way)
    {
        string name = Path.GetFileNameWithoutExtension(wrong);
        var places =
            from builder in way.DistinctBy(static builder => builder.File)
            where File.Exists(builder.File)
            from line in File.ReadLines(builder.File).Index()
            from Match written in Written().Matches(line.Item)
            where written.Value == wrong || IsPartOf(written.Value, name)
            orderby written.Length descending, way.Where(at => at.File == builder.File).Min(at => Math.Abs(at.Line - line.Index - 1))
            select (builder.File, line.Index + 1);
        return places.Cast<(string, int)?>().FirstOrDefault();
    }

    /// <summary>Names are put together with dashes.</summary>
    static bool IsPartOf(string part, string name) => $"-{name}-".Contains($"-{part}-", StringComparison.Ordinal);
}
