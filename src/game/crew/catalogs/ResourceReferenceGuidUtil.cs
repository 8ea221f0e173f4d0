using DezoCore.Resources;

namespace DezoCrew.Utils.Resource;

public static class ResourceReferenceGuidUtil
{
    /// <summary>A new one at each call.</summary>
    public static ResourceReference GetResourceReference(string? guid) => new() { Guid = guid };
}
