using System.Collections;

namespace DezoCore.Resources;

/// <summary>An asset that is being loaded, from wherever it lies.</summary>
public interface IResourceReferenceAdaptor : IWaitable
{
    object? asset { get; }

    /// <summary>Null on success.</summary>
    string? error { get; }

    bool isDone { get; }
}

/// <summary>Stands for an asset that can't be loaded, and says why.</summary>
public sealed class ErrorAdaptor(string error) : IResourceReferenceAdaptor
{
    public object? asset => null;
    public string? error { get; } = error;
    public bool isDone => true;
    public bool KeepWaiting => false;
}

/// <summary>Loads an asset by its resource path.</summary>
public sealed class ResourcesAdaptor : RoutineLoad, IResourceReferenceAdaptor
{
    public ResourcesAdaptor(IResourceReference resourceReference, Type resourceType, bool async)
    {
        ArgumentNullException.ThrowIfNull(resourceReference);
        if (resourceReference.ResourcePath is not { Length: > 0 } path)
            throw new ArgumentException("resourceReference.ResourcePath cannot be null.");
        Begin(ResourceReferenceLoader.Instance, Load(path, resourceType, async));
    }

    public object? asset { get; private set; }

    IEnumerator Load(string path, Type type, bool async)
    {
        if (async)
        {
            AssetLoad<EngineObject> load = NamedResources.LoadAsync<EngineObject>(path);
            yield return load;
            asset = load.Asset is { } loaded ? Assets.As(loaded, type) : null;
        }
        else
        {
            asset = NamedResources.Load(path, type);
        }
        if (asset is null)
            error = $"Could not load asset from resources: resource path = {path}, resource type = {type.Name}";
    }
}

/// <summary>Stands for the assets of an authoring tool, which the game can't load.</summary>
public sealed class AssetDatabaseAdaptor : RoutineLoad, IResourceReferenceAdaptor
{
    public AssetDatabaseAdaptor(IResourceReference resourceReference)
    {
        ArgumentNullException.ThrowIfNull(resourceReference);
        if (string.IsNullOrEmpty(resourceReference.Guid))
            throw new ArgumentException("resourceReference.Guid cannot be null.");
        error = $"Could not load asset from asset database: asset path = {resourceReference.AssetPath}";
    }

    public object? asset => null;
}
