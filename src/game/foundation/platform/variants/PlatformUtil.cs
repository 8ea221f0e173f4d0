namespace DezoPlatform;

/// <summary>What this build is made for, and the settings that go with it.</summary>
public static class PlatformUtil
{
    public static Platform ActivePlatform => Platform.GooglePlay;
    public static Environment ActiveEnvironment => Environment.Production;
    public static PlatformVariant? ActivePlatformVariant => PlatformVariantUtil.ActivePlatformVariant;
    public static IReadOnlyList<Environment> AllEnvironments => PlatformEnvironmentUtil.AllPlatformEnvironments;
    public static IReadOnlyList<Platform> AllPlatforms { get; } = Enum.GetValues<Platform>();

    /// <summary>The settings of that kind, or null: then the build has none.</summary>
    public static T? GetSettings<T>() where T : class => GetSettings<T>(ActiveEnvironment, ActivePlatformVariant);

    public static T? GetSettings<T>(Environment environment, PlatformVariant? variant) where T : class =>
        PlatformSettingsMultiplexer.Instance?.GetTemplateComponent<T>(environment, variant);

    public static T[]? GetAllSettings<T>() where T : class => GetAllSettings<T>(ActiveEnvironment, ActivePlatformVariant);

    public static T[]? GetAllSettings<T>(Environment environment, PlatformVariant? variant) where T : class =>
        PlatformSettingsMultiplexer.Instance?.GetAllTemplateComponents<T>(environment, variant);

    public static Platform IntToPlatform(int number) => (Platform)number;
    public static int PlatformToInt(Platform platform) => (int)platform;

    /// <summary>Adds the number of the build: 1.4 becomes 1.4-212.</summary>
    public static string AppendVersion(string text) =>
        GetSettings<ProductInfo>() is { } product ? FormattableString.Invariant($"{text}-{product.Build}") : text;
}

public static class PlatformEnvironmentUtil
{
    static readonly PerSession<Func<Environment[]>?> s_DefineSupportedEnvironments = new();

    /// <summary>Lists the environments that a build supports. Set by one that supports more than the usual one.</summary>
    public static Func<Environment[]>? DefineSupportedEnvironments
    {
        get => s_DefineSupportedEnvironments.Value;
        set => s_DefineSupportedEnvironments.Value = value;
    }

    public static bool HasDefinedSupportedEnvironments => DefineSupportedEnvironments is not null;
    public static Environment[] AllPlatformEnvironments => DefineSupportedEnvironments?.Invoke() ?? [Environment.Production];

    /// <summary>The environment that the game was built for; only authoring tools have use for setting it.</summary>
    public static Environment TargetPlatformEnvironment
    {
        get => Environment.Production;
        set { }
    }
}
