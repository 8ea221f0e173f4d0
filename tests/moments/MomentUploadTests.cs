using DezoMoments;
using DezoStore;
using Server;
using Tests.Accounts;

namespace Tests.Moments;

/// <summary>Moments of parents who are signed in go to a service on this machine.</summary>
public sealed class MomentUploadTests : AccountSession
{
    readonly string m_Data;
    readonly List<string> m_Log = [];

    public MomentUploadTests() : base(dataFolder: Directory.CreateTempSubdirectory("moments").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        StorePrefs settings = Author.Data<StorePrefs>();
        (settings.WebService.ServerUrl, settings.WebService.MomentsUrl) = (Server.Address, Server.Address);
        new StoredContent([]).PutNamed("DezoStore/StorePrefs_Persistant", settings);
        LocalMomentsAdaptor.Init();
        MomentsCache.Configuration = MomentsCacheConfiguration.Default;
        MomentsCache.DeleteMomentsWithoutUploading = false;
        SignUp(Anna);
    }

    string Account => MomentsCache.GetAccountUploadFolder(MomentsAdaptor.GetCurrentAccountId())!;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    string FolderOf(in Moment moment) => Path.Combine(MomentsCache.GetAccountUploadFolder(moment.AccountId!)!, moment.CacheId!);

    /// <summary>With as many pictures, each in another colour.</summary>
    Moment Keep(string message, int pictures = 1)
    {
        Moment moment = Moment.Create("drawing", "1").SetMessage(message);
        for (int i = 0; i < pictures; i++)
            moment.AddImage(Texture.Filled(2, 2, new((byte)(i * 50), 0, 0, 255)));
        moment.Save();
        // Whoever is faster than the clock of the disk isn't later.
        Time.Skip(TimeSpan.FromSeconds(1));
        File.SetLastWriteTimeUtc(Path.Combine(FolderOf(moment), MomentsCache.MomentFilename), Clock.UtcNow);
        return moment;
    }

    void FinishPass()
    {
        MomentsCache.Instance!.StartProcessingUpdate();
        Until("all moments have had their turn", () => !MomentsCache.Instance.IsProcessing, limit: 120);
    }

    string[] Arrived => [.. Server.Moments.Complete.Select(static moment => Moment.FromJson(moment.Record).Message!)];
    string[] Sent => [.. Server.Requests.Where(static request => request.Path.Contains("/moments") || request.Path.Contains("/files")).Select(static request => $"{request.Method} {request.Path.Split('/')[1]}")];

    [Fact]
    public void Records_and_pictures_leave_in_order_and_each_once()
    {
        string film = Path.Combine(m_Data, "film.MP4"), other = Path.Combine(m_Data, "film.dat");
        byte[] large = new byte[3 << 20];
        new Random(1).NextBytes(large);
        File.WriteAllBytes(film, large);
        File.WriteAllText(other, "film");
        Moment first = Moment.Create().SetMessage("first").AddImage(new(3, 2)).AddVideo(film, null, 1, 0, 0).AddVideo(other, null, 1, 0, 0);
        first.Save();
        string record = File.ReadAllText(Path.Combine(FolderOf(first), MomentsCache.MomentFilename));
        Keep("second", pictures: 2);
        Server.Accounts.OutdateAccess();
        Until("the first is on its way", () => Sent.Length > 2, limit: 60);
        Keep("third", pictures: 0);
        FinishPass();
        Tick(120);

        Assert.Equal(["first", "second", "third"], Arrived);
        MomentService.StoredMoment arrived = Server.Moments.Complete[0];
        Assert.Equal(record, arrived.Record);
        Assert.Equal(first.Assets!.Select(static asset => asset.filename), arrived.Files.Select(static file => file.Name));
        Assert.Equal(large, arrived.Files[1].Bytes);
        // The first record comes again with new tokens.
        Assert.Equal("POST moments,POST moments,PUT files,PUT files,PUT files,PUT moments,POST moments,PUT files,PUT files,PUT moments,POST moments,PUT moments", string.Join(',', Sent));
        Received[] files = [.. Server.Requests.Where(static request => request.Path.StartsWith("/files"))];
        Assert.Equal(["image/png", "video/mp4", "image", "image/png", "image/png"], files.Select(static file => file.Headers["Content-Type"]));
        Assert.All(files, static file => Assert.DoesNotContain("Authorization", file.Headers.Keys));
        Assert.Empty(Directory.GetDirectories(Account));
    }

    /// <summary>"{0}" is the moment's own picture, "{1}" the server.</summary>
    [Theory]
    [InlineData("../../../../precious.txt", "{1}/files/x", true)]
    [InlineData("/etc/passwd", "{1}/files/x", true)]
    [InlineData("moment.json", "{1}/files/x", true)]
    [InlineData("", "{1}/files/x", true)]
    [InlineData("{0}", "http://example.org/x", false)]
    [InlineData("{0}", "file:///tmp/x", false)]
    [InlineData("{0}", "", false)]
    public void No_answer_gets_what_isnt_meant_for_it(string name, string url, bool isWhole)
    {
        File.WriteAllText(Path.Combine(m_Data, "precious.txt"), "precious");
        Moment moment = Keep("asked for");
        string Fill(string text) => text.Replace("{0}", moment.Assets![0].filename).Replace("{1}", Server.Address);
        Server.Switch("/moments", Answer.With(200, $$"""{"moment_id": "7", "asset_upload_urls": [{"filename": "{{Fill(name)}}", "url": "{{Fill(url)}}"}]}"""));
        FinishPass();
        Assert.Equal(["POST moments", "PUT moments"], Sent);
        Assert.Equal(isWhole ? """{"result":"DONE"}""" : """{"result":"FAIL"}""", Server.Requests.Last().Text);
        Assert.Equal(!isWhole, Directory.Exists(FolderOf(moment)));
        Assert.StartsWith(isWhole ? "[Moments] Could not find requested file to upload: '" : "[Moments] The service wants '", Assert.Single(TakeLog()));
    }
}
