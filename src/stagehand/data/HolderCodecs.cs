/*
 * Stores arrays, lists, held objects and structs as JSON, reads them back and copies them. Arrays
 * borrow the static helpers of ListCodec, so both kinds share one format, and each item passes
 * through the item codec given to the constructor. ObjectCodec<T> only adds the type to the static
 * ObjectCodec, which DataExchange.Object also calls directly. Records and structs run their own
 * ExchangeData on the same DataExchange; while reading, Enter points it at the nested JSON and
 * Leave must point it back.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Stagehand;

sealed class ArrayCodec<T>(Codec<T> item) : Codec<T[]?>
{
    /// <summary>
    /// The array goes in twice because a null array becomes an empty span; only the object argument
    /// still tells null from empty.
    /// </summary>
    public override void Write(Utf8JsonWriter to, T[]? value, DataExchange data) => ListCodec<T>.WriteItems(to, value, value, item, data);

    public override T[]? Read(JsonElement from, DataExchange data)
    {
        if (from.ValueKind == JsonValueKind.Null)
            return null;
        T[] items = new T[ListCodec<T>.Count(from, data)];
        ListCodec<T>.ReadItems(from, items, item, data);
        return items;
    }

    public override T[]? Copy(T[]? value, Copier copier)
    {
        // An empty array has no items to change, so original and copy may share it.
        if (value is null || value.Length == 0)
            return value;
        // Items without references are complete once their bits are copied, so the item codec is
        // skipped.
        if (!RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            return (T[])value.Clone();
        T[] items = new T[value.Length];
        for (int i = 0; i < items.Length; i++)
            items[i] = item.Copy(value[i], copier);
        return items;
    }
}

sealed class ListCodec<T>(Codec<T> item) : Codec<List<T>?>
{
    /// <summary>
    /// The span looks straight into the list's storage, so the list must not change size while its
    /// items are written.
    /// </summary>
    public override void Write(Utf8JsonWriter to, List<T>? value, DataExchange data) =>
        WriteItems(to, value, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(value), item, data);

    public override List<T>? Read(JsonElement from, DataExchange data)
    {
        if (from.ValueKind == JsonValueKind.Null)
            return null;
        int count = Count(from, data);
        List<T> items = new(count);
        // AsSpan covers only Count items, not capacity; without this the span would be empty and
        // the first item read would throw.
        System.Runtime.InteropServices.CollectionsMarshal.SetCount(items, count);
        ReadItems(from, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items), item, data);
        return items;
    }

    public override List<T>? Copy(List<T>? value, Copier copier)
    {
        // Unlike an empty array, an empty list is copied too: it can grow, and additions would
        // otherwise show up in both holders.
        if (value is null || !RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            return value is null ? null : [.. value];
        List<T> items = new(value.Count);
        foreach (T held in value)
            items.Add(item.Copy(held, copier));
        return items;
    }

    public static int Count(JsonElement from, DataExchange data) =>
        from.ValueKind == JsonValueKind.Array ? from.GetArrayLength() : throw data.RefuseKind(from, "list");

    public static void WriteItems(Utf8JsonWriter to, object? list, ReadOnlySpan<T> items, Codec<T> item, DataExchange data)
    {
        if (list is null)
        {
            to.WriteNullValue();
            return;
        }
        to.WriteStartArray();
        for (int i = 0; i < items.Length; i++)
        {
            // Lets a refusal name the item: the third one in a field Points is reported as
            // Points[2].
            data.AtItem(i);
            item.Write(to, items[i], data);
        }
        // Back to no item, so that a later problem in this field isn't blamed on the last one.
        data.AtItem(-1);
        to.WriteEndArray();
    }

    /// <summary>
    /// The span needs room for every stored item; callers size it with Count, which also refuses
    /// anything but a JSON array.
    /// </summary>
    public static void ReadItems(JsonElement from, Span<T> items, Codec<T> item, DataExchange data)
    {
        int i = 0;
        foreach (JsonElement stored in from.EnumerateArray())
        {
            data.AtItem(i);
            items[i++] = item.Read(stored, data);
        }
        data.AtItem(-1);
    }
}

/// <summary>
/// Stores whatever is held by reference. Scene objects, components and assets are stored as references, too; a marked class is stored in
/// its place, with the name of its type where that isn't the declared one.
/// </summary>
sealed class ObjectCodec<T> : Codec<T?> where T : class
{
    public override void Write(Utf8JsonWriter to, T? value, DataExchange data) => ObjectCodec.Write(to, value.OrNull(), typeof(T), data);
    /// <summary>
    /// The cast is unchecked. ObjectCodec.Read tests records against the declared type; for
    /// references it relies on the IReferenceReader to respect that type.
    /// </summary>
    public override T? Read(JsonElement from, DataExchange data) => Unsafe.As<T?>(ObjectCodec.Read(from, typeof(T), data));
    public override T? Copy(T? value, Copier copier) => copier.Redirect(value);
}

/// <summary>The part of <see cref="ObjectCodec{T}"/> that is the same for all types, so that it is compiled once.</summary>
static class ObjectCodec
{
    const string TypeName = "is";

    public static void Write(Utf8JsonWriter to, object? value, Type declared, DataExchange data)
    {
        switch (value)
        {
            case null:
                to.WriteNullValue();
                break;
            case EngineObject target:
                data.WriteReference(to, target, declared);
                break;
            case ISceneRecord record:
                to.WriteStartObject();
                // A missing name is read back as the declared type, so only a differing one is
                // written, such as a derived class in a base class field.
                if (record.GetType() != declared)
                    to.WriteString(TypeName, NameOf(record, data));
                record.ExchangeData(data);
                to.WriteEndObject();
                break;
            default:
                throw data.Refuse($"a {value.GetType().Name} can't be stored; mark the class with [SceneData]");
        }
    }

    public static object? Read(JsonElement from, Type declared, DataExchange data)
    {
        if (from.ValueKind == JsonValueKind.Null)
            return null;
        // Only records are JSON objects. An IReferenceWriter must store references in another
        // form, or they would be read as records here.
        if (from.ValueKind != JsonValueKind.Object)
            return data.ReadReference(from, declared);
        Type type = from.TryGetProperty(TypeName, out JsonElement name) ? TypeNamed(name, data) : declared;
        // Checked before anything is made. Interfaces count as abstract, so a field declared as
        // one needs a stored type name.
        if (type.IsAbstract || !type.IsAssignableTo(declared) || !type.IsAssignableTo(typeof(ISceneRecord)))
            throw data.Refuse($"{type.Name} can't stand for {declared.Name}");
        ISceneRecord record = (ISceneRecord)SceneDataTypes.Make(type);
        JsonElement outer = data.Enter(from);
        record.ExchangeData(data);
        // Without this, the holder's next field would be looked up inside the record just read.
        data.Leave(outer);
        return record;
    }

    static string NameOf(ISceneRecord record, DataExchange data)
    {
        string name = record.GetType().FullName!;
        // Refuses at storing time a name that Read couldn't find again.
        return SceneDataTypes.Find(name) is not null ? name : throw data.Refuse($"{name} can't be named by content; it must be at least internal and not generic");
    }

    static Type TypeNamed(JsonElement name, DataExchange data) =>
        name.ValueKind == JsonValueKind.String && SceneDataTypes.Find(name.GetString()!) is { } type ? type : throw data.RefuseKind(name, "type that content can name");
}

sealed class StructCodec<T> : Codec<T> where T : struct, ISceneValue<T>
{
    public override void Write(Utf8JsonWriter to, T value, DataExchange data)
    {
        to.WriteStartObject();
        T.ExchangeData(ref value, data);
        to.WriteEndObject();
    }

    public override T Read(JsonElement from, DataExchange data)
    {
        // Runs the struct's own parameterless constructor if it has one, so fields that the stored
        // data lacks keep those values.
        T value = new();
        JsonElement outer = data.Enter(from);
        T.ExchangeData(ref value, data);
        data.Leave(outer);
        return value;
    }

    public override T Copy(T value, Copier copier)
    {
        // The parameter is already a shallow copy, so the caller's struct keeps its own fields.
        T.CopyData(ref value, copier);
        return value;
    }
}
