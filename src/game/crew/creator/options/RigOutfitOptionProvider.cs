using DezoCrew.Content;
using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;

namespace DezoCrew.Creator.Providers;

/// <summary>What there is to put on for one body.</summary>
[SceneData]
public readonly partial record struct RigOutfitCollection(PartInfo? RigPartInfo, IOutfitCollection? OutfitCollection)
{
    public string? RigIdentifier => RigPartInfo.OrNull()?.Identifier;
}

/// <summary>Offers what fits the body that the character has.</summary>
public sealed partial class RigOutfitOptionProvider : Component
{
    Dictionary<string, IOutfitCollection>? m_Map;

    [SceneData, Find] public partial OutfitOptionProvider? OutfitOptionProvider { get; set; }
    [SceneData] public RigOutfitCollection[] RigOutfitCollections { get; internal set; } = [];

    public string? CurrentRigIdentifier { get; private set; }

    /// <summary>What there is to put on for each body, by its identifier; of several entries for one, the last.</summary>
    public IReadOnlyDictionary<string, IOutfitCollection> RigOutfitCollectionMap
    {
        get
        {
            if (m_Map is null)
            {
                m_Map = [];
                foreach (RigOutfitCollection entry in RigOutfitCollections)
                {
                    if (entry is { RigIdentifier: { } rig, OutfitCollection: { } collection })
                        m_Map[rig] = collection;
                }
            }
            return m_Map;
        }
    }

    /// <summary>What there is to put on for the character's current body; null for one without an entry.</summary>
    public IOutfitCollection? CurrentOutfitCollection => CurrentRigIdentifier is { } rig ? RigOutfitCollectionMap.GetValueOrDefault(rig) : null;

    IOutfitFilter? Filter => OutfitOptionProvider?.CharacterCreator?.OutfitFilter;

    /// <summary>Whether there is anything to put on for any body, not only for the current one.</summary>
    public bool HasAnyContent => RigOutfitCollectionMap.Values.Any(collection => collection.GetOutfitCount(Filter) > 0);

    public bool HasUpdatedContent(CreatorSessionDetail sessionDetail) =>
        RigOutfitCollectionMap.Values.Any(collection => collection.GetOutfits(Filter).Any(outfit => sessionDetail.IsNew(outfit)));

    public void Initialize(string? rigIdentifier, CrewCharacter previewCharacter, CrewCharacterDefinition previewDefinition)
    {
        CurrentRigIdentifier = rigIdentifier;
        OutfitOptionProvider?.Initialize(CurrentOutfitCollection, previewCharacter, previewDefinition);
    }
}
