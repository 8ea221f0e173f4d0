namespace DezoUtils;

public static class TypeUtil
{
    static readonly PerSession<Dictionary<string, Type?>> s_Types = new(static () => []);

    /// <summary>The type of that full name, of the game or else of the class library.</summary>
    public static Type? GetType(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        if (!s_Types.Value.TryGetValue(name, out Type? type))
            s_Types.Value[name] = type = typeof(TypeUtil).Assembly.GetType(name) ?? typeof(object).Assembly.GetType(name);
        return type;
    }
}
