namespace DezoApp.Content;

/// <summary>Where tools find a content that others lend a place.</summary>
[SceneData]
public readonly partial record struct SkinnyAlias(string ContentName, string ContentPath, string LinkPath);

public sealed partial class SkinnyAliases : DataAsset
{
    public const string AssetPath = "Assets/Project/Resources/SkinnyAliases.asset";

    [SceneData] internal SkinnyAlias[]? m_AllSkinnyAliases;

    [SceneData] public string SearchFilter { get; internal set; } = "";
    [SceneData] public string ModuleLinkPath { get; internal set; } = "";

    public static SkinnyAliases? Instance => NamedResources.Load<SkinnyAliases>(Path.GetFileNameWithoutExtension(AssetPath));

    /// <summary>A copy.</summary>
    public List<SkinnyAlias>? AllSkinnyAliases => m_AllSkinnyAliases?.ToList();
}
