using System.Collections.Concurrent;
using System.ComponentModel;

namespace Stagehand;

/// <summary>
/// Every class that content may name: the components, data assets and marked records of each assembly, listed at build
/// time. No other type can be made from a file.
/// </summary>
public static class SceneDataTypes
{
    static readonly ConcurrentDictionary<string, Type?> s_Types = new();
    static Func<string, string, Type?>[] s_Lists = [];

    /// <summary>The class with that full name, or null when content can't name it.</summary>
    public static Type? Find(string fullName) => s_Types.GetOrAdd(fullName, static name =>
    {
        int dot = name.LastIndexOf('.');
        foreach (Func<string, string, Type?> list in s_Lists)
        {
            if (list(dot < 0 ? "" : name[..dot], name[(dot + 1)..]) is { } type)
                return type;
        }
        return null;
    });

    /// <summary>
    /// Adds the classes of an assembly: the list answers for a namespace and a name in it. Generated code calls this when the assembly is
    /// loaded.
    /// </summary>
    [EditorBrowsable(EditorBrowsableState.Never)]
    public static void Add(Func<string, string, Type?> list)
    {
        lock (s_Types)
            s_Lists = [.. s_Lists, list];
        s_Types.Clear();
    }

    /// <summary>Makes an object of a class. The runtime keeps each class's constructor at hand after its first use, so that this costs little more than "new".</summary>
    internal static object Make(Type type) => Activator.CreateInstance(type, nonPublic: true)!;
}
