/*
 * Reads the C# sources of four folders as text and fails when a class whose partial declarations
 * lie in several files has a part in a file that is not named after it. Two generated patterns
 * find the namespace and the declarations, and the one test groups the hits by full class name,
 * then by file.
 */
using System.Text.RegularExpressions;

namespace Tests.House;

/// <summary>Whoever looks for a class finds all of its files beside each other.</summary>
public sealed partial class SplitClassTests
{
    /// <summary>
    /// Only words in lower case may stand before partial, from the very start of the line, so
    /// indented, nested types are passed over.
    /// </summary>
    [GeneratedRegex(@"^(?:[a-z]+ )*partial (?:record struct|class|struct|record|interface) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"^namespace ([\w.]+)", RegexOptions.Multiline)]
    private static partial Regex Namespace();

    [Fact]
    public void A_class_in_several_files_has_its_name_in_front_of_each()
    {
        string root = AreaTests.FindRoot();
        IEnumerable<(string Class, string File)> found = ((string[])["src", "content", "benchmarks", "tests"])
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)).SelectMany(static file =>
            {
                string code = File.ReadAllText(file);
                return Declaration().Matches(code).Select(found => ($"{Namespace().Match(code).Groups[1]}.{found.Groups[1]}", file));
            });
        string[] wrong =
        [
            .. found.GroupBy(static part => part.Class, static part => part.File).Where(static files => files.Distinct().Count() > 1)
                .SelectMany(static files => files.Select(file => (Class: files.Key.Split('.')[^1], File: file)))
                // Small ones can lie with the one that they are made for.
                .GroupBy(static part => part.File, static part => part.Class)
                .Where(static classes => !classes.Contains(Path.GetFileName(classes.Key).Split('.')[0])).Select(static classes => $"{classes.Key} has a part of {classes.First()}"),
        ];
        Assert.True(wrong.Length == 0, string.Join('\n', wrong));
    }
}
