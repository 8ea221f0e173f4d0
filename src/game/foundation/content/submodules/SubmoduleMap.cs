namespace DezoCore.Submodules;

public enum SubmoduleMapMode { Editor = 0, Player = 1 }

/// <summary>A module, the folder that is its own, and the full name of the class that describes it.</summary>
[SceneData]
public partial record struct SubmoduleMapElement(string? SubmoduleName, string? SubmodulePath, string? SubmoduleType);

/// <summary>The modules that the game consists of: its libraries and, for each title, its content.</summary>
public sealed partial class SubmoduleMap : DataAsset
{
    public static SubmoduleMap Instance => NamedResources.Load<SubmoduleMap>(nameof(SubmoduleMap)) ?? throw new InvalidOperationException("SubmoduleMap not found.");

    /// <summary>Always <see cref="SubmoduleMapMode.Player"/>. Only an authoring tool has the other one.</summary>
    public static SubmoduleMapMode Mode
    {
        get => SubmoduleMapMode.Player;
        set => throw new InvalidOperationException();
    }

    /// <summary>The classes that describe the modules, in the order of the elements; null where there is no such class.</summary>
    public static Type?[] SubmoduleTypes => SubmoduleMapPlayerAdaptor.SubmoduleTypes;

    [SceneData] public SubmoduleMapElement[] Elements { get; internal set; } = [];

    public static bool Contains(Type type) => SubmoduleMapPlayerAdaptor.Contains(type);
    public static bool Contains<T>() => Contains(typeof(T));

    // For a class that the map lacks, each of these is null.
    public static string? GetSubmoduleName(Type type) => SubmoduleMapPlayerAdaptor.GetSubmoduleName(type);
    public static string? GetSubmoduleName<T>() => GetSubmoduleName(typeof(T));
    public static string? GetSubmodulePath(Type type) => SubmoduleMapPlayerAdaptor.GetSubmodulePath(type);
    public static string? GetSubmodulePath<T>() => GetSubmodulePath(typeof(T));
    public static string? GetAbsoluteSubmodulePath(Type type) => SubmoduleMapPlayerAdaptor.GetAbsoluteSubmodulePath(type);
    public static string? GetAbsoluteSubmodulePath<T>() => GetAbsoluteSubmodulePath(typeof(T));

    /// <summary>The class of the first module in whose folder the path lies.</summary>
    public static Type? GetSubmoduleType(string path) => SubmoduleMapPlayerAdaptor.GetSubmoduleType(path);

    /// <summary>
    /// Whether a path lies in a folder. Whole folders count: "content/zoo2/Lion" doesn't lie in "content/zoo". In the empty folder lies
    /// everything.
    /// </summary>
    public static bool IsInFolder(string path, string folder) =>
        folder == "" || path.StartsWith(folder, StringComparison.Ordinal) && (folder[^1] == '/' || path.Length == folder.Length || path[folder.Length] == '/');

    protected override void Reset() => Elements = [];
}
