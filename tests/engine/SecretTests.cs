/*
 * Checks that secrets last from one session to the next, that they move out of the preferences,
 * and what happens when their file can't be written or read. Play opens a session on the test's
 * own folder and closes it again, so a second Play knows only what the first left on disk. The
 * class is the log handler itself and collects warnings and errors in m_Log. Dispose takes the
 * handler out and deletes the folder.
 */
namespace Tests.Engine;

public sealed class SecretTests : ILogHandler, IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory().FullName;
    readonly List<string> m_Log = [];

    public SecretTests() => Log.Handler = this;

    /// <summary>
    /// The secrets and their key lie in different folders, so a test can damage or delete one
    /// without the other.
    /// </summary>
    string SecretsFile => Path.Combine(m_Folder, "data", "secrets.dat");
    string KeyFile => Path.Combine(m_Folder, "settings", "secrets.key");

    void Play(Action play)
    {
        using Session session = new(new SessionSettings { DataFolder = Path.Combine(m_Folder, "data"), KeyFolder = Path.Combine(m_Folder, "settings"), Time = new SteppedTimeSource() });
        play();
    }

    [Fact]
    public void They_outlive_the_session_and_nobody_else_can_read_them()
    {
        Play(() =>
        {
            Secrets.Set("word", "sesame");
            Secrets.Set("gone", "soon");
            Secrets.Set("gone", "");
        });
        Play(() => Assert.Equal(("sesame", null), (Secrets.Get("word"), Secrets.Get("gone"))));
        Assert.DoesNotContain("word", File.ReadAllText(SecretsFile));
        // Unix file modes can't be read on Windows, so the check ends there.
        if (OperatingSystem.IsWindows())
            return;
        foreach (string file in new[] { SecretsFile, KeyFile })
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void What_all_could_read_moves_when_it_is_first_asked_for()
    {
        Play(() => Preferences.SetText("word", "sesame"));
        Play(() =>
        {
            Assert.Equal("sesame", Secrets.Get("word"));
            // The preferences are already rewritten while the session is still open, not only when
            // it closes.
            Assert.DoesNotContain("sesame", File.ReadAllText(Path.Combine(m_Folder, "data", "preferences.json")));
        });
        Play(() =>
        {
            // Whoever deletes it without having asked for it doesn't want it back either.
            Preferences.SetText("word", "sesame");
            Secrets.Set("word", null);
            Assert.Null(Secrets.Get("word"));
        });
    }

    [Fact]
    public void A_copy_that_moves_is_there_until_the_other_one_is_safe()
    {
        Play(() => Preferences.SetText("word", "sesame"));
        string preferences = Path.Combine(m_Folder, "data", "preferences.json");
        Play(() =>
        {
            // A folder of the same name stands where the file should go, so writing the secrets
            // fails until it is deleted.
            Directory.CreateDirectory(SecretsFile);
            Assert.Equal("sesame", Secrets.Get("word"));
            Preferences.Save();
            // Even a deliberate save must keep the value in the preferences as long as the secrets
            // couldn't be written; otherwise it would be in neither file.
            Assert.Contains("sesame", File.ReadAllText(preferences));
            Directory.Delete(SecretsFile);
        });
        Play(() => Assert.Equal("sesame", Secrets.Get("word")));
        Assert.DoesNotContain("sesame", File.ReadAllText(preferences));
        Assert.NotEmpty(m_Log);
    }

    [Fact]
    public void A_file_that_was_changed_or_has_lost_its_key_is_set_aside()
    {
        Play(() => Secrets.Set("word", "sesame"));
        byte[] bytes = File.ReadAllBytes(SecretsFile);
        // Flips a single bit in the last byte, which must be enough for the whole file to be
        // refused.
        bytes[^1] ^= 1;
        File.WriteAllBytes(SecretsFile, bytes);
        Play(() =>
        {
            Assert.Null(Secrets.Get("word"));
            // Writes a new file with a good key, which the second half needs in order to lose only
            // the key.
            Secrets.Set("word", "sesame");
        });
        File.Delete(KeyFile);
        Play(() => Assert.Null(Secrets.Get("word")));
        Assert.Equal(2, m_Log.Count);
        // The second file set aside gets a number, so it doesn't replace the first.
        Assert.All(["unreadable", "unreadable2"], name => Assert.True(File.Exists($"{SecretsFile}.{name}")));
    }

    [Fact]
    public void What_couldnt_be_saved_is_saved_as_the_game_ends()
    {
        Play(() =>
        {
            Directory.CreateDirectory(SecretsFile);
            Secrets.Set("word", "sesame");
            // The failed attempt is logged at once, but the value stays in memory and is written
            // when the session closes, by which time the folder is out of the way.
            Assert.Contains("can't be saved", Assert.Single(m_Log));
            Directory.Delete(SecretsFile);
        });
        Play(() => Assert.Equal("sesame", Secrets.Get("word")));
    }

    void ILogHandler.Handle(in LogMessage message)
    {
        // Messages of level Info are dropped, so the counts in the tests cover only what is more
        // serious.
        if (message.Level != LogLevel.Info)
            m_Log.Add(message.Text);
    }

    public void Dispose()
    {
        Log.Handler = null;
        Directory.Delete(m_Folder, recursive: true);
    }
}
