/*
 * Passes events, timings and properties on to the controller's analytics, and drops them while
 * there is none. The Decorate methods only prepare names and values; TrackEvent sends what it is
 * given unchanged, so the caller has to decorate first.
 */
using System.Globalization;
using DezoBiz;
using DezoCore.Resources;
using DezoStore;

namespace StandaloneStore;

/// <summary>Sends the events of a build with one title to the statistics. Their names say where they come from, and all values are sent as texts.</summary>
public sealed class StandaloneStoreAnalyticsTracker : IStoreAnalyticsTracker
{
    public const string AnalyticsPrefix = "[Standalone]";

    public void TrackEvent(string eventName, Dictionary<string, object?> eventInfo) => Controller.Instance?.Analytics?.TrackEvent(eventName, eventInfo);
    public void TimeEvent(string eventName) => Controller.Instance?.Analytics?.TimeEvent(eventName);
    public void SetProperty(string propertyName, object? propertyValue) => Controller.Instance?.Analytics?.SetProperty(propertyName, propertyValue);

    public string DecorateEventName(string eventName) => $"{AnalyticsPrefix} {eventName}";

    public Dictionary<string, object?> DecorateEventInfo(string eventName, Dictionary<string, object?>? eventInfo) =>
        eventInfo?.ToDictionary(static pair => pair.Key, static pair => (object?)ToText(pair.Value)) ?? [];

    /// <summary>
    /// A reference with guid "ab12" and path "Art/Boat.mesh" becomes "ab12 (Boat)"; one that lacks
    /// either gives null. Other nulls become empty texts. The invariant culture keeps 1.5 as "1.5"
    /// on devices in every language.
    /// </summary>
    static string? ToText(object? value) => value switch
    {
        IResourceReference { Guid: { Length: > 0 } guid, AssetPath: { Length: > 0 } path } => $"{guid} ({Path.GetFileNameWithoutExtension(path)})",
        IResourceReference => null,
        string[] texts => string.Join(',', texts),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
