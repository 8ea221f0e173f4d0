namespace DezoApp.ContentSettings;

/// <summary>What a title tells its content before it is entered: one asset of each class, until the next list replaces them all.</summary>
public static class ContentSettingsUtil
{
    static readonly PerSession<Dictionary<Type, DataAsset>?> s_ContentSettings = new();

    public static void SetContentSettings(IEnumerable<DataAsset?> contentSettings)
    {
        Dictionary<Type, DataAsset> settings = s_ContentSettings.Value = [];
        foreach (DataAsset? asset in contentSettings)
        {
            if (asset.Exists() && !settings.TryAdd(asset.GetType(), asset))
                Log.Warning($"[Content Settings Util] Content settings of type ({asset.GetType().FullName}) already exists, please check to see if you made duplicate entries", asset);
        }
    }

    /// <summary>The settings of exactly that class, not of one derived from it.</summary>
    public static T? GetContentSettings<T>() where T : DataAsset
    {
        if (s_ContentSettings.Value is not { } settings)
        {
            Log.Warning("[Content Settings Util] Content settings was never set, please call ContentSettingsUtil.SetContentSettings(contentSettings) before entering content");
            return null;
        }
        if (settings.TryGetValue(typeof(T), out DataAsset? found) && found.Exists())
            return (T)found;
        Log.Warning($"[Content Settings Util] Could not find type ({typeof(T)}) in the set Content Settings");
        return null;
    }
}
