using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator.Outfits;

public static class OutfitUtil
{
    /// <summary>The slots of a body that wears the outfit. They share its properties, so whoever keeps them copies them.</summary>
    public static List<CrewSlotDefinition> GetDefinitions(IOutfit? outfit) => [.. (outfit?.OutfitParts ?? []).Select(GetDefinition)];

    public static CrewSlotDefinition GetDefinition(IOutfitPart outfitPart) => new()
    {
        Identifier = outfitPart.SlotIdentifier,
        Part = new() { Identifier = outfitPart.PartIdentifier, Properties = outfitPart.Properties },
    };

    /// <summary>Whether an outfit was released from the one moment on and before the other. What was always there is never new.</summary>
    public static bool IsNew(IOutfit? outfit, DateTime from, DateTime to) =>
        outfit is not null && outfit.ReleaseAfter != default && outfit.ReleaseAfter >= from && outfit.ReleaseAfter < to;

    /// <summary>The outfits that the filter includes, in their order.</summary>
    public static IEnumerable<IOutfit?> GetOutfits(this IOutfitCollection collection, IOutfitFilter? filter)
    {
        int count = collection.GetOutfitCount(filter);
        for (int i = 0; i < count; i++)
            yield return collection.GetOutfit(i, filter);
    }
}
