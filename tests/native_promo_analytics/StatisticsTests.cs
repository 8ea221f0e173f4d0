using System.Text;
using DezoBiz;
using PaperTheatre;
using Server;

namespace Tests.NativePromoAnalytics;

/// <summary>What is counted, and by which road it leaves the game.</summary>
public sealed class StatisticsTests : StatisticsSession
{
    static readonly OrderedDictionary<string, object?> s_Nothing = [];

    [Theory]
    [InlineData("theatre", "content/app/scenes/Intro.scene")]
    [InlineData("meadow", "Intro")]
    public void The_game_says_that_it_has_started_and_where_it_was_left(string edition, string scene)
    {
        Beginning.Run(Edition.All[edition]);
        SwitchOn(AnalyticsMode.Development);
        Tick(60);
        Session.Pause(true);
        Assert.Equal(["App Started", "App Exit"], KeptNames);
        Assert.Equal((1, scene), (Kept[0].GetProperty("properties").GetProperty("count").GetInt32(), Kept[1].GetProperty("properties").GetProperty("Scene").GetString()));
    }

    [Theory]
    [InlineData(AnalyticsMode.Disabled, true, null)]
    [InlineData(AnalyticsMode.Disabled, false, null)]
    [InlineData(AnalyticsMode.Development, true, null)]
    [InlineData(AnalyticsMode.Production, true, null)]
    [InlineData(AnalyticsMode.Development, false, DebugToken)]
    [InlineData(AnalyticsMode.Production, false, ReleaseToken)]
    public void An_event_takes_one_road_or_none(AnalyticsMode mode, bool isNative, string? sentToken)
    {
        Prepare(mode, isNative);
        Begin();
        AnalyticsController.TrackEvent("Picnic", new Dictionary<string, object?>());
        Session.Pause(true);
        Tick(60);
        string[] all = ["App Started", "Picnic", "App Exit"];
        Assert.Equal(mode != AnalyticsMode.Disabled && isNative ? all : [], KeptNames);
        BeginAgain();
        Assert.Equal(sentToken is null ? 0 : all.Length, Server.Requests.Count);
        Assert.All(Server.Statistics.Events, text => Assert.Contains($"\"token\":\"{sentToken}\"", text));
    }

    [Fact]
    public void Developers_can_read_which_events_come_as_far_as_the_device()
    {
        Prepare();
        Begin();
        LogBook book = new();
        Log.Handler = book;
        Analytics.Native!.EnableDebugMode();
        Analytics.Native.MixpanelEvent("Picnic", new Dictionary<string, object?> { ["guest"] = "Zoë" });
        Analytics.Native.DisableDebugMode();
        Analytics.Native.MixpanelEvent("Nap", null);
        Log.Handler = this;
        Assert.Equal(["[Native] Picnic"], book.Texts);
    }

    [Fact]
    public void A_request_has_each_byte_in_its_place()
    {
        Prepare(isNative: false);
        Preferences.SetText("mixpanel_distinct_id", "d7a2f0a4-5b8e-4c52-9d5f-0d6c3a1e8b77");
        Begin();
        Facade.TrackEvent("Tea > ~~~ ?", new OrderedDictionary<string, object?> { ["cups"] = 3, ["sugar"] = 2.5f, ["guests"] = new List<string> { "Zoë", "+" }, ["cake"] = null, ["late"] = true });
        Until("both have come", () => Server.Statistics.Events.Count == 2);

        string common = """
            "distinct_id":"d7a2f0a4-5b8e-4c52-9d5f-0d6c3a1e8b77","token":"0123456789abcdef0123456789abcdef","App Name":"paper-theatreGooglePlay",
            "Platform":"GooglePlay","Screen Density":240.0,"Screen Orientation":"LandscapeLeft","Screen Height px":800,"Screen Width px":1280,
            "X-Promo SDK Version":5
            """.ReplaceLineEndings("");
        string[] expected =
        [
            $$$"""{"event":"App Started","properties":{{{{common}}},"count":1}}""",
            $$$"""{"event":"Tea > ~~~ ?","properties":{{{{common}}},"cups":3,"sugar":2.5,"guests":["Zoë","+"],"cake":null,"late":true}}""",
        ];
        string[] encoded = [.. expected.Select(static text => Convert.ToBase64String(Encoding.UTF8.GetBytes(text)))];
        Assert.Contains('+', encoded[1]);
        Assert.Equal(encoded.Select(static text => $"GET /track/?data={text.Replace("+", "%2B")}").Order(),
            Server.Requests.Select(static request => $"{request.Method} {request.Path}{request.Query}").Order());
        Assert.Equal(expected.Order(), Server.Statistics.Events.Order());
    }

