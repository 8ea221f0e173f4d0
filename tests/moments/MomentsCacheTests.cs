using DezoMoments;

namespace Tests.Moments;

/// <summary>The "Moments" of a device, and what happens to them.</summary>
public sealed class MomentsCacheTests : TestSession
{
    readonly string m_Data;
    readonly List<Moment> m_Cached = [];

    public MomentsCacheTests() : base(dataFolder: Directory.CreateTempSubdirectory("moments").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        LocalMomentsAdaptor.Init();
        MomentsCache.Configuration = MomentsCacheConfiguration.Default;
        MomentsCache.OnMomentWasCached += m_Cached.Add;
    }

    string Account => MomentsCache.GetAccountUploadFolder(LocalMomentsAdaptor.AccountName)!;
    string[] Kept => [.. Directory.GetDirectories(Account).Select(static folder => Path.GetFileName(folder)).Order(StringComparer.Ordinal)];

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    /// <summary>A complete moment that is so many days old.</summary>
    void Put(string name, int bytes, int age)
    {
        string file = Path.Combine(Directory.CreateDirectory(Path.Combine(Account, name)).FullName, MomentsCache.MomentFilename);
        File.WriteAllBytes(file, new byte[bytes]);
        File.SetLastWriteTimeUtc(file, new DateTime(2025, 3, 30).AddDays(-age));
    }

    [Fact]
    public void A_moment_is_kept_once_with_its_pictures()
    {
        Texture red = Texture.Filled(4, 3, new(255, 0, 0, 255)), gone = new(1, 1);
        gone.DestroyNow();
        Moment moment = Moment.Create("drawing", "1").AddImage(red).AddImage(gone);
        moment.Save();
        moment.Save();
        Moment cached = Assert.Single(m_Cached);
        string folder = Path.Combine(Account, Assert.Single(Kept));
        Assert.Equal(File.ReadAllText(Path.Combine(folder, MomentsCache.MomentFilename)), cached.ToJson());
        string picture = Path.Combine(folder, Assert.Single(cached.Assets!).filename!);
        Assert.Equal(red.GetPixels(), ImageFile.Read(File.ReadAllBytes(picture))!.GetPixels());
        Assert.Equal(2, Directory.GetFiles(folder).Length);
    }

    [Theory]
    [InlineData("..")]
    [InlineData("../../elsewhere")]
    [InlineData("/tmp")]
    [InlineData("a\\b")]
    [InlineData(" ")]
    public void No_name_leads_out_of_the_folder_of_moments(string name)
    {
        string precious = Path.Combine(Directory.CreateDirectory(Path.Combine(m_Data, "elsewhere", "drawings")).FullName, "cat.png");
        File.WriteAllText(precious, "a cat");
        (Moment.Create() with { CacheId = name }).Save();
        Assert.Single(TakeLog());
        MomentsCache.CleanUp(Path.Combine(m_Data, "elsewhere"), isForced: true);
        Assert.Equal(2, TakeLog().Length);
        // Neither does a link.
        Directory.CreateDirectory(Account);
        Directory.CreateSymbolicLink(Path.Combine(Account, "link"), Path.Combine(m_Data, "elsewhere", "drawings"));
        MomentsCache.CleanUp(Account, isForced: true);
        Assert.Equal([precious], Directory.GetFiles(m_Data, "*", SearchOption.AllDirectories).Distinct().Where(static file => !file.Contains("link")));
        Assert.Empty(m_Cached);
    }

    [Fact]
    public void Every_account_has_a_folder_of_its_own_whatever_it_is_called()
    {
        string[] accounts =
        [
            "7b", "a.b", "user:42", "user%3A42", "user/42", "..", "../7b", " ", "é", new string('x', 300), new string('x', 301),
            new string('語', 120), "nul", "NUL.1", "com7",
        ];
        foreach (string account in accounts)
            (Moment.Create() with { AccountId = account }).Save();
        string[] folders = Directory.GetDirectories(MomentsCache.UploadFolder!);
        Assert.Equal(accounts.Length, folders.Distinct(StringComparer.OrdinalIgnoreCase).Count());
        Assert.DoesNotContain(folders, static folder => Path.GetFileNameWithoutExtension(folder).ToLowerInvariant() is "nul" or "com7");
        Assert.Equal(accounts.Select(MomentsCache.GetAccountUploadFolder).Order(StringComparer.Ordinal), folders.Order(StringComparer.Ordinal));
        Assert.EndsWith("Upload/7b", MomentsCache.GetAccountUploadFolder("7b")!.Replace('\\', '/'));
        Assert.All(folders, static folder => Assert.Single(Directory.GetDirectories(folder)));
    }

