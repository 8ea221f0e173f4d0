namespace DezoUtils;

/// <summary>Lets an author choose several values of an enumeration at once.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class EnumMaskAttribute(Type enumType) : Attribute
{
    public Type EnumType { get; } = enumType;
    public int Mask { get; set; }
}

/// <summary>Lets an author choose a layer by its name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LayerAttribute : Attribute
{
    public int Layer { get; set; }
}
