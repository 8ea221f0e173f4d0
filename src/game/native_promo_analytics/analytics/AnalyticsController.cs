using System.Text;
using DezoCore.Resources;
using DezoNavigation;

namespace DezoBiz;

/// <summary>
/// The game's own statistics: it counts the launches, and says how long each stay lasted. Other events that go through here are
/// first shown to observers, who add what they know.
/// </summary>
public sealed class AnalyticsController : Component
{
    public const string APP_STARTED = "App Started", APP_EXIT = "App Exit";
    const string InstallTimeKey = "appInstallTime", LaunchesKey = "numberOfLaunches", CountProperty = "count";

    static readonly PerSession<AnalyticsController?> s_Instance = new();
    static readonly PerSession<List<IAnalyticsObserver>> s_Observers = new(static () => []);

    public static AnalyticsController? Instance => s_Instance.Value.OrNull();

    public static int AppLaunchCounter
    {
        get => Preferences.GetInt(LaunchesKey);
        set
        {
            Preferences.SetInt(LaunchesKey, value);
            Preferences.Save();
        }
    }

    /// <summary>When the game was first started, in seconds since 1970. Asking for the first time makes it now.</summary>
    public static int AppInstallTime
    {
        get
        {
            if (Preferences.GetInt(InstallTimeKey) == 0)
                Preferences.SetInt(InstallTimeKey, unchecked((int)(long)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds));
            return Preferences.GetInt(InstallTimeKey);
        }
    }

    /// <param name="reference">The controller's template, with observers on it.</param>
    public static void Init(IResourceReference reference)
    {
        CreateInstance(reference);
        TrackEventAppStarted();
        TimeEventAppExit();
    }

    public static void CreateInstance(IResourceReference reference)
    {
        if (Session.Current.IsQuitting || Instance is not null)
            return;
        ResourceReferenceLoaderRequest request = ResourceReferenceLoader.Load<SceneObject>(reference);
        if (!string.IsNullOrEmpty(request.error))
        {
            DebugContext.DezoBiz.Error(request.error);
            return;
        }
        if ((request.asset as SceneObject)?.Copy() is not { } made)
            return;
        made.KeepAcrossLoads();
        s_Instance.Value = made.Find<AnalyticsController>();
    }

    /// <summary>Counts the launch, and says so without asking observers: many of them aren't there yet.</summary>
    public static void TrackEventAppStarted()
    {
        _ = AppInstallTime;
        AppLaunchCounter++;
        Facade.TrackEvent(APP_STARTED, new OrderedDictionary<string, object?> { [CountProperty] = AppLaunchCounter });
    }

    public static void TimeEventAppExit() => Facade.TimeEvent(APP_EXIT);

    /// <summary>Tracks an event, after observers have added what they know. One that fails costs the event, and the caller hears of it.</summary>
    public static void TrackEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        CollectEventInfoFromAnalyticsObservers(eventName, eventInfo);
        Facade.TrackEvent(eventName, eventInfo);
        PrintEvent(eventName, eventInfo);
    }

    /// <summary>Has all observers add to an event what they know. Whoever is found in two places is asked twice.</summary>
    public static void CollectEventInfoFromAnalyticsObservers(string eventName, IDictionary<string, object?> eventInfo)
    {
        IEnumerable<IAnalyticsObserver> observers =
        [
            .. Instance?.FindAllBelow<IAnalyticsObserver>() ?? [],
            .. SceneNavigator.Instance?.CurrentSceneController.OrNull()?.FindAllBelow<IAnalyticsObserver>() ?? [],
            .. s_Observers.Value,
        ];
        foreach (IAnalyticsObserver observer in observers.OrderBy(static observer => observer.Priority))
            observer.OnTrackEvent(eventName, eventInfo);
    }

    public static void PrintEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        StringBuilder text = new($"Analytics - eventName: {eventName}");
        foreach ((string key, object? value) in eventInfo)
            text.Append($"\n{key} : {value}");
        DebugContext.DezoBiz.Info(text.ToString());
    }

    public static void AddObserver(IAnalyticsObserver observer) => s_Observers.Value.Add(observer);
    public static void RemoveObserver(IAnalyticsObserver observer) => s_Observers.Value.Remove(observer);

    /// <summary>Forgets how often the game was launched: the next launch counts as the first one. When it was installed stays known.</summary>
    public static void ClearPreferences() => Preferences.Delete(LaunchesKey);

    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            TrackEvent(APP_EXIT, new OrderedDictionary<string, object?>());
        else
            TimeEventAppExit();
    }
}
