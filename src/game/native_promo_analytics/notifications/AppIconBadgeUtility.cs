namespace DezoBiz;

/// <summary>What a title can ask about the number on its icon. Here the icon has none.</summary>
public static class AppIconBadgeUtility
{
    static readonly PerSession<Action?> s_Register = new(), s_DidRegister = new();

    public static int ElapsedDaysSinceBadgeShown => 0;
    public static bool WasBadgeShown => false;
    public static int NumberOfTimesBadgeShown => 0;

    public static Action? RegisterBadgeNotificationAction { get => s_Register.Value; set => s_Register.Value = value; }
    public static Action? DidRegisterForBadgeNotificationAction { get => s_DidRegister.Value; set => s_DidRegister.Value = value; }

    public static void ScheduleBadgeNotification(int number, DateTime date) { }
    public static void CacheEventInfoIfBadgeWasShown() { }
    public static void ResetBadgeCounters() { }
    public static void CancelAllScheduledBadgeNotifications() { }
    public static void OnPauseChanged(bool isPaused) { }
}
