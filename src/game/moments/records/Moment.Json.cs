/*
 * Turns a moment into JSON text and back, with the private class Json between the two. ToJson
 * replaces missing texts by empty strings and missing lists by empty arrays, so that no field is
 * handed on as null. FromJson accepts gaps in all but the time, and rebuilds the lists through
 * AddAsset and AddCustom. Images and videos that are still unsaved are not part of the text.
 */
using System.Globalization;
using System.Text.Json;
using DezoUtils;

namespace DezoMoments;

// The text of a moment. It is sent as it lies on the disk, so its names and their order stay as they are.
partial struct Moment
{
    /// <summary>
    /// The Z is a literal and converts nothing, so the time must already be universal. Digits
    /// beyond the millisecond are cut off: 14:30:07.1239 is written as 14:30:07.123Z.
    /// </summary>
    const string DateTimeFormat = "yyyy-MM-dd'T'HH:mm:ss.fff'Z'";

    public record struct JsonCustom(string? name, string? value);

    public record struct JsonAsset(string? filename, string? contentType, long fileSize, JsonCustom[]? custom);

    sealed class Json
    {
        public string? cacheId, accountId;
        public string?[]? userIds;
        public string? dateTime, productLine, topicId, activityType, activityId, message;
        public JsonAsset[]? assets;
        public JsonCustom[]? custom;
    }

    public readonly string ToJson(bool pretty = false) => JsonConvert.SerializeObject(
        new Json
        {
            cacheId = CacheId ?? "",
            accountId = AccountId ?? "",
            userIds = [.. (UserIds ?? []).Select(static user => user ?? "")],
            dateTime = DateTime.ToString(DateTimeFormat, CultureInfo.InvariantCulture),
            productLine = ProductLine ?? "",
            topicId = TopicId ?? "",
            activityType = ActivityType ?? "",
            activityId = ActivityId ?? "",
            message = Message ?? "",
            assets = [.. (Assets ?? []).Select(static asset => new JsonAsset(asset.filename ?? "", asset.contentType ?? "", asset.fileSize, Complete(asset.custom)))],
            custom = Complete((Custom ?? []).Select(static pair => new JsonCustom(pair.Key, pair.Value))),
        },
        pretty ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);

    /// <exception cref="JsonException">This isn't the text of a moment.</exception>
    public static Moment FromJson(string text)
    {
        Json json = JsonConvert.DeserializeObject<Json>(text) ?? throw new JsonException("There is no text of a moment.");
        // A time without a zone is taken as universal, and one with an offset is converted:
        // 14:00+02:00 becomes 12:00. A missing time ends here too, since TryParse returns false
        // for null.
        if (!DateTime.TryParse(json.dateTime, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out DateTime time))
            throw new JsonException($"A moment can't be of the time '{json.dateTime}'.");
        Moment moment = new()
        {
            CacheId = json.cacheId,
            AccountId = json.accountId,
            UserIds = [.. (json.userIds ?? []).Select(static user => user ?? "")],
            DateTime = time,
            ProductLine = json.productLine,
            TopicId = json.topicId,
            ActivityType = json.activityType,
            ActivityId = json.activityId,
            Message = json.message,
        };
        // Without entries, Assets and Custom stay null rather than empty. The calls change this
        // local struct itself, so the copies that they return can be dropped.
        foreach (JsonAsset asset in json.assets ?? [])
            moment.AddAsset(asset);
        // AddCustom sets by name, so of two pairs with one name the later value stays.
        foreach (JsonCustom pair in json.custom ?? [])
            moment.AddCustom(pair.name ?? "", pair.value);
        return moment;
    }

    static JsonCustom[] Complete(IEnumerable<JsonCustom>? pairs) => [.. (pairs ?? []).Select(static pair => new JsonCustom(pair.name ?? "", pair.value ?? ""))];
}
