using System.Reflection;

namespace Tests.House;

/// <summary>What is marked as scene data is read whenever it is stored or copied, so reading it mustn't decide anything.</summary>
public sealed class CopiedFieldTests : TestSession
{
    [Fact]
    public void Who_is_copied_stays_as_it_was()
    {
        List<string> changed = [];
        foreach (Type type in ((Assembly[])[typeof(Session).Assembly, typeof(PaperTheatre.Beginning).Assembly]).SelectMany(static assembly => assembly.GetTypes()))
        {
            if (!type.IsAssignableTo(typeof(Component)) || type == typeof(Transform) || SceneDataTypes.Find(type.FullName!) is null)
                continue;
            Component original = Make(type), copy = Make(type);
            Dictionary<FieldInfo, object?> before = FieldsOf(original);
            copy.CallCopyData(original, new Copier());
            changed.AddRange(FieldsOf(original).Where(field => !Equals(field.Value, before[field.Key])).Select(field => $"{type.Name}.{field.Key.Name}"));
        }
        Assert.True(changed.Count == 0, $"It changes {string.Join(", ", changed)}.");
    }

    static Component Make(Type type) => SceneObject.OffStage(type.Name).Add((Component)SceneDataTypes.Make(type));

    static Dictionary<FieldInfo, object?> FieldsOf(Component component)
    {
        Dictionary<FieldInfo, object?> fields = [];
        for (Type at = component.GetType(); at != typeof(Component); at = at.BaseType!)
        {
            foreach (FieldInfo field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                fields.Add(field, field.GetValue(component));
        }
        return fields;
    }
}
