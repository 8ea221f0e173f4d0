using DezoBiz;
using DezoDebug;

namespace Tests.NativePromoAnalytics;

/// <summary>Where an installation came from: asked once, told once, and never who it was.</summary>
public sealed class AttributionTests : StatisticsSession
{
    const string Campaign = """{"af_status":"Non-organic","campaign":"Spring","media_source":"","ts":12,"idfa":"1-2-3","click_time":"noon"}""";

    /// <summary>Answers when a test wants it to.</summary>
    sealed class Service(Diary diary) : IAppsFlyerPlatform
    {
        public void Initialize(string? apiKey, string? appId, AppsFlyerListener appsFlyerListener) => diary.Add($"asked by {apiKey} {appId}");
        public void EnableCoppaCompliance() => diary.Add("forgets");
        public void DisableCoppaCompliance() => diary.Add("remembers");
    }

    readonly Diary m_Diary = [];

    void Ask()
    {
        Prepare();
        Begin();
        AppsFlyerWrapper.Platform = new Service(m_Diary);
        AppsFlyerWrapper.LoadConversionData();
        AppsFlyerController.Initialize("ios", "1", "android", "2");
        AppsFlyerWrapper.OnConversionDataReceived += (isFirst, data) => m_Diary.Add($"{(isFirst ? "first" : "later")} {data.Status} {data.CampaignName}");
        AppsFlyerWrapper.OnConversionDataError += m_Diary.Add;
        AppsFlyerWrapper.LoadConversionData();
        AppsFlyerWrapper.LoadConversionData();
        m_Diary.Remove("asked by android 2");
        Assert.Empty(m_Diary);
    }

    [Fact]
    public void A_campaign_is_told_once_and_known_from_then_on()
    {
        Ask();
        AppsFlyerWrapper.SDKListener!.onConversionDataSuccess(Campaign);
        AppsFlyerWrapper.SDKListener!.onConversionDataSuccess(Campaign);
        Tick(61 * 60);
        Assert.Equal("forgets, first Non-organic Spring", m_Diary.Take(", "));
        Assert.Equal(["App Started", "AppsFlyer Raw Data", "AppsFlyer Attribution"], KeptNames);
        Assert.Equal(Campaign.Replace("\"idfa\":\"1-2-3\",", ""), Kept[1].GetProperty("properties").GetProperty("AppsFlyer-Json").GetString());
        Assert.EndsWith("""
            "AppsFlyer-ClickTime":"noon","AppsFlyer-Status":"Non-organic","AppsFlyer-Campaign":"Spring"}
            """, Kept[2].GetProperty("properties").GetRawText());

        BeginAgain();
        Ask();
        Facade.TrackEvent("Picnic");
        Assert.Equal("Spring", Kept[^1].GetProperty("properties").GetProperty("AppsFlyer-Campaign").GetString());
        Assert.Equal(["App Started", "Picnic"], KeptNames.TakeLast(2));
    }

    sealed class Grump : IAnalyticsObserver
    {
        public int Priority => 0;
        public void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo) => throw new InvalidOperationException("no");
    }

    [Fact]
    public void An_observer_that_fails_costs_events_and_no_campaign()
    {
        Ask();
        AnalyticsController.AddObserver(new Grump());
        AppsFlyerWrapper.SDKListener!.onConversionDataSuccess(Campaign);
        Assert.Equal("forgets, first Non-organic Spring", m_Diary.Take(", "));
        Assert.Equal(["InvalidOperationException: no", "InvalidOperationException: no"], TakeLog());
        Facade.TrackEvent("Picnic");
        Assert.Equal("Spring", Kept[^1].GetProperty("properties").GetProperty("AppsFlyer-Campaign").GetString());
    }

    [Theory]
    [InlineData("silence", "forgets, first Organic ")]
    [InlineData("failure", "forgets, no idea, forgets, first Organic ")]
    [InlineData("rubbish", "forgets, first Organic ")]
    public void Without_a_campaign_there_is_one_end_too(string answer, string told)
    {
        Ask();
        if (answer == "failure")
            AppsFlyerWrapper.SDKListener!.onConversionDataFail("no idea");
        if (answer == "rubbish")
            AppsFlyerWrapper.SDKListener!.onConversionDataSuccess("idfa=1-2-3");
        Tick(61 * 60);
        Assert.Equal(told, m_Diary.Take(", "));
        Assert.Equal((true, false), (AppsFlyerWrapper.HasCachedConversionData, AppsFlyerWrapper.RequestInProgress));
        Assert.DoesNotContain("1-2-3", File.ReadAllText(EventPath));
    }

    [Fact]
    public void Whatever_the_service_calls_is_noted_without_what_it_says()
    {
        Ask();
        RecentLog log = new(Log.Handler);
        Log.Handler = log;
        AppsFlyerListener listener = AppsFlyerWrapper.SDKListener!;
        foreach (Action<string> call in (Action<string>[])[listener.onAppOpenAttribution, listener.onAppOpenAttributionFailure, listener.onOpenStoreLinkGenerated])
            call(Campaign);
        Assert.Empty(m_Diary);
        listener.onConversionDataSuccess(Campaign);
        Assert.Equal(["onAppOpenAttribution", "onAppOpenAttributionFailure", "onConversionDataSuccess"],
            log.Messages.Select(static message => message.Text).Where(static text => text.StartsWith("[AppsFlyerListener] ")).Select(static text => text.Split(' ', 2)[1]));
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("nowhere?a=1", "")]
    [InlineData("game://meadow?A=1&b=x%20y&a=2&c=+", "a=1,2 b=x y c= ")]
    [InlineData("game://meadow?a=1&b&c=2", "a=1")]
    public void Addresses_are_read_as_far_as_they_go(string address, string expected) =>
        Assert.Equal(expected, string.Join(' ', ConversionData.ParseUrlParameters(address).Select(static item => $"{item.Key}={item.Value}")));

    [Fact]
    public void The_way_into_the_game_is_found_in_the_invitation()
    {
        string invitation = $"https://example.org/invite?af_dp={Uri.EscapeDataString("game://meadow?tree=3&from=link")}&from=invitation";
        string referrer = $"https://example.org/?action={Uri.EscapeDataString(invitation)}&from=shop&day=1";
        ConversionData data = new($$"""{"af_status":"ORGANIC","http_referrer":"{{referrer}}"}""");
        Assert.True(data.IsOrganicInstall);
        Assert.Equal((invitation, "game://meadow?tree=3&from=link", 3), (data.OneLinkInstallRaw, data.DeepLinkRaw, data.HttpReferrerParameters.Count));
        Assert.Equal(["tree", "from"], data.GetUrlParametersFromData(false).Keys);
        Dictionary<string, string> all = data.GetUrlParametersFromData(true);
        Assert.Equal(["tree", "from", "action", "day", "af_dp"], all.Keys);
        Assert.Equal("link", all["from"]);
    }
}
