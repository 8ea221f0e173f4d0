namespace DezoCore.AssetBundles;

/// <summary>A bundle as the game plays with it: what is in it can be loaded while somebody holds this.</summary>
public sealed class AssetBundleReference : SharedAssetBundle<AssetBundleReference>
{
    AssetBundleReference(string name) : base(name) { }

    public static AssetBundleReference FindOrCreateReference(string assetBundleName) => FindOrCreate(assetBundleName, static name => new(name));
}
