namespace DezoUtils;

/// <summary>
/// Greys a field out for authors while a method of the type says so. Only authoring tools look that method up; to the game
/// every field is enabled.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class DisableAttribute : Attribute
{
    public DisableAttribute(Type type, string callback, int indent = 0, bool hide = false) { }

    public DisableAttribute(Type type, string callback, bool hide, int indent = 0) { }

    public Func<object, bool> IsDisabled { get; set; } = DefaultIsDisabled;
    public int Indent { get; set; }
    public bool HideWhenDisabled { get; set; }

    public static bool DefaultIsDisabled(object target) => false;
}
