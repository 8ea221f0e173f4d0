using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Providers;
using DezoCrew.Rigs;

namespace DezoCrew.Creator;

/// <summary>Offers a list of outfits for the body that the character has.</summary>
public sealed partial class OutfitStepSubcontroller : StepSubcontroller
{
    [SceneData, Find] public partial RigOutfitOptionProvider? RigOutfitOptionProvider { get; set; }

    public override bool HasContent => RigOutfitOptionProvider?.HasAnyContent ?? false;
    public IOutfitCollection? CurrentOutfitCollection => RigOutfitOptionProvider?.CurrentOutfitCollection;

    OutfitOptionProvider? Options => RigOutfitOptionProvider?.OutfitOptionProvider;

    public override bool HasUpdatedContent(CreatorSessionDetail sessionDetail) => RigOutfitOptionProvider?.HasUpdatedContent(sessionDetail) ?? false;

    public IOutfit? GetOutfit(int index) => CurrentOutfitCollection?.GetOutfit(index, CharacterCreator?.OutfitFilter);

    public override void GetOption(int index, Action<int, SceneObject?> completed)
    {
        if (Options is { } options)
            options.GetOutfitOption(index, completed);
        else
            completed(index, null);
    }

    public override void ChooseOption(int index) => CharacterCreator?.ApplyOutfit(GetOutfit(index));

    protected override void Begin(CrewCharacter preview, CrewCharacterDefinition definition)
    {
        base.Begin(preview, definition);
        RigOutfitOptionProvider?.Initialize(CurrentRigIdentifier, preview, definition);
        CreatorSessionDetail session = CharacterCreator?.SessionDetail ?? default;
        InitializeOptions(
            [.. (CurrentOutfitCollection?.GetOutfits(CharacterCreator?.OutfitFilter) ?? []).Select(outfit => new CreatorOptionDetail(session.IsNew(outfit)))],
            Options?.GetBestOutfitIndex(definition, out _) ?? -1);
    }

    protected override void Follow(CrewCharacter preview, CrewCharacterDefinition definition) => Options?.UpdateOutfitOptions(preview, definition);
    protected override void ClearOptions() => Options?.Clear();

    [ListensTo(nameof(Options))]
    void OptionWasUpdated(int index) => View?.ItemOptionWasModified(index);
}
