/*
 * Checks how sign-in tokens and other texts pass between titles through one storage file in a
 * shared folder. Play runs an action as a named title, in a session with its own data folder but
 * the same clock, shared folder and keychain settings; the session is disposed when the action
 * returns, so calls in a row act as titles started one after another. Service.RefreshToken is what
 * the running title holds itself, Service.SharedToken what came last from any title. Pass lets
 * frames go by inside Play, for what is written late. The class handles the log itself and accepts
 * nothing but Info.
 */
using System.Diagnostics;
using DezoStore;
using DezoUtils;

namespace Tests.Accounts;

/// <summary>Titles of one maker that know of each other's parents, with a file between them that others read and write, too.</summary>
public sealed class SharedSignInTests : ILogHandler, IDisposable
{
    /// <summary>As another program has written it: {"org.example.Store.AccountToken.latest": the token "from elsewhere" of "meadow"}.</summary>
    const string Foreign = "yBSqVyqnm87ZUmaAh5z5nPk+6ShmG3n5ZUzaP5FXtnE6yufoMX9C112iud0ExWsSmXgF6Cezdnneue0uhZuFsym4X6Tl/uemY5R4UeZceG51MWQyc+t3Wpb5MHRzAcEi"
        + "hkIRV4FjJZtTyMrccA79wqTWgpYD+HkjPGdNiWvNlOZwyD+EHa77qIQQWRsCBAxGcun9zMDoW6VsbbNJMrUXoJfHSG317yCOxOXUkRxZiMJdjp2Qq6CwGVSEI268XlSY";

    /// <summary>
    /// xUnit makes a new instance for each test case, so no case meets the files of another. The
    /// shared file and the data folders of the titles lie below it.
    /// </summary>
    readonly string m_Folder = Directory.CreateTempSubdirectory().FullName;
    readonly SteppedTimeSource m_Time = new();

    /// <summary>
    /// Log.Handler is static, so it is taken here and given back in Dispose.
    /// </summary>
    public SharedSignInTests() => Log.Handler = this;

    /// <summary>
    /// The folder Pombo isn't there at first: a title makes it when it writes, or a test does so
    /// beforehand.
    /// </summary>
    string SharedFile => Path.Combine(m_Folder, "Pombo", "storage.dat");

    /// <summary>
    /// The title names both the data folder and the product line, so playing "theatre" twice finds
    /// again what the first run has kept, while "meadow" shares only the storage file with it.
    /// </summary>
    void Play(string title, Action play)
    {
        using Session session = new(new SessionSettings { Time = m_Time, DataFolder = Path.Combine(m_Folder, title), Device = new DeviceProfile { SharedFolder = m_Folder } });
        // The settings must be stored before play runs. Pass phrase, salt and prefix have to fit
        // the ones Foreign was written with, or its token couldn't be read; the prefix begins the
        // keys, as in "org.example.Store.AccountToken.latest".
        StorePrefs settings = Author.Data<StorePrefs>();
        settings.WebService.ProductLine = title;
        (settings.SharedKeychain.PassPhrase, settings.SharedKeychain.Salt) = ("0123456789abcdefghijABCDEFGHIJ!?+-*/()[]", "the salt of all titles, forty letters lo");
        settings.SharedKeychain.Prefix = "org.example";
        new StoredContent([]).PutNamed("DezoStore/StorePrefs_Persistant", settings);
        play();
    }

    /// <summary>
    /// Counts 60 ticks for a second, so Pass(4) makes 240. It needs the current session and
    /// therefore works only within Play.
    /// </summary>
    static void Pass(float seconds)
    {
        for (int frames = (int)(seconds * 60); frames > 0; frames--)
            Session.Current.Tick();
    }

    /// <summary>
    /// A new object at each use: what is set through one and read through the next must have been
    /// kept outside of it.
    /// </summary>
    static AccountWebServerConfig Service => new("", "", StoreEnvironment.Production);

