using System.Reflection;
using DezoPlayset.Utils.PropertyAttributes;

namespace Packer;

/// <summary>Holds authors to what the game's classes ask of a property beyond its type.</summary>
static class Annotations
{
    static readonly Dictionary<Type, PropertyInfo[]> s_Annotated = [];

    /// <returns>The same object.</returns>
    public static SceneObject Check(SceneObject root)
    {
        foreach (Component component in root.FindAllBelow<Component>(includeInactive: true))
        {
            foreach (PropertyInfo property in AnnotatedOf(component.GetType()))
            {
                object? value = property.GetValue(component);
                if (property.GetCustomAttribute<SubclassAttribute>() is { } named && value is string { Length: > 0 } name
                    && SubclassAttribute.GetKeyType(name)?.IsAssignableTo(named.BaseType) != true)
                {
                    Refuse($"is \"{name}\", which is no {named.BaseType.Name}; take typeof(...).FullName");
                }
                if (property.GetCustomAttribute<ImplementsAttribute>() is { } able && value is not null
                    && !(able.ObjectType.IsInstanceOfType(value) && able.InterfaceType.IsInstanceOfType(value)))
                {
                    Refuse($"is a {value.GetType().Name}, and has to be a {able.ObjectType.Name} that is {able.InterfaceType.Name}");
                }

                void Refuse(string what) => throw new BadDataException($"the {property.Name} of the {component.GetType().Name} on '{component.Name}' {what}");
            }
        }
        return root;
    }

    static PropertyInfo[] AnnotatedOf(Type type)
    {
        lock (s_Annotated)
        {
            if (!s_Annotated.TryGetValue(type, out PropertyInfo[]? properties))
            {
                s_Annotated[type] = properties = [.. type.GetProperties(BindingFlags.Instance | BindingFlags.Public)
                    .Where(static property => property.IsDefined(typeof(SubclassAttribute)) || property.IsDefined(typeof(ImplementsAttribute)))];
            }
            return properties;
        }
    }
}
