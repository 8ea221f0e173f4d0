using DezoLocalization;

namespace Tests.Foundation;

public sealed class LocaleTests : TestSession
{
    static string Chain(Locale locale) => string.Join(' ', locale.PreferredLanguages);

    void SetDevice(string locale, params string[] languages) =>
        (DeviceProfile.Current.Locale, DeviceProfile.Current.Languages) = (locale, languages);

    [Theory]
    [InlineData("zh-Hans", "zh", "Hans", null, null)]
    [InlineData("zh-Hans-CN", "zh", "Hans", "CN", "zh-Hans")]
    [InlineData("pt-BR", "pt", null, "BR", "pt")]
    [InlineData("en US", "en", null, "US", "en")]
    [InlineData("enUS", "en", null, "US", "en")]
    [InlineData("fil", "fil", null, null, null)]
    public void Identifiers_have_parts_and_a_parent(string identifier, string language, string? script, string? country, string? parent)
    {
        Data data = new(identifier);
        Assert.Equal((identifier, language, script, country), (data.Identifier, data.LanguageCode, data.ScriptCode, data.CountryCode));
        Assert.Equal(parent, Data.GetParentIdentifier(identifier));
    }

    [Fact]
    public void What_is_no_identifier_is_refused()
    {
        foreach (string text in new[] { "en_US", "EN", "e", "en-us", "english", "en-US-x" })
        {
            Assert.False(Data.IsValid(text));
            Assert.Equal("identifier", Assert.Throws<ArgumentException>(() => new Language(text)).ParamName);
        }
        Assert.False(Locale.IsValid("") || Locale.IsValid(null) || Locale.IsValid("", "Hans", null));
        Assert.Throws<ArgumentNullException>(() => new Data(""));
        Assert.Throws<ArgumentNullException>(() => new Locale("", null, "US"));
        Assert.Equal(("en-US", "en"), (new Language("en", null, "US").Identifier, new Language("en", "", "").Identifier));
    }

    [Theory]
    [InlineData("zh-Hant-TW en-GB", "zh-Hant-TW zh-Hant en-GB en")]
    [InlineData("en-GB fr en", "en-GB fr en")]
    [InlineData("pt-BR pt-PT de", "pt-BR pt pt-PT de en")]
    [InlineData("", "de-AT de en")]
    public void Every_language_is_followed_by_its_wider_forms(string preferred, string expected)
    {
        Language[] languages = [.. preferred.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(identifier => new Language(identifier))];
        Assert.Equal(expected, Chain(new Locale("de-AT", languages)));
    }

    [Fact]
    public void A_stored_choice_goes_before_the_device()
    {
        SetDevice("fr-CA", "fr-CA", "en-US", "rubbish_");
        Assert.Equal(("fr-CA", "fr-CA fr en-US en"), (LocaleProvider.GetLocale().Identifier, Chain(LocaleProvider.GetLocale())));

        LocaleProvider.WriteToPreferences("", ["de"]);
        Assert.Equal(("fr-CA", "de fr-CA fr en-US en"), (LocaleProvider.GetLocale().Identifier, Chain(LocaleProvider.GetLocale())));

        Preferences.SetText(LocaleProvider.PreferencesKey, """{"localeIdentifier": """);
        Assert.Equal("fr-CA", LocaleProvider.GetLocale().Identifier);
        Assert.Single(TakeLog());

        LocaleProvider.ClearPreferences();
        SetDevice("??");
        Assert.Equal(("en-US", "en"), (LocaleProvider.GetLocale().Identifier, Chain(LocaleProvider.GetLocale())));
    }

    [Fact]
    public void The_current_locale_is_read_once_and_changes_are_told()
    {
        List<string> changes = [];
        SetDevice("fr-CA", "fr-CA");
        Locale.OnLocaleDidChange += static (_, _) => throw new InvalidOperationException("mute");
        Locale.OnLocaleDidChange += (previous, current) => changes.Add($"{Chain(previous)} > {Chain(current)}");
        Locale first = Locale.Current;
        SetDevice("ja", "ja");
        Assert.Equal(first, Locale.Current);
        Locale.Current = first;
        Assert.Empty(changes);
        Locale.Current = LocaleProvider.GetLocale();
        Locale.Current = LocaleProvider.GetLocale();
        Assert.Equal(["fr-CA fr en > ja en", "ja en > ja en"], changes);
        Tick(61);
        Assert.Equal(["InvalidOperationException: mute", "InvalidOperationException: mute (and 1 more like it)"], TakeLog());
    }

    [Fact]
    public void Characters_are_drawn_as_in_the_players_language()
    {
        SetDevice("zh-Hant-TW", "zh-Hant-TW", "en");
        LocaleProvider.Init();
        Assert.Equal("zh-Hant-TW", Font.Language);
        Locale.Current = new Locale("ja");
        Assert.Equal("ja", Font.Language);
    }
}