    [Fact]
    public void Each_title_knows_who_came_last_to_any()
    {
        Play("theatre", static () => Service.RefreshToken = "anna's");
        Play("meadow", static () =>
        {
            // Meadow has no token of its own yet, but sees the one theatre has left.
            Assert.Equal((null, "anna's"), (Service.RefreshToken, Service.SharedToken));
            Service.RefreshToken = "bert's";
        });
        Play("theatre", static () =>
        {
            // Bert's token has replaced Anna's as the latest, not as theatre's own.
            Assert.Equal(("anna's", "bert's"), (Service.RefreshToken, Service.SharedToken));
            // What another title has left stays.
            Service.RefreshToken = null;
            Assert.Equal(("bert's", null), (Service.SharedToken, SharedKeychainUtil.ReadAccountToken("theatre")));
        });
        // The latest token is meadow's own, so this sign-out takes it away for theatre, too.
        Play("meadow", static () => Service.RefreshToken = null);
        Play("theatre", static () => Assert.Null(Service.SharedToken));
        // With both signed out, the loss of the file must not bring a token back from what theatre
        // keeps in its own folder.
        File.Delete(SharedFile);
        Play("theatre", static () => Assert.Null(Service.SharedToken));
    }

    [Fact]
    public void Whoever_signs_in_and_turns_to_another_title_at_once_is_known_there()
    {
        Play("theatre", () =>
        {
            Service.RefreshToken = "anna's";
            // Setting a token doesn't write the shared file at once. A pause has to do it without
            // waiting for further ticks, because the player may open another title next.
            Assert.False(File.Exists(SharedFile));
            Session.Current.Pause(true);
            Assert.True(File.Exists(SharedFile));
        });
    }

    [Fact]
    public void Whoever_signs_out_as_the_game_breaks_off_is_out()
    {
        // The test rebuilds the state after a crash: the sign-out is already in the title's own
        // secrets.dat, but the shared file still has Anna's token.
        string before = Path.Combine(m_Folder, "before.dat"), secrets = Path.Combine(m_Folder, "theatre", "secrets.dat");
        Play("theatre", static () => Service.RefreshToken = "anna's");
        File.Copy(SharedFile, before);
        Play("theatre", () =>
        {
            Service.RefreshToken = null;
            // Copied while the session still runs, so it holds only what the sign-out has written
            // by itself, without the help of Dispose.
            File.Copy(secrets, $"{secrets}.then");
        });
        // As it lay on the disk at that moment.
        File.Copy(before, SharedFile, overwrite: true);
        File.Move($"{secrets}.then", secrets, overwrite: true);
        // Theatre must run before meadow: the sign-out is noted only in theatre's secrets, and its
        // next start has to carry it over to the shared file.
        Play("theatre", static () => Assert.Null(Service.SharedToken));
        Play("meadow", static () => Assert.Null(Service.SharedToken));
    }

    [Fact]
    public void Whoever_is_signing_out_as_the_game_ends_is_out()
    {
        Play("theatre", static () =>
        {
            (Service.AccessToken, Service.RefreshToken) = ("anna's", "anna's");
            // KeepWaiting is true, so the operation is still under way when Play disposes the
            // session. Even so, all three tokens must be gone at the next start.
            Assert.True(new AccountSignOutOperation(Service).KeepWaiting);
        });
        Play("theatre", static () => Assert.Equal((null, null, null), (Service.AccessToken, Service.RefreshToken, Service.SharedToken)));
        Play("meadow", static () => Assert.Null(Service.SharedToken));
    }

    [Fact]
    public void A_title_has_what_it_has_set_when_the_file_is_gone_or_never_was()
    {
        Play("theatre", static () => SharedKeychainUtil.WriteToSharedKeychain("Toys", "Bear", "name", "Zoë"));
        File.Delete(SharedFile);
        // The file is gone, so the value comes from theatre's own folder. This run also puts it
        // back into the shared file, where meadow finds it below.
        Play("theatre", static () => Assert.Equal("Zoë", SharedKeychainUtil.ReadFromSharedKeychain("Toys", "Bear", "name")));
        Play("meadow", static () =>
        {
            Assert.Equal("Zoë", SharedKeychainUtil.ReadFromSharedKeychain("Toys", "Bear", "name"));
            // Without a shared folder the handler reports IsSupported as false but still keeps
            // values: a second handler with the same key and file name reads the word back.
            DeviceProfile.Current.SharedFolder = null;
            AndroidStorageHandler alone = new(new byte[16], "alone.dat");
            alone.SetStringInStore("word", "sesame");
            Assert.Equal((false, "sesame"), (alone.IsSupported, new AndroidStorageHandler(new byte[16], "alone.dat").ReadStringFromStore("word")));
        });
    }

