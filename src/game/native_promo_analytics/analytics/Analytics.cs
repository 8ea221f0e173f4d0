using System.Collections;

namespace DezoBiz;

/// <summary>
/// Sends what is tracked on its way: to the device, where it has a <see cref="DezoBiz.Native"/> side, or else over the network.
/// Unless the build's settings ask for it, nothing is sent and nothing kept.
/// </summary>
public sealed partial class Analytics : Component
{
    /// <summary>The first event has been announced, and with it who sends it.</summary>
    public bool MixpanelInitialized { get; private set; }

    /// <summary>The device knows for whom it keeps events.</summary>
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

    /// <summary>The next event of that name says how long it took. Only the device can do that.</summary>
    public void TimeEvent(string eventName)
    {
        if (IsReady())
            Native?.MixpanelTimeEvent(eventName);
    }

    /// <summary>Nothing of what the device holds back may be lost from here on.</summary>
    public void ArchiveEvents()
    {
        if (IsReady())
            Native?.MixpanelArchiveEvents();
    }

    public void SaveEventInfoToNative(string eventName, IDictionary<string, object?>? eventInfo) => IsReady();

    /// <summary>From now on, every event has it.</summary>
    public void SetProperty(string key, object? value)
    {
        MixpanelProperties[key] = value;
        ConfigureMixpanel();
    }

    /// <summary>False while there are to be no statistics. The first event doesn't leave before it is known who sends it.</summary>
    bool IsReady()
    {
        if (Options is null or { Mode: AnalyticsMode.Disabled })
            return false;
        if (!MixpanelInitialized)
        {
            // Before the routine: it can send an event itself, a crash of the last session.
            MixpanelInitialized = true;
            StartRoutine(ConfigureMixpanelAsync());
        }
        return true;
    }

    /// <summary>Once at once, and again when it is known which other titles there are.</summary>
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
