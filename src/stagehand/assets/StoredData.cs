/*
 * Builds one data asset from JSON in a fixed order: Parse settles its class, Make creates the
 * instance, Fill runs the stored fields into it, with Read resolving GUIDs on the way, and Finish
 * calls CallLoaded last.
 */
using System.Text.Json;

namespace Stagehand;

/// <summary>A data asset as it was stored: its class and its fields.</summary>
sealed class StoredData : AssetContent, IReferenceReader
{
    readonly JsonElement m_Root;
    readonly Type m_Type;
    DataAsset? m_Asset;
    AssetBuild? m_Build;

    /// <summary>
    /// StoredText.Type refuses a class that is no DataAsset here, before Make creates anything.
    /// </summary>
    StoredData(JsonElement root) => (m_Root, m_Type) = (root, StoredText.Type(root, typeof(DataAsset)));

    public override IEnumerable<string> Uses => StoredText.Uses(m_Root);
    public override IEnumerable<Type> Types => [m_Type];

    public static StoredData Parse(ReadOnlyMemory<byte> bytes) => new(StoredText.Parse(bytes));

    public override EngineObject Make() => m_Asset = (DataAsset)SceneDataTypes.Make(m_Type);

    public override void Fill(AssetBuild build)
    {
        // Read needs the build while Run is going on.
        m_Build = build;
        new DataExchange(this).Run(m_Asset!, StoredText.Member(m_Root, "fields", JsonValueKind.Object));
    }

    public override void Finish() => m_Asset!.CallLoaded();

    EngineObject IReferenceReader.Read(JsonElement from, Type type, DataExchange data) =>
        from.ValueKind == JsonValueKind.String ? StoredText.Asset(from, type, m_Build!, data) : throw data.RefuseKind(from, "GUID of an asset");
}
