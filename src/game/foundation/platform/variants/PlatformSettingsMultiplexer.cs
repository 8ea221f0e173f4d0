namespace DezoPlatform;

/// <summary>
/// Finds the settings of a build: for each environment and variant there is a template whose components are the settings of
/// the subsystems.
/// </summary>
public sealed partial class PlatformSettingsMultiplexer : Component
{
    static readonly PerSession<PlatformSettingsMultiplexer?> s_Instance = new();

    /// <summary>The templates of one environment; each belongs to the variant at the same place.</summary>
    [SceneData]
    public sealed partial class PlatformSettingsTemplateDictionary
    {
        [SceneData] internal List<PlatformVariant> Keys { get; set; } = [];
        [SceneData] internal List<SceneObject> Values { get; set; } = [];
    }

    /// <summary>The settings of this build; null when it has none. Once the game quits, they are no longer loaded.</summary>
    public static PlatformSettingsMultiplexer? Instance
    {
        get
        {
            if (!s_Instance.Value.Exists())
                s_Instance.Value = Session.Current.IsQuitting ? null : NamedResources.Load<PlatformSettingsMultiplexer>(nameof(PlatformSettingsMultiplexer));
            return s_Instance.Value;
        }
    }

    /// <summary>The templates of all environments, in the order of <see cref="Environment"/>.</summary>
    [SceneData] internal List<PlatformSettingsTemplateDictionary> Environments { get; set; } = [];

    public SceneObject? GetTemplate() => GetTemplate(Environment.Production, PlatformUtil.ActivePlatformVariant);

    public SceneObject? GetTemplate(Environment environment, PlatformVariant? variant)
    {
        if (variant is null || TemplatesOf(environment) is not { } templates)
            return null;
        int index = templates.Keys.IndexOf(variant);
        return index >= 0 && index < templates.Values.Count ? templates.Values[index].OrNull() : null;
    }

    public T? GetTemplateComponent<T>() where T : class =>
        GetTemplateComponent<T>(PlatformEnvironmentUtil.TargetPlatformEnvironment, PlatformUtil.ActivePlatformVariant);

    public T? GetTemplateComponent<T>(Environment environment, PlatformVariant? variant) where T : class => GetTemplate(environment, variant)?.Find<T>();

    public T[]? GetAllTemplateComponents<T>() where T : class =>
        GetAllTemplateComponents<T>(PlatformEnvironmentUtil.TargetPlatformEnvironment, PlatformUtil.ActivePlatformVariant);

    public T[]? GetAllTemplateComponents<T>(Environment environment, PlatformVariant? variant) where T : class => GetTemplate(environment, variant)?.FindAll<T>();

    /// <summary>Sets the template with the settings of an environment and a variant, for authoring tools.</summary>
    public void SetTemplate(Environment environment, PlatformVariant? variant, SceneObject template)
    {
        if (variant is null || TemplatesOf(environment) is not { } templates)
            return;
        int index = templates.Keys.IndexOf(variant);
        if (index >= 0)
        {
            templates.Values[index] = template;
            return;
        }
        templates.Keys.Add(variant);
        templates.Values.Add(template);
    }

    PlatformSettingsTemplateDictionary? TemplatesOf(Environment environment) =>
        environment >= 0 && (int)environment < Environments.Count ? Environments[(int)environment] : null;
}

/// <summary>Marks the root of a template with settings; these are the components beside it.</summary>
public sealed partial class PlatformSettingsTemplate : Component
{
    [SceneData] public Platform Platform { get; internal set; }
}