    [Fact]
    public void Without_a_name_of_its_own_an_installation_makes_one_up_for_good()
    {
        Prepare(isNative: false);
        Begin();
        string name = Preferences.GetText("mixpanel_distinct_id");
        Assert.True(Guid.TryParseExact(name, "D", out _));
        Until("the first event has come", () => Server.Statistics.Events.Count == 1);
        BeginAgain();
        Prepare(isNative: false);
        Begin();
        Until("the second event has come", () => Server.Statistics.Events.Count == 2);
        Assert.All(Server.Statistics.Events, text => Assert.Contains(name, text));
        Assert.Equal([1, 2], Server.Statistics.Events.Select(static text => int.Parse(text[^3..^2])).Order());
    }

    public static TheoryData<Answer?, string?> Replies => new()
    {
        { null, null },
        { Answer.With(200, ""), null },
        { Answer.Rubbish, null },
        { Answer.With(200, " 0\n"), "Error on mixpanel processing event:  0\n" },
        { Answer.With(500), "Error sending mixpanel event: " },
        { Answer.With(302), "Error sending mixpanel event: " },
        { Answer.BreaksOff, "Error sending mixpanel event: " },
    };

    [Theory, MemberData(nameof(Replies), DisableDiscoveryEnumeration = true)]
    public void Whatever_is_replied_costs_one_event_at_most(Answer? answer, string? warning)
    {
        Prepare(isNative: false);
        Server.Switch("/track", answer);
        Begin();
        Until("there is an answer", () => Server.Requests.Count == 1);
        Tick(60);
        string[] log = TakeLog();
        Assert.Equal(warning is null ? 0 : 1, log.Length);
        Assert.All(log, text => Assert.StartsWith(warning!, text));
        Server.Switch("/track", null);
        AnalyticsController.TrackEvent("Picnic", new Dictionary<string, object?>());
        Until("the next event has come", () => Server.Statistics.Events.Any(static text => text.Contains("Picnic")));
    }

    [Fact]
    public void Without_a_network_the_game_goes_on()
    {
        Prepare(isNative: false);
        Server.Dispose();
        Begin();
        Tick(120);
        Assert.StartsWith("Error sending mixpanel event: ", Assert.Single(TakeLog()));
    }

    [Fact]
    public void The_last_event_has_a_second_to_leave()
    {
        Prepare(isNative: false);
        Begin();
        Until("the game has said hello", () => Server.Requests.Count == 1);
        Server.Switch("/track", Answer.Slow(TimeSpan.FromSeconds(0.3)));
        Session.Pause(true);
        BeginAgain();
        Assert.Contains("\"App Exit\"", Server.Statistics.Events.Last());

        Prepare(isNative: false);
        Server.Switch("/track", Answer.Never);
        Begin();
        long begun = Environment.TickCount64;
        Session.Pause(true);
        Session.Dispose();
        Assert.InRange(Environment.TickCount64 - begun, 900, 5000);
    }

    [Fact]
    public void The_device_knows_who_asks_and_how_long_a_stay_was()
    {
        Prepare();
        Begin();
        Time.Skip(TimeSpan.FromSeconds(90));
        Session.Pause(true);
        Time.Skip(TimeSpan.FromSeconds(1000));
        Session.Pause(false);
        Time.Skip(TimeSpan.FromSeconds(5));
        Controller.Instance!.Analytics!.SetProperty("Platform", "Moon");
        Session.Pause(true);
        Assert.Equal(["App Started", "App Exit", "App Exit"], KeptNames);
        Assert.Equal([90, 5], Kept.Skip(1).Select(static line => line.GetProperty("seconds").GetDouble()));
        Assert.Equal(["GooglePlay", "GooglePlay", "Moon"], Kept.Select(static line => line.GetProperty("properties").GetProperty("Platform").GetString()));
        Assert.All(Kept, line => Assert.Equal(DeviceProfile.Current.Identifier, line.GetProperty("properties").GetProperty("distinct_id").GetString()));
    }

