/*
 * Finds an asset by its path in a named bundle and turns it into the type that was asked for. The
 * constructor checks the reference and starts one of two routines: LoadNow needs a bundle that is
 * already loaded, while LoadWithBundle requests the bundle and waits for it. Once the bundle is
 * there, both end in Take, which settles the asset or the error.
 */
using System.Collections;
using DezoCore.AssetBundles;

namespace DezoCore.Resources;

/// <summary>Loads an asset out of its bundle.</summary>
public sealed class AssetBundleAdaptor : RoutineLoad, IResourceReferenceAdaptor
{
    readonly string m_AssetBundleName, m_AssetPath;
    readonly Type m_ResourceType;

    public AssetBundleAdaptor(IResourceReference resourceReference, Type resourceType, bool async)
    {
        ArgumentNullException.ThrowIfNull(resourceReference);
        if (resourceReference.AssetBundleName is not { Length: > 0 } name)
            throw new ArgumentException("resourceReference.AssetBundleName cannot be null.");
        m_AssetBundleName = name;
        m_AssetPath = resourceReference.AssetPath ?? "";
        m_ResourceType = resourceType;
        Begin(ResourceReferenceLoader.Instance, async ? LoadWithBundle() : LoadNow());
    }

    public object? asset { get; private set; }

    IEnumerator LoadNow()
    {
        if (AssetBundleReference.FindReference(m_AssetBundleName)?.assetBundle is not { } bundle)
        {
            error = $"Could not load asset from asset bundle: asset bundle not loaded: {m_AssetBundleName}";
            yield break;
        }
        // Loading as EngineObject leaves the conversion to Take, which can then tell a template
        // without the component from an asset that wasn't found.
        Take(bundle.Find(m_AssetPath) is { } stored ? Assets.Load(stored, typeof(EngineObject)) : null);
    }

    IEnumerator LoadWithBundle()
    {
        using AssetBundleLoaderRequest request = AssetBundleLoader.LoadAsync(m_AssetBundleName);
        // The request is disposed when the routine ends, so it stays open during the asset load
        // below.
        yield return request;
        if (!string.IsNullOrEmpty(request.error))
        {
            error = request.error;
            Log.Error($"Failed to load AssetBundle {m_AssetBundleName}: {error}");
            yield break;
        }
        // A path that the bundle lacks gives null here, and Take then records the error.
        AssetLoad<EngineObject>? load = request.assetBundle?.Find(m_AssetPath) is { } stored ? Assets.LoadAsync<EngineObject>(stored) : null;
        yield return load;
        Take(load?.Asset);
    }

    /// <summary>Takes what was loaded, or notes an error. A template that lacks the component which was asked for is no failure.</summary>
    void Take(object? loaded)
    {
        asset = loaded is EngineObject found ? Assets.As(found, m_ResourceType) : null;
        // Null never matches SceneObject, so an asset that wasn't found is an error whatever the
        // type.
        if (asset is not null || loaded is SceneObject && (m_ResourceType.IsInterface || m_ResourceType.IsAssignableTo(typeof(Component))))
            return;
        error = $"Could not load asset from asset bundle: asset bundle name = {m_AssetBundleName}, asset path = {m_AssetPath}, asset type = {m_ResourceType.Name}";
        Log.Error(error);
    }
}
