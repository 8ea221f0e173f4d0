/*
 * Saves moments to the disk and watches what the uploader sends to a test server, what arrives
 * there and what stays in the folders. For each moment the record goes out by POST, then each file
 * that the service asks for by PUT, and a last PUT reports DONE or FAIL. The folder of a moment
 * goes once it has been delivered. Tests change the server's answers with Switch, run the uploader
 * with FinishPass, and compare Sent, Arrived and the directories.
 */
using DezoDebug;
using DezoMoments;
using DezoStore;
using Server;
using Tests.Accounts;

namespace Tests.Moments;

/// <summary>Moments of parents who are signed in go to a service on this machine.</summary>
public sealed class MomentUploadTests : AccountSession
{
    readonly string m_Data;
    /// <summary>
    /// Counts the saved moments, so that each record gets a time of its own.
    /// </summary>
    int m_Kept;

    /// <summary>
    /// Settings and adaptor are in place before Anna signs up, so her moments find an address to go
    /// to.
    /// </summary>
    public MomentUploadTests() : base(dataFolder: Directory.CreateTempSubdirectory("moments").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        StorePrefs settings = Author.Data<StorePrefs>();
        settings.WebService.ServerUrl = Server.Address;
        new StoredContent([]).PutNamed("DezoStore/StorePrefs_Persistant", settings);
        AccountMomentsAdaptor.Init(Server.Address);
        MomentsCache.Configuration = MomentsCacheConfiguration.Default;
        MomentsCache.DeleteMomentsWithoutUploading = false;
        SignUp(Anna);
    }

    /// <summary>
    /// Asks for the current account at each call, so it means another folder after somebody else
    /// has signed in.
    /// </summary>
    string Account => MomentsCache.GetAccountUploadFolder(MomentsAdaptor.GetCurrentAccountId())!;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    /// <summary>
    /// Goes by the account in the moment, so it still finds Anna's folder when Bert is signed in.
    /// </summary>
    string FolderOf(in Moment moment) => Path.Combine(MomentsCache.GetAccountUploadFolder(moment.AccountId!)!, moment.CacheId!);

    /// <summary>With as many pictures, each in another colour. What lies on the disk then is the answer.</summary>
    Moment Keep(string message, int pictures = 1)
    {
        Moment moment = Moment.Create("drawing", "1").SetMessage(message);
        for (int i = 0; i < pictures; i++)
            moment.AddImage(Texture.Filled(2, 2, new((byte)(i * 50), 0, 0, 255)));
        return Keep(moment);
    }

    Moment Keep(in Moment moment)
    {
        // What is returned is read back from the disk, because the names of the asset files are
        // only in the saved record.
        moment.Save();
        string record = Path.Combine(FolderOf(moment), MomentsCache.MomentFilename);
        // The clock of the disk doesn't tell those apart that come at once.
        File.SetLastWriteTimeUtc(record, new DateTime(2025, 3, 2).AddMinutes(m_Kept++));
        return Moment.FromJson(File.ReadAllText(record));
    }

    void FinishPass()
    {
        // One pass over everything that waits. A moment that fails stays for the next one.
        MomentsCache.Instance!.StartProcessingUpdate();
        Until("all moments have had their turn", () => !MomentsCache.Instance.IsProcessing, limit: 120);
    }

    string[] Arrived => [.. Server.Moments.Complete.Select(static moment => Moment.FromJson(moment.Record).Message!)];
    /// <summary>
    /// Shortens each request to its method and the first part of its path, as in "PUT files", and
    /// leaves out those about accounts.
    /// </summary>
    string[] Sent => [.. Server.Requests.Where(static request => request.Path.Contains("/moments") || request.Path.Contains("/files"))
        .Select(static request => $"{request.Method} {request.Path.Split('/')[1]}")];