    [Fact]
    public void The_file_of_events_stays_small_and_keeps_the_latest()
    {
        Prepare();
        Begin();
        string cargo = new('x', 50_000);
        for (int i = 0; i < 60; i++)
            Facade.TrackEvent($"{i}", new OrderedDictionary<string, object?> { ["cargo"] = cargo });
        Assert.InRange(new FileInfo(EventPath).Length, 500_000, 1_200_000);
        Assert.Equal(Enumerable.Range(60 - Kept.Length, Kept.Length).Select(static i => $"{i}"), KeptNames);
    }

    [Fact]
    public void Which_other_titles_there_are_is_told_once_it_is_known()
    {
        Prepare();
        Begin();
        PlatformOptions().Mode = ServiceMode.Development;
        (ServiceDebug.ConfigUrl, ServiceDebug.PromoUrl) = ($"{Server.Address}/apps", "");
        Server.Switch("/apps", Answer.With(200, """{"apps":[{"bundle_id":"a","name":"Tea"}],"web_service_version":7}"""));
        Service service = Controller.Instance!.Service!;
        service.Load();
        Until("the load has ended", () => service.IsLoaded);
        Tick(2);
        Facade.TrackEvent("Picnic");
        Assert.Equal([false, true], Kept.Select(static line => line.GetProperty("properties").TryGetProperty("X-Promo Server Version", out _)));
        Assert.EndsWith(""","X-Promo Server Version":7,"Installed Apps":[]}""", Kept[1].GetProperty("properties").GetRawText());
    }

    static ServiceOptions PlatformOptions() => Controller.Instance!.ServiceOptions!;

    sealed class Witness(Diary diary, string name, int priority) : IAnalyticsObserver
    {
        public int Priority => priority;

        public void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo)
        {
            diary.Add(name);
            eventInfo["last"] = name;
        }
    }

    sealed class Grump : Component, IAnalyticsObserver
    {
        public int Priority => 5;
        public void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo) => eventInfo.Add("last", "grump");
    }

    [Fact]
    public void Observers_are_asked_in_order_and_one_that_fails_costs_the_event()
    {
        Prepare();
        Diary diary = [];
        Witness late = new(diary, "late", 7), first = new(diary, "first", -5), second = new(diary, "second", -5);
        foreach (Witness witness in (Witness[])[late, first, second, first])
            AnalyticsController.AddObserver(witness);
        Begin();
        Assert.Empty(diary);
        AnalyticsController.TrackEvent("Picnic", new Dictionary<string, object?>());
        Assert.Equal("first second first late", diary.Take());
        Assert.Equal("late", Kept[^1].GetProperty("properties").GetProperty("last").GetString());

        SceneObject home = new("grump", AnalyticsController.Instance!.SceneObject);
        home.Add<Grump>();
        Assert.Throws<ArgumentException>(() => AnalyticsController.TrackEvent("Quarrel", new Dictionary<string, object?>()));
        Assert.Equal("first second first", diary.Take());
        home.IsActive = false;
        AnalyticsController.RemoveObserver(first);
        AnalyticsController.RemoveObserver(new Witness(diary, "stranger", 0));
        AnalyticsController.TrackEvent("Peace", s_Nothing);
        Assert.Equal("second first late", diary.Take());
        Assert.Equal(["App Started", "Picnic", "Peace"], KeptNames);
    }

    [Fact]
    public void A_property_that_every_event_has_cannot_be_sent_twice()
    {
        Prepare(isNative: false);
        Begin();
        Assert.Throws<ArgumentException>(() => Facade.TrackEvent("Picnic", new OrderedDictionary<string, object?> { ["Platform"] = "Moon" }));
        BeginAgain();
        Assert.Single(Server.Requests);
    }

    sealed class LogBook : ILogHandler
    {
        public List<string> Texts { get; } = [];

        public void Handle(in LogMessage message) => Texts.Add(message.Text);
    }
}
