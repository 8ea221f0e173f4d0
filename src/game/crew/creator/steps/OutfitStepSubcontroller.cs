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

    [FindOnce] partial OutfitOptionProvider? Provider { get; }

    public override bool HasUpdatedContent(CreatorSessionDetail sessionDetail) => RigOutfitOptionProvider?.HasUpdatedContent(sessionDetail) ?? false;

    public IOutfit? GetOutfit(int index) => CurrentOutfitCollection?.GetOutfit(index, CharacterCreator?.OutfitFilter);
    public override void ChooseOption(int index) => CharacterCreator?.ApplyOutfit(GetOutfit(index));
}
