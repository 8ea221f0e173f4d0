using DezoCore.Resources;

namespace DezoCrew.Utils.Resource;

public static class ResourceReferenceGuidUtil
{
    /// <summary>Makes a new reference to the resource with that GUID at each call.</summary>
    public static ResourceReference GetResourceReference(string? guid) => new() { Guid = guid };
}
