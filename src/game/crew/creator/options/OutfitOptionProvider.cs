using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;

namespace DezoCrew.Creator.Providers;

/// <summary>The outfits of one collection as options.</summary>
public sealed partial class OutfitOptionProvider : Component
{
    readonly OptionPreviews m_Previews;

    public OutfitOptionProvider() => m_Previews = new(this, Dress);

    /// <summary>Raised with the index of an option that has followed the character.</summary>
    public event Action<int>? OptionWasUpdated { add => m_Previews.OptionWasUpdated += value; remove => m_Previews.OptionWasUpdated -= value; }

    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }

    public IOutfitCollection? OutfitCollection { get => field.OrNull(); private set; }
    public CrewCharacter? ProcessedPreview => m_Previews.ProcessedPreview;
    public CrewCharacterDefinition? ProcessedPreviewDefinition => m_Previews.ProcessedPreviewDefinition;

    public void Initialize(IOutfitCollection? collection, CrewCharacter previewCharacter, CrewCharacterDefinition previewDefinition)
    {
        OutfitCollection = collection;
        m_Previews.Initialize(previewCharacter, previewDefinition);
    }

    public void Clear() => m_Previews.Clear();

    /// <summary>
    /// Has the character shown in one of the outfits. The answer comes once: without an object when the options are cleared before it is
    /// ready.
    /// </summary>
    public void GetOutfitOption(int index, Action<int, SceneObject?> completed) => m_Previews.GetOption(index, completed);

    public void UpdateOutfitOptions(CrewCharacter previewCharacter, CrewCharacterDefinition previewDefinition) => m_Previews.Update(previewCharacter, previewDefinition);

    /// <summary>The outfit that the character wears or, failing that, the first of those that come nearest; -1 without any.</summary>
    public int GetBestOutfitIndex(CrewCharacterDefinition? definition, out bool isPerfectMatch)
    {
        var worn = CrewCharacterDefinitionUtil.CreateSlotLookup(CharacterCreator?.GetCharacterPart(definition));
        IEnumerable<IOutfit?> outfits = OutfitCollection?.GetOutfits(CharacterCreator?.OutfitFilter) ?? [];
        int best = BestMatch.Find(outfits, outfit => CrewCharacterDefinitionUtil.CompareSlottedParts(worn, OutfitUtil.GetDefinitions(outfit)), out int distance);
        isPerfectMatch = distance == 0;
        return best;
    }

    protected override void Update() => m_Previews.Step();

    void Dress(int index, CrewCharacterDefinition definition)
    {
        var slots = OutfitUtil.GetDefinitions(OutfitCollection?.GetOutfit(index, CharacterCreator?.OutfitFilter));
        CrewCharacterDefinition.CrewPartDefinition? body = CharacterCreator?.GetCharacterPart(definition);
        // What the character wears already may have a colour that the outfit doesn't know of.
        if (CrewCharacterDefinitionUtil.CompareSlottedParts(body, slots) > 0)
            CrewCharacterDefinitionUtil.UpdateDefinition(body, slots);
    }
}

static class BestMatch
{
    /// <summary>
    /// The index of the nearest option, the first of several, or -1 without any. Nothing is looked at after one with a distance of 0.
    /// </summary>
    public static int Find<T>(IEnumerable<T> options, Func<T, int> distanceTo, out int distance)
    {
        (int best, int index) = (-1, 0);
        distance = int.MaxValue;
        foreach (T option in options)
        {
            int own = distanceTo(option);
            if (best < 0 || own < distance)
                (best, distance) = (index, own);
            if (distance == 0)
                break;
            index++;
        }
        return best;
    }
}
