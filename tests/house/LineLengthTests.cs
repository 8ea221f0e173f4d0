using System.Text.RegularExpressions;

namespace Tests.House;

/// <summary>The compiler checks what .editorconfig says of names and usings, but not how long a line may be.</summary>
public sealed partial class LineLengthTests
{
    [GeneratedRegex(@"^max_line_length = (\d+)$", RegexOptions.Multiline)]
    private static partial Regex Longest();

    [Fact]
    public void Every_line_of_code_can_be_read_without_scrolling()
    {
        string root = AreaTests.FindRoot();
        int longest = int.Parse(Longest().Match(File.ReadAllText(Path.Combine(root, ".editorconfig"))).Groups[1].Value);
        string[] wrong =
        [
            .. from folder in (string[])["src", "content", "benchmarks", "tests"]
               from file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)
               from line in File.ReadLines(file).Index()
               where line.Item.Length > longest
               select $"{Path.GetRelativePath(root, file)}({line.Index + 1}) has {line.Item.Length} characters, and {longest} are allowed",
        ];
        Assert.True(wrong.Length == 0, string.Join('\n', wrong));
    }
}
