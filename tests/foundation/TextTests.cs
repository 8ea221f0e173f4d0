using System.Text.Json;
using DezoLocalization;

namespace Tests.Foundation;

/// <summary>What the game says, in the language of whoever plays.</summary>
public sealed class TextTests : TestSession
{
    readonly StoredContent m_Content;

    public TextTests()
    {
        string[] files = ["fruit.en", "fruit.de", "fruit.fr", "fruit.ru", "fruit.pt", "more.en", "more.de"];
        m_Content = new([], [.. files, "gone"]);
        PutTexts("fruit.en", ("apple", ["apple"]), ("pears", ["{0} pear", "{0} pears"]), ("brace", ["a {0} and a {"]), ("apple", ["an apple"]));
        PutTexts("fruit.de", ("apple", ["ein Apfel"]), ("plum", [""]), ("", ["nothing"]));
        PutTexts("fruit.ru", ("pears", ["{0} груша", "{0} груши", "{0} груш"]));
        PutTexts("fruit.pt", ("pears", ["{0} pêra", "{0} pêras"]));
        m_Content.PutText("fruit.fr", "{ damaged");
        PutTexts("more.en", ("plum", ["a plum"]), ("apple", ["another apple"]));
        PutTexts("more.de", ("apple", ["noch ein Apfel"]));
    }

    void PutTexts(string file, params (string Key, string[] Values)[] texts) =>
        m_Content.PutText(file, JsonSerializer.Serialize(new { localizedStrings = texts.Select(text => new { key = text.Key, values = text.Values, note = "" }) }));

    /// <summary>A table whose files are called "name.language".</summary>
    LocalizedStringReference Table(string name, params string[] languages)
    {
        m_Content.PutNamed(name, new LocalizedStringReference { Identifiers = languages, Guids = [.. languages.Select(language => $"{name}.{language}")] });
        return NamedResources.Load<LocalizedStringReference>(name)!;
    }

    static Locale Speak(params string[] languages) => Locale.Current = new Locale(languages[0], [.. languages.Select(identifier => new Language(identifier))]);

    [Fact]
    public void The_first_language_that_has_a_text_answers()
    {
        LocalizedStringReference fruit = Table("fruit", "en", "de", "fr");
        Speak("fr", "de-AT");
        Assert.Equal(("ein Apfel", "an apple"), (fruit.GetString("apple"), fruit.GetString("apple", new Language("en"))));
        Assert.Equal("ein Apfel", fruit.GetString("[EXTERN].apple"));
        Assert.False(fruit.HasString("plum") || fruit.HasString("apple", new Language("de-AT")) || fruit.HasString(""));
        Assert.Empty(TakeLog());

        Assert.Equal(("plum", "a plum", "[extern]."), (fruit.GetString("plum"), fruit.GetString("plum", "a plum"), fruit.GetString("[extern].")));
        Assert.Contains("Could not get string for key: plum", TakeLog());
    }

    [Theory]
    [InlineData("en", 1, "1 pear")]
    [InlineData("de en", 3, "3 pears")]
    [InlineData("ru en", 3, "3 груши")]
    [InlineData("ru en", 5, "5 груш")]
    // Nobody has told how to count in "pt" alone.
    [InlineData("pt en", 1, "1 pear")]
    public void Numbers_take_the_form_of_the_language_that_answers(string languages, int count, string expected)
    {
        Speak(languages.Split(' '));
        LocalizationUtil.AddLocalizedStringReference(Table("fruit", "en", "de", "ru", "pt"));
        Assert.Equal(expected, LocalizationUtil.GetPluralStringFormat("pears", "?", count, [count]));
        Assert.Equal(languages.StartsWith("pt") ? ["Could not get pluralization rule for language: pt"] : [], TakeLog());
    }

