using DezoBiz;

namespace Tests.NativePromoAnalytics;

/// <summary>What is still to be told, whether the game runs or not.</summary>
public sealed class NotificationTests : StatisticsSession
{
    const string Key = "Zumara.Notifications.NotificationService";

    static NotificationService Service => NotificationService.Instance!;

    static DezoNotification In(float minutes, string id, string text = "Come and play!") =>
        new(id, Clock.LocalNow.AddMinutes(minutes), text, new Dictionary<string, string> { ["Action"] = "open the box" });

    [Fact]
    public void Each_is_on_the_list_once_until_its_time_is_over()
    {
        Service.InitializeService();
        foreach (DezoNotification notification in (DezoNotification[])[In(-0.1f, "late"), In(10, "abc"), In(20, "abc", "Again!"), In(30, "tea")])
            Service.ScheduleNotification(notification);
        Assert.Equal(["abc", "tea"], Service.CurrentScheduledNotifications.Select(static item => item.ID));
        Assert.StartsWith("""{"notifications":[{"ID":"abc","IDNumber":-320589142,"BodyText":"Come and play!","ImageFile":null,"SoundFile":null,"m_ScheduledTimeInvariantString":"2030-05-01T10:10:00.0000000Z","m_Keys":["Action"],"m_Values":["open the box"]},{""", Preferences.GetText(Key));

        Session.Pause(true);
        Time.Skip(TimeSpan.FromMinutes(15));
        Session.Pause(false);
        BeginAgain();
        DezoNotification left = Assert.Single(Service.CurrentScheduledNotifications);
        Assert.Equal(("tea", "01-05-2030 10:30:00"), (left.ID, left.ScheduledTimeString));
        Assert.True(Service.RemoveAndCancelNotification(left));
        Assert.False(Service.RemoveAndCancelNotification(left));

        Preferences.SetText(Key, "{\"notifications\":");
        Service.InitializeService();
        Assert.Empty(Service.CurrentScheduledNotifications);
        Assert.Single(TakeLog());
    }

    [Fact]
    public void The_one_that_opened_the_game_is_named_once()
    {
        Prepare();
        Begin();
        Service.InitializeService();
        Service.LastFiredNotification = In(1, "abc");
        AnalyticsController.TrackEvent("Picnic", new Dictionary<string, object?>());
        for (int i = 0; i < 2; i++)
            Session.Pause(true);
        Assert.Equal([false, true, false], Kept.Skip(1)
            .Select(static line => line.GetProperty("properties").GetRawText().Contains("\"Notification Campaign\":\"abc\",\"Notification Action\":\"open the box\"")));
    }
}
