using Content;
using DezoLocalization;
using Packer;

namespace Tests.Packer;

/// <summary>A table with a text that some child couldn't read isn't packed.</summary>
public sealed class TextPackingTests : IDisposable
{
    readonly string m_Root = Directory.CreateTempSubdirectory("texts").FullName;

    public void Dispose() => Directory.Delete(m_Root, recursive: true);

    [Theory]
    [InlineData("""{"key":"bear","values":["ein Bär"]}""", "")]
    [InlineData("""{"key":"bear","values":[""]}""", "de.json(2): error: 'bear' needs 1 text.")]
    [InlineData("", "de.json(1): error: 'bear' is missing; the English file has it.")]
    [InlineData("""{"key":"bear","values":["ein Bär"]},{"key":"wolf","values":["ein Wolf"]}""", "de.json(2): error: 'wolf' isn't in the English file.")]
    [InlineData("""{"key":"bear","values":["{0} Bären"]}""", "de.json(2): error: 'bear' has other placeholders than in English.")]
    [InlineData("""{"key":"bear","values":["ein Bär"]},{"key":"bear","values":["der Bär"]}""", "de.json(2): error: 'bear' is there twice.")]
    [InlineData("""{"key":"bear""", "de.json(2): error: ")]
    public void What_is_wrong_in_a_language_is_told(string german, string problem)
    {
        foreach (Language language in Language.DefaultLanguages)
            Write(language.Identifier, language.Identifier == "de" ? german : """{"key":"bear","values":["a bear"]}""");
        ContentPacker packer = new(m_Root, Path.Combine(m_Root, "out"), [new Texts()]);
        if (problem == "")
            Assert.True(packer.Pack());
        else
            Assert.StartsWith($"content/texts/animals/{problem}", Assert.Throws<ContentException>(() => packer.Pack()).Message);

        // One more language than the game speaks would never be read.
        Write("it", "");
        Assert.Contains(".json", Assert.Throws<ContentException>(() => packer.Pack()).Message);
    }

    void Write(string language, string texts) => SafeFile.WriteText(Path.Combine(m_Root, $"content/texts/animals/{language}.json"), $$"""{"localizedStrings":[{{"\n"}}{{texts}}]}""");
}
