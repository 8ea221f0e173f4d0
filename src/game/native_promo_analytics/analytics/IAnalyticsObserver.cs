namespace DezoBiz;

/// <summary>
/// Adds to an event what only it knows. Those with a lower priority come first. Components below the analytics controller or below
/// the current scene's controller are found by themselves; others are added with <see cref="AnalyticsController.AddObserver"/>.
/// </summary>
public interface IAnalyticsObserver
{
    int Priority { get; }

    /// <param name="eventInfo">The event's properties; what is left in them is sent.</param>
    void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo);
}
