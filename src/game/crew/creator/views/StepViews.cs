namespace DezoCrew.Creator.Views;

// One for each step that has nothing but a list, or a list and colours.

public sealed class BodyStepView : ColoredItemStepView, IBodyStepView;
public sealed class ClothingStepView : ColoredItemStepView, IClothingStepView;
public sealed class EyewearStepView : ColoredItemStepView, IEyewearStepView;
public sealed class HairStepView : ColoredItemStepView, IHairStepView;
public sealed class HeadCoveringStepView : ColoredItemStepView, IHeadCoveringStepView;
public sealed class SkinFeatureStepView : ColoredItemStepView, ISkinFeatureStepView;
public sealed class WheelchairStepView : ColoredItemStepView, IWheelchairStepView;
public sealed class HatStepView : PlainItemStepView, IHatStepView;
public sealed class HeadShapeView : PlainItemStepView, IHeadShapeStepView;
