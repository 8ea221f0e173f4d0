/*
 * Answers questions about modules by going through the elements of the loaded SubmoduleMap anew at
 * each call. Lookups by class go through Find, which compares full names; the lookup by path asks
 * SubmoduleMap.IsInFolder. Both stop at the first match, so the order of the elements decides
 * between duplicates and nested folders. SubmoduleMap forwards its own lookups to the player
 * variant, while the editor variant throws.
 */
using DezoUtils;

namespace DezoCore.Submodules;

/// <summary>Tells the names and folders of modules, by the map that was packed with the content.</summary>
public static class SubmoduleMapPlayerAdaptor
{
    /// <summary>
    /// Each read resolves all names again into a new array, so keep the result when looping over
    /// it.
    /// </summary>
    public static Type?[] SubmoduleTypes => [.. SubmoduleMap.Instance.Elements.Select(static element => TypeUtil.GetType(element.SubmoduleType))];

    public static bool Contains(Type type) => Find(type) is not null;
    public static bool Contains<T>() => Contains(typeof(T));
    /// <summary>
    /// Null can also mean that the element has no name; Contains tells the two cases apart.
    /// </summary>
    public static string? GetSubmoduleName(Type type) => Find(type)?.SubmoduleName;
    public static string? GetSubmoduleName<T>() => GetSubmoduleName(typeof(T));
    public static string? GetSubmodulePath(Type type) => Find(type)?.SubmodulePath;
    public static string? GetSubmodulePath<T>() => GetSubmodulePath(typeof(T));

    /// <summary>The module's folder within that of the project, which only an authoring tool has.</summary>
    public static string? GetAbsoluteSubmodulePath(Type type) =>
        GetSubmodulePath(type) is { } path ? Path.Combine(Path.GetDirectoryName(Session.Current.Settings.ContentFolder) ?? "", path) : null;
    public static string? GetAbsoluteSubmodulePath<T>() => GetAbsoluteSubmodulePath(typeof(T));

    public static Type? GetSubmoduleType(string path)
    {
        foreach (SubmoduleMapElement element in SubmoduleMap.Instance.Elements)
        {
            // With "content/zoo" listed before "content/zoo/cats", the path "content/zoo/cats/Tom"
            // yields the class of "content/zoo". An element without a folder matches every path
            // and ends the search.
            if (SubmoduleMap.IsInFolder(path, element.SubmodulePath ?? ""))
                return TypeUtil.GetType(element.SubmoduleType);
        }
        return null;
    }

    static SubmoduleMapElement? Find(Type type)
    {
        foreach (SubmoduleMapElement element in SubmoduleMap.Instance.Elements)
        {
            // Only the exact class matches: a class derived from a listed one needs its own
            // element.
            if (element.SubmoduleType == type.FullName)
                return element;
        }
        return null;
    }
}

/// <summary>Stands for the modules of an authoring tool, which the game can't ask.</summary>
public static class SubmoduleMapEditorAdaptor
{
    /// <summary>
    /// The members match those of SubmoduleMapPlayerAdaptor in name and signature; keep both in
    /// step.
    /// </summary>
    public static Type?[] SubmoduleTypes => throw new InvalidOperationException();
    public static bool Contains(Type type) => throw new InvalidOperationException();
    public static bool Contains<T>() => throw new InvalidOperationException();
    public static string? GetSubmoduleName(Type type) => throw new InvalidOperationException();
    public static string? GetSubmoduleName<T>() => throw new InvalidOperationException();
    public static string? GetSubmodulePath(Type type) => throw new InvalidOperationException();
    public static string? GetSubmodulePath<T>() => throw new InvalidOperationException();
    public static string? GetAbsoluteSubmodulePath(Type type) => throw new InvalidOperationException();
    public static string? GetAbsoluteSubmodulePath<T>() => throw new InvalidOperationException();
    public static Type? GetSubmoduleType(string path) => throw new InvalidOperationException();
}
