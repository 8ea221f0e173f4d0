using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Stagehand;

sealed class BoolCodec : Codec<bool>
{
    public override void Write(Utf8JsonWriter to, bool value, DataExchange data) => to.WriteBooleanValue(value);

    public override bool Read(JsonElement from, DataExchange data) =>
        from.ValueKind is JsonValueKind.True or JsonValueKind.False ? from.GetBoolean() : throw data.RefuseKind(from, "yes or no");
}

sealed class WholeNumberCodec<T> : Codec<T> where T : struct, IBinaryInteger<T>
{
    public override void Write(Utf8JsonWriter to, T value, DataExchange data) => to.WriteNumberValue(long.CreateChecked(value));

    public override T Read(JsonElement from, DataExchange data)
    {
        if (from.ValueKind == JsonValueKind.Number && from.TryGetInt64(out long number) && long.CreateChecked(T.CreateTruncating(number)) == number)
            return T.CreateTruncating(number);
        throw data.RefuseKind(from, $"whole number that fits a {typeof(T).Name}");
    }
}

sealed class SingleCodec : Codec<float>
{
    public override void Write(Utf8JsonWriter to, float value, DataExchange data) => WriteFloat(to, value);
    public override float Read(JsonElement from, DataExchange data) => ReadFloat(from, data);

    // JSON has no infinity, but "no limit" is a value that authors set.
    public static void WriteFloat(Utf8JsonWriter to, float value)
    {
        if (float.IsFinite(value))
            to.WriteNumberValue(value);
        else
            to.WriteStringValue(value.ToString(System.Globalization.CultureInfo.InvariantCulture));
    }

    public static float ReadFloat(JsonElement from, DataExchange data)
    {
        if (from.ValueKind == JsonValueKind.Number && from.TryGetSingle(out float number) && float.IsFinite(number))
            return number;
        if (from.ValueKind == JsonValueKind.String)
        {
            switch (from.GetString())
            {
                case "Infinity": return float.PositiveInfinity;
                case "-Infinity": return float.NegativeInfinity;
                case "NaN": return float.NaN;
            }
        }
        throw data.RefuseKind(from, "number");
    }
}

sealed class DoubleCodec : Codec<double>
{
    public override void Write(Utf8JsonWriter to, double value, DataExchange data)
    {
        if (!double.IsFinite(value))
            throw data.Refuse($"{value} can't be stored");
        to.WriteNumberValue(value);
    }

    public override double Read(JsonElement from, DataExchange data) =>
        from.ValueKind == JsonValueKind.Number && from.TryGetDouble(out double number) && double.IsFinite(number) ? number : throw data.RefuseKind(from, "number");
}

sealed class TextCodec : Codec<string?>
{
    public override void Write(Utf8JsonWriter to, string? value, DataExchange data) => to.WriteStringValue(value);

    public override string? Read(JsonElement from, DataExchange data) =>
        from.ValueKind is JsonValueKind.String or JsonValueKind.Null ? from.GetString() : throw data.RefuseKind(from, "text");
}

/// <summary>Stores any struct that consists of floats and nothing else, as a list of them.</summary>
sealed class FloatsCodec<T> : Codec<T> where T : unmanaged
{
    public override void Write(Utf8JsonWriter to, T value, DataExchange data)
    {
        to.WriteStartArray();
        foreach (float part in Parts(ref value))
            SingleCodec.WriteFloat(to, part);
        to.WriteEndArray();
    }

    public override T Read(JsonElement from, DataExchange data)
    {
        T value = default;
        Span<float> parts = Parts(ref value);
        if (from.ValueKind != JsonValueKind.Array || from.GetArrayLength() != parts.Length)
            throw data.RefuseKind(from, $"{typeof(T).Name}, which is a list of {parts.Length} numbers");
        int i = 0;
        foreach (JsonElement part in from.EnumerateArray())
            parts[i++] = SingleCodec.ReadFloat(part, data);
        return value;
    }

    static Span<float> Parts(ref T value) => MemoryMarshal.CreateSpan(ref Unsafe.As<T, float>(ref value), Unsafe.SizeOf<T>() / sizeof(float));
}

/// <summary>Stores a colour as "#RRGGBBAA".</summary>
sealed class Color32Codec : Codec<Color32>
{
    public override void Write(Utf8JsonWriter to, Color32 value, DataExchange data) =>
        to.WriteStringValue($"#{value.R:X2}{value.G:X2}{value.B:X2}{value.A:X2}");

    public override Color32 Read(JsonElement from, DataExchange data) =>
        from.ValueKind == JsonValueKind.String && Color.TryParse(from.GetString(), out Color color) ? (Color32)color : throw data.RefuseKind(from, "colour");
}

/// <summary>Stores an enum by name, so that a new member in the middle moves nothing.</summary>
sealed class EnumCodec<T> : Codec<T> where T : struct, Enum
{
    public override void Write(Utf8JsonWriter to, T value, DataExchange data) => EnumCodec.Write(to, Convert.ToInt64(value), typeof(T));
    public override T Read(JsonElement from, DataExchange data) => (T)Enum.ToObject(typeof(T), EnumCodec.Read(from, typeof(T), data));
}

/// <summary>The part of <see cref="EnumCodec{T}"/> that is the same for all enums, so that it is compiled once.</summary>
static class EnumCodec
{
    public static void Write(Utf8JsonWriter to, long value, Type type) => to.WriteStringValue(Enum.ToObject(type, value).ToString());

    public static long Read(JsonElement from, Type type, DataExchange data) =>
        from.ValueKind == JsonValueKind.String && Enum.TryParse(type, from.GetString(), out object? value) ? Convert.ToInt64(value) : throw data.RefuseKind(from, type.Name);
}

sealed class OptionalCodec<T>(Codec<T> inner) : Codec<T?> where T : struct
{
    public override void Write(Utf8JsonWriter to, T? value, DataExchange data)
    {
        if (value is { } present)
            inner.Write(to, present, data);
        else
            to.WriteNullValue();
    }

    public override T? Read(JsonElement from, DataExchange data) => from.ValueKind == JsonValueKind.Null ? null : inner.Read(from, data);

    public override T? Copy(T? value, Copier copier) => value is { } present ? inner.Copy(present, copier) : null;
}
