/*
 * Reads and writes materials as a shader name and an object of named values. Parse already creates
 * the material, so an unknown shader is refused there and Make only hands it out. Fill then sets
 * the values, telling the kind of each from its JSON alone, and textures come back through Read,
 * which gets them from the AssetBuild kept by Fill.
 */
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// A material as it was stored: the name of its shader and the values that it sets. A value is a list of four numbers, a
/// list of such lists, or the GUID of a texture.
/// </summary>
sealed class StoredMaterial : AssetContent, IReferenceReader
{
    static readonly Codec<Vector4[]?> s_Vectors = Codecs.Array(Codecs.Vector4);

    readonly JsonElement m_Root;
    readonly Material m_Material;
    AssetBuild? m_Build;

    StoredMaterial(JsonElement root)
    {
        string shader = StoredText.Member(root, "shader", JsonValueKind.String).GetString()!;
        (m_Root, m_Material) = (root, new Material(Shader.Find(shader) ?? throw new BadDataException($"there is no shader '{shader}'")));
    }

    public override IEnumerable<string> Uses => StoredText.Uses(m_Root);

    public static StoredMaterial Parse(ReadOnlyMemory<byte> bytes) => new(StoredText.Parse(bytes));

    public static void Write(Utf8JsonWriter to, Material material, DataExchange data)
    {
        to.WriteString("shader", material.Shader.Name);
        to.WriteStartObject("values");
        foreach ((int property, Vector4 single, Vector4[]? list, Texture? texture) in material.Values.Values)
        {
            // Field takes its value by ref, which C# doesn't allow for the variables of a foreach,
            // hence the copies.
            Vector4 vector = single;
            Vector4[]? vectors = list;
            string name = ShaderProperty.NameOf(property);
            // A texture goes before a list, and a list before the single vector, which has no null
            // to mark it as unused.
            if (texture is not null)
                data.Object(name, texture, typeof(Texture));
            else if (list is not null)
                data.Field(name, ref vectors, s_Vectors);
            else
                data.Field(name, ref vector, Codecs.Vector4);
        }
        to.WriteEndObject();
    }

    public override EngineObject Make() => m_Material;

    public override void Fill(AssetBuild build)
    {
        m_Build = build;
        DataExchange data = new(this);
        JsonElement values = StoredText.Member(m_Root, "values", JsonValueKind.Object);
        // Field and Object get only a name, so the exchange has to stand in this object before the
        // loop.
        data.Enter(values);
        foreach (JsonProperty value in values.EnumerateObject())
        {
            int property = ShaderProperty.Id(value.Name);
            if (value.Value.ValueKind == JsonValueKind.String)
            {
                m_Material.SetTexture(property, (Texture?)data.Object(value.Name, null, typeof(Texture)));
            }
            else if (value.Value.ValueKind == JsonValueKind.Array && value.Value.EnumerateArray().FirstOrDefault().ValueKind == JsonValueKind.Array)
            {
                Vector4[]? vectors = null;
                data.Field(value.Name, ref vectors, s_Vectors);
                m_Material.SetVectors(property, vectors);
            }
            else
            {
                Vector4 vector = default;
                data.Field(value.Name, ref vector, Codecs.Vector4);
                m_Material.SetVector(property, vector);
            }
        }
    }

    /// <summary>
    /// Fill asks for an object only where the value is a string, so the kind isn't checked again.
    /// </summary>
    EngineObject IReferenceReader.Read(JsonElement from, Type type, DataExchange data) => StoredText.Asset(from, type, m_Build!, data);
}
