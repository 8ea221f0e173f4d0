using System.Buffers;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// Writes what code has built, in the form that the engine reads: the packer's last step. The same objects give the same bytes. What they
/// refer to has to be an asset itself, loaded or made known with <see cref="Assets.Adopt"/>; anything else is refused.
/// </summary>
public sealed class AssetWriter : IReferenceWriter
{
    static readonly JsonWriterOptions s_Options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, MaxDepth = 256 };

    readonly Dictionary<EngineObject, int> m_Numbers = new(ReferenceEqualityComparer.Instance);
    readonly SortedSet<string> m_Uses = new(StringComparer.Ordinal);
    int m_Count;

    AssetWriter() { }

    /// <summary>The bytes of a scene with these roots and all below them, in this order.</summary>
    public static byte[] WriteScene(IEnumerable<SceneObject> roots) => new AssetWriter().WriteTrees([.. roots]);

    public static byte[] WriteTemplate(SceneObject root) => new AssetWriter().WriteTrees([root]);

    public static byte[] WriteData(DataAsset asset)
    {
        AssetWriter writer = new();
        return writer.WriteText(json =>
        {
            json.WriteString("is", NameOf(asset));
            json.WriteStartObject("fields");
            new DataExchange(writer, json).Run(asset);
            json.WriteEndObject();
        });
    }

    public static byte[] WriteMaterial(Material material)
    {
        AssetWriter writer = new();
        return writer.WriteText(json => StoredMaterial.Write(json, material, new DataExchange(writer, json)));
    }

    byte[] WriteTrees(SceneObject[] roots)
    {
        foreach (SceneObject root in roots)
            CountThrough(root);
        return WriteText(json =>
        {
            json.WriteStartArray("objects");
            foreach (SceneObject root in roots)
                WriteTree(json, root);
            json.WriteEndArray();
        });
    }

    /// <summary>Numbers the objects and components of a tree. It comes before all writing, since any can refer to any.</summary>
    void CountThrough(SceneObject at)
    {
        if (at.IsMarkedForRemoval)
            return;
        m_Numbers.Add(at, m_Count++);
        foreach (Component component in at.m_Components)
        {
            if (!component.IsMarkedForRemoval)
                m_Numbers.Add(component, m_Count++);
        }
        foreach (Transform child in at.Transform.Children)
            CountThrough(child.SceneObject);
    }

    void WriteTree(Utf8JsonWriter to, SceneObject at)
    {
        if (at.IsMarkedForRemoval)
            return;
        // An object to a line: people read these files when something is wrong, and compare them.
        ArrayBufferWriter<byte> line = new();
        line.Write("\n"u8);
        using (Utf8JsonWriter json = new(line, s_Options))
            WriteObject(json, at);
        to.WriteRawValue(line.WrittenSpan, skipInputValidation: true);
        foreach (Transform child in at.Transform.Children)
            WriteTree(to, child.SceneObject);
    }

    void WriteObject(Utf8JsonWriter json, SceneObject at)
    {
        DataExchange data = new(this, json);
        json.WriteStartObject();
        json.WriteNumber("id", m_Numbers[at]);
        if (at.Parent is { } parent && m_Numbers.TryGetValue(parent, out int below))
            json.WriteNumber("below", below);
        json.WriteString("name", at.Name);
        if (at.Tag != "")
            json.WriteString("tag", at.Tag);
        if (at.Layer != 0)
            json.WriteNumber("layer", at.Layer);
        if (!at.IsActive)
            json.WriteBoolean("off", true);
        json.WriteStartObject("place");
        data.Run(at.Transform);
        json.WriteEndObject();
        json.WriteStartArray("components");
        foreach (Component component in at.m_Components)
        {
            if (component == at.Transform || component.IsMarkedForRemoval)
                continue;
            json.WriteStartObject();
            json.WriteString("is", NameOf(component));
            if (!component.IsEnabled)
                json.WriteBoolean("off", true);
            json.WriteStartObject("fields");
            data.Run(component);
            json.WriteEndObject();
            json.WriteEndObject();
        }
        json.WriteEndArray();
        json.WriteEndObject();
    }

    byte[] WriteText(Action<Utf8JsonWriter> writeContent)
    {
        ArrayBufferWriter<byte> bytes = new();
        using (Utf8JsonWriter json = new(bytes, s_Options))
        {
            json.WriteStartObject();
            json.WriteNumber("version", StoredText.Version);
            writeContent(json);
            json.WriteStartArray("uses");
            foreach (string guid in m_Uses)
                json.WriteStringValue(guid);
            json.WriteEndArray();
            json.WriteEndObject();
        }
        bytes.Write("\n"u8);
        return bytes.WrittenSpan.ToArray();
    }

    static string NameOf(EngineObject held)
    {
        string name = held.GetType().FullName!;
        return SceneDataTypes.Find(name) is not null
            ? name
            : throw new BadDataException($"'{held.Name}' holds a {name}, which content can't name: the class must be at least internal, not generic, and have a constructor without parameters");
    }

    void IReferenceWriter.Write(Utf8JsonWriter to, EngineObject target, Type type, DataExchange data)
    {
        if (m_Numbers.TryGetValue(target, out int number))
        {
            to.WriteNumberValue(number);
            return;
        }
        EngineObject asset = target is Component component ? component.Transform.Root.SceneObject : target;
        string guid = Assets.GuidOf(asset);
        if (guid == "")
            throw data.Refuse($"{target} is neither part of this file nor an asset");
        if (Assets.As(asset, type) != target)
            throw data.Refuse($"{target} can't be told from the others of its template; only the root and its first {type.Name} can be referred to from outside");
        m_Uses.Add(guid);
        to.WriteStringValue(guid);
    }
}
