/*
 * Keeps in the preferences, each under its own key, the two addresses that Service asks in
 * Development mode; while none is stored, reading gives the default on the local machine, port
 * 8000.
 */
namespace DezoBiz;

/// <summary>Which server developers ask. What they set is kept.</summary>
public static class ServiceDebug
{
    const string ConfigUrlKey = "DezoBizConfigUrl", PromoUrlKey = "DezoBizPromoUrl";
    const string DefaultConfigUrl = "https://127.0.0.1:8000/appList", DefaultPromoUrl = "https://127.0.0.1:8000/api/titleTile";

    public static string ConfigUrl
    {
        get => Preferences.GetText(ConfigUrlKey, DefaultConfigUrl);
        set => Preferences.SetText(ConfigUrlKey, value);
    }

    public static string PromoUrl
    {
        get => Preferences.GetText(PromoUrlKey, DefaultPromoUrl);
        set => Preferences.SetText(PromoUrlKey, value);
    }
}
