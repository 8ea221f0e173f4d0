using DezoCrew.Creator.Providers;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;

namespace DezoCrew.Creator;

/// <summary>
/// Knows what there is to choose in a step, and which of it the character has. The view is given its options whenever it comes,
/// and again after a change of body; until then it has none.
/// </summary>
public abstract partial class StepSubcontroller : Component
{
    [SceneData, Find] public partial ItemStepController? StepController { get; set; }
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }

    /// <summary>Offers colours for the whole character beside the options.</summary>
    [SceneData, Find] public partial CharacterSwatchOptionProvider? ColorProvider { get; set; }

    public bool AreOptionsInitialized { get; private set; }

    /// <summary>False while the view takes its colours: its wheel reports them as if the child had chosen.</summary>
    public bool AreColorsInitialized { get; private set; }

    /// <summary>The body that the character has.</summary>
    public string? CurrentRigIdentifier { get; private set; }

    public abstract bool HasContent { get; }

    protected IItemStepView? View => StepController?.ItemView;

    public virtual bool HasUpdatedContent(CreatorSessionDetail sessionDetail) => false;

    public void OnViewWillShow()
    {
        if (CharacterCreator is not { CharacterPreview: { } preview } creator)
            return;
        Reset(creator.CharacterDefinition);
        Begin(preview, creator.CharacterDefinition);
    }

    public void OnNewCharacter(CrewCharacterDefinition definition) => Reset(definition);
    public virtual void OnNewRig(CrewCharacterDefinition definition) => Reset(definition);

    public void OnCharacterPreviewGenerated(CrewCharacter character)
    {
        if (CharacterCreator is not { } creator)
            return;
        if (AreOptionsInitialized)
            Follow(character, creator.CharacterDefinition);
        else
            Begin(character, creator.CharacterDefinition);
    }

    /// <summary>
    /// Asks for what an option looks like. The answer comes once, without an object when there is no such option or it is no longer wanted.
    /// </summary>
    public abstract void GetOption(int index, Action<int, SceneObject?> completed);

    public abstract void ChooseOption(int index);

    public virtual void ChooseColor(int index)
    {
        if (CharacterCreator is { } creator)
            ColorProvider?.ApplyProperty(index, creator.ApplyProperties);
    }

    /// <summary>Gives the view all that there is to choose for this character.</summary>
    protected virtual void Begin(CrewCharacter preview, CrewCharacterDefinition definition) => ColorProvider?.Initialize(definition, InitializeColors);

    /// <summary>Has the options follow a character that looks different now.</summary>
    protected abstract void Follow(CrewCharacter preview, CrewCharacterDefinition definition);

    protected abstract void ClearOptions();

    protected void InitializeOptions(CreatorOptionDetail[] details, int selectedIndex)
    {
        if (StepController is { HasNewContentBeenViewed: true })
            CreatorOptionDetailUtil.ClearIsNew(details);
        View?.InitializeItemOptions(details, selectedIndex);
        AreOptionsInitialized = true;
    }

    protected void InitializeColors(Color[] colors, int selectedIndex)
    {
        AreColorsInitialized = false;
        StepController?.ColoredView?.InitializeColorOptions(colors, selectedIndex);
        AreColorsInitialized = true;
    }

    void Reset(CrewCharacterDefinition definition)
    {
        (AreOptionsInitialized, AreColorsInitialized) = (false, false);
        StepController?.ColoredView?.ClearAllColorOptions();
        View?.ClearAllItemOptions();
        ClearOptions();
        CurrentRigIdentifier = CharacterCreator?.GetCharacterPart(definition)?.Identifier;
    }
}
