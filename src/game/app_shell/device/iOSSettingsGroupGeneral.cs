/*
 * Declares two on/off settings as key fields whose attributes each name a private method that
 * supplies the default and the titles by language. Those methods are not called directly: the
 * attribute's Config finds them by name through reflection when it is first read.
 */
namespace DezoApp.Content;

/// <summary>The group "General" of the settings page. The switches are stored under the keys' values.</summary>
[iOSSettingsGroup(typeof(iOSSettingsGroupGeneral), nameof(GetiOSSettingsGroupConfig))]
public static class iOSSettingsGroupGeneral
{
    /// <summary>
    /// A choice already stored under this value is no longer found if the value changes.
    /// </summary>
    [iOSToggleSwitch(typeof(iOSSettingsGroupGeneral), nameof(GetiOSToggleSwitchConfig_DezoNews))]
    public static readonly string dezoNewsKey = "dezoNews";

    [iOSToggleSwitch(typeof(iOSSettingsGroupGeneral), nameof(GetiOSToggleSwitchConfig_ForParents))]
    public static readonly string forParentsKey = "forParents";

    /// <summary>
    /// Has to stay static, non-public and without parameters: the lookup passes over public
    /// methods, and the call hands over no arguments.
    /// </summary>
    static iOSSettingsGroupConfig GetiOSSettingsGroupConfig() => new(999, "General.Title", new()
    {
        ["en"] = "Settings",
        ["de"] = "Einstellungen",
        ["fr"] = "Paramètres",
        ["ja"] = "設定",
        ["ru"] = "Настройки",
        ["zh-Hans"] = "设定",
        ["zh-Hant"] = "設定",
        ["es"] = "Configuraciones",
        ["pt-BR"] = "Configurações",
    });

    /// <summary>
    /// Runs once per attribute instance, as a result with true and titles never equals the empty
    /// config.
    /// </summary>
    static iOSToggleSwitchConfig GetiOSToggleSwitchConfig_DezoNews() => new(true, "General.News", new()
    {
        ["en"] = "Dezo News",
        ["de"] = "Dezo Neuigkeiten",
        ["fr"] = "Actualités Dezo",
        ["ja"] = "デゾニュース",
        ["ru"] = "Новости Dezo",
        ["zh-Hans"] = "Dezo新闻",
        ["zh-Hant"] = "Dezo新聞",
        ["es"] = "Noticias de Dezo",
        ["pt-BR"] = "Notícias Dezo",
    });

    static iOSToggleSwitchConfig GetiOSToggleSwitchConfig_ForParents() => new(true, "General.ForParents", new()
    {
        ["en"] = "For Parents",
        ["de"] = "Für Eltern",
        ["fr"] = "Pour les parents",
        ["ja"] = "大人の方へ",
        ["ru"] = "Родителям",
        ["zh-Hans"] = "父母专用",
        ["zh-Hant"] = "家長專用",
        ["es"] = "Para los padres",
        ["pt-BR"] = "Para os pais",
    });
}
