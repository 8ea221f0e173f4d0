namespace Stagehand;

/// <summary>The names of an asset, which all follow from the place of its source: "content/scenes/Title.scene", always with "/".</summary>
public static class AssetPath
{
    /// <summary>What lies below a folder of this name can be asked for by name, without knowing its bundle.</summary>
    public const string NamedFolder = "Resources";

    /// <summary>The path by which scenes are loaded: without the top folder and the extension.</summary>
    public static string ToScenePath(string path)
    {
        string whole = WithoutExtension(path);
        return whole[(whole.IndexOf('/') + 1)..];
    }

    /// <summary>
    /// The name by which code asks for an asset: "DezoApp/Strings" for "content/app/Resources/DezoApp/Strings.json", null for one without
    /// such a name.
    /// </summary>
    public static string? ToName(string path)
    {
        int folder = path.LastIndexOf($"/{NamedFolder}/", StringComparison.Ordinal);
        return folder < 0 ? null : WithoutExtension(path[(folder + NamedFolder.Length + 2)..]);
    }

    static string WithoutExtension(string path)
    {
        int dot = path.LastIndexOf('.');
        return dot > path.LastIndexOf('/') ? path[..dot] : path;
    }
}