    [Fact]
    public void The_first_table_that_has_a_key_answers_for_all()
    {
        Speak("de");
        Assert.Equal(("3 left", "{0} left"), (LocalizationUtil.GetStringFormat("left", "{0} left", [3]), LocalizationUtil.GetPluralString("left", "{0} left", 3)));
        Assert.Equal("3 left", LocalizationUtil.GetPluralStringFormat("left", "{0} left", 3, [3]));
        Assert.Equal(Enumerable.Repeat("[LocalizationUtil] Could not get string for key: left", 3), TakeLog());

        LocalizedStringReference gone = new();
        gone.DestroyNow();
        foreach (LocalizedStringReference? table in (LocalizedStringReference?[])[null, gone, Table("fruit", "en"), Table("more", "en", "de")])
            LocalizationUtil.AddLocalizedStringReference(table);
        Assert.Equal(("an apple", "a plum"), (LocalizationUtil.GetString("apple", "?"), LocalizationUtil.GetString("plum", "?")));
        LocalizedString.LocalizeToKeys = true;
        Assert.Equal(("apple", "cherry", "pears"), (LocalizationUtil.GetString("apple", "?"), LocalizationUtil.GetString("cherry", "?"), LocalizationUtil.GetPluralString("pears", "?", 2)));
    }

    [Theory]
    [InlineData("de-AT", true)]
    [InlineData("pt-BR", true)]
    [InlineData("ja", false)]
    [InlineData("ru", false)]
    [InlineData("zh-Hans", false)]
    [InlineData("zh-Hant-TW", false)]
    public void Words_are_stressed_by_bold_letters_only_where_those_can_be_read(string language, bool areReadable)
    {
        Speak(language, "en");
        Assert.Equal(areReadable, BoldMarks.AreReadable);
        Assert.Equal("an <b><color=#FF0000FF>apple</color></b>", BoldMarks.Tint("an <b>apple</b>", new(1, 0, 0)));
        Assert.Equal("an apple", BoldMarks.Remove("an <b>apple</b>"));
    }

    [Fact]
    public void A_slip_of_the_translator_is_shown_as_it_is()
    {
        Assert.Equal("a {0} and a {", Table("fruit", "en").GetStringFormat("brace", [1]));
        Assert.StartsWith("The text \"a {0} and a {\" can't be filled in", TakeLog().Single());
    }

    [Fact]
    public void An_asset_has_variants_for_languages()
    {
        m_Content.PutNamed("file", new LocalizedStringReference { Identifiers = ["de", "en", "fr", "ja"], Guids = ["", "fruit.en", "fruit.fr"] });
        LocalizedStringReference file = NamedResources.Load<LocalizedStringReference>("file")!;
        Speak("de", "en");
        Assert.Equal(("fruit.en", "fruit.en"), (file.Guid, file.ResourcePath));
        Assert.Equal("fruit.fr", file.GetInfo(new Locale("fr-CA")).Guid);
        Assert.Same(file.GetResourceReference("fr"), file.GetResourceReference(new Language("fr")));
        Assert.Equal("{ damaged", file.Load("fr").asset!.Text);
        Assert.Equal((null, "Invalid resource reference: "), (file.Load("ja").asset, file.Load("ja").error));
        LocalizedResourceReferenceLoaderRequest<TextAsset> later = file.LoadAsync();
        Until("the text is there", () => later.isDone);
        Assert.Contains("an apple", later.asset!.Text);
        Assert.Null(new LocalizedMeshReference().Guid);
    }
}

/// <summary>The tables that the game is shipped with.</summary>
public sealed class ShippedTextTests() : TestSession(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
{
    [Theory]
    [InlineData("de-AT", "Da ist etwas schiefgegangen.\nBitte versuchen Sie es noch einmal.")]
    [InlineData("zh-Hant-TW", "出了點問題，請再試一次。")]
    [InlineData("pl", "Something went wrong.\nPlease try again!")]
    public void A_player_reads_the_nearest_language(string language, string expected)
    {
        using Bundle app = Bundle.Open(Path.Combine(Session.Settings.ContentFolder, "app"));
        Assets.Add(app);
        DeviceProfile.Current.Languages = [language];
        Assert.Equal(expected, NamedResources.Load<LocalizedStringReference>("DezoApp/Strings")!.GetString("NavigateToErrorSceneController.Error.Text.Default"));
    }
}
