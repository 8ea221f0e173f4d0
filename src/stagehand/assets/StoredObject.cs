using System.Text.Json;

namespace Stagehand;

/// <summary>One object of a stored tree, checked: what it is called, where it belongs, and the classes of its components.</summary>
sealed class StoredObject
{
    readonly List<(Type Type, bool IsEnabled)> m_Components = [];
    string m_Name = "", m_Tag = "";
    int m_Layer;
    bool m_IsActive = true;

    /// <summary>The number of the parent, or -1 for a root.</summary>
    public int Parent { get; private set; } = -1;

    /// <summary>The stored fields of each component, beginning with the object's place.</summary>
    public List<JsonElement> Fields { get; } = [];

    public IEnumerable<Type> Types => m_Components.Select(static component => component.Type);

    public static StoredObject Parse(JsonElement stored, int number)
    {
        StoredObject parsed = new();
        try
        {
            parsed.Read(stored, number);
            return parsed;
        }
        catch (BadDataException exception)
        {
            throw new BadDataException($"object {number}{(parsed.m_Name == "" ? "" : $" '{parsed.m_Name}'")}: {exception.Message}", exception);
        }
    }

    void Read(JsonElement stored, int number)
    {
        StoredText.Expect(stored, JsonValueKind.Object, "an object");
        m_Name = StoredText.Member(stored, "name", JsonValueKind.String).GetString()!;
        if (StoredText.Number(StoredText.Member(stored, "id", JsonValueKind.Number), 0, int.MaxValue, "id") != number)
            throw new BadDataException($"its id should be {number}: objects and components are numbered through");
        Fields.Add(StoredText.Member(stored, "place", JsonValueKind.Object));
        foreach (JsonProperty member in stored.EnumerateObject())
        {
            switch (member.Name)
            {
                case "tag":
                    m_Tag = StoredText.Expect(member.Value, JsonValueKind.String, "a tag").GetString()!;
                    break;
                case "layer":
                    m_Layer = StoredText.Number(member.Value, 0, 31, "layer");
                    break;
                case "below":
                    // Parents come first, so no object can be below itself.
                    Parent = StoredText.Number(member.Value, 0, number - 1, "object before this one");
                    break;
                case "off":
                    m_IsActive = member.Value.ValueKind != JsonValueKind.True;
                    break;
                case "components":
                    foreach (JsonElement component in StoredText.Expect(member.Value, JsonValueKind.Array, "a list of components").EnumerateArray())
                        ReadComponent(component);
                    break;
            }
        }
    }

    void ReadComponent(JsonElement stored)
    {
        StoredText.Expect(stored, JsonValueKind.Object, "a component");
        m_Components.Add((StoredText.Type(stored, typeof(Component)), !stored.TryGetProperty("off", out JsonElement off) || off.ValueKind != JsonValueKind.True));
        Fields.Add(StoredText.Member(stored, "fields", JsonValueKind.Object));
    }

    /// <summary>Makes the object with its components and adds all of them to the list, in the order of their numbers.</summary>
    public SceneObject Make(List<EngineObject> numbered)
    {
        SceneObject made = SceneObject.OffStage(m_Name);
        made.Tag = m_Tag;
        made.Layer = m_Layer;
        made.IsActive = m_IsActive;
        numbered.Add(made);
        numbered.Add(made.Transform);
        foreach ((Type type, bool isEnabled) in m_Components)
            numbered.Add(made.Add(Component.Make(type, isEnabled)));
        return made;
    }
}
