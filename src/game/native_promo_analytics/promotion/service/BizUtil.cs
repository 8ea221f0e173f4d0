using System.Text;
using DezoUtils;

namespace DezoBiz;

public static class BizUtil
{
    const string PreferencesKey = "dezoBizWebClientPreferences";

    /// <summary>What the maker's pages have asked the device to remember for them. Always a new dictionary; what can't be read counts as nothing.</summary>
    public static Dictionary<string, string?> WebClientPreferences
    {
        get
        {
            try
            {
                string json = Encoding.UTF8.GetString(Convert.FromBase64String(Preferences.GetText(PreferencesKey)));
                return JsonConvert.DeserializeObject<Dictionary<string, string?>>(json) ?? [];
            }
            catch (Exception exception) when (exception is FormatException or System.Text.Json.JsonException)
            {
                return [];
            }
        }
    }
}
