using DezoCrew.Creator.Views.Controls;
using DezoCrew.Identifiers;
using DezoCrew.Rigs;

namespace DezoCrew.Creator.Views;

/// <summary>
/// Has the character on the stage go without whatever would hide the choice, for as long as the view is there: nobody combs hair below a
/// scarf. When the view goes, it is put on again.
/// </summary>
public sealed partial class LaidAside : Component
{
    bool m_IsChoosing;

    [SceneData, Find] public partial StepView? View { get; set; }
    [SceneData] public partial CharacterPreview? Preview { get; set; }
    [SceneData] public SlotIdentifierInfo[] Slots { get; internal set; } = [];

    [ListensTo(nameof(View))]
    void WillShow(ICharacterCreatorStepView view) => Change(isChoosing: true);

    [ListensTo(nameof(View))]
    void WillHide(ICharacterCreatorStepView view) => Change(isChoosing: false);

    [ListensTo(nameof(Preview))]
    void NewCharacterPreview(CrewCharacter character)
    {
        if (m_IsChoosing)
            Dress(character);
    }

    void Change(bool isChoosing)
    {
        m_IsChoosing = isChoosing;
        if (Preview?.PreviewCharacter is { } character)
            Dress(character);
    }

    void Dress(CrewCharacter character)
    {
        foreach (SlotIdentifierInfo slot in Slots)
            CrewCharacterFactory.GetSlot(character, slot.Identifier!)?.ChildPart?.SceneObject.IsActive = !m_IsChoosing;
    }
}
