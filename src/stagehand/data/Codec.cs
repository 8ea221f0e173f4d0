using System.Text.Json;

namespace Stagehand;

/// <summary>
/// How one kind of value is stored, read back and copied. Codecs hold no state; those for lists and arrays are made of
/// the codec of their items. To make a new kind storable, list its codec in <see cref="Codecs"/>.
/// </summary>
public abstract class Codec<T>
{
    public abstract void Write(Utf8JsonWriter to, T value, DataExchange data);

    /// <summary>Reads a stored value. Whatever doesn't fit is refused with <see cref="DataExchange.Refuse"/>.</summary>
    public abstract T Read(JsonElement from, DataExchange data);

    /// <summary>Copies a value that holds references or can be changed in place; any other is its own copy.</summary>
    public virtual T Copy(T value, Copier copier) => value;
}
