using System.Text;

namespace DezoUtils;

/// <summary>Translates between names as code writes them and names as the web services do.</summary>
public static class JsonConvertStringExtensions
{
    /// <summary>Every capital but the first character starts a new word: AppVersion becomes app_version, ID becomes i_d.</summary>
    public static string PascalToUnderscoreCase(this string words)
    {
        StringBuilder text = new(words.Length + 4);
        for (int i = 0; i < words.Length; i++)
        {
            if (i > 0 && char.IsUpper(words[i]))
                text.Append('_');
            text.Append(char.ToLowerInvariant(words[i]));
        }
        return text.ToString();
    }

    public static string UnderscoreWordsToPascalCase(this string text) =>
        string.Concat(text.Split('_', StringSplitOptions.RemoveEmptyEntries).Select(SingleWordToPascalCase));

    /// <summary>Makes the first character a capital, and touches no other.</summary>
    public static string SingleWordToPascalCase(this string word) => word.Length > 0
        ? char.ToUpperInvariant(word[0]) + word[1..]
        : throw new ArgumentOutOfRangeException(nameof(word), "An empty text has no first letter.");
}
