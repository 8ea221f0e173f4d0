using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Creator;

/// <summary>A body that a character can have.</summary>
/// <param name="CopyFromRigPartInfo">For authors: the body whose equivalents this one begins with when it is new.</param>
[SceneData]
public readonly partial record struct RigConfig(PartInfo? RigPartInfo, PartInfo? CopyFromRigPartInfo = null);

/// <summary>How an equivalent was chosen, for those who edit them.</summary>
public enum AssignmentMode { Automatic = 0, ManualPlaceholder = 1, Locked = 2 }

/// <summary>What stands for a resource on one body.</summary>
[SceneData]
public readonly partial record struct ResourceEquivalenceItem(PartInfo? RigPartInfo, ICrewResource? ResourceInfo, AssignmentMode Assignment = AssignmentMode.Automatic);

[SceneData]
public readonly partial record struct ResourceEquivalence(ICrewResource? ResourceInfo, ResourceEquivalenceItem[] EquivalenceItems);

/// <summary>The bodies there are and, for whatever is made for one of them, what takes its place on the others.</summary>
public sealed partial class ResourceEquivalenceInfo : DataAsset
{
    Dictionary<string, ResourceEquivalenceItem[]>? m_ResourceMap;

    [SceneData] public RigConfig[] Rigs { get; internal set; } = [];

    /// <summary>The properties whose values are made for one body.</summary>
    [SceneData] public PropertyIdentifierInfo[] RigSpecificProperties { get; internal set; } = [];
    [SceneData] public ResourceEquivalence[] Equivalences { get; internal set; } = [];

    public List<string?> RigPartIdentifiers => [.. Rigs.Select(static rig => rig.RigPartInfo.OrNull()).OfType<PartInfo>().Select(static rig => rig.Identifier)];

    /// <summary>What takes the place of each resource on the bodies, by the resource's identifier. Of several entries for one resource, the last counts.</summary>
    Dictionary<string, ResourceEquivalenceItem[]> ResourceMap
    {
        get
        {
            if (m_ResourceMap is null)
            {
                m_ResourceMap = [];
                foreach (ResourceEquivalence equivalence in Equivalences)
                {
                    if (equivalence.ResourceInfo.OrNull()?.Identifier is { } resource)
                        m_ResourceMap[resource] = equivalence.EquivalenceItems;
                }
            }
            return m_ResourceMap;
        }
    }

    public bool IsPropertyRigEquivalenceResource(string? propertyId) =>
        !string.IsNullOrEmpty(propertyId) && Array.Exists(RigSpecificProperties, property => property.OrNull()?.Identifier == propertyId);

    /// <summary>Finds what stands for a part on another body. Returns false, and the part itself, when nothing does.</summary>
    public bool TryGetResourceForRig(string? partId, string? rigId, out string? resourceForRigId)
    {
        foreach (ResourceEquivalenceItem item in partId is null ? [] : ResourceMap.GetValueOrDefault(partId) ?? [])
        {
            if (item.RigPartInfo.OrNull() is not { } rig || rig.Identifier != rigId || item.ResourceInfo.OrNull()?.Identifier is not { Length: > 0 } resource)
                continue;
            resourceForRigId = resource;
            return true;
        }
        resourceForRigId = partId;
        return false;
    }
}
