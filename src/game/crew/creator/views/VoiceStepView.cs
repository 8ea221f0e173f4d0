using System.Collections;
using DezoAudio;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;

namespace DezoCrew.Creator.Views;

/// <summary>
/// A list of animals that lend their voices. The character on the stage tries the voice out as soon as it has it, and again
/// whenever the same animal is tapped. It says nothing by itself meanwhile.
/// </summary>
public sealed partial class VoiceStepView : PlainItemStepView, IVoiceStepView
{
    VoiceIcon? m_PreviousVoiceButtonPressed;

    public Func<int, AudioClipWithVolume>? GetVoiceSample { get; set; }

    [SceneData] public partial CharacterPreviewBehaviour? CharacterPreviewBehaviour { get; set; }
    [SceneData, FindBelow] public partial AudioVisualizer? AudioVisualizer { get; set; }

    public override bool AllowRandomCharacterPreviewReactions => false;

    /// <summary>True while the character doesn't have the voice yet that has been chosen.</summary>
    public bool IsWaitingForCharacterPreviewToGenerate { get; private set; }

    /// <summary>The icon that was tapped last, or that of the voice which the character came with.</summary>
    public VoiceIcon? PreviousVoiceButtonPressed => m_PreviousVoiceButtonPressed.OrNull();

    public override void Show(bool animated)
    {
        base.Show(animated);
        AudioVisualizer?.Initialize();
        AudioVisualizer?.SetActive(false, 0);
    }

    public void OnCharacterPreviewDidGenerate(CrewCharacter character)
    {
        if (!IsWaitingForCharacterPreviewToGenerate)
            return;
        IsWaitingForCharacterPreviewToGenerate = false;
        StartRoutine(TryOutLater());
    }

    protected override void Disabled() => IsWaitingForCharacterPreviewToGenerate = false;

    protected override void OptionDidLoad(int index, SceneObject thing)
    {
        if (thing.FindBelow<VoiceIcon>(includeInactive: true) is not { } icon)
            return;
        (icon.ElementIndex, icon.OnTap) = (index, OnTapItem);
        if (index == SelectedObjectIndex)
            Remember(icon);
    }

    void OnTapItem(VoiceIcon icon)
    {
        if (icon == PreviousVoiceButtonPressed)
        {
            TryOut(icon);
            return;
        }
        IsWaitingForCharacterPreviewToGenerate = true;
        Remember(icon);
    }

    void Remember(VoiceIcon icon)
    {
        AudioVisualizer?.SetColour(icon.Colour);
        m_PreviousVoiceButtonPressed = icon;
    }

    IEnumerator TryOutLater()
    {
        yield return Wait.EndOfFrame;
        if (PreviousVoiceButtonPressed is { } icon)
            TryOut(icon);
    }

    void TryOut(VoiceIcon icon)
    {
        if (GetVoiceSample?.Invoke(icon.ElementIndex).AudioClip is { } sample && AudioManager.Instance is not null)
            AudioVisualizer?.SetActive(true, sample.Length);
        CharacterPreviewBehaviour?.ReactAnew();
    }
}
