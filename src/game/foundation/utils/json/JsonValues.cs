/*
 * Decides how fractions, texts and untyped values pass between JSON and memory under the options
 * that JsonConvert builds. The serialiser picks a converter by the declared type. ValueConverter,
 * which serves what is declared as object, hands lists, maps and runtime types back to the
 * serialiser with the same options, so these converters apply inside them too. The other two read
 * through JsonReading, and none keeps state between calls.
 */
using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace DezoUtils;

/// <summary>Writes fractions so that they stay recognisable: 1.0 is written "1.0", so that a reader doesn't take it for a whole number.</summary>
sealed class FractionConverter<T> : JsonConverter<T> where T : struct, IBinaryFloatingPointIeee754<T>
{
    /// <summary>
    /// A quoted "1.5" reads like a bare 1.5; a token of another kind leaves the text null, which
    /// fails to parse and throws.
    /// </summary>
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        string? text = reader.TokenType is JsonTokenType.Number or JsonTokenType.String ? reader.RawText() : null;
        return T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out T value) ? value : throw new JsonException();
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        string text = value.ToString(null, CultureInfo.InvariantCulture);
        // JSON has no number for NaN or the infinities, so they go out as quoted text, which Read
        // can parse again.
        if (!T.IsFinite(value))
            writer.WriteStringValue(text);
        else
            writer.WriteRawValue(text.AsSpan().ContainsAny('.', 'E') ? text : text + ".0");
    }
}

/// <summary>Reads and writes texts. Services are careless with quotes, so a number or a truth value is taken for its text.</summary>
sealed class TextConverter : JsonConverter<string>
{
    /// <summary>
    /// Null doesn't arrive here, as the serialiser handles it itself; a list or map throws.
    /// </summary>
    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.String or JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False => reader.RawText(),
        _ => throw new JsonException(),
    };

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    public override string ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString()!;

    /// <summary>
    /// Only writing applies the policy: the key AppVersion goes out as app_version and is read back
    /// as app_version.
    /// </summary>
    public override void WriteAsPropertyName(Utf8JsonWriter writer, string value, JsonSerializerOptions options) =>
        writer.WritePropertyName(options.DictionaryKeyPolicy?.ConvertName(value) ?? value);
}

/// <summary>Reads and writes values of any kind: texts, numbers, truth values, lists and maps are read as just that.</summary>
sealed class ValueConverter : JsonConverter<object>
{
    /// <summary>
    /// 5 becomes a long; 5.0, or a whole number too large for a long, becomes a double.
    /// </summary>
    public override object? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        JsonTokenType.Number => reader.TryGetInt64(out long whole) ? (object)whole : reader.GetDouble(),
        JsonTokenType.StartArray => JsonSerializer.Deserialize<List<object?>>(ref reader, options),
        JsonTokenType.StartObject => JsonSerializer.Deserialize<Dictionary<string, object?>>(ref reader, options),
        _ => null,
    };

    public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options)
    {
        // Serialising a bare object by its runtime type would lead straight back here, without
        // end.
        if (value.GetType() == typeof(object))
            writer.WriteRawValue("{}");
        else
            JsonSerializer.Serialize(writer, value, value.GetType(), options);
    }
}

static class JsonReading
{
    /// <summary>
    /// Strings come unescaped; other tokens keep their spelling, so 1.50 stays "1.50". A token
    /// split across buffers is joined first.
    /// </summary>
    public static string RawText(this in Utf8JsonReader reader) => reader.TokenType == JsonTokenType.String
        ? reader.GetString()!
        : Encoding.UTF8.GetString(reader.HasValueSequence ? reader.ValueSequence.ToArray() : reader.ValueSpan);
}
