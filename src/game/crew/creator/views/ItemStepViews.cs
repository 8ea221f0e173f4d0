using DezoCrew.Rigs;
using DezoPlayset.Rigs;

namespace DezoCrew.Creator.Views;

/// <summary>
/// Asks for what an option looks like. The answer comes once, at once or some frames later, and belongs to the view; without an
/// object the placeholder stays.
/// </summary>
public delegate void OptionRequest(int index, Action<int, SceneObject?> completed);

/// <summary>
/// A list of things to choose from. An option is called by its place in the list that came with the last initialization; a place
/// outside it changes nothing.
/// </summary>
public interface IItemStepView : ICharacterCreatorStepView
{
    /// <summary>The child has chosen. Never raised by <see cref="SelectItemOption"/>.</summary>
    event Action<int>? ItemOptionDidChange;

    /// <summary>Gets the view its options. It is called while the view is seen, once for each option that comes near.</summary>
    OptionRequest? RequestItemOption { get; set; }

    /// <summary>Replaces all options by placeholders, and shows the first new one, else the selected one.</summary>
    void InitializeItemOptions(CreatorOptionDetail[] optionDetails, int selectedIndex);

    void SelectItemOption(int index, bool animated);

    /// <summary>Tells the view that the object of an option has changed where it stands.</summary>
    void ItemOptionWasModified(int index);

    void ClearAllItemOptions();
}

public interface IPlainItemStepView : IItemStepView
{
    int SelectedObjectIndex { get; }
}

/// <summary>A list with a wheel of colours beside it. A colour is called by its place in the palette, however often the wheel repeats it.</summary>
public interface IColoredItemStepView : IItemStepView
{
    /// <summary>Raised by the child and also by <see cref="SelectColorOption"/>, when the wheel comes to rest on another colour.</summary>
    event Action<int>? ColorOptionDidChange;

    void InitializeColorOptions(Color[] colors, int selectedIndex);
    void SelectColorOption(int index, bool animated);
    void ClearAllColorOptions();
}

// One for each step, so that no step is given the view of another.
public interface IBodyStepView : IColoredItemStepView;
public interface IClothingStepView : IColoredItemStepView;
public interface IEyewearStepView : IColoredItemStepView;
public interface IHairStepView : IColoredItemStepView;
public interface IHeadCoveringStepView : IColoredItemStepView;
public interface ISkinFeatureStepView : IColoredItemStepView;
public interface IWheelchairStepView : IColoredItemStepView;
public interface IHatStepView : IItemStepView;
public interface IHeadShapeStepView : IItemStepView;

/// <summary>A list of icons, each with a voice behind it.</summary>
public interface IVoiceStepView : IItemStepView
{
    /// <summary>What a voice sounds like, by its place in the list. It may be silent.</summary>
    Func<int, AudioClipWithVolume>? GetVoiceSample { get; set; }

    /// <summary>Tells the view that the character on the stage has the chosen voice now.</summary>
    void OnCharacterPreviewDidGenerate(CrewCharacter character);
}
