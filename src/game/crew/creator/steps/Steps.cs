using DezoCrew.Creator.Views;
using DezoCrew.Rigs;

namespace DezoCrew.Creator;

// The steps of the hub. What each offers is up to the subcontroller beside it and to its content.

/// <summary>The hub as a step, which offers nothing to choose.</summary>
public sealed partial class HubStepController : Component, IHubStep
{
    [SceneData] public partial IHubStepView? HubView { get; set; }

    public ICharacterCreatorStepView? View => HubView;
    public bool IsActiveEditingStep { get; set; }
    public bool HasContent => true;
    public bool HasNewContent => false;
}

public sealed class BodyStepController : ItemStepController, IBodyStep { public IBodyStepView? BodyView => ItemView as IBodyStepView; }
public sealed class SkinFeatureStepController : ItemStepController, ISkinFeatureStep { public ISkinFeatureStepView? SkinFeatureView => ItemView as ISkinFeatureStepView; }
public sealed class HeadShapeStepController : ItemStepController, IHeadShapeStep { public IHeadShapeStepView? HeadShapeView => ItemView as IHeadShapeStepView; }
public sealed class HairStepController : ItemStepController, IHairStep { public IHairStepView? HairView => ItemView as IHairStepView; }
public sealed class HatStepController : ItemStepController, IHatStep { public IHatStepView? HatView => ItemView as IHatStepView; }
public sealed class ClothingStepController : ItemStepController, IClothingStep { public IClothingStepView? ClothingView => ItemView as IClothingStepView; }
public sealed class EyewearStepController : ItemStepController, IEyewearStep { public IEyewearStepView? EyewearView => ItemView as IEyewearStepView; }
public sealed class HeadCoveringStepController : ItemStepController, IHeadCoveringStep { public IHeadCoveringStepView? HeadCoveringView => ItemView as IHeadCoveringStepView; }
public sealed class WheelchairStepController : ItemStepController, IWheelchairStep { public IWheelchairStepView? WheelchairView => ItemView as IWheelchairStepView; }

/// <summary>Lets the view know when the character on the stage has the voice that was chosen.</summary>
public sealed partial class VoiceStepController : ItemStepController, IVoiceStep
{
    [SceneData] public partial ICharacterPreview? CharacterPreview { get; set; }

    public IVoiceStepView? VoiceView => ItemView as IVoiceStepView;

    protected override void Enabled()
    {
        base.Enabled();
        VoiceView?.GetVoiceSample = index => (Subcontroller as VoiceSubcontroller)?.GetVoiceSample(index) ?? default;
    }

    protected override void Disabled()
    {
        base.Disabled();
        VoiceView?.GetVoiceSample = null;
    }

    [ListensTo(nameof(CharacterPreview))]
    void NewCharacterPreview(CrewCharacter character) => VoiceView?.OnCharacterPreviewDidGenerate(character);
}
