/*
 * Parses the C# files under content and src and looks in each initializer for indexer entries with
 * the same key. FindTwins works on plain text, so the test can also give it a small sample and
 * prove that it finds something.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Tests.House;

public sealed class TableTests
{
    /// <summary>The later one would count without a word: a new toy would take the place of an old one.</summary>
    [Fact]
    public void No_table_has_two_entries_for_one_name()
    {
        string root = AreaTests.FindRoot();
        Assert.Empty(Directory.EnumerateFiles(Path.Combine(root, "content"), "*.cs", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(Path.Combine(root, "src"), "*.cs", SearchOption.AllDirectories))
            .AsParallel().SelectMany(path => FindTwins(File.ReadAllText(path), Path.GetRelativePath(root, path))));
        Assert.Equal(["a.cs(2): [\"ball\"]"], FindTwins("Dictionary<string, int> toys = new() { [\"ball\"] = 1, [\"drum\"] = 2,\n[\"ball\"] = 3 };", "a.cs"));
    }

    /// <summary>
    /// Keys are compared as they are written, and the first of each group is left out. Roslyn
    /// counts lines from 0, hence the + 1.
    /// </summary>
    static IEnumerable<string> FindTwins(string code, string path) =>
        from table in CSharpSyntaxTree.ParseText(code, new(LanguageVersion.Preview), path).GetRoot().DescendantNodes().OfType<InitializerExpressionSyntax>()
        from same in table.Expressions.OfType<AssignmentExpressionSyntax>().Where(static entry => entry.Left is ImplicitElementAccessSyntax).GroupBy(static entry => $"{entry.Left}")
        from twin in same.Skip(1)
        select $"{path}({twin.GetLocation().GetLineSpan().StartLinePosition.Line + 1}): {twin.Left}";
}
