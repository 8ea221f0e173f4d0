/*
 * Checks that each key of the English text tables can be put together from the string literals of
 * a single source file under src or content. FindWords reduces a file to its words, and IsMadeOf
 * tries to spell a key with them; the theory runs the same pair on short snippets.
 */
using DezoLocalization;
using DezoUtils;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace Tests.House;

public sealed class TextUseTests
{
    /// <summary>One that nobody shows would be translated into every language all the same.</summary>
    [Fact]
    public void Every_text_of_the_tables_is_asked_for()
    {
        string root = AreaTests.FindRoot(), tables = Path.Combine(root, "content", "texts");
        string[][] files =
        [
            .. from folder in (string[])["src", "content"]
               from file in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories).AsParallel()
               select FindWords(File.ReadAllText(file)),
        ];
        string[] keys =
        [
            .. from table in Directory.EnumerateFiles(tables, "en.json", SearchOption.AllDirectories)
               from text in JsonConvert.DeserializeObject<LocalizedStringDictionary.Json>(File.ReadAllText(table))!.localizedStrings!
               select text.key,
        ];
        // Were no text found, the check below would pass with nothing checked.
        Assert.NotEmpty(keys);
        string[] forNobody = [.. keys.Where(key => !files.Any(words => IsMadeOf(key, words)))];
        Assert.Empty(forNobody);
    }

    /// <summary>Keys may be put together where they are asked for, from words that all stand in that file.</summary>
    [Theory]
    [InlineData("""Say("Bear.Hello.Text")""", true)]
    [InlineData("""Say("Bear.Bye.Text") + "Hello" """, false)]
    [InlineData("""Say($"Bear.{word}.Text")""", false)]
    [InlineData("""Say($"Bear.{word}.Text", "Hello")""", true)]
    [InlineData("""Say(Prefix + word + ".Text", "Bear.", "Hello")""", true)]
    [InlineData("""// "Bear.Hello.Text" """, false)]
    public void A_key_is_recognised_however_it_is_written(string code, bool isAskedFor) => Assert.Equal(isAskedFor, IsMadeOf("Bear.Hello.Text", FindWords(code)));

    /// <summary>
    /// Comments are no tokens, so what they quote doesn't count. Empty words must go: IsMadeOf
    /// would take one off the key, keep the same key and call itself without end.
    /// </summary>
    static string[] FindWords(string code) =>
    [
        .. CSharpSyntaxTree.ParseText(code, new(LanguageVersion.Preview)).GetRoot().DescendantTokens()
            .Where(static token => token.Kind() is SyntaxKind.StringLiteralToken or SyntaxKind.InterpolatedStringTextToken && token.ValueText != "")
            .Select(static token => token.ValueText).Distinct(),
    ];

    /// <summary>
    /// Takes a word off the front and tries the rest with all words again, going on to the next
    /// word if that fails. "Bear." and ".Text" alone leave Hello.Text, which neither of them
    /// begins.
    /// </summary>
    static bool IsMadeOf(ReadOnlySpan<char> key, string[] words)
    {
        foreach (string word in words)
        {
            if (key.StartsWith(word, StringComparison.Ordinal) && (key.Length == word.Length || IsMadeOf(key[word.Length..], words)))
                return true;
        }
        return false;
    }
}
