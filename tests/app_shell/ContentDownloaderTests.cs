using DezoApp.ContentDownloader;
using DezoCore.AssetBundles;
using Server;

namespace Tests.AppShell;

/// <summary>The downloader's queue, with a network that comes and goes.</summary>
public sealed class ContentDownloaderTests : Downloads
{
    readonly List<string> m_Diary = [];
    readonly ContentDownloadItem m_Zoo, m_Farm;

    public ContentDownloaderTests()
    {
        (m_Zoo, m_Farm) = (Watch("zoo"), Watch("farm"));
        AbstractContentDownloader service = ContentDownloader.Instance!;
        service.OnDownloaderDownloadError += (error, message, type, item) => m_Diary.Add($"error: {error} of {item.ContentInfo!.Name} ({type})");
        service.OnDownloaderDownloadFinish += (item, succeeded) => m_Diary.Add($"finished: {item.ContentInfo!.Name} {succeeded}");
    }

    ContentDownloadItem Watch(string name)
    {
        ContentDownloadItem item = ItemOf(name, "animals");
        item.OnDownloadStateChange += changed => m_Diary.Add($"{name}: {changed.State} {changed.Error}".Replace(" None", ""));
        return item;
    }

    string[] TakeDiary()
    {
        string[] diary = [.. m_Diary];
        m_Diary.Clear();
        return diary;
    }

    void Request()
    {
        m_Zoo.RequestDownload("");
        m_Farm.RequestDownload("");
    }

    [Fact]
    public void Two_titles_come_one_after_the_other_and_what_they_share_comes_once()
    {
        Server.Switch(Cloud, Answer.Drips(TimeSpan.FromSeconds(0.3f)));
        Request();
        m_Farm.RequestDownload("again");
        List<float> progress = [];
        Until("both are there", () =>
        {
            progress.Add(m_Zoo.DownloadProgress);
            return m_Farm.State == ContentDownloadState.Complete;
        });
        Assert.Equal(["zoo: Queued", "farm: Queued", "zoo: Downloading", "zoo: Complete", "finished: zoo True", "farm: Downloading", "farm: Complete", "finished: farm True"], TakeDiary());
        Assert.Equal((1, 1, 1), (CountRequests("animals"), CountRequests("zoo-scenes"), CountRequests("farm-scenes")));
        Assert.Contains(progress, static part => part is > 0.1f and < 0.45f);
        Assert.Contains(progress, static part => part is > 0.55f and < 0.95f);
        Assert.Equal(3, Kept.Length);

        m_Zoo.CancelDownload(forceReset: false);
        m_Zoo.CancelDownload(forceReset: true);
        Server.Dispose();
        m_Zoo.RequestRefresh();
        Until("the zoo is found again", () => m_Zoo.State == ContentDownloadState.Complete);
        Assert.Equal(["zoo: Unknown", "zoo: Refreshing"], TakeDiary());
    }

    [Fact]
    public void What_is_played_while_it_comes_comes_once()
    {
        Server.Switch(Cloud, Answer.Drips(TimeSpan.FromSeconds(0.3f)));
        m_Zoo.RequestDownload("");
        Until("some of it has come", () => m_Zoo.DownloadProgress > 0.1f);
        AssetBundleReference played = AssetBundleReference.FindOrCreateReference("animals");
        played.Retain();
        Until("it can be played", () => played.isDone);
        Assert.Equal((null, 1), (played.error, CountRequests("animals")));
        Assert.NotNull(played.assetBundle);
        // Whoever stops the one download leaves the other to those who still want it.
        m_Farm.RequestDownload("");
        Until("the next part is on its way", () => DownloadAssetBundleReference.FindReference("zoo-scenes")?.progress > 0.1f);
        AssetBundleReference scenes = AssetBundleReference.FindOrCreateReference("zoo-scenes");
        scenes.Retain();
        m_Zoo.CancelDownload(forceReset: false);
        Until("it can be played, too", () => scenes.isDone);
        Assert.Null(scenes.error);
    }

    [Fact]
    public void Without_a_network_the_queue_waits_and_tells_once()
    {
        Request();
        DeviceProfile.Current.Network = NetworkKind.None;
        Tick(600);
        Assert.Equal(["zoo: Queued", "farm: Queued", "zoo: Error NoWifi", "farm: Error NoWifi", "zoo: Queued", "farm: Queued", "error: NoWifi of zoo ()"], TakeDiary());
        ContentDownloadItem sea = ItemOf("sea", "sea");
        sea.RequestDownload("");
        Assert.Equal((ContentDownloadState.Error, ContentDownloadError.NoWifi), (sea.State, sea.Error));
        DeviceProfile.Current.Network = NetworkKind.LocalArea;
        Until("all that waited is there", () => m_Farm.State == ContentDownloadState.Complete);
        Assert.DoesNotContain(Server.Requests, static request => request.Path.StartsWith(Hosted, StringComparison.Ordinal));
    }