    [Fact]
    public void Records_and_pictures_leave_in_order_and_each_once()
    {
        string film = Path.Combine(m_Data, "film.MP4"), other = Path.Combine(m_Data, "film.dat");
        // Three mebibytes of noise, so that a part that is lost or out of place shows when the
        // bytes are compared.
        byte[] large = new byte[3 << 20];
        new Random(1).NextBytes(large);
        File.WriteAllBytes(film, large);
        File.WriteAllText(other, "film");
        Moment first = Keep(Moment.Create().SetMessage("first").AddImage(new(3, 2)).AddVideo(film, null, 1, 0, 0).AddVideo(other, null, 1, 0, 0));
        // Read before the upload, since the folder is gone afterwards.
        string record = File.ReadAllText(Path.Combine(FolderOf(first), MomentsCache.MomentFilename));
        Keep("second", pictures: 2);
        // Makes the service refuse the first record, which has to be sent again once the tokens
        // are renewed.
        Server.Accounts.OutdateAccess();
        // Two records and a first file have gone out by then, so the third moment comes in the
        // middle of a pass.
        Until("the first is on its way", () => Sent.Length > 2, limit: 60);
        Keep("third", pictures: 0);
        FinishPass();
        // Time in which anything sent twice would show up.
        Tick(120);

        Assert.Equal(["first", "second", "third"], Arrived);
        MomentService.StoredMoment arrived = Server.Moments.Complete[0];
        Assert.Equal(record, arrived.Record);
        Assert.Equal(first.Assets!.Select(static asset => asset.filename), arrived.Files.Select(static file => file.Name));
        Assert.Equal(large, arrived.Files[1].Bytes);
        // The first record comes again with new tokens.
        Assert.Equal("POST moments,POST moments,PUT files,PUT files,PUT files,PUT moments,POST moments,PUT files,PUT files,PUT moments,POST moments,PUT moments", string.Join(',', Sent));
        // Three files of the first moment and two of the second. The ending "MP4" is recognised in
        // capitals too, and the unknown "dat" goes out as "image".
        Received[] files = [.. Server.Requests.Where(static request => request.Path.StartsWith("/files"))];
        Assert.Equal(["image/png", "video/mp4", "image", "image/png", "image/png"], files.Select(static file => file.Headers["Content-Type"]));
        // The address of a file comes out of an answer of the service, so the account's token
        // doesn't travel with it.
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
        // Four folders above that of the moment, which is what the first name in the list points
        // to.
        File.WriteAllText(Path.Combine(m_Data, "precious.txt"), "precious");
        Moment moment = Keep("asked for");
        string Fill(string text) => text.Replace("{0}", moment.Assets![0].filename).Replace("{1}", Server.Address);
        Server.Switch("/moments", Answer.With(200, $$"""{"moment_id": "7", "asset_upload_urls": [{"filename": "{{Fill(name)}}", "url": "{{Fill(url)}}"}]}"""));
        FinishPass();
        // No file goes out in any of the cases, only the record and the closing report.
        Assert.Equal(["POST moments", "PUT moments"], Sent);
        // A name that isn't among the moment's files is logged and passed over, and the moment
        // counts as delivered. An address that isn't accepted makes it fail, and its folder stays.
        Assert.Equal(isWhole ? """{"result":"DONE"}""" : """{"result":"FAIL"}""", Server.Requests.Last().Text);
        Assert.Equal(!isWhole, Directory.Exists(FolderOf(moment)));
        Assert.StartsWith(isWhole ? "[Moments] Could not find requested file to upload: '" : "[Moments] The service wants '", Assert.Single(TakeLog()));
    }

    [Fact]
    public void A_moment_that_is_always_refused_keeps_no_other_waiting()
    {
        Server.Moments.Refuses = static record => record.Contains("unwanted");
        // Both are older than the wanted one, so the pass has to get past them first.
        Moment unwanted = Keep("unwanted"), damaged = Keep("damaged");
        Keep("wanted");
        // No valid JSON, so this record can't be read, and the folder made next has no record at
        // all.
        File.WriteAllText(Path.Combine(FolderOf(damaged), MomentsCache.MomentFilename), "{");
        Directory.CreateDirectory(Path.Combine(Account, "half written"));
        FinishPass();
        Assert.Equal(["wanted"], Arrived);
        // One request for the unwanted record and one for the wanted. The damaged one is never
        // sent.
        Assert.Equal(2, CountRequests("/moments"));
        Assert.True(Directory.Exists(FolderOf(unwanted)) && Directory.Exists(FolderOf(damaged)));
        Assert.Contains("[Moments] Error when uploading Moment: Unknown", TakeLog());
    }

    /// <summary>
    /// Functions, because the address of the server is only known once the test has its session.
    /// </summary>
    public static TheoryData<string, Func<string, Answer>> Storages => new()
    {
        { "it fails", static _ => Answer.With(500) },
        { "it leads to somebody who listens in", static _ => Answer.LeadsTo("http://example.org/") },
        { "it leads in a circle", static server => Answer.LeadsTo($"{server}/files/") },
        { "it is silent", static _ => Answer.Never },
    };

