using System.Globalization;
using System.Diagnostics.CodeAnalysis;
using DezoUtils;

namespace DezoCrew.Creator;

public static class CharacterCreatorUtil
{
    public const string PrefKeyLastSessionDateTime = "DezoCrew/Creator/LastSessionDateTime";

    /// <summary>The name of the preference that knows when a character last had its photo taken; {0} is the character's index.</summary>
    public const string PrefKeyMomentLastSaveDateTimeFormat = "DezoCrew/Moments/{0}/LastSaveDateTime";

    [return: NotNullIfNotNull(nameof(source))]
    public static SceneObject? Duplicate(SceneObject? source) => source?.Copy();

    /// <summary>When a child last came into the creator; the first day of year 1 before the first visit.</summary>
    public static DateTime GetLastSessionDateTime() => GetDate(PrefKeyLastSessionDateTime);
    public static void SetLastSessionDateTime(DateTime dateTime) => Preferences.SetText(PrefKeyLastSessionDateTime, DateTimeUtil.ToString(dateTime));
    public static void ClearLastSessionDateTime() => Preferences.Delete(PrefKeyLastSessionDateTime);

    public static string GetMomentLastSaveDateTimeKey(int characterIndex) => string.Format(CultureInfo.InvariantCulture, PrefKeyMomentLastSaveDateTimeFormat, characterIndex);
    public static DateTime GetMomentLastSaveDateTime(int characterIndex) => GetDate(GetMomentLastSaveDateTimeKey(characterIndex));
    public static void UpdateMomentLastSaveDateTime(int characterIndex) => Preferences.SetText(GetMomentLastSaveDateTimeKey(characterIndex), DateTimeUtil.ToString(Clock.LocalNow));
    public static void ClearMomentLastSaveDateTime(int characterIndex) => Preferences.Delete(GetMomentLastSaveDateTimeKey(characterIndex));

    /// <summary>Writes the properties into the first map, or into a new one where there is none, and returns it.</summary>
    internal static Dictionary<string, string?> Merge(Dictionary<string, string?>? into, Dictionary<string, string?> properties)
    {
        into ??= [];
        foreach ((string name, string? value) in properties)
            into[name] = value;
        return into;
    }

    static DateTime GetDate(string key) => DateTimeUtil.ToDateTime(Preferences.GetText(key));
}
