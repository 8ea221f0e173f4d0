using DezoCore.Resources;

namespace DezoLocalization;

/// <summary>
/// One asset in several languages. As a reference it stands for the variant of the current locale; the first of the player's
/// languages that has one counts.
/// </summary>
public abstract partial class LocalizedResourceReferenceBase : DataAsset, IResourceReference
{
    Dictionary<string, Info>? m_Dictionary;

    /// <summary>The variant of one language. Its reference is made when somebody first asks for it.</summary>
    public readonly record struct Info(string? Identifier, string? Guid, ResourceReference? ResourceReference = null)
    {
        public bool IsValid => !string.IsNullOrEmpty(Identifier) && !string.IsNullOrEmpty(Guid);
    }

    [SceneData] public string?[] Identifiers { get; internal set; } = [];

    /// <summary>The GUIDs of the variants, each for the language at the same place; empty where there is none.</summary>
    [SceneData] public string?[] Guids { get; internal set; } = [];

    public virtual string? Guid => GetInfo(Locale.Current).Guid;
    public virtual string? AssetBundleName => Guid is { } guid ? ResourceMap.GetAssetBundleName(guid) : null;
    public virtual string? AssetPath => Guid is { } guid ? ResourceMap.GetAssetPath(guid) : null;
    public virtual string? ResourcePath => Guid is { } guid ? ResourceMap.GetResourcePath(guid) : null;

    public virtual Type GetResourceType() => typeof(EngineObject);

    /// <summary>The variant of exactly that language; the empty value when it isn't listed.</summary>
    public Info GetInfo(string? identifier) => string.IsNullOrEmpty(identifier) || m_Dictionary is null ? default : m_Dictionary.GetValueOrDefault(identifier);

    public Info GetInfo(Language language) => GetInfo(language.Identifier);

    public Info GetInfo(Locale locale)
    {
        foreach (Language language in locale.PreferredLanguages)
        {
            if (GetInfo(language) is { IsValid: true } info)
                return info;
        }
        return default;
    }

    public ResourceReference? GetResourceReference(string? identifier) => ReferenceOf(GetInfo(identifier));
    public ResourceReference? GetResourceReference(Language language) => ReferenceOf(GetInfo(language));
    public ResourceReference? GetResourceReference(Locale locale) => ReferenceOf(GetInfo(locale));

    protected override void Loaded()
    {
        m_Dictionary = [];
        foreach ((string? identifier, string? guid) in Identifiers.Zip(Guids))
            m_Dictionary[identifier ?? ""] = new(identifier, guid);
    }

    protected override void Reset()
    {
        Identifiers = [.. Language.DefaultLanguages.Select(static language => language.Identifier)];
        Guids = new string?[Identifiers.Length];
        Loaded();
    }

    ResourceReference? ReferenceOf(Info info)
    {
        if (info is { IsValid: true, ResourceReference: null })
            m_Dictionary![info.Identifier!] = info = info with { ResourceReference = new ResourceReference { Guid = info.Guid } };
        return info.ResourceReference;
    }
}
