using DezoCrew.Identifiers;
using DezoCrew.Utils.Resource;

namespace DezoCrew.Content;

/// <summary>Leads from a part's identifier to the template that it is made from.</summary>
public sealed partial class PartInfo : DataAsset, IPart, ICrewResourceAlias
{
    [SceneData, AssetGuid] public string? Identifier { get; internal set; }
    [SceneData, ResourceReferenceGuid(typeof(SceneObject))] public string? PrefabGuid { get; internal set; }

    public string? ResourceGuid => PrefabGuid;
}
