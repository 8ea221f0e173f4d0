using DezoCore.AssetBundles;
using Server;

namespace Tests.AppShell;

/// <summary>Bundles that come over a network: what is kept of them, and what is told when they don't come.</summary>
public sealed class DownloadedBundleTests : Downloads
{
    /// <param name="isSilent">The answer stops coming. A second passes with each frame, so that nobody has to wait for the end of it.</param>
    AssetBundleReference Load(string name, bool isSilent = false)
    {
        AssetBundleReference reference = AssetBundleReference.FindOrCreateReference(name);
        reference.Retain();
        Until($"{name} is there, or can't be had", () =>
        {
            Time.Skip(TimeSpan.FromSeconds(isSilent ? 1 : 0));
            return reference.isDone;
        }, limit: 40);
        return reference;
    }

    string? Fail(string name, bool isSilent = false)
    {
        AssetBundleReference reference = Load(name, isSilent);
        Assert.Equal((null, -1), (reference.assetBundle, reference.progress));
        string? error = reference.error;
        reference.Release();
        Tick(3);
        return error;
    }

    [Theory]
    [InlineData("animals")]
    [InlineData("sea")]
    public void What_has_come_once_asks_nobody_again(string name)
    {
        AssetBundleReference reference = Load(name);
        Assert.Equal(300_000, reference.assetBundle!.Find(name)!.Read().Length);
        reference.Release();
        Assert.Equal([FileOf(name)], Kept);
        int requests = Server.Requests.Count;
        SetHosts("", "");
        CloudContentDeliveryOptionsUtil.GetCurrentOptionFunc = null;
        Tick(3);
        reference = Load(name);
        Assert.Equal((requests, 1), (Server.Requests.Count, reference.progress));
        reference.Release();
    }

    [Theory]
    [InlineData("zoo")]
    [InlineData("../../zoo")]
    [InlineData("..")]
    public void A_bundle_is_kept_by_name_and_version_and_never_outside_its_folder(string name)
    {
        Server.Switch("/lion", Answer.With(200, "lion"));
        Fingerprint lion = Fingerprint.Of(new MemoryStream("lion"u8.ToArray()));
        string[] before = Directory.GetFileSystemEntries(Session.Settings.DataFolder!);
        using WebRequest request = BundleCache.RequestFor($"{Server.Address}/lion", name, lion.Hash, crc: 0)!.Send();
        Until("the lion is there", () => request.IsDone);
        Assert.Equal("lion", File.ReadAllText(BundleCache.Find(name, lion.Hash)!));
        Assert.False(AssetBundleCache.IsAssetBundleCached(name, 6) || AssetBundleCache.IsAssetBundleCached(name, 0));
        Assert.Equal([CacheFolder], Directory.GetFileSystemEntries(Session.Settings.DataFolder!).Except(before));
    }

    [Fact]
    public void The_cloud_and_the_host_are_asked_for_the_path_of_a_bundle()
    {
        HostedAssetBundleHostProvider.CollectAppInfo = static info => (info["AppVersion"], info["ProductLine"]) = ("1 & 2", "für alle");
        Load("animals");
        Load("sea");
        Assert.Equal(
        [
            "/client_api/v1/buckets/b/entry_by_path/content/?path=/far/away/animals",
            "/config/hab?appVersion=1%20%26%202&locale=&platform=&bundleId=&productLine=f%C3%BCr%20alle",
            "/hosted/far/away/sea",
        ], Server.Requests.Select(static request => request.Path + request.Query));
        Assert.Equal("h/p/b%3F", DownloadedBundleSource.Combine("h/", "/p/", "b?"));
        Assert.Equal("h/b", DownloadedBundleSource.Combine("h", "", "b"));
    }

