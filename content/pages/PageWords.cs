using DezoLocalization;
using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>Texts that stand in the template of a page, because no view sets them.</summary>
static class PageWords
{
    const string Table = "StandaloneStore/Localization/DezoStoreStrings";

    /// <summary>Shows the text of that key in the player's language.</summary>
    /// <param name="stressed">For the words between bold marks.</param>
    public static Label Says(this Label label, Workbench bench, string key, Color? stressed = null, string table = Table)
    {
        LocalizedTextComponent words = Author.Add<LocalizedTextComponent>(label.SceneObject);
        (words.m_LocalizedStringDefinition, words.m_PlainText) = (Define(bench, key, table), label);
        (words.m_UseHighlightColor, words.m_HighlightColor) = (stressed is not null, stressed ?? default);
        return label;
    }

    static LocalizedStringDefinition Define(Workbench bench, string key, string table)
    {
        string path = $"content/pages/words/{key}.asset";
        if (bench.Find(path) is not null)
            return Author.Asset<LocalizedStringDefinition>(path);
        LocalizedStringDefinition definition = Author.Data<LocalizedStringDefinition>(key);
        (definition.Key, definition.DefaultValue) = (key, Texts.InEnglish(table, key));
        return bench.Adopt(path, definition);
    }
}
