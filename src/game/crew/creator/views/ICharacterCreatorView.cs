using DezoCrew.Rigs;

namespace DezoCrew.Creator.Views;

/// <summary>What the hub shows of a step.</summary>
/// <param name="IsUpdated">Something in it is new since the last visit: its icon comes as a gift.</param>
/// <param name="IsIconHidden">There is nothing in it.</param>
public readonly record struct StepViewDetail(bool IsUpdated, bool IsIconHidden);

/// <summary>
/// All that the creator shows. It begins with one <see cref="SetStepViewDetail"/> for each step, followed by
/// <see cref="ShowCharacterHub"/>; from then on the child leads.
/// </summary>
public interface ICharacterCreatorView
{
    /// <summary>The hub is about to show. The child can leave the creator only from there.</summary>
    event Action? RootViewWillShow;
    event Action? RootViewDidShow;
    event Action? RootViewWillHide;
    event Action? RootViewDidHide;

    /// <summary>The view that is shown or on its way in.</summary>
    ICharacterCreatorStepView? CurrentView { get; }

    void ShowCharacterHub();
    void SetStepViewDetail(ICharacterCreatorStepView? stepView, StepViewDetail detail);
}

/// <summary>
/// Where a child makes one kind of choice, or the hub. The sender of each event is the object that the step holds. Will events
/// come before anything moves, within the call; did events when the view has arrived, which without animation is at once.
/// </summary>
public interface ICharacterCreatorStepView
{
    event Action<ICharacterCreatorStepView>? WillHide;
    event Action<ICharacterCreatorStepView>? DidHide;

    /// <summary>The view is about to show. Its step answers by giving it the options, so they are there before it arrives.</summary>
    event Action<ICharacterCreatorStepView>? WillShow;
    event Action<ICharacterCreatorStepView>? DidShow;

    /// <summary>Whether the character on the stage may react by itself while this view shows.</summary>
    bool AllowRandomCharacterPreviewReactions { get; }

    void Show(bool animated);
    void Hide(bool animated);
}

/// <summary>The wheel of icons that leads to the other steps.</summary>
public interface IHubStepView : ICharacterCreatorStepView
{
    event Action<ICharacterCreatorStepView>? DidSelectViewOption;

    void AddViewOption(ICharacterCreatorStepView stepView, SceneObject icon);
    void SetStepViewDetail(ICharacterCreatorStepView? stepView, StepViewDetail detail);
}

/// <summary>The character on the stage: a copy of the creator's preview.</summary>
public interface ICharacterPreview
{
    /// <summary>A new copy of the character stands on the stage.</summary>
    event Action<CrewCharacter>? NewCharacterPreview;

    /// <summary>Makes the character laugh, wave or hop.</summary>
    void React();
}
