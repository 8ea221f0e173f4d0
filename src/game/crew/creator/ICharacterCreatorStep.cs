using DezoCrew.Creator.Views;

namespace DezoCrew.Creator;

/// <summary>One kind of choice that a child makes for its character.</summary>
public interface ICharacterCreatorStep
{
    ICharacterCreatorStepView? View { get; }

    /// <summary>Whether the child is in this step. What comes from its view at any other time changes nothing.</summary>
    bool IsActiveEditingStep { get; set; }

    bool HasContent { get; }

    /// <summary>Whether something in this step has been released since the last visit.</summary>
    bool HasNewContent { get; }
}

public interface IBodyStep : ICharacterCreatorStep { IBodyStepView? BodyView { get; } }
public interface IClothingStep : ICharacterCreatorStep { IClothingStepView? ClothingView { get; } }
public interface IEyewearStep : ICharacterCreatorStep { IEyewearStepView? EyewearView { get; } }
public interface IHairStep : ICharacterCreatorStep { IHairStepView? HairView { get; } }
public interface IHatStep : ICharacterCreatorStep { IHatStepView? HatView { get; } }
public interface IHeadCoveringStep : ICharacterCreatorStep { IHeadCoveringStepView? HeadCoveringView { get; } }
public interface IHeadShapeStep : ICharacterCreatorStep { IHeadShapeStepView? HeadShapeView { get; } }
public interface IHubStep : ICharacterCreatorStep { IHubStepView? HubView { get; } }
public interface ISkinFeatureStep : ICharacterCreatorStep { ISkinFeatureStepView? SkinFeatureView { get; } }
public interface IVoiceStep : ICharacterCreatorStep { IVoiceStepView? VoiceView { get; } }
public interface IWheelchairStep : ICharacterCreatorStep { IWheelchairStepView? WheelchairView { get; } }
