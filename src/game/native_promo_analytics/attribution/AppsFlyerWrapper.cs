using System.Collections;
using System.Text.Json;
using DezoUtils;

namespace DezoBiz;

/// <summary>
/// Asks once where the installation came from, and keeps the answer. A minute later at the latest, the service is told to forget who
/// asked.
/// </summary>
public static class AppsFlyerWrapper
{
    public const string EmptyJson = "{}";
    public const string HasReceivedConversionDataKey = "Zumara.AppsFlyer.HasReceivedConversionData", ConversionJsonPrefKey = "Zumara.AppsFlyer.ConversionDataJson";
    const string AppsFlyerTrackerCallbacksObjectName = "AppsFlyerTrackerCallbacks", RawDataEvent = "AppsFlyer Raw Data", RawDataKey = "AppsFlyer-Json";
    const string AdvertisingIdentifier = "idfa";
    const float CoppaDelayDurationSeconds = 60;

    sealed class State
    {
        public Action<bool, ConversionData>? Received;
        public Action<string>? Failed;
        public AppsFlyerData? Keys;
        public AppsFlyerListener? Listener;
        public Routine? Delay;
        public bool IsInProgress;
        public IAppsFlyerPlatform Platform = new AppsFlyerMockPlatform();
    }

    static readonly PerSession<State> s_State = new(static () => new());

    static State Now => s_State.Value;

    /// <summary>
    /// Raised with where the installation came from, and whether this is the first answer on it. Without one in time, the data says
    /// nothing.
    /// </summary>
    public static event Action<bool, ConversionData>? OnConversionDataReceived { add => Now.Received += value; remove => Now.Received -= value; }

    public static event Action<string>? OnConversionDataError { add => Now.Failed += value; remove => Now.Failed -= value; }

    /// <summary>Hears the service's answers; none before the first request.</summary>
    public static AppsFlyerListener? SDKListener => Now.Listener.OrNull();

    public static bool RequestInProgress => Now.IsInProgress;

    /// <summary>The service that is asked. Unless another one is set, it is a stand-in that knows nothing.</summary>
    public static IAppsFlyerPlatform Platform { get => Now.Platform; set => Now.Platform = value; }

    public static bool HasCachedConversionData => Preferences.Has(HasReceivedConversionDataKey);

    public static void SetAPIKeys(AppsFlyerData keys) => Now.Keys = keys;

    public static ConversionData? LoadCachedConversionData() =>
        HasCachedConversionData ? new(Preferences.GetText(ConversionJsonPrefKey, EmptyJson)) : null;

    /// <summary>Asks where the installation came from. Without keys, nothing happens.</summary>
    public static void LoadConversionData()
    {
        if (Now.IsInProgress || Now.Keys is not { } keys)
            return;
        Now.IsInProgress = true;
        if (Now.Listener is null)
        {
            SceneObject home = new(AppsFlyerTrackerCallbacksObjectName);
            home.KeepAcrossLoads();
            AppsFlyerListener listener = Now.Listener = home.Add<AppsFlyerListener>();
            (listener.OnConversionDataReceivedSuccess, listener.OnConversionDataReceivedFailed) = (OnSuccess, OnFailure);
            Platform.Initialize(keys.AndroidApiKey, keys.AndroidAppId, listener);
        }
        Now.Delay?.Stop();
        Now.Delay = SDKListener?.StartRoutine(EndInTime());
    }

    static void OnSuccess(string json)
    {
        Log.Guard(() => AnalyticsController.TrackEvent(RawDataEvent, new OrderedDictionary<string, object?> { [RawDataKey] = WithoutAdvertisingIdentifier(json) }));
        Preferences.SetText(ConversionJsonPrefKey, json);
        End(json);
    }

    static void OnFailure(string error)
    {
        Finish();
        Log.GuardEach(Now.Failed, handler => handler(error));
    }

    static IEnumerator EndInTime()
    {
        yield return Wait.Seconds(CoppaDelayDurationSeconds);
        End(EmptyJson);
    }

    static void End(string json)
    {
        Now.Delay?.Stop();
        bool isFirst = !HasCachedConversionData;
        Preferences.SetInt(HasReceivedConversionDataKey, 1);
        Preferences.Save();
        Finish();
        ConversionData data = new(json);
        Log.GuardEach(Now.Received, handler => handler(isFirst, data));
    }

    /// <summary>Ends the request: whatever the service says later is heard by nobody. After a failure the minute runs on, since only its end says that there is no campaign.</summary>
    static void Finish()
    {
        if (SDKListener is { } listener)
            (listener.OnConversionDataReceivedSuccess, listener.OnConversionDataReceivedFailed) = (null, null);
        Platform.EnableCoppaCompliance();
        Now.IsInProgress = false;
    }

    /// <summary>An answer as the statistics may have it: without the advertising identifier, which follows a person from app to app. Of one that can't be searched for it, nothing is left.</summary>
    static string WithoutAdvertisingIdentifier(string json)
    {
        try
        {
            if (JsonConvert.DeserializeObject<Dictionary<string, object?>>(json) is not { } data)
                return EmptyJson;
            return data.Remove(AdvertisingIdentifier) ? JsonConvert.SerializeObject(data) : json;
        }
        catch (JsonException)
        {
            return EmptyJson;
        }
    }
}
