using System.Globalization;
using DezoUtils;

namespace DezoCore.AssetBundles;

/// <summary>What is known of a bundle before it is loaded.</summary>
/// <param name="Name">The name of the bundle and of its file.</param>
/// <param name="Hash">The version that is wanted; 0 for none.</param>
/// <param name="Crc">The checksum that a download must have; 0 for none.</param>
/// <param name="Path">The folder below the address of its source; can be empty.</param>
public sealed record AssetBundleMetadata(string Name, UInt128 Hash, uint Crc, string Path, AssetBundleAdaptorType AdaptorType)
{
    /// <summary>A bundle as the file has it.</summary>
    public sealed class Json
    {
        public string name = "";
        public string hash = "";
        public uint crc;
        public string path = "";
        public int adaptorType;
    }

    public AssetBundleMetadata(Json json) : this(json.name, ParseHash(json.hash), json.crc, json.path, (AssetBundleAdaptorType)json.adaptorType) { }

    public Json ToJson() => new() { name = Name, hash = Hash.ToString("x32", CultureInfo.InvariantCulture), crc = Crc, path = Path, adaptorType = (int)AdaptorType };

    public string ToJsonString(bool prettyPrint = false) => JsonConvert.SerializeObject(ToJson(), prettyPrint ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);

    static UInt128 ParseHash(string text) => UInt128.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out UInt128 hash) ? hash : 0;
}
