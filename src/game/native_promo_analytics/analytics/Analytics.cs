using System.Collections;

namespace DezoBiz;

/// <summary>
/// Sends what is tracked on its way: to the device, where it has a <see cref="DezoBiz.Native"/> side, or else over the network.
/// Unless the build's settings ask for it, nothing is sent and nothing kept.
/// </summary>
public sealed partial class Analytics : Component
{
    /// <summary>Whether the statistics have begun, which they do with the first event.</summary>
    public bool MixpanelInitialized { get; private set; }

    /// <summary>Whether the device knows for whom it keeps events.</summary>
    public bool MixpanelNativeInitialized { get; private set; }

    public static AnalyticsOptions? Options => Controller.Instance?.AnalyticsOptions;
    public static Native? Native => Controller.Instance?.Native;
    public static Service? Service => Controller.Instance?.Service;

    public static string? MixpanelToken => Options switch
    {
        { Mode: AnalyticsMode.Production } options => options.TokenRelease,
        { Mode: AnalyticsMode.Development } options => options.TokenDebug,
        _ => null,
    };

    public static string? MixpanelId => Native?.VendorId;

    public void TrackEvent(string eventName, IDictionary<string, object?>? eventInfo = null)
    {
        if (!IsReady())
            return;
        if (Native is { } native)
            native.MixpanelEvent(eventName, eventInfo);
        else
            Mixpanel.SendEvent(eventName, eventInfo);
    }

    /// <summary>Has the next event of that name say how long it took. Only the device can do that.</summary>
    public void TimeEvent(string eventName)
    {
        if (IsReady())
            Native?.MixpanelTimeEvent(eventName);
    }

    /// <summary>Has the device write down the events that it holds back, so that none of them can be lost any more.</summary>
    public void ArchiveEvents()
    {
        if (IsReady())
            Native?.MixpanelArchiveEvents();
    }

    public void SaveEventInfoToNative(string eventName, IDictionary<string, object?>? eventInfo) => IsReady();

    /// <summary>Gives a property to every event from now on.</summary>
    public void SetProperty(string key, object? value)
    {
        MixpanelProperties[key] = value;
        ConfigureMixpanel();
    }

    /// <summary>Whether there are to be statistics. The first call configures them, so that no event leaves before it is known who sends it.</summary>
    bool IsReady()
    {
        if (Options is null or { Mode: AnalyticsMode.Disabled })
            return false;
        if (!MixpanelInitialized)
        {
            // Set before the routine, which can send an event itself: a crash of the last session.
            MixpanelInitialized = true;
            StartRoutine(ConfigureMixpanelAsync());
        }
        return true;
    }

    /// <summary>Configures the statistics at once, and again when it is known which other titles there are.</summary>
    public IEnumerator ConfigureMixpanelAsync()
    {
        if (Service is not { } service)
            yield break;
        bool wasLoaded = service.IsLoaded;
        ConfigureMixpanel();
        if (wasLoaded)
            yield break;
        while (!service.IsLoaded)
            yield return null;
        ConfigureMixpanel();
    }

    public void ConfigureMixpanel()
    {
        if (Native is { } native)
        {
            if (!MixpanelNativeInitialized)
            {
                MixpanelNativeInitialized = true;
                native.MixpanelToken = MixpanelToken;
                native.MixpanelId = MixpanelId;
                MixpanelCrashReporter.Initialize();
            }
            native.MixpanelProperties = MixpanelProperties;
            return;
        }
        (Mixpanel.Token, Mixpanel.DistinctID) = (MixpanelToken, MixpanelId);
        Mixpanel.SuperProperties.Clear();
        foreach ((string key, object? value) in MixpanelProperties)
            Mixpanel.SuperProperties.Add(key, value);
    }
}
