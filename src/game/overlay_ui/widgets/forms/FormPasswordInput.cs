/*
 * Adds to the text field a button that shows or hides what is written. Every change of visibility
 * goes through SetHidden, which sets the field, the button's text and the two signs together. The
 * order matters at the beginning: the base's Wake calls Repaint, which fetches the button's texts,
 * and Start then puts one of them on the button.
 */
using DezoLocalization;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A password, hidden unless the one who writes it wants to see it.</summary>
public sealed partial class FormPasswordInput : AbstractFormInput
{
    [SceneData] internal int m_MinimumPasswordLength = 6;
    [SceneData] internal Button? m_ShowPasswordButton;
    [SceneData] internal Label? m_ShowPasswordButtonText;
    [SceneData] internal bool m_IsShowPasswordInitialState;

    /// <summary>The sign on the button while a click shows the password; <see cref="m_HideSign"/> is there while a click hides it.</summary>
    [SceneData] internal SceneObject? m_ShowSign;
    [SceneData] internal SceneObject? m_HideSign;
    string m_ShowPassowordText = "", m_HidePassowordText = "";

    public override void Repaint()
    {
        InputField?.PasswordCharacter = '●';
        PlaceholderText?.Text = LocalizationUtil.GetString("AccountPasswordInput.PasswordPlaceholder.Text", "password");
        m_ShowPassowordText = LocalizationUtil.GetString("AccountPasswordInput.Show.Text", "Show");
        m_HidePassowordText = LocalizationUtil.GetString("AccountPasswordInput.Hide.Text", "Hide");
    }

    public void ShowPasswordInput() => SetHidden(false);
    public void HidePasswordInput() => SetHidden(true);
    /// <summary>
    /// A field whose text is readable gets hidden; otherwise, even without a field, the state
    /// becomes shown.
    /// </summary>
    public void TogglePasswordVisibility() => SetHidden(InputField is { IsPassword: false });

    /// <summary>
    /// The first test refuses an empty text even if the minimum is set to 0. With 6, five
    /// characters fail and six pass.
    /// </summary>
    protected override bool ValidateInput(string text) => text.Length > 0 && text.Length >= m_MinimumPasswordLength;

    protected override void Start()
    {
        m_ShowPasswordButton.OrNull()?.Clicked += OnShowPasswordClicked;
        SetHidden(!m_IsShowPasswordInitialState);
    }

    protected override void OnWillDestroy()
    {
        // The base stops the delayed report of a lost focus and lets go of the field's EditEnded.
        base.OnWillDestroy();
        m_ShowPasswordButton.OrNull()?.Clicked -= OnShowPasswordClicked;
    }

    /// <summary>Whoever has looked at the password writes on.</summary>
    void OnShowPasswordClicked()
    {
        TogglePasswordVisibility();
        // If the click took the focus from the field, getting it back within the delay stops the
        // pending focus loss, so the form isn't told that writing has ended.
        ForceActivateItem();
    }

    void SetHidden(bool isHidden)
    {
        InputField?.IsPassword = isHidden;
        // The button names what the next click does, not the present state: a hidden password goes
        // with "Show".
        m_ShowPasswordButtonText.OrNull()?.Text = isHidden ? m_ShowPassowordText : m_HidePassowordText;
        m_ShowSign.OrNull()?.IsActive = isHidden;
        m_HideSign.OrNull()?.IsActive = !isHidden;
    }
}
