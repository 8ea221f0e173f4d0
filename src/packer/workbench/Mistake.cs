using System.Diagnostics;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Packer;

/// <summary>
/// Leads from something that failed to the line that has to change. Most often a name is wrong, which has gone through helpers and tables before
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
    /// <param name="described">The lines of code that led to the description of the asset. They have been left when the builder runs.</param>
    /// <param name="known">The paths of all assets, among which the right one may be.</param>
    public static ContentException Explain(Exception exception, string asset, SourceLine[] described, IReadOnlyCollection<string> known)
    {
        // A table or a colour that a class holds fails for whoever needs the class first.
        while (exception is TypeInitializationException or TargetInvocationException && exception.InnerException is { } inner)
            exception = inner;
        SourceLine[] built = SourceLine.WayOf(new StackTrace(exception, fNeedFileInfo: true));
        string wrong = Quoted().Match(exception.Message).Value, message = exception.Message;
        if (message.EndsWith($"no asset '{wrong}'", StringComparison.Ordinal))
            message += NearestName.Suggest(wrong, known.Where(path => Path.GetExtension(path) == Path.GetExtension(wrong)));
        SourceLine? line = FindWritten(wrong, [.. built, .. described], known) ?? built.Concat(described).Cast<SourceLine?>().FirstOrDefault();
        return line is { } place ? new(place.Path, place.Line, $"{asset} can't be built: {message}", exception) : new(asset, 0, message, exception);
    }

    /// <summary>What to throw when something is wrong with the asset itself, whatever is in it.</summary>
    public static ContentException Tell(string asset, SourceLine[] described, string message) =>
        PlaceOf(asset, described) is { } place ? new(place.Path, place.Line, $"{asset} {message}") : new(asset, 0, $"it {message}");

    /// <summary>Where the asset is described; null for a file.</summary>
    public static SourceLine? PlaceOf(string asset, SourceLine[] described) => FindWritten(asset, described, []) ?? described.Cast<SourceLine?>().FirstOrDefault();

    /// <summary>The line in which the name stands in quotes; 1 when it doesn't.</summary>
    public static int LineOf(string name, string text) => text.AsSpan(0, Math.Max(text.IndexOf($"\"{name}\"", StringComparison.Ordinal), 0)).Count('\n') + 1;

    /// <summary>
    /// Where the wrong part of a name is written on the way: one that no right name has or, where all parts are right, most of its last one.
    /// Of several such lines it is the one nearest to where somebody was at work.
    /// </summary>
    static SourceLine? FindWritten(string wrong, SourceLine[] way, IReadOnlyCollection<string> known)
    {
        string whole = Path.ChangeExtension(wrong, null), name = Path.GetFileNameWithoutExtension(wrong);
        var places =
            from file in way.GroupBy(static line => line.File)
            where File.Exists(file.Key)
            from line in File.ReadLines(file.Key).Index()
            from Match written in Written().Matches(line.Item)
            where written.Value == wrong || IsPartOf(written.Value, whole)
            let isRight = written.Value != wrong && known.Any(path => IsPartOf(written.Value, path))
            where !isRight || IsPartOf(written.Value, name)
            orderby isRight, written.Length descending, file.Min(at => Math.Abs(at.Line - line.Index - 1))
            select new SourceLine(file.Key, line.Index + 1);
        return places.Cast<SourceLine?>().FirstOrDefault();
    }

    /// <summary>Whether a name or a path contains a part as a whole. Names are put together with dashes, and paths of names.</summary>
    static bool IsPartOf(string part, string name) => Regex.IsMatch(name, $@"(?<![\p{{L}}\d]){Regex.Escape(part)}(?![\p{{L}}\d])");
}