    [Theory]
    [MemberData(nameof(Storages), DisableDiscoveryEnumeration = true)]
    public void A_moment_stays_until_all_its_pictures_have_arrived(string what, Func<string, Answer> answer)
    {
        Moment moment = Keep("two pictures", pictures: 2);
        Server.Switch("/files", answer(Server.Address));
        Until("a picture is on its way", () => Sent.Contains("PUT files"), limit: 60);
        // Only silence needs the clock: after 61 seconds the request has been given up.
        Time.Skip(TimeSpan.FromSeconds(what == "it is silent" ? 61 : 0));
        FinishPass();
        // The record and both pictures, even if one of them had been sent already.
        Assert.True(Directory.GetFiles(FolderOf(moment)).Length == 3, $"When {what}, pictures are lost.");
        Assert.Equal("""{"result":"FAIL"}""", Server.Requests.Last().Text);
        Assert.Single(TakeLog());

        // Null gives the path back to the server's usual answers.
        Server.Switch("/files", null);
        FinishPass();
        Assert.Equal(2, Assert.Single(Server.Moments.Complete).Files.Count);
        Assert.Empty(Directory.GetDirectories(Account));
    }

    [Fact]
    public void A_moment_arrives_once_though_nobody_heard_the_last_answer()
    {
        Moment moment = Keep("once");
        // The slash at the end matters: it catches the closing report, which goes to a path below
        // "/moments", but not the record. The server acts on the report, but its answer is lost.
        Server.Switch("/moments/", Answer.Unheard);
        Until("the service has all of it", () => Arrived.Length > 0, limit: 60);
        // Long enough for the uploader to stop waiting for the answer.
        Time.Skip(TimeSpan.FromSeconds(31));
        FinishPass();
        // The sender can't know that all has arrived, so it has to keep the moment.
        Assert.True(Directory.Exists(FolderOf(moment)));
        Assert.Equal("[Moments] Cancelled", TakeLog()[^1]);

        Server.Switch("/moments/", null);
        FinishPass();
        Assert.Single(Assert.Single(Server.Moments.Complete).Files);
        // The second time the record goes out again, but no picture, since the service already has
        // it. The closing report is then heard, and there is still only one moment.
        Assert.Equal(["POST moments", "PUT files", "PUT moments", "POST moments", "PUT moments"], Sent);
        Assert.Empty(Directory.GetDirectories(Account));
    }

    [Fact]
    public void Nothing_of_one_parent_goes_out_once_another_is_signed_in()
    {
        Server.Accounts.Add(Bert, Password);
        // The answer to the picture is held back until letCome is called, which leaves Anna's
        // upload open while Bert signs in.
        Server.Switch("/files", Answer.Held(out Action letCome));
        Moment first = Keep("Anna's", pictures: 2);
        Keep("Anna's, too");
        Until("a picture is on its way", () => Sent.Contains("PUT files"), limit: 60);
        SignIn(Bert);
        Keep("Bert's", pictures: 0);
        letCome();
        FinishPass();
        Assert.Equal(["Bert's"], Arrived);
        // The first two requests are Anna's, sent before the change. Her second picture, her
        // closing report and her other moment don't follow.
        Assert.Equal(["POST moments", "PUT files", "POST moments", "PUT moments"], Sent);
        // Both of Anna's moments still lie in her folder.
        Assert.Equal(2, Directory.GetDirectories(Path.GetDirectoryName(FolderOf(first))!).Length);
    }

    [Theory]
    [InlineData("local")]
    [InlineData("LOCAL")]
    [InlineData("nul")]
    public void What_is_to_stay_stays_whatever_the_service_calls_a_parent(string name)
    {
        // Signed out, so that the next moment belongs to no account and goes to the "local"
        // folder.
        Ended(new AccountSignOutOperation(Service));
        string own = FolderOf(Keep("at home"));
        // Where all that was ever made without an account lies.
        Assert.Equal(Path.Combine(m_Data, "Moments", "Upload", "local"), Path.GetDirectoryName(own));
        // Here the service gives Bert an account name that is also that folder's, or that Windows
        // reserves for a device.
        Server.Accounts.Add(Bert, Password, name);
        SignIn(Bert);
        string sent = FolderOf(Keep("Bert's"));
        // Compared without regard to case, because some disks take "local" and "LOCAL" for the
        // same folder.
        Assert.False(Path.GetDirectoryName(own)!.Equals(Path.GetDirectoryName(sent), StringComparison.OrdinalIgnoreCase));
        FinishPass();
        Assert.Equal(["Bert's"], Arrived);
        Assert.Equal((true, false), (File.Exists(Path.Combine(own, MomentsCache.MomentFilename)), Directory.Exists(sent)));
    }

