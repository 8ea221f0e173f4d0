namespace DezoCore.Resources;

/// <summary>
/// Loads what references name, wherever it lies. An asset in a bundle can be had at once only while somebody holds the
/// bundle; in the background the bundle is loaded, too.
/// </summary>
public sealed class ResourceReferenceLoader : Component
{
    /// <summary>The only loader, which carries the routines. None once the game has begun to quit without one.</summary>
    public static ResourceReferenceLoader? Instance => Persistent<ResourceReferenceLoader>.Instance;

    /// <summary>Loads an asset at once: the request is done when the call returns.</summary>
    public static ResourceReferenceLoaderRequest Load(IResourceReference? resourceReference, Type resourceType) => new(resourceReference, resourceType, async: false);
    public static ResourceReferenceLoaderRequest Load<T>(IResourceReference? resourceReference) => Load(resourceReference, typeof(T));

    public static ResourceReferenceLoaderRequest LoadAsync(IResourceReference? resourceReference, Type resourceType) => new(resourceReference, resourceType, async: true);
    public static ResourceReferenceLoaderRequest LoadAsync<T>(IResourceReference? resourceReference) => LoadAsync(resourceReference, typeof(T));
}
