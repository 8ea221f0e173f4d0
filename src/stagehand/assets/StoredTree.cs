/*
 * Rebuilds a tree of objects in passes that share one numbering. Parse checks the objects and
 * counts the numbers, MakeAll creates everything in that order, and Fill walks the result in step
 * with the stored fields. Fields are filled only once all objects exist, so a reference may point
 * forward as well as back.
 */
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// The objects of a scene or template as they were stored. Objects and components are numbered through in the order of the
/// file, and references inside it are those numbers: an object, then its place, then its other components.
/// </summary>
sealed class StoredTree : AssetContent, IReferenceReader
{
    const int MostObjects = 100_000;

    readonly JsonElement m_Root;
    readonly List<StoredObject> m_Objects = [];
    /// <summary>
    /// The index is the number that references use, so the order of adding must match the count in
    /// Parse.
    /// </summary>
    readonly List<EngineObject> m_Numbered = [];
    AssetBuild? m_Build;

    StoredTree(JsonElement root) => m_Root = root;

    public List<SceneObject> Roots { get; } = [];

    public override IEnumerable<string> Uses => StoredText.Uses(m_Root);
    public override IEnumerable<Type> Types => m_Objects.SelectMany(static stored => stored.Types);

    /// <summary>Checks the objects and their types; nothing is made yet.</summary>
    public static StoredTree Parse(ReadOnlyMemory<byte> bytes)
    {
        StoredTree tree = new(StoredText.Parse(bytes));
        JsonElement objects = StoredText.Member(tree.m_Root, "objects", JsonValueKind.Array);
        if (objects.GetArrayLength() > MostObjects)
            throw new BadDataException($"{objects.GetArrayLength()} objects are more than a scene can have ({MostObjects})");
        int number = 0;
        foreach (JsonElement stored in objects.EnumerateArray())
        {
            StoredObject parsed = StoredObject.Parse(stored, number);
            tree.m_Objects.Add(parsed);
            // One for the object and one for each entry of Fields, its place included: if object 0
            // has two components, the next object must have id 4.
            number += 1 + parsed.Fields.Count;
        }
        return tree;
    }

    public override EngineObject Make()
    {
        MakeAll();
        return Roots.Count == 1 ? Roots[0] : throw new BadDataException($"a template has one root, not {Roots.Count}");
    }

    /// <summary>
    /// Meant to run once: a second call would append everything again, while the numbers still led
    /// to the first objects.
    /// </summary>
    public void MakeAll()
    {
        foreach (StoredObject stored in m_Objects)
        {
            SceneObject made = stored.Make(m_Numbered);
            if (stored.Parent < 0)
                Roots.Add(made);
            else if (m_Numbered[stored.Parent] is SceneObject parent)
                made.Transform.SetParent(parent.Transform, keepScenePosition: false);
            else
                throw new BadDataException($"'{made.Name}' stands below {stored.Parent}, which is no object");
        }
    }

    public override void Fill(AssetBuild build)
    {
        m_Build = build;
        DataExchange data = new(this);
        int number = 0;
        foreach (StoredObject stored in m_Objects)
        {
            // Skips the object itself, which has no fields of its own: for object 4, the place is
            // 5 and the first component 6.
            number++;
            foreach (JsonElement fields in stored.Fields)
                data.Run((Component)m_Numbered[number++], fields);
        }
    }

    EngineObject IReferenceReader.Read(JsonElement from, Type type, DataExchange data)
    {
        if (from.ValueKind == JsonValueKind.String)
            return StoredText.Asset(from, type, m_Build!, data);
        // As uint, a negative number becomes huge, so one comparison refuses both -1 and numbers
        // past the end.
        if (from.ValueKind != JsonValueKind.Number || !from.TryGetInt32(out int number) || (uint)number >= m_Numbered.Count)
            throw data.RefuseKind(from, "object of this file");
        EngineObject target = m_Numbered[number];
        return type.IsInstanceOfType(target) ? target : throw data.Refuse($"{number} is {target}, which is no {type.Name}");
    }
}
