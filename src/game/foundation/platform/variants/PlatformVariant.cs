namespace DezoPlatform;

/// <summary>An edition of the game for one store. Its name says all: the platform, a hyphen, and a short name of its own.</summary>
public sealed class PlatformVariant : DataAsset
{
    public const string Default = "Default";
    public const string DefaultSuffix = "-Default";

    public Platform Platform => GetPlatformFromPlatformVariantName(Name, out Platform platform) ? platform : Platform.Unknown;
    public string ShortName => Name.Split('-') is [_, var shortName, ..] ? shortName : "";
    public string FullName => Name;
    public bool IsDefault => Name.EndsWith(DefaultSuffix, StringComparison.Ordinal);

    public static bool GetPlatformFromPlatformVariantName(string name, out Platform platform)
    {
        platform = Platform.Unknown;
        int hyphen = name.IndexOf('-');
        if (hyphen < 0)
        {
            Log.Error($"Platform variant {name} does not have a hyphenated name!");
            return false;
        }
        if (Enum.TryParse(name.AsSpan(0, hyphen), out Platform found) && Enum.IsDefined(found))
        {
            platform = found;
            return true;
        }
        Log.Error($"Platform variant {name} does not start with the name of a valid platform!");
        return false;
    }

    public override string ToString() => Name;
}

/// <summary>Says which variant this build is.</summary>
public sealed partial class PlatformVariantManager : Component
{
    [SceneData] public partial PlatformVariant? ActivePlatformVariant { get; set; }
    [SceneData] public List<PlatformVariant> AllPlatformVariants { get; internal set; } = [];
}

public static class PlatformVariantUtil
{
    static readonly PerSession<PlatformVariantManager?> s_TemplateInstance = new();

    public static PlatformVariantManager? TemplateInstance =>
        s_TemplateInstance.Value = s_TemplateInstance.Value.OrNull() ?? NamedResources.Load<PlatformVariantManager>(nameof(PlatformVariantManager));

    public static PlatformVariant? ActivePlatformVariant => TemplateInstance?.ActivePlatformVariant.OrNull();
}
