using System.Text.RegularExpressions;

namespace Tests.House;

/// <summary>Keeps the areas of the game apart, as the table in ARCHITECTURE.md has it.</summary>
public sealed partial class AreaTests
{
    /// <summary>Files that may use one area more than their own area may, and why.</summary>
    static readonly (string File, string Uses)[] s_Exceptions = [];

    [GeneratedRegex(@"^\| ([a-z_/]+) \| [^|]+ \| ([a-z_/, ]*)\|$", RegexOptions.Multiline)]
    private static partial Regex Row();

    [GeneratedRegex(@"^namespace ([\w.]+);", RegexOptions.Multiline)]
    private static partial Regex NamespaceOf();

    [GeneratedRegex(@"\b(?:Dezo\w+|Quillory|Standalone|StandaloneStore|SandaloneStore)(?:\.\w+)*")]
    private static partial Regex Mention();

    [Fact]
    public void Areas_use_only_what_their_row_allows()
    {
        string root = FindRoot(), game = Path.Combine(root, "src", "game");
        Dictionary<string, string[]> allowed = Row().Matches(File.ReadAllText(Path.Combine(root, "ARCHITECTURE.md")))
            .ToDictionary(row => row.Groups[1].Value, row => row.Groups[2].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        Assert.NotEmpty(allowed);

        (string File, string Area, string Text)[] files = [.. Directory.EnumerateFiles(game, "*.cs", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(game, path).Replace('\\', '/'))
            .Where(file => file.Contains('/'))
            .Select(file => (file, AreaOf(file, allowed.Keys), File.ReadAllText(Path.Combine(game, file))))];
        Dictionary<string, HashSet<string>> homes = [];
        foreach ((_, string area, string text) in files)
        {
            if (NamespaceOf().Match(text) is { Success: true } found)
                (homes.TryGetValue(found.Groups[1].Value, out HashSet<string>? areas) ? areas : homes[found.Groups[1].Value] = []).Add(area);
        }

        List<string> wrong = [];
        foreach ((string file, string area, string text) in files)
        {
            foreach (string mention in Mention().Matches(text).Select(match => match.Value).Distinct())
            {
                // A namespace that several areas share says nothing about which of them is meant.
                if (HomeOf(mention, homes) is not { Count: 1 } home || home.Contains(area))
                    continue;
                string used = home.Single();
                if (!allowed[area].Contains(used) && !s_Exceptions.Contains((file, used)))
                    wrong.Add($"{file} uses {mention} of {used}");
            }
        }
        Assert.Empty(wrong);
    }

    static HashSet<string>? HomeOf(string mention, Dictionary<string, HashSet<string>> homes)
    {
        for (string at = mention; at.Length > 0; at = at[..Math.Max(0, at.LastIndexOf('.'))])
        {
            if (homes.TryGetValue(at, out HashSet<string>? areas))
                return areas;
        }
        return null;
    }

    static string AreaOf(string file, IEnumerable<string> areas) => areas
        .Where(area => file.StartsWith(area + "/", StringComparison.Ordinal))
        .MaxBy(area => area.Length) ?? throw new InvalidOperationException($"src/game/{file} lies in no area; ARCHITECTURE.md lists them.");

    static string FindRoot()
    {
        for (string? at = AppContext.BaseDirectory; at is not null; at = Path.GetDirectoryName(at))
        {
            if (File.Exists(Path.Combine(at, "PaperTheatre.slnx")))
                return at;
        }
        throw new InvalidOperationException("The tests run outside the repository.");
    }
}
