namespace DezoBiz;

/// <summary>The properties of an event for the <see cref="FirebaseWrapper"/>.</summary>
public sealed class FirebaseEvent
{
    public void AddParameter(string name, string value) { }
    public void AddParameter(string name, long value) { }
    public void AddParameter(string name, double value) { }
}

/// <summary>A second service for statistics. It is switched off: it only says what it would do.</summary>
public static class FirebaseWrapper
{
    public static void Initialize() => Log.Info("[Firebase] Initializing - Firebase is disabled");
    public static void SendEvent(string eventName, FirebaseEvent firebaseEvent) => Log.Info($"[Firebase] Sending Custom Event {eventName} - Firebase is disabled");
    public static void EnableCollection() { }
    public static void DisableCollection() { }
}
