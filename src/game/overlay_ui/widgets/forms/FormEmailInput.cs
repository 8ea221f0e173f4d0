using System.Collections.Frozen;
using DezoLocalization;

namespace DezoStore;

public sealed partial class FormEmailInput : AbstractFormInput
{
    /// <summary>What the empty field asks for. The numbers are stored.</summary>
    public enum PlaceHolderText { ParentsEmail = 0, Email = 1 }

    static readonly FrozenDictionary<PlaceHolderText, Func<string>> s_PlaceholderTextTranslations = new Dictionary<PlaceHolderText, Func<string>>
    {
        [PlaceHolderText.ParentsEmail] = static () => LocalizationUtil.GetString("AccountEmailInput.Placeholder.Parents.Text", "parent's email address"),
        [PlaceHolderText.Email] = static () => LocalizationUtil.GetString("AccountEmailInput.Placeholder.Email.Text", "email address"),
    }.ToFrozenDictionary();

    [SceneData] internal PlaceHolderText m_PlaceHolderTextTranslation;

    public override void Repaint() => ShowPlaceholder(s_PlaceholderTextTranslations, m_PlaceHolderTextTranslation);

    protected override bool ValidateInput(string text) => StoreHelpers.IsValidEmailAddress(text.Trim());

    /// <summary>Takes away spaces around the address: keyboards that complete words leave one behind, which nobody would find.</summary>
    protected override void OnInputFocusLost(string text)
    {
        InputField?.Text = text.Trim();
        base.OnInputFocusLost(text);
    }
}
