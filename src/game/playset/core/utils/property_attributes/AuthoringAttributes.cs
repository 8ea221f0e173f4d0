using DezoUtils;

namespace DezoPlayset.Utils.PropertyAttributes;

/// <summary>
/// Says that the property's text names a class: the base type or one that derives from it. Content in which it doesn't can't be packed.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SubclassAttribute(Type baseType, bool useNamespaces = true, bool useFirstLetters = false) : Attribute
{
    public Type BaseType { get; } = baseType;

    // How a list to choose from groups the classes.
    public bool IsUsingNamespaces { get; } = useNamespaces;
    public bool IsUsingFirstLetters { get; } = useFirstLetters;

    public static string GetSerializedName(Type? type) => type?.AssemblyQualifiedName ?? "";

    /// <summary>Returns the class that a text names. The full name is enough.</summary>
    public static Type? GetKeyType(string? key) => TypeUtil.GetType(key?.Split(',')[0]);
}

/// <summary>
/// Says that whatever the property holds implements an interface, too. Content in which it doesn't can't be packed. A property that needs
/// nothing but the interface has it as its type instead.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ImplementsAttribute(Type objectType, Type interfaceType) : Attribute
{
    public Type ObjectType { get; } = objectType;
    public Type InterfaceType { get; } = interfaceType;
}
