/*
 * Turns a character into JSON text and back by way of plain carrier objects. Both directions go
 * down from the character to its parts, their slots and the part in each slot, so part and slot
 * call each other until a slot is empty. Only the character carries a version. A missing list
 * becomes an empty one either way, but a null entry within a list ends the reading with an
 * exception.
 */
using System.Text.Json;
using DezoUtils;

namespace DezoCrew;

// The text of a character. Children's files are written in it, so its names, their order and their letters stay as they are.
partial class CrewCharacterDefinition
{
    public sealed class Json
    {
        public int version;
        public JsonPart?[]? parts;
        public JsonProperty?[]? properties;
    }

    public sealed class JsonPart
    {
        public string? partId;
        public string? note;
        public JsonProperty?[]? properties;
        public JsonSlot?[]? slots;
    }

    public sealed class JsonSlot
    {
        public string? slotId;
        public string? note;
        /// <summary>
        /// Null for an empty slot, which reading accepts, unlike a null entry in a list of slots.
        /// </summary>
        public JsonPart? part;
    }

    public sealed class JsonProperty
    {
        public string? name;
        public string? value;
    }

    public string ToJson(bool isPrettyFormat) => TextOf(ToJson(), isPrettyFormat);

    /// <summary>
    /// Writes CurrentVersion and not the character's own Version, so one that was read with another
    /// number is written with the current one.
    /// </summary>
    public Json ToJson() => new()
    {
        version = CurrentVersion,
        parts = [.. (Parts ?? []).Select(static part => part.ToJson())],
        properties = ToJson(Properties),
    };

    /// <summary>
    /// Reads a character. Another version is told in the log and read all the same; what isn't a character's text raises a
    /// <see cref="JsonException"/>.
    /// </summary>
    public static CrewCharacterDefinition FromJson(string jsonText)
    {
        Json json = Present(JsonConvert.DeserializeObject<Json>(jsonText));
        if (json.version != CurrentVersion)
            Log.Error($"Invalid version in {nameof(CrewCharacterDefinition)}: {json.version}.  Expected: {CurrentVersion}");
        // Version keeps the number from the text, even when it isn't the current one.
        return new()
        {
            Version = json.version,
            Parts = [.. (json.parts ?? []).Select(static part => CrewPartDefinition.FromJson(Present(part)))],
            Properties = FromJson(json.properties),
        };
    }

    static string TextOf(object json, bool isPrettyFormat) =>
        JsonConvert.SerializeObject(json, isPrettyFormat ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);

    static JsonProperty[] ToJson(Dictionary<string, string?>? properties) =>
        [.. (properties ?? []).Select(static property => new JsonProperty { name = property.Key, value = property.Value })];

    /// <summary>
    /// Entries with a null or empty name are left out, and the last of several with the same name
    /// wins: a=1, a=2 and an empty name with 3 give only a=2. A null value is kept.
    /// </summary>
    static Dictionary<string, string?> FromJson(JsonProperty?[]? properties)
    {
        Dictionary<string, string?> map = [];
        foreach (JsonProperty? property in properties ?? [])
        {
            // Present raises the exception for a null entry here, so the next line can rely on
            // both the entry and its name.
            if (!string.IsNullOrEmpty(Present(property).name))
                map[property!.name!] = property.value;
        }
        return map;
    }

    /// <summary>
    /// Names the carrier type in the message: a null among the parts is reported as a missing
    /// JsonPart.
    /// </summary>
    static T Present<T>(T? json) where T : class =>
        json ?? throw new JsonException($"The text of a character has nothing where a {typeof(T).Name} belongs.");

    partial class CrewPartDefinition
    {
        public string ToJson(bool isPrettyFormat) => TextOf(ToJson(), isPrettyFormat);

        public JsonPart ToJson() => new()
        {
            partId = Identifier,
            note = Note,
            properties = CrewCharacterDefinition.ToJson(Properties),
            slots = [.. (Slots ?? []).Select(static slot => slot.ToJson())],
        };

        public static CrewPartDefinition FromJson(JsonPart json) => new()
        {
            Identifier = json.partId,
            Note = json.note,
            Properties = CrewCharacterDefinition.FromJson(json.properties),
            Slots = [.. (json.slots ?? []).Select(static slot => CrewSlotDefinition.FromJson(Present(slot)))],
        };
    }

    partial class CrewSlotDefinition
    {
        public string ToJson(bool isPrettyFormat) => TextOf(ToJson(), isPrettyFormat);

        public JsonSlot ToJson() => new() { slotId = Identifier, note = Note, part = Part?.ToJson() };

        /// <summary>
        /// The null check comes before the descent, so an empty slot stays empty and ends the
        /// recursion.
        /// </summary>
        public static CrewSlotDefinition FromJson(JsonSlot json) => new()
        {
            Identifier = json.slotId,
            Note = json.note,
            Part = json.part is null ? null : CrewPartDefinition.FromJson(json.part),
        };
    }
}