    [Fact]
    public void Whoever_was_signed_in_before_there_was_such_a_file_gets_into_it()
    {
        Play("theatre", static () =>
        {
            // Goes past the RefreshToken setter, so the token lies only in the preferences until
            // SharedToken is read and passes it on.
            Preferences.SetText(AccountWebServerConfig.RefreshTokenKey, "anna's");
            Assert.Equal("anna's", Service.SharedToken);
        });
        Play("meadow", static () => Assert.Equal("anna's", Service.SharedToken));
    }

    [Fact]
    public void Signing_out_also_removes_what_an_older_version_has_kept()
    {
        // Three keys in the form of the shared keychain and the one of the refresh token. The
        // sign-out and the explicit deletion below must clear all four between them.
        string[] kept = [.. new[] { "theatre", "latest", "never asked for" }.Select(static key => $"org.example.Store.AccountToken.{key}"), AccountWebServerConfig.RefreshTokenKey];
        Play("theatre", () =>
        {
            foreach (string key in kept)
                Preferences.SetText(key, """{"token":"anna's","productLine":"theatre"}""");
            Service.RefreshToken = null;
            SharedKeychainUtil.DeleteFromSharedKeychain("Store", "AccountToken", "never asked for");
            Assert.DoesNotContain(kept, Preferences.Has);
        });
        // A later run must not find them again either. The last part of the key is the name to ask
        // for: "org.example.Store.AccountToken.latest" gives "latest".
        Play("theatre", () => Assert.All(kept, static key => Assert.Null(SharedKeychainUtil.ReadFromSharedKeychain("Store", "AccountToken", key.Split('.')[^1]))));
    }

