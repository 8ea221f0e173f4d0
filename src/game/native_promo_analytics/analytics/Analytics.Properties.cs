/*
 * Gathers the properties that describe the app, its device and its screen for analytics events.
 * The first read of MixpanelProperties collects them into m_Properties, and later reads return
 * that same dictionary, so a change that a caller makes in it stays. Two entries depend on the
 * service's config and are set anew at each read for which its list of apps is there.
 */
using DezoPlatform;

namespace DezoBiz;

// What every event says about the app and its device.
partial class Analytics
{
    const string ServerVersion = "X-Promo Server Version", InstalledApps = "Installed Apps";

    OrderedDictionary<string, object?>? m_Properties;

    public OrderedDictionary<string, object?> MixpanelProperties
    {
        get
        {
            // Collected only once, so facts such as the connection type and the screen's
            // orientation keep their values from the first read.
            m_Properties ??= CollectFacts();
            if (Service?.ConfigData is { Apps: { } apps } config)
            {
                m_Properties[ServerVersion] = config.WebServiceVersion;
                // Without a native side this is an empty list, but the key is still set.
                m_Properties[InstalledApps] = (Native?.CheckAppsAvailability(apps) ?? []).Where(static app => app.Installed).Select(static app => app.Name).ToList();
            }
            return m_Properties;
        }
    }

    /// <summary>Collects what every event says about the app and its device. Without a native side, what only the device knows is left out.</summary>
    static OrderedDictionary<string, object?> CollectFacts()
    {
        OrderedDictionary<string, object?> facts = [];
        Native? native = Native;
        DeviceScreen screen = DeviceProfile.Current.Screen;
        Add("App Name", PlatformUtil.GetSettings<ProductInfo>() is { } product ? $"{product.AnalyticsName}{PlatformUtil.ActivePlatform}" : "Unknown");
        Add("App Id", native?.BundleId);
        Add("Url Scheme", native?.UrlScheme);
        Add("Internet Connection Type", native?.InternetConnectionType);
        Add("Language Code", native?.Language);
        Add("Locale", native?.Locale);
        Add("Platform", Platform.GooglePlay.ToString());
        Add("Device Country Code", native?.Region);
        // Facts are set by key, so a feature replaces an earlier fact of the same name, and is
        // itself replaced by one added below.
        foreach ((string feature, string value) in native?.PlatformFeatures ?? [])
            Add(feature, value);
        Add("Screen Density", screen.Dpi);
        Add("Screen Orientation", screen.Orientation.ToString());
        Add("Screen Height px", screen.Height);
        Add("Screen Width px", screen.Width);
        Add("Timezone", native?.TimeZone);
        Add("Bundle Version", native?.BundleVersion);
        Add("Bundle Version Code", native?.BundleVersionCode);
        Add("X-Promo SDK Version", Version.Current);
        return facts;

        // A fact that is null leaves no key at all, while an empty text or a zero is still added.
        void Add(string key, object? fact)
        {
            if (fact is not null)
                facts[key] = fact;
        }
    }
}
