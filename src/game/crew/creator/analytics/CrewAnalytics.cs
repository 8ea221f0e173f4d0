using System.Globalization;
using DezoBiz;

namespace DezoCrew.Analytics;

/// <summary>Where a build takes statistics of the creator. As delivered it takes none, and nothing is collected for it.</summary>
public static class CrewAnalyticsConfig
{
    static readonly PerSession<Action<string, IDictionary<string, object?>>?> s_TrackEvent = new();
    static readonly PerSession<Action<string>?> s_TimeEvent = new();
    static readonly PerSession<Func<string>?> s_CreatorExitEventName = new();

    /// <summary>Sends an event.</summary>
    public static Action<string, IDictionary<string, object?>>? TrackEventImpl { get => s_TrackEvent.Value; set => s_TrackEvent.Value = value; }

    /// <summary>Begins to measure how long it takes until that event is sent.</summary>
    public static Action<string>? TimeEventImpl { get => s_TimeEvent.Value; set => s_TimeEvent.Value = value; }

    public static Func<string>? CreatorExitEventNameFunc { get => s_CreatorExitEventName.Value; set => s_CreatorExitEventName.Value = value; }
}

/// <summary>Sums up a visit to the creator in one event. The observers below it add what they have seen.</summary>
public sealed class CrewAnalytics : Component
{
    public const string DefaultCreatorExitEventName = "Creator Exit";

    static readonly PerSession<CrewAnalytics?> s_Instance = new();

    /// <summary>The statistics of the latest creator.</summary>
    public static CrewAnalytics? Instance => s_Instance.Value.OrNull();

    public static Func<string>? CreatorExitEventNameFunc { get => CrewAnalyticsConfig.CreatorExitEventNameFunc; set => CrewAnalyticsConfig.CreatorExitEventNameFunc = value; }

    public static string CreatorExitEventName => CreatorExitEventNameFunc?.Invoke() ?? DefaultCreatorExitEventName;

    public static void TrackCreatorStart() => CrewAnalyticsConfig.TimeEventImpl?.Invoke(CreatorExitEventName);

    public static void TrackCreatorExit() => TrackEvent(CreatorExitEventName);

    public static void TrackEvent(string name)
    {
        if (CrewAnalyticsConfig.TrackEventImpl is not { } send)
            return;
        OrderedDictionary<string, object?> properties = new() { ["Name"] = name, ["Crew Character Number"] = CrewProjectConfig.CreatorConfig.SelectedCharacterIndex };
        foreach (IAnalyticsObserver observer in (Instance?.FindAllBelow<IAnalyticsObserver>() ?? []).OrderBy(static observer => observer.Priority))
            observer.OnTrackEvent(name, properties);
        send(name, properties);
    }

    /// <summary>Writes the properties of an event on one line, for logs.</summary>
    public static string DictionaryToString(IDictionary<string, object?> properties) => properties.Count == 0
        ? "{}"
        : $"{{ {string.Join(", ", properties.Select(static entry => $"\"{entry.Key}\" : {ToText(entry.Value)}"))} }}";

    protected override void Wake() => s_Instance.Value = this;

    protected override void Destroyed()
    {
        if (s_Instance.Value == this)
            s_Instance.Value = null;
    }

    static string ToText(object? value) => value switch
    {
        null => "null",
        string text => $"\"{text}\"",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
