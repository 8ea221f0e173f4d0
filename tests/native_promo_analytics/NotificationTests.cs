using System.Globalization;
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
        Assert.StartsWith("""
            {"notifications":[{"ID":"abc","IDNumber":-320589142,"BodyText":"Come and play!","ImageFile":null,"SoundFile":null,
            "m_ScheduledTimeInvariantString":"2030-05-01T10:10:00.0000000Z","m_Keys":["Action"],"m_Values":["open the box"]},{
            """.ReplaceLineEndings(""), Preferences.GetText(Key));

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

    /// <summary>The clock on the wall changes during the night of the second time.</summary>
    [Theory]
    [InlineData(-8, 0)]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(1, 178 * 24 + 14.95)]
    [InlineData(5.5, 0)]
    [InlineData(13, 0)]
    public void A_reminder_comes_in_its_time_wherever_the_device_is(double hoursFromGreenwich, double hoursLater)
    {
        Time.DeviceZone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(hoursFromGreenwich), "here", "here", "summer here",
            [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1), LastSunday(2, 3), LastSunday(3, 10))]);
        Time.Skip(TimeSpan.FromHours(hoursLater));
        Service.InitializeService();
        DateTime soon = Clock.UtcNow.AddMinutes(5);
        DezoNotification changed = In(-60, "changed");
        changed.ScheduledTime = soon;
        foreach (DezoNotification notification in (DezoNotification[])[new("made", soon, ""), changed, new("here", TimeZoneInfo.ConvertTimeFromUtc(soon, Time.DeviceZone), "")])
            Service.ScheduleNotification(notification);
        // As it was stored before, with the zone forgotten.
        string stored = Preferences.GetText(Key);
        Preferences.SetText(Key, stored.Replace(soon.ToString("o"), soon.ToString(CultureInfo.InvariantCulture)));
        Service.InitializeService();
        Assert.Equal(["made", "changed", "here"], Service.CurrentScheduledNotifications.Select(static item => item.ID));

        Preferences.SetText(Key, stored);
        Time.Skip(TimeSpan.FromMinutes(6));
        Service.InitializeService();
        Assert.Empty(Service.CurrentScheduledNotifications);

        static TimeZoneInfo.TransitionTime LastSunday(int hour, int month) => TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new(1, 1, 1, hour, 0, 0), month, 5, DayOfWeek.Sunday);
    }

    /// <summary>A title that reminds of tea, and begins before anybody has prepared the service.</summary>
    [Fact]
    public void A_title_takes_back_its_own_reminders_whenever_the_list_was_read()
    {
        Service.ScheduleNotification(In(10, "tea"));
        Service.ScheduleNotification(In(10, "somebody else's"));
        BeginAgain();
        TeaTime title = new SceneObject("title").Add<TeaTime>();
        Tick();
        Service.InitializeService();
        title.RemovePreviouslyScheduledNotifications();
        Service.ScheduleNotification(title.GetNotification());
        Assert.Equal(["somebody else's 10:10", "tea 10:30"], Service.CurrentScheduledNotifications.Select(static item => $"{item.ID} {item.ScheduledTime:HH:mm}"));
    }

    sealed class TeaTime : NotificationSchedulerBase<int>, INotification<int>
    {
        public bool OnFireNotificationCheck(int arg) => true;
        public DezoNotification GetNotification() => In(30, "tea");
        public string GetUniqueID() => "tea";

        protected override void OnInitialize()
        {
            Notifications.Add(this);
            base.OnInitialize();
        }
    }
}
