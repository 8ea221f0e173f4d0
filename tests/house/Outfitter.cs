using System.Reflection;

namespace Tests.House;

/// <summary>
/// Makes any component of the game in surroundings in which it has something to do: its marked fields have values, and whatever it looks
/// for on its object, above or below it is there.
/// </summary>
static class Outfitter
{
    const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>So far the surroundings have surroundings of their own.</summary>
    const int Farthest = 2;

    public static readonly Type[] Components = [.. ((Assembly[])[typeof(Session).Assembly, typeof(PaperTheatre.Beginning).Assembly])
        .SelectMany(static assembly => assembly.GetTypes())
        .Where(static type => type != typeof(Transform) && !type.IsAbstract && type.IsAssignableTo(typeof(Component)) && SceneDataTypes.Find(type.FullName!) is not null)
        .OrderBy(static type => type.FullName, StringComparer.Ordinal)];

    /// <summary>Off stage, on an object that lies between two others.</summary>
    public static Component Make(Type type) => Add(type, new SceneObject("own", SceneObject.OffStage("above")), 0);

    static Component Add(Type type, SceneObject to, int distance)
    {
        if (to.Components.FirstOrDefault(type.IsInstanceOfType) is { } there)
            return there;
        Type made = type.IsAbstract ? Components.First(other => other.IsAssignableTo(type)) : type;
        Component component = to.Add((Component)SceneDataTypes.Make(made));
        component.CallReset();
        foreach (PropertyInfo property in made.Lineage().SelectMany(static at => at.GetProperties(Declared)))
        {
            if (PlaceFound(property, to) is { } place)
            {
                if (distance < Farthest && IsComponent(property.PropertyType))
                    Add(property.PropertyType, place, distance + 1);
            }
            else if (property.CanWrite && property.IsDefined(typeof(SceneDataAttribute)) && ValueOf(property.PropertyType, to, distance) is { } value)
            {
                property.SetValue(component, value);
            }
        }
        foreach (FieldInfo field in made.Lineage().SelectMany(static at => at.GetFields(Declared)))
        {
            if (field.IsDefined(typeof(SceneDataAttribute)) && ValueOf(field.FieldType, to, distance) is { } value)
                field.SetValue(component, value);
        }
        return component;
    }

    static IEnumerable<Type> Lineage(this Type type)
    {
        for (Type? at = type; at is not null && at != typeof(Component); at = at.BaseType)
            yield return at;
    }

    /// <summary>Where the component looks for it; null for what is only ever set.</summary>
    static SceneObject? PlaceFound(PropertyInfo property, SceneObject from)
    {
        if (property.IsDefined(typeof(FindAboveAttribute)))
            return from.Parent ?? from;
        if (property.IsDefined(typeof(FindBelowAttribute)) || property.IsDefined(typeof(FindAnyBelowAttribute)))
            return ChildOf(from);
        return property.IsDefined(typeof(FindAttribute)) || property.IsDefined(typeof(FindOnceAttribute)) || property.IsDefined(typeof(FindMainAttribute)) ? from : null;
    }

    static SceneObject ChildOf(SceneObject parent) => parent.FindChild("below") ?? new("below", parent);

    static bool IsComponent(Type type) => type != typeof(Transform) && (type.IsInterface || type.IsAssignableTo(typeof(Component))) && Array.Exists(Components, other => other.IsAssignableTo(type));

    /// <summary>Null for what stays as it is.</summary>
    static object? ValueOf(Type type, SceneObject owner, int distance)
    {
        if (type == typeof(float))
            return 0.5f;
        if (type == typeof(int))
            return 2;
        if (type == typeof(Vector2))
            return new Vector2(0.5f);
        if (type == typeof(Vector3))
            return new Vector3(0.5f);
        if (type == typeof(Curve))
            return Curve.Linear(0, 0, 1, 1);
        if (type == typeof(Mesh))
            return Primitives.Create(Primitive.Quad);
        if (type == typeof(Material))
            return new Material(Shaders.VertexColor);
        if (type == typeof(SoundClip))
            return SoundClip.FromSamples("click", new float[441]);
        if (type == typeof(SceneObject))
            return new SceneObject("part", owner);
        if (type == typeof(Transform))
            return new SceneObject("part", owner).Transform;
        if (type.IsArray)
            return ValueOf(type.GetElementType()!, owner, distance) is { } element ? ArrayOf(type, element) : null;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return ValueOf(type.GetGenericArguments()[0], owner, distance) is { } item ? Activator.CreateInstance(type, ArrayOf(type.GetGenericArguments()[0].MakeArrayType(), item)) : null;
        if (IsComponent(type))
            return distance < Farthest ? Add(type, new SceneObject("part", owner), distance + 1) : null;
        return type.IsDefined(typeof(SceneDataAttribute)) && !type.IsAbstract ? RecordOf(type, owner, distance) : null;
    }

    static Array ArrayOf(Type type, object element)
    {
        Array array = Array.CreateInstance(type.GetElementType()!, 1);
        array.SetValue(element, 0);
        return array;
    }

    static object RecordOf(Type type, SceneObject owner, int distance)
    {
        object record = Activator.CreateInstance(type, nonPublic: true)!;
        foreach (PropertyInfo property in type.GetProperties(Declared))
        {
            if (property.CanWrite && property.PropertyType != type && ValueOf(property.PropertyType, owner, distance) is { } value)
                property.SetValue(record, value);
        }
        return record;
    }
}
