namespace DezoApp.Content;

/// <summary>Tells tools where a content lies, and where there is a link to it.</summary>
[SceneData]
public readonly partial record struct SkinnyAlias(string ContentName, string ContentPath, string LinkPath);

public sealed partial class SkinnyAliases : DataAsset
{
    public const string AssetPath = "Assets/Project/Resources/SkinnyAliases.asset";

    [SceneData] internal SkinnyAlias[]? m_AllSkinnyAliases;

    [SceneData] public string SearchFilter { get; internal set; } = "";
    [SceneData] public string ModuleLinkPath { get; internal set; } = "";

    public static SkinnyAliases? Instance => NamedResources.Load<SkinnyAliases>(Path.GetFileNameWithoutExtension(AssetPath));

    /// <summary>A copy of the list of aliases.</summary>
    public List<SkinnyAlias>? AllSkinnyAliases => m_AllSkinnyAliases?.ToList();
}
