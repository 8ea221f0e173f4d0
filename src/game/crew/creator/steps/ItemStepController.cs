using DezoCrew.Creator.Views;
using DezoCrew.Rigs;

namespace DezoCrew.Creator;

/// <summary>
/// A step with options. It stands between its view, which the child touches, and its subcontroller, which knows what there is to
/// choose. What the view reports counts only while the child is in the step.
/// </summary>
public abstract partial class ItemStepController : Component, ICharacterCreatorStep
{
    [SceneData] public partial IItemStepView? ItemView { get; set; }
    [SceneData, Find] public partial StepSubcontroller? Subcontroller { get; set; }
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }

    public ICharacterCreatorStepView? View => ItemView;
    public IColoredItemStepView? ColoredView => ItemView as IColoredItemStepView;

    public bool IsActiveEditingStep { get; set; }
    public bool HasContent => Subcontroller?.HasContent ?? false;
    public bool HasNewContent => CharacterCreator is { } creator && Subcontroller?.HasUpdatedContent(creator.SessionDetail) == true;

    /// <summary>Whether the child has been in this step. From then on, nothing in it is marked as new until the next visit.</summary>
    public bool HasNewContentBeenViewed { get; private set; }

    protected override void Enabled() => ItemView?.RequestItemOption = OnViewDidRequestOption;
    protected override void Disabled() => ItemView?.RequestItemOption = null;

    [ListensTo(nameof(CharacterCreator))]
    void DidStartNewCharacter(CrewCharacterDefinition definition) => Subcontroller?.OnNewCharacter(definition);

    [ListensTo(nameof(CharacterCreator))]
    void DidApplyRig(CrewCharacterDefinition definition, string rigPartId) => Subcontroller?.OnNewRig(definition);

    [ListensTo(nameof(CharacterCreator))]
    void CharacterPreviewGenerated(CrewCharacter character)
    {
        if (IsActiveEditingStep)
            Subcontroller?.OnCharacterPreviewGenerated(character);
    }

    [ListensTo(nameof(ItemView))]
    void WillShow(ICharacterCreatorStepView view)
    {
        Subcontroller?.OnViewWillShow();
        IsActiveEditingStep = true;
    }

    [ListensTo(nameof(ItemView))]
    void DidShow(ICharacterCreatorStepView view) => HasNewContentBeenViewed = true;

    [ListensTo(nameof(ItemView))]
    void WillHide(ICharacterCreatorStepView view) => IsActiveEditingStep = false;

    [ListensTo(nameof(ItemView))]
    void ItemOptionDidChange(int index)
    {
        if (IsActiveEditingStep && Subcontroller is { AreOptionsInitialized: true } subcontroller)
            subcontroller.ChooseOption(index);
    }

    [ListensTo(nameof(ColoredView))]
    void ColorOptionDidChange(int index)
    {
        if (IsActiveEditingStep && Subcontroller is { AreColorsInitialized: true } subcontroller)
            subcontroller.ChooseColor(index);
    }

    void OnViewDidRequestOption(int index, Action<int, SceneObject?> completed)
    {
        if (Subcontroller is { } subcontroller)
            subcontroller.GetOption(index, completed);
        else
            completed(index, null);
    }
}
