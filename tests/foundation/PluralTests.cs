using DezoLocalization;

namespace Tests.Foundation;

public sealed class PluralTests : TestSession
{
    [Theory]
    [InlineData("en-GB", "0:1 1:0 2:1")]
    [InlineData("fr", "0:0 1:0 2:1")]
    [InlineData("pt-PT", "0:1 1:0")]
    [InlineData("pt-BR", "0:0 1:0 2:1")]
    [InlineData("zh-Hans", "0:0 1:0 7:0")]
    [InlineData("ru", "1:0 21:0 101:0 111:0 2:1 3:1 4:1 22:1 112:1 5:2 11:2 12:2 14:2 20:2 10000001:0")]
    public void Each_language_counts_in_its_own_way(string language, string forms)
    {
        LocalizedString.PluralizationRule rule = LocalizedString.GetPluralizationRule(new Language(language));
        foreach (string[] pair in forms.Split(' ').Select(form => form.Split(':')))
            Assert.Equal($"{pair[0]}:{pair[1]}", $"{pair[0]}:{rule(int.Parse(pair[0]))}");
    }

    [Fact]
    public void A_language_without_a_rule_has_no_forms_and_says_so_once()
    {
        Assert.Equal(-1, LocalizedString.GetPluralizationRule(new Language("pl"))(1));
        Assert.Equal(-1, LocalizedString.GetPluralizationRule(new Language("pl"))(5));
        Assert.Equal(["Could not get pluralization rule for language: pl"], TakeLog());
    }

    [Fact]
    public void Empty_forms_count_as_missing()
    {
        LocalizedString apples = new("apples", ["one apple", ""]);
        LocalizedString.PluralizationRule english = LocalizedString.GetPluralizationRule(new Language("en"));
        Assert.Equal(("one apple", "one apple"), (apples.GetString(), apples.GetPluralString(1, english)));
        Assert.Null(apples.GetPluralString(2, english));
        Assert.Null(apples.GetPluralString(1, null));
        Assert.Null(new LocalizedString("x", [""]).GetString());
        Assert.Null(default(LocalizedString).GetString());
    }
}
