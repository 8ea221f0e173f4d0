namespace DezoBiz;

/// <summary>What a system has to do that shows numbers on the icons of apps.</summary>
public interface IBadgeNotificationPlatform : IAnalyticsObserver
{
    void RegisterForBadgeNotifications();
    void ScheduleBadgeNotification(int number, DateTime date);
    void OnPauseChanged(bool isPaused);
    void TearDown();
}

/// <summary>A system that shows no numbers on the icons of apps.</summary>
sealed class BadgeNotificationMockPlatform : IBadgeNotificationPlatform
{
    public BadgeNotificationMockPlatform() => Log.Info("Badge Notification - Mock Platform");

    public int Priority => 0;
    public void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo) { }
    public void RegisterForBadgeNotifications() { }
    public void ScheduleBadgeNotification(int number, DateTime date) { }
    public void OnPauseChanged(bool isPaused) { }
    public void TearDown() { }
}

/// <summary>Numbers on the game's icon, and how often they were what brought a child back.</summary>
public static class BadgeNotification
{
    static readonly PerSession<IBadgeNotificationPlatform> s_Platform = new(static () => new BadgeNotificationMockPlatform());
    static readonly PerSession<string?> s_EventAppExit = new();

    /// <summary>The name of the event that is sent when the game is left: the only one to which the system adds what it knows.</summary>
    public static string? EventAppExit { get => s_EventAppExit.Value; set => s_EventAppExit.Value = value; }

    public static int Priority => s_Platform.Value.Priority;

    public static void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        if (string.IsNullOrEmpty(EventAppExit))
            Log.Warning("[Badge Notification] Unable to track Analytic event AppExit because BadgeNotification.EventAppExit was never set.");
        else if (eventName == EventAppExit)
            s_Platform.Value.OnTrackEvent(eventName, eventInfo);
    }

    public static void RegisterForBadgeNotifications() => s_Platform.Value.RegisterForBadgeNotifications();
    public static void ScheduleBadgeNotification(int number, DateTime date) => s_Platform.Value.ScheduleBadgeNotification(number, date);
    public static void OnPauseChanged(bool isPaused) => s_Platform.Value.OnPauseChanged(isPaused);
    public static void TearDown() => s_Platform.Value.TearDown();
}