    public static TheoryData<string, string, Answer> Faults => new()
    {
        { "animals", "[CCD] What came isn't the wanted version", Answer.Rubbish },
        { "animals", "[CCD] The server answers with 500", Answer.With(500) },
        { "animals", "[CCD] ", Answer.BreaksOff },
        { "animals", "[CCD] The answer has stopped coming", Answer.Stalls },
        { "sea", "[HAB] What came isn't the wanted version", Answer.Rubbish },
        { "sea", "[HAB] The answer has stopped coming", Answer.Never },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void What_does_not_come_whole_leaves_the_old_version_where_it_is(string name, string error, Answer answer)
    {
        string old = $"{name}.{5:x32}", other = $"{name}.old.{7:x32}";
        Directory.CreateDirectory(CacheFolder);
        foreach (string file in (string[])[old, other])
            File.WriteAllText(Path.Combine(CacheFolder, file), "old");
        Server.Switch(Cloud, answer);
        Server.Switch(Hosted, answer);
        Assert.StartsWith(error, Fail(name, isSilent: answer == Answer.Stalls || answer == Answer.Never));
        Until("nothing half written is left", () => Kept.Length == 2);

        Server.Switch(Cloud, null);
        Server.Switch(Hosted, null);
        Load(name).Release();
        Assert.Equal(new[] { FileOf(name), other }.Order(StringComparer.Ordinal), Kept);
    }

    [Fact]
    public void A_file_that_was_damaged_later_comes_anew()
    {
        Load("animals").Release();
        File.WriteAllText(Path.Combine(CacheFolder, FileOf("animals")), "worms");
        Tick(3);
        Assert.Equal("[CCD] Asset Bundle cannot be loaded", Fail("animals"));
        Assert.Contains(TakeLog(), static text => text.Contains("is no bundle, or damaged"));
        Server.Switch(Cloud, Answer.With(503));
        Assert.Equal("[CCD] The server answers with 503.", Fail("animals"));
        TakeLog();
        Server.Switch(Cloud, null);
        Load("animals").Release();
        Assert.Equal(3, CountRequests("animals"));
        Assert.Equal([FileOf("animals")], Kept);
    }

    [Fact]
    public void Where_one_bit_is_wrong_the_rest_is_there_until_a_whole_one_comes()
    {
        Load("animals").Release();
        Tick(3);
        string file = Path.Combine(CacheFolder, FileOf("animals"));
        byte[] bytes = File.ReadAllBytes(file), damaged = [.. bytes];
        damaged[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(file, damaged);
        Server.Switch(Cloud, Answer.With(503));
        for (int day = 0; day < 3; day++)
        {
            AssetBundleReference reference = Load("animals");
            Assert.Throws<BadDataException>(() => reference.assetBundle!.Find("animals")!.Read());
            reference.Release();
            Tick(3);
        }
        Server.Switch(Cloud, null);
        // It is there, and nobody pays for another one before somebody wants to play.
        using CloudContentDeliveryAdaptor asked = new(Wanted("animals"), downloadOnly: true);
        Until("it is found", () => asked.isDone);
        Assert.Equal((null, 3), (asked.error, CountRequests("animals")));
        Load("animals").Release();
        Assert.Equal(bytes, File.ReadAllBytes(file));
        Assert.Equal([FileOf("animals")], Kept);
    }

    [Fact]
    public void Half_a_download_that_has_filled_the_disk_is_in_nobodys_way()
    {
        Directory.CreateDirectory(CacheFolder);
        // The second one is from an earlier version of the game.
        string[] halves = [$"{FileOf("sea")}.0123abcd-1.stagehand", $"{FileOf("sea")}.4711-3.new"];
        foreach (string half in halves)
            File.WriteAllText(Path.Combine(CacheFolder, half), "half of it");
        LowDiskSpaceAssetBundleAdaptor.IsDiskSpaceLow = () => halves.Intersect(Kept).Any();
        Load("animals").Release();
        Assert.Equal([FileOf("animals")], Kept);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("""{"hab":5}""")]
    [InlineData("""{"hab":{"host":"http://example.com"}}""")]
    [InlineData("""{"hab":{"host":"file:///etc"}}""")]
    [InlineData("{}")]
    public void Without_a_host_that_can_be_trusted_the_usual_one_is_asked(string answer)
    {
        SetHosts(Server.Address, $"{Server.Address}/hosted");
        Server.Switch("/config", Answer.With(200, answer));
        Load("sea").Release();
        Assert.Equal([FileOf("sea")], Kept);
        TakeLog();
    }

    [Fact]
    public void A_question_for_the_host_serves_all_for_a_while_and_never_waits_for_ever()
    {
        Load("sea").Release();
        Load("sea-scenes").Release();
        int Questions() => Server.Requests.Count(static request => request.Path == "/config/hab");
        Assert.Equal(1, Questions());
        Tick(16 * 60);
        Server.Switch("/config", Answer.Never);
        HostedAssetBundleHostProvider provider = HostedAssetBundleAdaptor.GetHostProvider(AssetBundleLoader.Instance!);
        Until("it is asked again", () => Questions() == 2);
        Time.Skip(TimeSpan.FromSeconds(31));
        Until("nobody waits any more", () => !provider.KeepWaiting, limit: 1);
        Tick();
        Assert.Equal((2, HostProviderState.Error, true), (Questions(), provider.State, provider.HasExpiredData));
        Assert.Equal(["Cancelling due to timeout...", "Cancelled state set", "Operation was cancelled. Ignoring web request return."],
            TakeLog().Where(static text => text.Contains("HostProvider")).Select(static text => text.Split("] ")[1]));
    }

    [Fact]
    public void Without_settings_a_bundle_ends_in_an_error()
    {
        SetHosts("", "");
        CloudContentDeliveryOptionsUtil.GetCurrentOptionFunc = null;
        Assert.StartsWith("[HAB] There is no address", Fail("sea"));
        Assert.StartsWith("[CCD] There is no address", Fail("animals"));
        Assert.Empty(Server.Requests);
        Assert.Contains("[HostedAssetBundleHostProvider] Url is empty.", TakeLog());
        using CloudContentDeliveryAdaptor nameless = new(Wanted("animals") with { Name = "" }, false), free = new(Wanted("animals") with { Hash = 0 }, false);
        Assert.Equal(("[CCD] Missing asset bundle name", "[CCD] Missing asset bundle hash"), (nameless.error, free.error));
    }

    [Fact]
    public void A_disk_without_room_has_an_error_of_its_own()
    {
        if (OperatingSystem.IsLinux())
        {
            Load("sea").Release();
            // Writes there fail as on a full disk; no other system has the like.
            File.CreateSymbolicLink(SafeFile.NextBeside(Path.Combine(CacheFolder, FileOf("animals"))), "/dev/full");
            Assert.Equal(LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError, Fail("animals"));
            Assert.Equal([FileOf("sea")], Kept);
        }

        LowDiskSpaceAssetBundleAdaptor.IsDiskSpaceLow = static () => DeviceProfile.Current.IsDiskLow;
        DeviceProfile.Current.AvailableDisk = 5 << 20;
        Assert.Equal(LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError, Fail("animals"));
        DeviceProfile.Current.AvailableDisk = 5L << 30;
        Load("animals").Release();
        DeviceProfile.Current.AvailableDisk = 0;
        Tick(3);
        Assert.Null(Load("animals").error);
    }
}
