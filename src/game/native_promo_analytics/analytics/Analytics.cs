namespace DezoBiz;

/// <summary>Sends what is tracked on its way.</summary>
public sealed class Analytics : Component
{
    public void TrackEvent(string eventName, Dictionary<string, object?>? eventInfo = null) { }
    public void TimeEvent(string eventName) { }
    public void ArchiveEvents() { }
    public void SaveEventInfoToNative(string eventName, Dictionary<string, object?>? eventInfo) { }
}
