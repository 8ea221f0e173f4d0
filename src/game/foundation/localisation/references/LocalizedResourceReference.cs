namespace DezoLocalization;

/// <summary>Loads an asset in the variant of a language. For a locale, the first of its languages that has one answers.</summary>
public abstract class LocalizedResourceReference<T> : LocalizedResourceReferenceBase where T : EngineObject
{
    public override Type GetResourceType() => typeof(T);

    public LocalizedResourceReferenceLoaderRequest<T> Load() => Load(Locale.Current);
    public LocalizedResourceReferenceLoaderRequest<T> Load(string identifier) => new(GetResourceReference(identifier), async: false);
    public LocalizedResourceReferenceLoaderRequest<T> Load(Language language) => new(GetResourceReference(language), async: false);
    public LocalizedResourceReferenceLoaderRequest<T> Load(Locale locale) => new(GetResourceReference(locale), async: false);

    public LocalizedResourceReferenceLoaderRequest<T> LoadAsync() => LoadAsync(Locale.Current);
    public LocalizedResourceReferenceLoaderRequest<T> LoadAsync(string identifier) => new(GetResourceReference(identifier), async: true);
    public LocalizedResourceReferenceLoaderRequest<T> LoadAsync(Language language) => new(GetResourceReference(language), async: true);
    public LocalizedResourceReferenceLoaderRequest<T> LoadAsync(Locale locale) => new(GetResourceReference(locale), async: true);
}

public sealed class LocalizedResourceReference : LocalizedResourceReference<EngineObject>;

public sealed class LocalizedAudioClipReference : LocalizedResourceReference<SoundClip>;

public sealed class LocalizedMeshReference : LocalizedResourceReference<Mesh>;

/// <summary>A template in several languages. The caller makes copies of what is loaded.</summary>
public sealed class LocalizedTemplateReference : LocalizedResourceReference<SceneObject>;
