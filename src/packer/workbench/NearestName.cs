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

    /// <summary>How many letters have to come, go, change, or change places with the next one until one is the other.</summary>
    static int DistanceOf(string from, string to)
    {
        int[,] distance = new int[from.Length + 1, to.Length + 1];
        for (int i = 0; i <= from.Length; i++)
        {
            for (int j = 0; j <= to.Length; j++)
            {
                if (i == 0 || j == 0)
                {
                    distance[i, j] = i + j;
                    continue;
                }
                int least = Math.Min(Math.Min(distance[i - 1, j], distance[i, j - 1]) + 1, distance[i - 1, j - 1] + (from[i - 1] == to[j - 1] ? 0 : 1));
                bool areSwapped = i > 1 && j > 1 && from[i - 1] == to[j - 2] && from[i - 2] == to[j - 1];
                distance[i, j] = areSwapped ? Math.Min(least, distance[i - 2, j - 2] + 1) : least;
            }
        }
        return distance[from.Length, to.Length];
    }
}
