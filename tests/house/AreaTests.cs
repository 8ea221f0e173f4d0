using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Tests.House;

/// <summary>Keeps the areas of the game apart, as the table in ARCHITECTURE.md has it.</summary>
public sealed partial class AreaTests
{
    [GeneratedRegex(@"^\| ([a-z_/]+) \| [^|]+ \| ([a-z_/, ]*)\|$", RegexOptions.Multiline)]
    private static partial Regex Row();

    [Fact]
    public void Areas_use_only_what_their_row_allows()
    {
        string root = FindRoot(), game = Path.Combine(root, "src", "game");
        Dictionary<string, string[]> allowed = Row().Matches(File.ReadAllText(Path.Combine(root, "ARCHITECTURE.md")))
            .ToDictionary(row => row.Groups[1].Value, row => row.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        Assert.NotEmpty(allowed);

        CSharpCompilation compilation = Read(game);
        // What lies beside the areas puts them together, and may use them all.
        Dictionary<SyntaxTree, string> areas = compilation.SyntaxTrees.Where(static tree => tree.FilePath.Contains('/'))
            .ToDictionary(static tree => tree, tree => AreaOf(tree.FilePath, allowed.Keys));
        ConcurrentBag<string> wrong = [];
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
                    if (homes.Length > 0 && !homes.Any(home => home == file.Value || allowed[file.Value].Contains(home)))
                        wrong.Add($"{file.Key.FilePath} uses {used.ToDisplayString()} of {string.Join(" and ", homes)}");
                }
            }
        });
        Assert.True(wrong.IsEmpty, string.Join('\n', wrong.Order()));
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
