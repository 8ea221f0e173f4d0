namespace DezoCore.Resources;

/// <summary>
/// An asset on its way. It always ends, with an asset or an error; with neither where the template has no component of the
/// kind that was asked for, and when the game quits.
/// </summary>
public sealed class ResourceReferenceLoaderRequest(IResourceReference? resourceReference, Type resourceType, bool async) : IWaitable
{
    readonly IResourceReferenceAdaptor m_Adaptor = CreateAdaptor(resourceReference, resourceType, async);

    public object? asset => m_Adaptor.asset;

    /// <summary>Null on success.</summary>
    public string? error => m_Adaptor.error;

    public bool isDone => !KeepWaiting;
    public bool KeepWaiting => m_Adaptor.KeepWaiting;

    static IResourceReferenceAdaptor CreateAdaptor(IResourceReference? resourceReference, Type resourceType, bool async)
    {
        try
        {
            if (resourceReference is null)
                return new ErrorAdaptor("Invalid resource reference: ");
            if (string.IsNullOrEmpty(resourceReference.Guid))
                return new ErrorAdaptor($"Invalid resource reference: guid = {resourceReference.Guid}");
            if (!string.IsNullOrEmpty(resourceReference.AssetBundleName))
                return new AssetBundleAdaptor(resourceReference, resourceType, async);
            return string.IsNullOrEmpty(resourceReference.ResourcePath)
                ? new ErrorAdaptor("The referenced asset is not in an asset bundle or resources folder.")
                : new ResourcesAdaptor(resourceReference, resourceType, async);
        }
        catch (Exception exception)
        {
            return new ErrorAdaptor($"Could not create adaptor: {exception}");
        }
    }
}
