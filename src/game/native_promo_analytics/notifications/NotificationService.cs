using System.Text.Json;
using DezoUtils;

namespace DezoBiz;

/// <summary>
/// Remembers which notifications are still to come, and says, when the game is left, which of them had opened it. Ready for a title
/// that has something to tell; until one calls <see cref="InitializeService"/>, it does nothing.
/// </summary>
public sealed class NotificationService : Component, IAnalyticsObserver
{
    const string ObjectName = "[ Notification Service - Singleton ]";
    const string CampaignKey = "Notification Campaign", ActionKey = "Notification Action", ActionData = "Action";

    List<DezoNotification>? m_CurrentScheduledNotifications;
    string m_AnalyticsEventName = AnalyticsController.APP_EXIT;

    public static NotificationService? Instance
    {
        get
        {
            NotificationService? service = Persistent<NotificationService>.Instance;
            service?.Name = ObjectName;
            return service;
        }
    }

    /// <summary>The key of the preference that keeps the list.</summary>
    public string PreferenceKey { get; private set; } = KeyOf("Zumara");

    public int Priority => 0;

    /// <summary>The notification that has opened the game.</summary>
    public DezoNotification? LastFiredNotification { get; set; }

    /// <summary>Called by the system when a notification leads to a certain place in the game.</summary>
    public Action<string>? HandleDeepLinkAction { get; set; }

    public IReadOnlyList<DezoNotification> CurrentScheduledNotifications => List;

    List<DezoNotification> List => m_CurrentScheduledNotifications ??= Load();

    public void InitializeService(string prefix = "Zumara", string analyticsEvent = AnalyticsController.APP_EXIT)
    {
        (PreferenceKey, m_AnalyticsEventName) = (KeyOf(prefix), analyticsEvent);
        AnalyticsController.AddObserver(this);
        m_CurrentScheduledNotifications = Load();
        NotificationUtil.RequestAuthorizationWithOptions();
        PerformNotificationsCheck();
    }

    /// <summary>
    /// Puts a notification on the list, and has the system show it at its time. One whose time is over or that is on the list already is
    /// passed over.
    /// </summary>
    public void ScheduleNotification(DezoNotification notification)
    {
        if (notification.IsOver || List.Exists(other => other.ID == notification.ID))
            return;
        List.Add(notification);
        Save();
        NotificationUtil.ScheduleNotification(notification);
    }

    /// <summary>
    /// Takes the notification with the same ID off the list, which may have been read anew since the given one was on it. The list is stored
    /// with its next change. False when none was on it.
    /// </summary>
    public bool RemoveAndCancelNotification(DezoNotification notification)
    {
        int place = List.FindIndex(other => other.ID == notification.ID);
        if (place >= 0)
            List.RemoveAt(place);
        NotificationUtil.CancelNotification(notification);
        return place >= 0;
    }

    /// <summary>Forgets the notifications whose time is over.</summary>
    public void PerformNotificationsCheck()
    {
        for (int i = List.Count - 1; i >= 0; i--)
        {
            if (List[i].IsOver)
                RemoveAndCancelNotification(List[i]);
        }
        Save();
    }

    public void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        if (eventName != m_AnalyticsEventName || LastFiredNotification is not { } fired)
            return;
        eventInfo[CampaignKey] = fired.ID;
        if (fired.GetExtraData()?.TryGetValue(ActionData, out string? action) == true)
            eventInfo[ActionKey] = action;
        LastFiredNotification = null;
    }

    protected override void Paused(bool isPaused)
    {
        if (!isPaused)
            PerformNotificationsCheck();
    }

    static string KeyOf(string prefix) => $"{prefix}.Notifications.NotificationService";

    void Save()
    {
        Preferences.SetText(PreferenceKey, JsonConvert.SerializeObject(new DezoNotificationData { notifications = List }));
        Preferences.Save();
    }

    List<DezoNotification> Load()
    {
        try
        {
            return JsonConvert.DeserializeObject<DezoNotificationData>(Preferences.GetText(PreferenceKey))?.notifications ?? [];
        }
        catch (JsonException exception)
        {
            Log.Warning($"The scheduled notifications can't be read and start empty: {exception.Message}");
            return [];
        }
    }
}
