using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace DezoUtils;

/// <summary>
/// Turns records into JSON text and back. Public fields travel in the order in which they are declared (properties, where there are any,
/// come first), absent values are written as null, and members that a record lacks are passed over. Text that can't be read raises a
/// <see cref="JsonException"/>.
/// </summary>
public static class JsonConvert
{
    public enum Formatting { None = 0, Indented = 1 }

    /// <summary>How names are written: as declared, or, with either of the other two, as lower-case words joined by "_".</summary>
    public enum Settings { None = 0, CSharpToJson = 1, JsonToCSharp = 2 }

    public static JsonSerializerOptions CSharpToJsonSettings { get; } = Make(new UnderscoreLowerCasePropertyNameContractResolver());
    public static JsonSerializerOptions JsonToCSharpSettings { get; } = Make(new UnderscoreLowerCasePropertyNameContractResolver());

    static readonly JsonSerializerOptions s_Plain = Make(null);
    static readonly JsonSerializerOptions s_PlainIndented = Indent(s_Plain);
    static readonly JsonSerializerOptions s_UnderscoreIndented = Indent(CSharpToJsonSettings);

    public static string SerializeObject(object? value, Formatting formatting = Formatting.None, Settings settings = Settings.None)
    {
        JsonSerializerOptions options = OptionsOf(settings);
        if (formatting == Formatting.Indented)
            options = options == s_Plain ? s_PlainIndented : s_UnderscoreIndented;
        return JsonSerializer.Serialize(value, options);
    }

    /// <summary>Reads a record: none for an empty text and for the word null.</summary>
    public static T? DeserializeObject<T>(string text, Settings settings = Settings.None)
    {
        // Some programs put it before every text that they write.
        const char ByteOrderMark = '\uFEFF';
        ReadOnlySpan<char> json = text.AsSpan().TrimStart(ByteOrderMark);
        return json.IsWhiteSpace() ? default : JsonSerializer.Deserialize<T>(json, OptionsOf(settings));
    }

    static JsonSerializerOptions OptionsOf(Settings settings) => settings switch
    {
        Settings.CSharpToJson => CSharpToJsonSettings,
        Settings.JsonToCSharp => JsonToCSharpSettings,
        _ => s_Plain,
    };

    static JsonSerializerOptions Make(JsonNamingPolicy? names) => new()
    {
        IncludeFields = true,
        PropertyNamingPolicy = names,
        DictionaryKeyPolicy = names,
        // What we write goes into files and requests, never into a page; texts of every language stay readable.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        NewLine = "\n",
        Converters = { new FractionConverter<float>(), new FractionConverter<double>(), new TextConverter(), new ValueConverter() },
    };

    static JsonSerializerOptions Indent(JsonSerializerOptions options) => new(options) { WriteIndented = true };
}
