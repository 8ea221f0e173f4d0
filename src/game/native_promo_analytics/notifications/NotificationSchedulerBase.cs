namespace DezoBiz;

/// <summary>Something that a title may want to remind of.</summary>
public interface INotification<T>
{
    bool OnFireNotificationCheck(T arg);
    DezoNotification GetNotification();
    string GetUniqueID();
}

/// <summary>The base for titles with several notifications: it knows which are scheduled from earlier sessions.</summary>
public abstract class NotificationSchedulerBase<T> : Component
{
    public List<INotification<T>> Notifications { get; } = [];
    public List<DezoNotification> ScheduledNotifications { get; } = [];

    protected override void Start() => OnInitialize();

    protected virtual void OnInitialize() => ScheduledNotifications.AddRange(
        (NotificationService.Instance?.CurrentScheduledNotifications ?? []).Where(stored => Notifications.Exists(source => source.GetUniqueID() == stored.ID)));

    public void RemovePreviouslyScheduledNotifications()
    {
        for (int i = ScheduledNotifications.Count - 1; i >= 0; i--)
            NotificationService.Instance?.RemoveAndCancelNotification(ScheduledNotifications[i]);
        ScheduledNotifications.Clear();
    }
}