    [Fact]
    public void A_network_that_is_cut_in_the_middle_is_tried_again_more_and_more_seldom()
    {
        Preferences.SetInt(AbstractContentDownloader.DownloadViaWiFiOnlyKey, 0);
        Server.Switch(Cloud, Answer.BreaksOff);
        // It is gone when the download breaks, and back at once.
        m_Zoo.OnDownloadStateChange += item => DeviceProfile.Current.Network = item.State == ContentDownloadState.Downloading ? NetworkKind.None : NetworkKind.LocalArea;
        Request();
        List<float> pauses = [];
        float broken = 0;
        ContentDownloader.Instance!.OnDownloaderDownloadStart += _ => pauses.Add(Clock.Now - broken);
        ContentDownloader.Instance.OnDownloaderDownloadFinish += (_, _) => broken = Clock.Now;
        Until("it has been tried five times", () => pauses.Count == 5, limit: 60);
        Assert.Equal([0.5f, 1, 2, 4], pauses[1..].Select(static pause => MathF.Round(pause, 1)));
        Assert.Equal(["zoo: Queued", "farm: Queued", "zoo: Downloading", "zoo: Error LostInternet", "error: LostInternet of zoo (CloudContentDelivery)", "finished: zoo False", "zoo: Queued"],
            TakeDiary()[..7]);
        Until("the fifth try has failed", () => m_Zoo.State == ContentDownloadState.Queued, limit: 60);
        Assert.Empty(Kept);
        Server.Switch(Cloud, null);
        m_Zoo.CancelDownload(forceReset: false);
        Until("the farm's turn has come at once", () => m_Farm.State == ContentDownloadState.Downloading, limit: 1);
        Until("the farm is there", () => m_Farm.State == ContentDownloadState.Complete, limit: 60);
        TakeLog();
    }

    [Fact]
    public void Any_other_failure_ends_in_an_error_and_the_next_title_comes()
    {
        Server.Switch(Cloud, Answer.Rubbish);
        m_Zoo.RequestDownload("");
        Until("the zoo has failed", () => m_Zoo.State == ContentDownloadState.Error);
        m_Zoo.RequestDownload("");
        Tick(3);
        Server.Switch(Cloud, null);
        m_Farm.RequestDownload("");
        Until("the farm is there", () => m_Farm.State == ContentDownloadState.Complete);
        Assert.Equal(["zoo: Queued", "zoo: Downloading", "zoo: Error UnknownError", "error: UnknownError of zoo (CloudContentDelivery)", "finished: zoo False"], TakeDiary()[..5]);
        Assert.Equal(("OdrErrorUnknown", 0), (m_Zoo.Error.ToAnalyticsError(), m_Zoo.DownloadProgress));
        m_Zoo.CancelDownload(forceReset: false);
        m_Zoo.RequestDownload("");
        Until("the zoo is there, too", () => m_Zoo.State == ContentDownloadState.Complete);
        TakeLog();
    }

    [Fact]
    public void A_full_disk_ends_all_that_waits()
    {
        LowDiskSpaceAssetBundleAdaptor.IsDiskSpaceLow = static () => DeviceProfile.Current.IsDiskLow;
        DeviceProfile.Current.AvailableDisk = 1000;
        Request();
        Until("the farm was given up", () => m_Farm.State == ContentDownloadState.Error);
        Assert.Equal((ContentDownloadError.RunOutOfDiskSpace, ContentDownloadError.RunOutOfDiskSpace), (m_Zoo.Error, m_Farm.Error));
        Until("nothing half written is left", () => Kept.Length == 0);
        TakeLog();
    }

    [Theory]
    [InlineData(ContentDownloadState.Queued, NetworkKind.LocalArea)]
    [InlineData(ContentDownloadState.Downloading, NetworkKind.LocalArea)]
    [InlineData(ContentDownloadState.Error, NetworkKind.LocalArea)]
    [InlineData(ContentDownloadState.Error, NetworkKind.None)]
    public void Who_cancels_when_told_stays_cancelled(ContentDownloadState when, NetworkKind network)
    {
        Server.Switch(Cloud, Answer.BreaksOff);
        m_Zoo.OnDownloadStateChange += item =>
        {
            if (item.State == ContentDownloadState.Downloading)
                DeviceProfile.Current.Network = NetworkKind.None;
            if (item.State == when)
                item.CancelDownload(forceReset: false);
        };
        m_Zoo.RequestDownload("");
        DeviceProfile.Current.Network = network;
        Tick(200);
        DeviceProfile.Current.Network = NetworkKind.LocalArea;
        Server.Switch(Cloud, null);
        Tick(300);
        Assert.Equal((ContentDownloadState.Unknown, ContentDownloadError.None), (m_Zoo.State, m_Zoo.Error));
        m_Farm.RequestDownload("");
        Until("the farm comes all the same", () => m_Farm.State == ContentDownloadState.Complete);
        TakeLog();
    }

    [Fact]
    public void A_refresh_that_is_cancelled_says_nothing_later()
    {
        m_Zoo.OnDownloadStateChange += static item => item.CancelRefresh();
        int told = 0;
        m_Zoo.OnRefreshStateChange += _ => told++;
        ContentDownloader.Instance!.RequestRefresh([m_Zoo, m_Farm]);
        Tick(10);
        Assert.Equal((0, ContentDownloadState.Unknown, ContentDownloadState.Unknown), (told, m_Zoo.State, m_Farm.State));
        Assert.Equal(["zoo: Refreshing", "farm: Refreshing"], TakeDiary());
    }

    [Fact]
    public void What_nobody_carries_out_ends_in_an_error()
    {
        using DownloadYieldInstruction download = new(null, "animals", "zoo-scenes");
        using MockDownloadYieldInstruction pretended = new(ContentDownloader.Instance, 0, ContentDownloadError.NoWifi);
        Assert.Equal((true, ContentDownloadError.UnknownError), (download.IsDone, download.DownloadError));
        Assert.Equal((true, ContentDownloadError.NoWifi), (pretended.IsDone, pretended.DownloadError));
        Assert.Single(TakeLog());
    }

    [Fact]
    public void A_download_ends_with_its_session()
    {
        Server.Switch(Cloud, Answer.Stalls);
        m_Zoo.RequestDownload("");
        Until("half of it has come", () => m_Zoo.DownloadProgress > 0.2f);
        string folder = CacheFolder;
        Session.Dispose();
        for (int i = 0; i < 100 && Directory.GetFiles(folder).Length > 0; i++)
            Thread.Sleep(20);
        Assert.Empty(Directory.GetFiles(folder));
    }
}
