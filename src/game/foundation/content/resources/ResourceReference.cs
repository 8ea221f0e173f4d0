namespace DezoCore.Resources;

/// <summary>Whatever names an asset so that <see cref="ResourceReferenceLoader"/> can load it.</summary>
public interface IResourceReference
{
    string? Guid { get; }
    string? AssetBundleName { get; }

    /// <summary>The asset's path, and its name inside a bundle.</summary>
    string? AssetPath { get; }

    /// <summary>The name of a named resource.</summary>
    string? ResourcePath { get; }
}

/// <summary>An asset by its GUID. Where it lies is looked up each time.</summary>
public sealed partial class ResourceReference : DataAsset, IResourceReference
{
    [SceneData] public string? Guid { get; set; }

    public string? AssetBundleName => Guid is null ? null : ResourceMap.GetAssetBundleName(Guid);
    public string? AssetPath => Guid is null ? null : ResourceMap.GetAssetPath(Guid);
    public string? ResourcePath => Guid is null ? null : ResourceMap.GetResourcePath(Guid);
}

/// <summary>Tells authors which kind of asset a field with a reference accepts.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ResourceReferenceTypeAttribute(Type type) : Attribute
{
    public Type Type { get; } = type;
}
