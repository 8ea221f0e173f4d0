/*
 * Turns conversion data into event properties by two paths: cached data at once in Initialize, a
 * fresh answer through the wrapper's event. Both end in SetSuperProperties, which hands each
 * filled field to Analytics.SetProperty, so that later events carry it. Initialize has to run
 * before the answer arrives, or it goes unheard here.
 */
namespace DezoBiz;

/// <summary>Tells the statistics which campaign has brought the game onto the device, if one has.</summary>
public static class AppsFlyerAnalyticsBridge
{
    const string AttributionEventName = "AppsFlyer Attribution";

    /// <param name="cached">What an earlier session has learned.</param>
    public static void Initialize(ConversionData? cached)
    {
        // Removing first keeps a repeated Initialize from subscribing twice and handling one
        // answer twice.
        AppsFlyerWrapper.OnConversionDataReceived -= TrackConversionEvent;
        AppsFlyerWrapper.OnConversionDataReceived += TrackConversionEvent;
        if (cached is not null)
            SetSuperProperties(cached);
    }

    static void TrackConversionEvent(bool isFirstDataResponse, ConversionData conversionData)
    {
        AppsFlyerWrapper.OnConversionDataReceived -= TrackConversionEvent;
        if (conversionData.IsOrganicInstall)
            return;
        // The event has to go before SetSuperProperties: over the network, Mixpanel.SendEvent
        // throws when a property such as AppsFlyer-Status is already a super property.
        if (isFirstDataResponse)
            Log.Guard(() => AnalyticsController.TrackEvent(AttributionEventName, BuildAnalyticParametersFromData(conversionData)));
        SetSuperProperties(conversionData);
    }

    static void SetSuperProperties(ConversionData conversionData)
    {
        if (conversionData.IsOrganicInstall)
            return;
        foreach ((string key, object? value) in BuildAnalyticParametersFromData(conversionData))
            Controller.Instance?.Analytics?.SetProperty(key, value);
    }

    static OrderedDictionary<string, object?> BuildAnalyticParametersFromData(ConversionData data)
    {
        (string Key, string? Value)[] all =
        [
            ("AppsFlyer-ClickTime", data.ClickTime),
            ("AppsFlyer-Status", data.Status),
            ("AppsFlyer-ClickId", data.ClickId),
            ("AppsFlyer-CostCents", data.CostCentsUSD),
            ("AppsFlyer-InstallTime", data.InstallTime),
            ("AppsFlyer-Campaign", data.CampaignName),
            ("AppsFlyer-MediaSource", data.MediaSource),
            ("AppsFlyer-OriginalCost", data.OriginalCost),
            ("AppsFlyer-RedirectUrl", data.RedirectUrl),
        ];
        // Null and empty values are dropped: with only Status and CampaignName filled, two pairs
        // remain.
        return new(all.Where(static item => !string.IsNullOrEmpty(item.Value)).Select(static item => KeyValuePair.Create(item.Key, (object?)item.Value)));
    }
}
