using System.Collections.Frozen;
using DezoLocalization;

namespace DezoStore;

/// <summary>A text of any kind, such as a name.</summary>
public sealed partial class FormInput : AbstractFormInput
{
    /// <summary>What the empty field asks for. The numbers are stored.</summary>
    public enum PlaceHolderText { Name = 0 }

    // Asked for anew each time: the player may have chosen another language since.
    static readonly FrozenDictionary<PlaceHolderText, Func<string>> s_PlaceholderTextTranslations = new Dictionary<PlaceHolderText, Func<string>>
    {
        [PlaceHolderText.Name] = static () => LocalizationUtil.GetString("FormInput.Placeholder.Name.Text", "name"),
    }.ToFrozenDictionary();

    [SceneData] internal PlaceHolderText m_PlaceHolderTextTranslation;

    /// <summary>Whether something has to be entered.</summary>
    [SceneData] internal bool m_UseDefaultInputValidation;

    public override void Repaint() => ShowPlaceholder(s_PlaceholderTextTranslations, m_PlaceHolderTextTranslation);

    protected override bool ValidateInput(string text) => !m_UseDefaultInputValidation || text.Length > 0;
}