    [Fact]
    public void Other_programs_can_read_and_change_it_meanwhile()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(SharedFile)!);
        File.WriteAllText(SharedFile, Foreign);
        Play("theatre", () =>
        {
            Assert.Equal("from elsewhere", Service.SharedToken);
            SharedKeychainUtil.WriteToSharedKeychain("Toys", "Bear", "name", "Zoë");
            Pass(4);
            // These three bytes are the UTF-8 byte order mark. With the text on a single line,
            // they make up the format that the other programs share.
            Assert.Equal([0xEF, 0xBB, 0xBF], File.ReadAllBytes(SharedFile)[..3]);
            Assert.DoesNotContain("\n", File.ReadAllText(SharedFile));

            // Another program doesn't know of the bear, and writes what it has.
            File.WriteAllText(SharedFile, Foreign);
            // The write has to start from what is on the disk now. If it wrote only what the title
            // remembers, changes of the other program would be lost; meadow checks that its token
            // and the hare are both there.
            SharedKeychainUtil.WriteToSharedKeychain("Toys", "Hare", "name", "Ida");
            Pass(4);
            Assert.Null(SharedKeychainUtil.ReadFromSharedKeychain("Toys", "Fox", "name"));
        });
        Play("meadow", static () => Assert.Equal(("from elsewhere", "Ida"), (Service.SharedToken, SharedKeychainUtil.ReadFromSharedKeychain("Toys", "Hare", "name"))));
    }

    [Fact]
    public void Whoever_signs_out_leaves_those_in_who_have_come_to_another_title_meanwhile()
    {
        Play("theatre", () =>
        {
            Service.RefreshToken = "anna's";
            Pass(4);
            // Theatre last knew its own token as the latest. The file now names another, so the
            // sign-out must compare with the disk before it removes anything but theatre's entry.
            File.WriteAllText(SharedFile, Foreign);
            Service.RefreshToken = null;
        });
        Play("meadow", static () => Assert.Equal(("from elsewhere", null), (Service.SharedToken, SharedKeychainUtil.ReadAccountToken("theatre"))));
    }

    [Fact]
    public void What_couldnt_be_written_is_written_later_and_what_cant_be_read_is_set_aside()
    {
        string folder = Path.GetDirectoryName(SharedFile)!;
        // A file with the name of the folder keeps the folder from being made, so the first
        // attempt to write fails. It may log nothing above Info.
        File.WriteAllText(folder, "in the way");
        Play("theatre", () =>
        {
            Service.RefreshToken = "anna's";
            Pass(4);
            File.Delete(folder);
            // No value is set anew here: the failed write has to be tried again by itself within
            // these 240 ticks.
            Pass(4);
            Assert.True(File.Exists(SharedFile));

            File.WriteAllText(SharedFile, "rubbish");
            Service.RefreshToken = "anna's second";
            Pass(4);
            Assert.Equal("rubbish", File.ReadAllText($"{SharedFile}.unreadable"));

            // Nobody reads a file without an end.
            using (FileStream endless = File.Create(SharedFile))
                endless.SetLength(3L << 30);
            Service.RefreshToken = "anna's third";
            Pass(4);
            Assert.InRange(new FileInfo(SharedFile).Length, 1, 10_000);
        });
        Play("meadow", static () => Assert.Equal("anna's third", Service.SharedToken));
    }

    /// <summary>Any program can put anything there, and the game reads it as it starts.</summary>
    [Theory]
    [InlineData("mkfifo storage.dat")]
    [InlineData("mkdir storage.dat")]
    [InlineData("ln -s /dev/zero storage.dat")]
    [InlineData("ln -s nowhere storage.dat")]
    [InlineData("truncate -s 3G film; ln -s film storage.dat")]
    public void What_is_no_file_of_texts_neither_holds_up_the_game_nor_stays_in_the_way(string made)
    {
        // The commands need a Unix shell, so on Windows the test ends without checking anything.
        if (OperatingSystem.IsWindows())
            return;
        string folder = Directory.CreateDirectory(Path.GetDirectoryName(SharedFile)!).FullName;
        // The commands use relative names and therefore have to run in the folder of the shared
        // file. Opening a pipe without a writer blocks, and /dev/zero never ends, so the title
        // must look at what is there before it reads.
        using (Process shell = Process.Start(new ProcessStartInfo("sh", ["-c", made]) { WorkingDirectory = folder })!)
            shell.WaitForExit();
        Play("theatre", static () =>
        {
            Service.RefreshToken = "anna's";
            Pass(4);
        });
        // LinkTarget is null only when the link itself has been replaced, not the file it led to.
        // Length throws for a directory, which covers that case.
        Assert.Equal((null, true), (new FileInfo(SharedFile).LinkTarget, new FileInfo(SharedFile).Length is > 0 and < 10_000));
        Play("meadow", static () => Assert.Equal("anna's", Service.SharedToken));
    }

    /// <summary>
    /// Seven characters are too few. Assert.Throws wants exactly ArgumentException, not a type
    /// derived from it.
    /// </summary>
    [Fact]
    public void A_key_needs_enough_salt() => Assert.Throws<ArgumentException>(static () => AESHasher.GetHashKey("a pass phrase", "1234567"));

    [Fact]
    public void Values_are_the_same_in_every_language()
    {
        System.Globalization.CultureInfo before = System.Globalization.CultureInfo.CurrentCulture;
        // German writes 1.5 as "1,5", which would show up in the stored text if the current
        // culture were used.
        System.Globalization.CultureInfo.CurrentCulture = new("de-DE");
        try
        {
            Play("theatre", static () =>
            {
                AndroidStorageHandler store = new(new byte[16], "shared.dat");
                store.WriteDoubleToStore("height", 1.5);
                store.WriteBoolToStore("tall", true);
                Assert.Equal(("1.5", 1.5, true, 7),
                    (store.ReadStringFromStore("height"), store.ReadDoubleFromStore("height", 0), store.ReadBoolFromStore("tall", false), store.ReadIntFromStore("tall", 7)));
                // A text that is no date gives DateTime.MinValue, not the default; only a missing
                // key gives the default. The integer above differs: there, unreadable text gives
                // the default 7.
                Assert.Equal((DateTime.MinValue, DateTime.MaxValue), (store.ReadDateTimeFromStore("tall", DateTime.MaxValue), store.ReadDateTimeFromStore("none", DateTime.MaxValue)));
            });
        }
        finally
        {
            System.Globalization.CultureInfo.CurrentCulture = before;
        }
    }

    void ILogHandler.Handle(in LogMessage message) => Assert.Equal(LogLevel.Info, message.Level);

    public void Dispose()
    {
        Log.Handler = null;
        Directory.Delete(m_Folder, recursive: true);
    }
}
