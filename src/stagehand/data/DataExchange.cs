using System.Text;
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// One pass over the marked fields of an object, either storing them or setting them from what was stored. The generated
/// code names each field once and serves both ways.
/// </summary>
public sealed class DataExchange
{
    const int DeepestPath = 64;

    readonly IReferenceReader? m_Reader;
    readonly IReferenceWriter? m_Writer;
    readonly Utf8JsonWriter? m_Output;
    readonly List<(string Field, int Item)> m_Path = [];
    EngineObject? m_Owner;
    JsonElement m_Input;

    internal DataExchange(IReferenceReader references) => m_Reader = references;
    internal DataExchange(IReferenceWriter references, Utf8JsonWriter output) => (m_Writer, m_Output) = (references, output);

    /// <summary>
    /// Stores a field or sets it from what was stored. One that the stored data lacks keeps the value that the class gives it; one that is
    /// needed, because it isn't nullable, can't be stored empty: so what loads is complete.
    /// </summary>
    public void Field<T>(string name, ref T value, Codec<T> codec, bool isNeeded = false)
    {
        if (Begin(name, isNeeded && value is null, out JsonElement stored))
        {
            if (m_Output is not null)
                codec.Write(m_Output, value, this);
            else
                value = codec.Read(stored, this);
        }
        End();
    }

    /// <summary>Stores a reference or a marked class, or returns the one that was stored. It isn't generic, so that it is compiled only once: content names hundreds of classes.</summary>
    public object? Object(string name, object? value, Type type, bool isNeeded = false)
    {
        if (Begin(name, isNeeded && !value.Exists(), out JsonElement stored))
        {
            if (m_Output is not null)
                ObjectCodec.Write(m_Output, value.OrNull(), type, this);
            else
                value = ObjectCodec.Read(stored, type, this);
        }
        End();
        return value;
    }

    public long Enum(string name, long value, Type type)
    {
        if (Begin(name, false, out JsonElement stored))
        {
            if (m_Output is not null)
                EnumCodec.Write(m_Output, value, type);
            else
                value = EnumCodec.Read(stored, type, this);
        }
        End();
        return value;
    }

    /// <summary>Turns to a field; false when nothing is stored for it.</summary>
    bool Begin(string name, bool isMissing, out JsonElement stored)
    {
        if (m_Path.Count == DeepestPath)
            throw Refuse($"records stand more than {DeepestPath} deep in each other; one may hold itself");
        m_Path.Add((name, -1));
        stored = default;
        if (m_Output is null)
            return m_Input.TryGetProperty(name, out stored);
        if (isMissing)
            throw Refuse("nothing is set; set it, or make the field nullable if it may be empty");
        m_Output.WritePropertyName(name);
        return true;
    }

    void End() => m_Path.RemoveAt(m_Path.Count - 1);

    /// <summary>What to throw when a value can't be stored or what was stored can't be used; it says where that is.</summary>
    public Exception Refuse(string problem)
    {
        StringBuilder at = new();
        foreach ((string field, int item) in m_Path)
        {
            at.Append(at.Length > 0 ? "." : "").Append(field);
            if (item >= 0)
                at.Append('[').Append(item).Append(']');
        }
        string owner = m_Owner is null ? "" : $"{m_Owner.GetType().Name}{(m_Owner.Name == "" ? "" : $" of '{m_Owner.Name}'")}";
        return new BadDataException($"{owner}{(owner != "" && at.Length > 0 ? ", " : "")}{at}: {problem}");
    }

    internal Exception RefuseKind(JsonElement found, string wanted) => Refuse($"{StoredText.Short(found)} is no {wanted}");

    /// <summary>Stores all marked fields of a component or data asset, or sets them from what was stored.</summary>
    internal void Run(EngineObject owner, JsonElement stored = default)
    {
        (m_Owner, m_Input) = (owner, stored);
        try
        {
            if (owner is Component component)
                component.CallExchangeData(this);
            else
                ((DataAsset)owner).CallExchangeData(this);
        }
        catch (Exception exception) when (exception is not BadDataException)
        {
            // Properties may refuse a value in their own words.
            throw Refuse(exception.Message);
        }
    }

    /// <summary>Notes which item of the current field is being stored or read, so that messages can name it; -1 is none.</summary>
    internal void AtItem(int index) => m_Path[^1] = (m_Path[^1].Field, index);

    /// <summary>Goes into the record that the current field holds. What this returns leads back out: see <see cref="Leave"/>.</summary>
    internal JsonElement Enter(JsonElement record)
    {
        JsonElement outer = m_Input;
        if (m_Output is null && record.ValueKind != JsonValueKind.Object)
            throw RefuseKind(record, "record");
        m_Input = record;
        return outer;
    }

    internal void Leave(JsonElement outer) => m_Input = outer;

    internal void WriteReference(Utf8JsonWriter to, EngineObject target, Type type) => m_Writer!.Write(to, target, type, this);
    internal EngineObject ReadReference(JsonElement from, Type type) => m_Reader!.Read(from, type, this);
}

/// <summary>Finds what a stored reference stands for, in the same file or outside. The type is that of the field.</summary>
interface IReferenceReader
{
    EngineObject Read(JsonElement from, Type type, DataExchange data);
}

interface IReferenceWriter
{
    void Write(Utf8JsonWriter to, EngineObject target, Type type, DataExchange data);
}

/// <summary>A file or asset that can't be used. The text says which, where in it, and why.</summary>
public sealed class BadDataException(string message, Exception? inner = null) : Exception(message, inner);
