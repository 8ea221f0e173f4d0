using System.Text.RegularExpressions;
using DezoLocalization;
using Stagehand.UI;

namespace DezoStore;

// Texts in languages whose letters a page's own font may lack are written in another one, which has letters for all of them.
partial class View
{
    Dictionary<Label, TextStyle>? m_StyledTexts;

    /// <summary>How a text looked before its letters were exchanged.</summary>
    public readonly record struct TextStyle(Font? Font, FontStyle FontStyle);

    /// <summary>The texts whose letters have been exchanged.</summary>
    public IReadOnlyDictionary<Label, TextStyle> StyledTexts => m_StyledTexts ??= [];

    [GeneratedRegex("^de|en|fr|ja|ru|zh|pt|es$")]
    private static partial Regex KnownLanguage();

    [GeneratedRegex("^ja|zh|ru$")]
    private static partial Regex LanguageOfOtherLetters();

    /// <summary>Exchanges the fonts for the player's language, or puts back the page's own. Of the languages that the player prefers, the first that pages are written in decides.</summary>
    void FitFonts()
    {
        foreach (Language language in Locale.Current.PreferredLanguages)
        {
            if (!KnownLanguage().IsMatch(language.LanguageCode))
                continue;
            if (LanguageOfOtherLetters().IsMatch(language.LanguageCode))
                ExchangeFonts();
            else if (m_StyledTexts?.Count > 0)
                RestoreFonts(m_StyledTexts);
            return;
        }
    }

    void ExchangeFonts()
    {
        m_StyledTexts ??= [];
        foreach (Label text in SceneObject.FindAllBelow<Label>(includeInactive: true))
        {
            m_StyledTexts.TryAdd(text, new(text.Font, text.Style));
            text.Settings = text.Settings with { Font = ZeroGlyphFont.Instance, Style = FontStyle.Normal };
        }
    }

    void RestoreFonts(Dictionary<Label, TextStyle> styles)
    {
        foreach (Label text in SceneObject.FindAllBelow<Label>(includeInactive: true))
        {
            if (styles.Remove(text, out TextStyle style))
                text.Settings = text.Settings with { Font = style.Font, Style = style.FontStyle };
        }
    }
}