    [Fact]
    public void Where_the_disk_gives_two_parents_one_folder_each_sends_only_their_own()
    {
        Server.Accounts.Add(Bert, Password, "bert");
        Directory.CreateDirectory(MomentsCache.GetAccountUploadFolder("BERT")!);
        // Plays a disk that ignores case: both names lead to one folder. The target has to exist
        // first.
        Directory.CreateSymbolicLink(MomentsCache.GetAccountUploadFolder("bert")!, MomentsCache.GetAccountUploadFolder("BERT")!);
        Moment other = Keep((Moment.Create() with { AccountId = "BERT" }).SetMessage("not Bert's"));
        SignIn(Bert);
        Keep("Bert's");
        FinishPass();
        Assert.Equal(["Bert's"], Arrived);
        // The uploader finds this moment in Bert's folder too, but the account in its record isn't
        // his, so it stays.
        Assert.True(Directory.Exists(FolderOf(other)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Cleaning_up_leaves_alone_what_is_on_its_way(bool isWanted)
    {
        Server.Switch("/files", Answer.Held(out Action letCome));
        Moment leaving = Keep("leaving", pictures: 2), waiting = Keep("waiting");
        // From here on the first moment is in the uploader's hands, while the second has only been
        // saved.
        Until("a picture is on its way", () => Sent.Contains("PUT files"), limit: 60);
        MomentsAdaptor.HasUserRequestedMoments = isWanted;
        // So small that cleaning up has to remove whatever it may.
        MomentsCache.Configuration.DefaultCacheSize = 1;
        MomentsCache.CleanUp(Account, isForced: !isWanted);
        // The moment on its way outlasts even a forced cleaning, the waiting one doesn't.
        Assert.Equal((true, false), (Directory.Exists(FolderOf(leaving)), Directory.Exists(FolderOf(waiting))));
        letCome();
        FinishPass();
        // If moments aren't wanted any more, the one that was on its way is not completed, but its
        // folder goes in the end as well.
        Assert.Equal(isWanted ? ["leaving"] : [], Arrived);
        Assert.Empty(Directory.GetDirectories(Account));
    }

    [Fact]
    public void The_log_tells_nobody_where_to_write()
    {
        // Wraps the handler in use, so messages are collected and still passed to it. It has to be
        // there before the first moment is saved.
        RecentLog log = new(Log.Handler);
        Log.Handler = log;
        Keep("first");
        FinishPass();
        string signature = Assert.Single(Server.Moments.Complete).Signature;
        // Shows that requests are logged at all; without this the next check could pass on an
        // empty log.
        Assert.Contains(log.Messages, message => message.Text.Contains($"==> '{Server.Address}'"));
        Assert.DoesNotContain(log.Messages, message => message.Text.Contains(signature));
    }

    [Theory]
    [InlineData("no address", 1)]
    [InlineData("nobody signed in", 1)]
    [InlineData("an expensive network", 1)]
    [InlineData("a developer's wish", 0)]
    public void Nothing_is_sent_with(string reason, int kept)
    {
        switch (reason)
        {
            case "no address":
                AccountMomentsAdaptor.Init("");
                break;
            case "nobody signed in":
                Ended(new AccountSignOutOperation(Service));
                break;
            case "an expensive network":
                DeviceProfile.Current.Network = NetworkKind.Carrier;
                break;
            default:
                MomentsCache.DeleteMomentsWithoutUploading = true;
                break;
        }
        // Comes after the change, so that no adaptor from before it is still in use.
        MomentsAdaptor.ClearMomentsAdaptorImpl();
        Keep("at home");
        // No pass is started by hand: the uploader gets 180 frames to begin by itself, and must
        // not send anything.
        Tick(180);
        Assert.Empty(Sent);
        // Only the developer's wish deletes the moment; otherwise it waits on the disk.
        Assert.Equal(kept, Directory.GetDirectories(Account).Length);
    }
}
