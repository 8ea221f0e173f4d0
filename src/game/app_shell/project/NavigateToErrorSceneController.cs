using DezoLocalization;
using DezoNavigation;
using Stagehand.UI;

namespace DezoApp.Project;

/// <summary>Controls the scene that says why a content can't be entered, and lets the child try again or go home.</summary>
public sealed partial class NavigateToErrorSceneController : SceneController
{
    const string KeyPrefix = "NavigateToErrorSceneController.Error.Text.";

    [SceneData] internal Color m_TextHighlightColor;
    [SceneData] internal Button? m_CloseButton;
    [SceneData] internal Button? m_RetryButton;
    [SceneData] internal Label? m_ErrorText;
    [SceneData] internal LocalizedStringReference? m_LocalizedStringReference;

    /// <summary>Gives the bold words of a text a colour, too.</summary>
    /// <param name="disableForUnsupportedLanguages">Leaves only the colour where bold letters can't be read well.</param>
    public static string? ReplaceBoldInString(string? text, Color color, bool disableForUnsupportedLanguages)
    {
        if (string.IsNullOrEmpty(text))
            return text;
        text = BoldMarks.Tint(text, color);
        return disableForUnsupportedLanguages && !BoldMarks.AreReadable ? BoldMarks.Remove(text) : text;
    }

    public void SetText(string text) => m_ErrorText?.Text = ReplaceBoldInString(text, m_TextHighlightColor, true)!;

    /// <summary>
    /// Leads into the same content again, or to the project when it was that which failed. A second press finds nothing left to do.
    /// </summary>
    public void Retry()
    {
        if (ProjectNavigator.Instance is not { } navigator)
            return;
        if (navigator.ContentInfo is null)
            Close();
        if (!navigator.CanNavigateToContent(navigator.ContentInfo, false))
            return;
        m_RetryButton?.Clicked = null;
        navigator.NavigateToContent(navigator.ContentInfo, false);
    }

    public void Close()
    {
        if (ProjectNavigator.Instance is not { CanNavigateToProject: true } navigator)
            return;
        m_CloseButton?.Clicked = null;
        navigator.NavigateToProject();
    }

    protected override void Start()
    {
        m_CloseButton?.Clicked += Close;
        m_RetryButton?.Clicked += Retry;
        if (m_ErrorText is null)
            return;
        (string name, string text) = ProjectNavigator.Instance?.Error switch
        {
            ProjectNavigatorError.OdrErrorNoWiFi => ("OdrErrorNoWiFi", "Please turn on WiFi to continue downloading!"),
            ProjectNavigatorError.OdrErrorNoInternet => ("OdrErrorNoInternet", "Oops. No internet connection!"),
            ProjectNavigatorError.LowDiskSpace => ("LowDiskSpace", "No space left. Try clearing some unused apps!"),
            _ => ("Default", "Something went wrong. Please try again!"),
        };
        SetText(m_LocalizedStringReference?.GetString(KeyPrefix + name, text) ?? text);
    }
}
