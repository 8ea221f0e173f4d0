namespace Tests.Engine;

/// <summary>What is on the disk after everything has gone wrong.</summary>
public sealed class FileTests : ILogHandler, IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory().FullName;
    readonly List<string> m_Log = [];

    public FileTests() => Log.Handler = this;

    string PreferencesFile => Path.Combine(m_Folder, "preferences.json");

    string[] Files => [.. Directory.GetFileSystemEntries(m_Folder).Select(path => Path.GetFileName(path)!).Order(StringComparer.Ordinal)];

    void Play(Action play)
    {
        using Session session = new(new SessionSettings { DataFolder = m_Folder, Time = new SteppedTimeSource() });
        play();
    }

    static void Pass(float seconds)
    {
        for (int frames = (int)(seconds * 60); frames > 0; frames--)
            Session.Current.Tick();
    }

    /// <summary>A file of a run that broke off while it was writing, some time ago.</summary>
    void LeaveBehind(string name)
    {
        string path = Path.Combine(m_Folder, name);
        File.WriteAllText(path, "a hou");
        File.SetLastWriteTimeUtc(path, File.GetLastWriteTimeUtc(path).AddMinutes(-1));
    }

    /// <summary>For what happens on another thread, which a busy machine may let wait.</summary>
    static void PassUntil(Func<bool> isSo) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Pass(1);
        return isSo();
    }, TimeSpan.FromMinutes(1)));

    [Fact]
    public void Preferences_outlive_the_session_as_what_they_were()
    {
        Play(() =>
        {
            Preferences.SetInt("stars", 3);
            Preferences.SetFloat("volume", 0.1f);
            Preferences.SetText("name", "Zoë \"Z\"");
            Preferences.SetText("gone", "soon");
            Preferences.Delete("gone");
        });
        Play(() =>
        {
            Assert.Equal((3, 0.1f, "Zoë \"Z\"", false), (Preferences.GetInt("stars"), Preferences.GetFloat("volume"), Preferences.GetText("name"), Preferences.Has("gone")));
            Assert.Equal((3, 7, "none"), (Preferences.GetFloat("stars"), Preferences.GetInt("name", 7), Preferences.GetText("gone", "none")));
        });
    }

    /// <summary>What lies on the disk while the game plays is all that is left when the battery is empty.</summary>
    [Fact]
    public void A_game_that_ends_without_a_word_has_saved()
    {
        Play(() =>
        {
            Preferences.SetInt("stars", 1);
            Session.Current.ChangeFocus(false);
            Assert.Contains("\"stars\":\"1\"", File.ReadAllText(PreferencesFile));
            Preferences.SetInt("stars", 2);
            Session.Current.Pause(true);
            Assert.Contains("\"stars\":\"2\"", File.ReadAllText(PreferencesFile));

            int writes = 0;
            string before = "";
            for (int frame = 0; frame < 1800; frame++)
            {
                Preferences.SetInt("stars", Math.Min(frame, 300));
                Session.Current.Tick();
                string now = File.ReadAllText(PreferencesFile);
                writes += now == before ? 0 : 1;
                before = now;
            }
            Assert.Contains("\"stars\":\"300\"", before);
            Assert.InRange(writes, 2, 5);
        });
    }

    [Fact]
    public void What_cannot_be_saved_now_is_told_once_and_saved_when_there_is_room()
    {
        Play(() =>
        {
            Preferences.SetInt("stars", 4);
            string inTheWay = SafeFile.NextBeside(PreferencesFile);
            Directory.CreateDirectory(inTheWay);
            PassUntil(() => m_Log.Count > 0);
            Pass(20);
            Assert.Contains("can't be saved", Assert.Single(m_Log));
            Directory.Delete(inTheWay);
            PassUntil(() => File.Exists(PreferencesFile));
            Assert.Contains("\"4\"", File.ReadAllText(PreferencesFile));
        });
    }

    [Fact]
    public void A_full_disk_in_the_middle_of_saving_costs_nothing()
    {
        string file = Path.Combine(m_Folder, "drawing");
        SafeFile.WriteText(file, "a house");
        Assert.Throws<IOException>(() => SafeFile.Write(file, stream =>
        {
            stream.Write("a hou"u8);
            stream.Flush();
            throw new IOException("No space left on device");
        }));
        Assert.Equal("a house", File.ReadAllText(file));
        Assert.Equal(["drawing"], Files);

        Play(() => Preferences.SetInt("stars", 3));
        // Where the new contents would be written, there is no room for them.
        Play(() =>
        {
            Preferences.SetInt("stars", 4);
            string inTheWay = SafeFile.NextBeside(PreferencesFile);
            Directory.CreateDirectory(inTheWay);
            Preferences.Save();
            Assert.Contains("can't be saved", Assert.Single(m_Log));
            Assert.Contains("\"3\"", File.ReadAllText(PreferencesFile));
            Directory.Delete(inTheWay);
        });
        Play(() => Assert.Equal(4, Preferences.GetInt("stars")));
    }

    [Fact]
    public void A_crash_in_the_middle_of_saving_costs_nothing()
    {
        Play(() => Preferences.SetInt("stars", 3));
        LeaveBehind("preferences.json.0123abcd-1.stagehand");
        LeaveBehind("drawing.fedcba98-12.stagehand");
        Play(() => Preferences.SetInt("stars", Preferences.GetInt("stars") + 1));
        Play(() => Assert.Equal(4, Preferences.GetInt("stars")));
        Assert.Equal(["preferences.json"], Files);
    }

    [Fact]
    public void What_others_have_left_beside_a_photo_is_theirs()
    {
        string[] theirs = ["budget.2025.new", "budget.2025-12.new", "budget.ods.1-1.new", "letter.new", "photo.png.1-1.new", "play.stagehand", "play.2025-12.stagehand"];
        foreach (string file in theirs)
            File.WriteAllText(Path.Combine(m_Folder, file), "theirs");
        SafeFile.WriteNew(Path.Combine(m_Folder, "photo.png"), [1]);
        SafeFile.WriteText(Path.Combine(m_Folder, "photo.png"), "another");
        Assert.Equal(theirs.Append("photo.png").Order(StringComparer.Ordinal), Files);
    }

    [Fact]
    public void What_somebody_is_writing_right_now_is_left_alone()
    {
        string other = Path.Combine(m_Folder, "photo.png.0123abcd-7.stagehand"), song = Path.Combine(m_Folder, "song.new");
        File.WriteAllText(song, "la");
        LeaveBehind(Path.GetFileName(other));
        using (File.OpenWrite(other))
            SafeFile.WriteText(Path.Combine(m_Folder, "drawing"), "a house");
        Assert.Equal(["drawing", "photo.png.0123abcd-7.stagehand", "song.new"], Files);
        SafeFile.WriteText(Path.Combine(m_Folder, "drawing"), "a house");
        Assert.Equal(["drawing", "song.new"], Files);
    }

    /// <summary>Two games can keep their photos in one folder.</summary>
    [Fact]
    public async Task What_another_game_has_just_begun_to_write_is_no_leftover()
    {
        using CancellationTokenSource isWritten = new();
        Task tidying = Task.Run(() =>
        {
            while (!isWritten.IsCancellationRequested)
                SafeFile.RemoveLeftovers(m_Folder);
        });
        for (int photo = 0; photo < 300; photo++)
            SafeFile.WriteText(Path.Combine(m_Folder, "photo"), $"{photo}");
        isWritten.Cancel();
        await tidying;
        Assert.Equal("299", File.ReadAllText(Path.Combine(m_Folder, "photo")));
    }

    [Fact]
    public void Two_who_write_the_same_file_at_once_both_succeed()
    {
        string file = Path.Combine(m_Folder, "drawing");
        SafeFile.Write(file, outer =>
        {
            SafeFile.WriteText(file, "a house");
            outer.Write("a tree"u8);
        });
        Assert.Equal("a tree", File.ReadAllText(file));
        Assert.Equal(["drawing"], Files);
    }

    [Fact]
    public void A_new_file_takes_no_others_place_and_no_name_before_it_is_whole()
    {
        string file = Path.Combine(m_Folder, "photo.png");
        Assert.Equal(file, SafeFile.WriteNew(file, [1]));
        Assert.Equal(Path.Combine(m_Folder, "photo-2.png"), SafeFile.WriteNew(file, [2]));
        Assert.Equal([1], File.ReadAllBytes(file));
        string inTheWay = SafeFile.NextBeside(file);
        Directory.CreateDirectory(inTheWay);
        Assert.Throws<UnauthorizedAccessException>(() => SafeFile.WriteNew(file, [3]));
        Directory.Delete(inTheWay);
        Assert.Equal(["photo-2.png", "photo.png"], Files);
    }

    /// <summary>Photos of one moment have one name, and none waits for another.</summary>
    [Fact]
    public async Task New_files_of_the_same_moment_all_have_a_place()
    {
        const int Moments = 50, Together = 8;
        for (int moment = 0; moment < Moments; moment++)
        {
            string file = Path.Combine(m_Folder, $"{moment}.png");
            using Barrier start = new(Together);
            string[] taken = await Task.WhenAll(Enumerable.Range(0, Together).Select(number => Task.Factory.StartNew(() =>
            {
                start.SignalAndWait();
                return SafeFile.WriteNew(file, [(byte)number]);
            }, TaskCreationOptions.LongRunning)));
            Assert.Equal(Enumerable.Range(0, Together), taken.Select(static path => (int)File.ReadAllBytes(path).Single()));
        }
    }

    [Fact]
    public void A_folder_belongs_to_one_run_at_a_time()
    {
        using (FolderClaim.Take(m_Folder))
            Assert.Contains("is running already", Assert.Throws<EngineException>(() => FolderClaim.Take(m_Folder)).Message);
        FolderClaim? closing = FolderClaim.Take(m_Folder);
        _ = Task.Delay(300).ContinueWith(_ => closing!.Dispose(), TaskScheduler.Default);
        using FolderClaim? next = FolderClaim.Take(m_Folder, patience: TimeSpan.FromSeconds(60));
        Assert.NotNull(next);
    }

    [Fact]
    public void What_is_being_written_as_the_session_ends_is_finished()
    {
        string file = Path.Combine(m_Folder, "photo.png");
        Play(() => _ = new BackgroundWork<bool>(_ => Task.FromResult(SpinWait.SpinUntil(() => false, 300) || SafeFile.WriteNew(file, [1]) == file)));
        Assert.True(File.Exists(file));
    }

    [Fact]
    public void What_is_written_while_the_game_plays_on_is_written_in_turn()
    {
        string file = Path.Combine(m_Folder, "story.txt");
        Play(() =>
        {
            BackgroundWriter writer = new();
            writer.Add(() => SpinWait.SpinUntil(() => false, 200));
            writer.Add(() => SafeFile.WriteText(file, "once"));
            writer.Add(static () => throw new IOException("no pen"));
            writer.Add(() => File.AppendAllText(file, " upon a time"));
            Assert.False(File.Exists(file));
            writer.Finish();
            Assert.Equal("once upon a time", File.ReadAllText(file));
            Assert.Equal(["IOException: no pen"], m_Log);
        });
    }

    /// <summary>The game may be ended right after, and whoever asked for it may be gone.</summary>
    [Theory]
    [InlineData("another window", 200)]
    [InlineData("the background", 200)]
    [InlineData("the end", 5300)]
    public void Who_leaves_waits_for_all_that_is_being_written(string way, int milliseconds)
    {
        string[] files = [Path.Combine(m_Folder, "friend"), Path.Combine(m_Folder, "photo")];
        Play(() =>
        {
            foreach (string file in files)
            {
                new BackgroundWriter().Add(() =>
                {
                    SpinWait.SpinUntil(() => false, milliseconds);
                    SafeFile.WriteText(file, way);
                });
            }
            if (way == "the end")
                return;
            if (way == "another window")
                Session.Current.ChangeFocus(false);
            else
                Session.Current.Pause(true);
            Assert.All(files, file => Assert.True(File.Exists(file)));
        });
        Assert.All(files, file => Assert.True(File.Exists(file)));
    }

    /// <summary>Like a network drive that was switched off. It may be on again before the game ends.</summary>
    [Fact]
    public void Who_looks_elsewhere_waits_only_a_moment_for_a_disk_that_doesnt_answer()
    {
        Play(() =>
        {
            using StalledDisk disk = new(PreferencesFile);
            Preferences.SetInt("stars", 3);
            Session.Current.ChangeFocus(false);
            Assert.False(File.Exists(PreferencesFile));
            Preferences.SetInt("stars", 4);
        });
        Play(() => Assert.Equal(4, Preferences.GetInt("stars")));
    }

    [Fact]
    public void At_the_end_a_slow_disk_is_waited_for_and_a_dead_one_given_up()
    {
        using OpenWork work = new();
        Task last = Task.CompletedTask;
        for (int i = 0; i < 5; i++)
            work.AddWrite(last = last.ContinueWith(static _ => SpinWait.SpinUntil(() => false, 500), TaskScheduler.Default));
        work.FinishWrites(patience: 2000);
        Assert.True(last.IsCompleted);
        Assert.Empty(m_Log);
        work.AddWrite(new TaskCompletionSource().Task);
        work.FinishWrites(patience: 100);
        Assert.Contains("doesn't answer", Assert.Single(m_Log));
    }

    /// <summary>A memory card takes seconds for a write now and then.</summary>
    [Fact]
    public void Preferences_that_change_faster_than_the_disk_writes_do_not_pile_up()
    {
        string last = Path.Combine(m_Folder, "last");
        int writes = 0;
        using ManualResetEventSlim isOver = new();
        using FileSystemWatcher watcher = new(m_Folder) { EnableRaisingEvents = true };
        watcher.Renamed += (_, file) =>
        {
            writes += file.FullPath == PreferencesFile ? 1 : 0;
            if (file.FullPath == last)
                isOver.Set();
        };
        Play(() =>
        {
            using (new StalledDisk(PreferencesFile))
            {
                for (int stars = 1; stars <= 8; stars++)
                {
                    Preferences.SetInt("stars", stars);
                    Pass(1);
                }
            }
            Preferences.Save();
            Assert.Contains("\"8\"", File.ReadAllText(PreferencesFile));
            SafeFile.WriteText(last, "");
        });
        Assert.True(isOver.Wait(10_000));
        Assert.Equal(2, writes);
    }

    [Fact]
    public void Damaged_preferences_start_empty_and_are_kept_aside()
    {
        File.WriteAllText(PreferencesFile, "{\"stars\":\"");
        Play(() => Preferences.SetInt("stars", Preferences.GetInt("stars") + 1));
        Assert.Contains("start empty", Assert.Single(m_Log));
        Assert.Equal("{\"stars\":\"", File.ReadAllText(PreferencesFile + ".unreadable"));
        Play(() => Assert.Equal(1, Preferences.GetInt("stars")));
    }

    public void Dispose()
    {
        Log.Handler = null;
        Directory.Delete(m_Folder, recursive: true);
    }

    void ILogHandler.Handle(in LogMessage message) => m_Log.Add(message.Text);
}
