namespace Packer;

/// <summary>Guesses what somebody meant who wrote a name that doesn't exist.</summary>
public static class NearestName
{
    /// <summary>The end of a sentence: "; did you mean 'drum'?" Empty where nothing comes near.</summary>
    public static string Suggest(string name, IEnumerable<string> known)
    {
        // Half a name is a guess, too: "window" for "hut-window".
        (int Distance, string? Name) nearest = known.Select(other => (Distance: DistanceOf(name, other), Name: (string?)other))
            .Where(other => other.Distance <= Math.Max(1, Math.Min(name.Length, 12) / 3) || $"-{other.Name}-".Contains($"-{name}-", StringComparison.Ordinal))
            .OrderBy(static other => other.Distance).ThenBy(static other => other.Name, StringComparer.Ordinal).FirstOrDefault();
        return nearest.Name is null ? "" : $"; did you mean '{nearest.Name}'?";
    }

    /// <summary>How many letters have to come, go or change until one is the other.</summary>
    static int DistanceOf(string from, string to)
    {
        int[] row = [.. Enumerable.Range(0, to.Length + 1)];
        for (int i = 0; i < from.Length; i++)
        {
            int before = row[0]++;
            for (int j = 0; j < to.Length; j++)
                (before, row[j + 1]) = (row[j + 1], Math.Min(Math.Min(row[j], row[j + 1]) + 1, before + (from[i] == to[j] ? 0 : 1)));
        }
        return row[^1];
    }
}