    [Theory]
    [InlineData(30, false, "middle new old")]
    [InlineData(29, false, "middle new")]
    [InlineData(20, false, "new")]
    [InlineData(30, true, "")]
    public void The_oldest_moments_go_when_there_are_too_many(int most, bool isForced, string kept)
    {
        MomentsCache.Configuration.DefaultCacheSize = most;
        Put("new", 10, age: 1);
        Put("old", 10, age: 3);
        Put("middle", 10, age: 2);
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(Account, "half written")).FullName, "image.png"), "");
        MomentsCache.CleanUp(Account, isForced);
        Assert.Equal(kept, string.Join(' ', Kept));
    }

    [Fact]
    public void The_game_as_it_comes_keeps_every_photo()
    {
        using Bundle app = Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", "app"));
        Assets.Add(app);
        MomentsCache.LoadDefaultConfiguration();
        for (int i = 0; i < 3; i++)
        {
            Put($"{i}", 10, age: i);
            // Far more than usual, though nothing of it takes room on the disk.
            using FileStream film = File.Create(Path.Combine(Account, $"{i}", "film.mp4"));
            film.SetLength(1L << 30);
        }
        Moment.Create().Save();
        Assert.Equal(4, Kept.Length);
    }

    [Fact]
    public void A_full_disk_costs_no_photo_that_is_kept()
    {
        DeviceProfile.Current.AvailableDisk = 64 << 20;
        Put("old", 10, age: 3);
        Texture photo = new(64, 64);
        photo.SetPixels([.. Enumerable.Range(0, 64 * 64).Select(static i => new Color32((byte)(i * 7919), (byte)(i * 104729 >> 4), (byte)(i * i), 255))]);
        Moment.Create().AddImage(photo).Save();
        Assert.Null(Assert.Single(m_Cached).Assets);
        DeviceProfile.Current.AvailableDisk = 65 << 20;
        Moment.Create().AddImage(photo).Save();
        Assert.Single(m_Cached[1].Assets!);
        Assert.Equal(3, Kept.Length);
    }

    [Fact]
    public void Who_wants_no_moments_has_none()
    {
        Put("old", 10, age: 3);
        MomentsAdaptor.HasUserRequestedMoments = false;
        Moment.Create().Save();
        Assert.Empty(Kept);
    }

    [Theory]
    [InlineData(null, 0, 1)]
    [InlineData("""{"defaultCacheSize": 5}""", 0, 0)]
    [InlineData("""{"enabled": true, "defaultCacheSize": 5, "saveModifiers": [{"filter": {"activityType": "drawing"}, "discardImages": true}]}""", 5, 0)]
    [InlineData("no configuration at all", 0, 1)]
    public void Without_a_configuration_the_usual_one_holds(string? text, long size, int errors)
    {
        if (text is null)
            MomentsCache.LoadDefaultConfiguration();
        else
            MomentsCache.LoadConfiguration(text);
        Assert.Equal((true, size, errors), (MomentsCache.Configuration.IsEnabled, MomentsCache.Configuration.DefaultCacheSize, TakeLog().Length));
        Moment.Create("drawing", "").AddImage(new(1, 1)).Save();
        Assert.Equal(size > 0 ? 0 : 1, Assert.Single(m_Cached).Assets?.Count ?? 0);
    }

    [Fact]
    public void Without_an_adaptor_nothing_is_kept()
    {
        MomentsAdaptor.CreateMomentsAdaptorImpl = null;
        MomentsAdaptor.ClearMomentsAdaptorImpl();
        Moment.Create().Save();
        Assert.Null(MomentsCache.Instance);
        Assert.Equal(["[Moment] Could not create moment util implementation. Moments will not be set properly"], TakeLog().Distinct());
        Assert.Empty(m_Cached);
    }
}
