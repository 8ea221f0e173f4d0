namespace DezoBiz;

/// <summary>What a system that shows notifications has to do.</summary>
public interface INotificationUtilPlatform
{
    void RequestAuthorizationWithOptions();
    void ScheduleNotification(DezoNotification notification);
    void CancelNotification(DezoNotification notification);
}

/// <summary>A system that shows no notifications.</summary>
sealed class NotificationUtilMockPlatform : INotificationUtilPlatform
{
    public void RequestAuthorizationWithOptions() => Log.Info("Request Authorization With Options - Mock Platform");
    public void ScheduleNotification(DezoNotification notification) { }
    public void CancelNotification(DezoNotification notification) { }
}

public static class NotificationUtil
{
    static readonly INotificationUtilPlatform s_Platform = new NotificationUtilMockPlatform();

    public static void RequestAuthorizationWithOptions() => s_Platform.RequestAuthorizationWithOptions();

    public static void ScheduleNotification(DezoNotification? notification)
    {
        if (notification is null)
            Log.Warning("NotificationUtil.ScheduleNotification: notification = NULL");
        else
            s_Platform.ScheduleNotification(notification);
    }

    public static void CancelNotification(DezoNotification? notification)
    {
        if (notification is null)
            Log.Warning("NotificationUtil.CancelNotification: notification = NULL");
        else
            s_Platform.CancelNotification(notification);
    }
}
