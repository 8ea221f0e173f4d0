using System.Text.Json;
using System.Text.Unicode;

namespace Stagehand;

/// <summary>
/// The text form of everything that fields marked with [SceneData] describe: JSON, one object to a line. What is read here may be
/// damaged or foreign, so whatever isn't as it should be ends in a <see cref="BadDataException"/>.
/// </summary>
static class StoredText
{
    /// <summary>The version of the text form. It changes when old files can't be read any more.</summary>
    public const int Version = 1;

    public static JsonElement Parse(ReadOnlyMemory<byte> bytes)
    {
        // The reader looks at texts only when they are asked for, and then it is too late to refuse the file.
        if (!Utf8.IsValid(bytes.Span))
            throw new BadDataException("it is no valid UTF-8");
        JsonElement root;
        try
        {
            Utf8JsonReader reader = new(bytes.Span, new JsonReaderOptions { MaxDepth = 256 });
            root = JsonElement.ParseValue(ref reader);
        }
        catch (JsonException exception)
        {
            throw new BadDataException($"it is no valid JSON: {exception.Message}", exception);
        }
        int version = Number(Member(root, "version", JsonValueKind.Number), 0, int.MaxValue, "version");
        return version == Version ? root : throw new BadDataException($"it is of version {version}, and this game reads version {Version}; pack the content anew");
    }

    public static JsonElement Member(JsonElement of, string name, JsonValueKind kind)
    {
        if (of.ValueKind != JsonValueKind.Object || !of.TryGetProperty(name, out JsonElement member))
            throw new BadDataException($"'{name}' is missing");
        return Expect(member, kind, $"what '{name}' can be");
    }

    public static JsonElement Expect(JsonElement found, JsonValueKind kind, string what) =>
        found.ValueKind == kind ? found : throw new BadDataException($"{Short(found)} isn't {what}");

    public static int Number(JsonElement found, int from, int to, string what) =>
        found.ValueKind == JsonValueKind.Number && found.TryGetInt32(out int number) && number >= from && number <= to ? number : throw new BadDataException($"{Short(found)} is no {what}");

    /// <summary>The class that a stored object names in its member "is": one that content can name, and of the right kind.</summary>
    public static Type Type(JsonElement of, Type kind)
    {
        string name = Member(of, "is", JsonValueKind.String).GetString()!;
        Type type = SceneDataTypes.Find(name) ?? throw new BadDataException($"there is no type '{name}' that content can name");
        return type.IsAssignableTo(kind) ? type : throw new BadDataException($"'{name}' is no {kind.Name}");
    }

    /// <summary>The assets that the text refers to, so that they can be read ahead.</summary>
    public static IEnumerable<string> Uses(JsonElement root)
    {
        if (!root.TryGetProperty("uses", out JsonElement uses) || uses.ValueKind != JsonValueKind.Array)
            yield break;
        foreach (JsonElement guid in uses.EnumerateArray())
        {
            if (guid.ValueKind == JsonValueKind.String)
                yield return guid.GetString()!;
        }
    }

    public static EngineObject Asset(JsonElement guid, Type type, AssetBuild build, DataExchange data)
    {
        EngineObject asset;
        try
        {
            asset = build.Get(guid.GetString()!);
        }
        catch (BadDataException exception)
        {
            throw data.Refuse(exception.Message);
        }
        return Assets.As(asset, type) as EngineObject ?? throw data.Refuse($"{asset} has no {type.Name}");
    }

    public static string Short(JsonElement found)
    {
        string text = found.ToString();
        return found.ValueKind == JsonValueKind.Null ? "null" : text.Length > 40 ? $"{text[..40]}..." : $"'{text}'";
    }
}
