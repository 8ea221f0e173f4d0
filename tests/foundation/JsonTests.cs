/*
 * Tests the conversion of names between Pascal case and underscored words, and the JSON writer and
 * reader that use it. Settings.JsonToCSharp switches the underscored names on in both directions;
 * without it, names are used as declared. The App record mixes fields, a property and a dictionary
 * of untyped values, so one type serves for all cases.
 */
using System.Globalization;
using System.Text.Json;
using DezoUtils;
using static DezoUtils.JsonConvert;

namespace Tests.Foundation;

public sealed class JsonTests
{
    sealed class App
    {
        public string? AppVersion;
        public float Price;
        public int Count { get; set; }
        public Dictionary<string, object?>? Facts;
    }

    /// <summary>
    /// The way back is not always exact: empty words between underscores vanish, so "app_Name"
    /// returns as "AppName". A space does not count as a word break, which is why an underscore
    /// follows it.
    /// </summary>
    [Theory]
    [InlineData("AppVersion", "app_version", "AppVersion")]
    [InlineData("BundleId", "bundle_id", "BundleId")]
    [InlineData("URLScheme", "u_r_l_scheme", "URLScheme")]
    [InlineData("Version2", "version2", "Version2")]
    [InlineData("app_Name", "app__name", "AppName")]
    [InlineData("Location Service", "location _service", "Location Service")]
    [InlineData("", "", "")]
    public void Names_become_underscored_words_and_back(string name, string underscored, string back)
    {
        // The culture belongs to the thread, so it has to be put back even when an assertion
        // fails, or other tests would run under it.
        CultureInfo before = CultureInfo.CurrentCulture;
        // The capital I of this language has a small letter of its own.
        CultureInfo.CurrentCulture = new CultureInfo("tr-TR");
        try
        {
            Assert.Equal(underscored, name.PascalToUnderscoreCase());
            Assert.Equal(back, underscored.UnderscoreWordsToPascalCase());
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
        Assert.Equal("UrlScheme", "_url__scheme_".UnderscoreWordsToPascalCase());
        Assert.Throws<ArgumentOutOfRangeException>(() => "".SingleWordToPascalCase());
    }

    [Fact]
    public void Records_are_written_in_either_way_of_naming()
    {
        // The two keys differ only in form and must stay apart after conversion, as "has_camera"
        // and "has camera". JSON has no NaN, so it is written as a string, and whole floats keep
        // their ".0".
        App app = new() { AppVersion = "Größe <1>", Price = 1, Facts = new() { ["HasCamera"] = true, ["has camera"] = new[] { 0.1, 1e20, double.NaN } } };
        Assert.Equal("""{"Count":0,"AppVersion":"Größe <1>","Price":1.0,"Facts":{"HasCamera":true,"has camera":[0.1,1E+20,"NaN"]}}""", SerializeObject(app));
        Assert.Equal("""{"count":0,"app_version":"Größe <1>","price":1.0,"facts":{"has_camera":true,"has camera":[0.1,1E+20,"NaN"]}}""",
            SerializeObject(app, Formatting.None, Settings.JsonToCSharp));
        Assert.Equal("{\n  \"Count\": 0,\n  \"AppVersion\": null,\n  \"Price\": 0.0,\n  \"Facts\": null\n}", SerializeObject(new App(), Formatting.Indented, (Settings)7));
    }

    [Fact]
    public void Records_are_read_however_careless_the_sender_was()
    {
        // The version comes as a number but goes into a string, and must keep its text "1.20" with
        // the last zero. Price and count come the other way round, as quoted numbers. The unknown
        // member is skipped.
        const string text = """{"app_version":1.20,"price":"2.5","count":"3","unknown":[{}],"facts":{"a":"x","b":2,"c":2.5,"d":[null,false],"e":{"f":1}}}""";
        App app = DeserializeObject<App>(text, Settings.JsonToCSharp)!;
        Assert.Equal(("1.20", 2.5f, 3), (app.AppVersion, app.Price, app.Count));
        // Values without a declared type become long when whole and double when not; arrays and
        // objects become lists and dictionaries.
        Assert.Equal(["x", 2L, 2.5, new List<object?> { null, false }, new Dictionary<string, object?> { ["f"] = 1L }], app.Facts!.Values);
        Assert.Null(DeserializeObject<App>(text)!.AppVersion);
        Assert.Null(DeserializeObject<App>("null"));
        // Blank text counts as null, and a leading byte order mark is skipped.
        Assert.Null(DeserializeObject<App>(" "));
        Assert.Equal(3, DeserializeObject<App>("\uFEFF" + text, Settings.JsonToCSharp)!.Count);
        // Tolerance ends with text that breaks off or cannot be turned into a number.
        Assert.Throws<JsonException>(() => DeserializeObject<App>("""{"AppVersion":"""));
        Assert.Throws<JsonException>(() => DeserializeObject<App>("""{"Price":"much"}"""));
    }
}
