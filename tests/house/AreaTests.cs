using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Tests.House;

/// <summary>Keeps the areas of the game apart, as the table in ARCHITECTURE.md has it.</summary>
public sealed partial class AreaTests
{
    /// <summary>An area, what lives there, its namespaces, and what it may use.</summary>
    [GeneratedRegex(@"^\| ([a-z_/]+) \| [^|]+ \| ([A-Za-z, ]+) \| ([a-z_/, ]*)\|$", RegexOptions.Multiline)]
    private static partial Regex Row();

    static string Game => Path.Combine(FindRoot(), "src", "game");

    [Fact]
    public void Areas_use_what_their_row_allows_and_nothing_else()
    {
        Dictionary<string, string[]> allowed = ReadTable(column: 3);
        CSharpCompilation compilation = Read(Game);
        // What lies beside the areas puts them together, and may use them all.
        Dictionary<SyntaxTree, string> areas = compilation.SyntaxTrees.Where(static tree => tree.FilePath.Contains('/'))
            .ToDictionary(static tree => tree, tree => AreaOf(tree.FilePath, allowed.Keys));
        ConcurrentBag<string> wrong = [];
        ConcurrentBag<(string Area, string Other)> needed = [];
        Parallel.ForEach(areas, file =>
        {
            SemanticModel model = compilation.GetSemanticModel(file.Key);
            HashSet<ISymbol> seen = new(SymbolEqualityComparer.Default);
            foreach (SyntaxNode name in file.Key.GetRoot().DescendantNodes().Where(static node => node is SimpleNameSyntax { Identifier.Text: not "nameof" } or ImplicitObjectCreationExpressionSyntax))
            {
                SymbolInfo found = model.GetSymbolInfo(name);
                ISymbol? used = found.Symbol ?? found.CandidateSymbols.FirstOrDefault();
                if (used is null && name is SimpleNameSyntax)
                    wrong.Add($"{file.Key.FilePath} names {name}, and this test doesn't find what that is");
                else if (used is { Kind: not SymbolKind.Namespace } && seen.Add(used))
                {
                    string[] homes = [.. used.DeclaringSyntaxReferences.Select(place => areas.GetValueOrDefault(place.SyntaxTree, "no area")).Distinct()];
                    if (homes.Length == 0 || homes.Contains(file.Value))
                        continue;
                    if (!homes.Any(allowed[file.Value].Contains))
                        wrong.Add($"{file.Key.FilePath} uses {used.ToDisplayString()} of {string.Join(" and ", homes)}");
                    foreach (string home in homes)
                        needed.Add((file.Value, home));
                }
            }
        });
        foreach ((string area, string other) in allowed.SelectMany(static row => row.Value.Select(other => (row.Key, other))).Except(needed))
            wrong.Add($"{area} may use {other} and doesn't: the table can do without that");
        Assert.True(wrong.IsEmpty, string.Join('\n', wrong.Order()));
    }

    [Fact]
    public void The_table_says_where_each_namespace_lives()
    {
        Dictionary<string, string[]> told = ReadTable(column: 2);
        ILookup<string, string> found = Directory.EnumerateFiles(Game, "*.cs", SearchOption.AllDirectories)
            .Select(static path => (File: Path.GetRelativePath(Game, path).Replace('\\', '/'), Name: Namespace().Match(File.ReadAllText(path)).Groups[1].Value))
            .Where(static file => file.File.Contains('/') && file.Name != "")
            .Select(file => (Area: AreaOf(file.File, told.Keys), file.File, file.Name))
            .ToLookup(static file => file.Area, file => file.File.Contains("/titles/") && !told[file.Area].Contains(file.Name) ? "titles" : file.Name);
        Assert.All(told, area => Assert.Equal(found[area.Key].Distinct().Order(StringComparer.Ordinal), area.Value.Order(StringComparer.Ordinal)));
    }

    [GeneratedRegex(@"^namespace (\w+)", RegexOptions.Multiline)]
    private static partial Regex Namespace();

    static Dictionary<string, string[]> ReadTable(int column)
    {
        Dictionary<string, string[]> table = Row().Matches(File.ReadAllText(Path.Combine(FindRoot(), "ARCHITECTURE.md")))
            .Where(static row => row.Groups[1].Value != "area")
            .ToDictionary(static row => row.Groups[1].Value, row => row.Groups[column].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        Assert.NotEmpty(table);
        return table;
    }

    /// <summary>The game's code, understood as the compiler does; only generated code is missing, which nobody names.</summary>
    static CSharpCompilation Read(string game)
    {
        CSharpParseOptions options = new(LanguageVersion.Preview, DocumentationMode.None);
        string usings = "global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq; global using System.Net.Http;"
            + "global using System.Threading; global using System.Threading.Tasks; global using System.Numerics; global using Stagehand;";
        return CSharpCompilation.Create("Areas",
            [
                CSharpSyntaxTree.ParseText(usings, options),
                .. Directory.EnumerateFiles(game, "*.cs", SearchOption.AllDirectories).AsParallel()
                    .Select(path => CSharpSyntaxTree.ParseText(File.ReadAllText(path), options, Path.GetRelativePath(game, path).Replace('\\', '/'))),
            ],
            ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
                .Where(static path => Path.GetFileName(path) != "Game.dll").Select(static path => MetadataReference.CreateFromFile(path)),
            new(OutputKind.DynamicallyLinkedLibrary, allowUnsafe: true));
    }

    static string AreaOf(string file, IEnumerable<string> areas) => areas
        .Where(area => file.StartsWith(area + "/", StringComparison.Ordinal))
        .MaxBy(area => area.Length) ?? throw new InvalidOperationException($"src/game/{file} lies in no area; ARCHITECTURE.md lists them.");

    internal static string FindRoot()
    {
        for (string? at = AppContext.BaseDirectory; at is not null; at = Path.GetDirectoryName(at))
        {
            if (File.Exists(Path.Combine(at, "PaperTheatre.slnx")))
                return at;
        }
        throw new InvalidOperationException("The tests run outside the repository.");
    }
}
