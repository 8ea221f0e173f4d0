/*
 * Runs the crew's storage providers against a temporary data folder and checks both what they
 * answer and what then lies on the disk or among the preferences. Small helpers turn each callback
 * into a return value, and characters are compared as compact JSON. Damage is made by writing,
 * locking or blocking files behind a store's back, by a store that writes only when told to, and
 * by killing a separate program while it saves. A second group of tests goes below the providers
 * to the reserve file itself, byte by byte. xUnit makes a new instance for each test, so no test
 * sees another's folder.
 */
using System.Diagnostics;
using System.Text;
using DezoCrew;
using DezoCrew.Storage;
using DezoCrew.Storage.ReserveFiles;

namespace Tests.Crew;

/// <summary>What a child has made is still there, whatever happens to the game, the disk or the file.</summary>
public sealed class StorageTests() : TestSession(dataFolder: Directory.CreateTempSubdirectory("crew").FullName)
{
    /// <summary>
    /// The note of s_Zoe has a letter outside ASCII, which takes two bytes in UTF-8 unless the JSON
    /// escapes it. The two definitions differ in their part, so their JSON tells which of them was
    /// stored.
    /// </summary>
    static readonly CrewCharacterDefinition s_Zoe = new() { Parts = [new() { Identifier = "body", Note = "Zoë" }] }, s_Random = new() { Parts = [new() { Identifier = "rnd" }] };

    string Data => Session.Settings.DataFolder!;
    /// <summary>
    /// Where a store made without a folder name keeps its files. One made with a name uses a
    /// sibling of this folder, as the damaged characters below do.
    /// </summary>
    string Folder => Path.Combine(Data, "DezoCrew", "CharacterStorage");

    /// <summary>
    /// Sorted by ordinal value, because the file system promises no order. The folder must exist
    /// already, or GetFiles throws.
    /// </summary>
    string[] Files => [.. Directory.GetFiles(Folder).Select(path => Path.GetFileName(path)!).Order(StringComparer.Ordinal)];

    public override void Dispose()
    {
        // The session ends before its folder is deleted, so nothing that it still does on closing
        // meets a missing folder. Data is read from the settings after that.
        base.Dispose();
        Directory.Delete(Data, recursive: true);
    }

    static CrewStorageResult Save(ICrewStorageProvider store, int index, CrewCharacterDefinition? definition) => Answer(completed => store.Save(new(index, definition), completed));
    static CrewStorageResult Load(ICrewStorageProvider store, int index) => Answer(completed => store.Load(index, completed));
    static CrewStorageResult Delete(ICrewStorageProvider store, int index) => Answer(completed => store.Delete(index, completed));

    /// <summary>
    /// Demands exactly one answer by the time the call returns: none at all, one that comes later,
    /// or a second one fails the test. Background saves therefore can't go through here.
    /// </summary>
    static CrewStorageResult Answer(Action<Action<CrewStorageResult>> ask)
    {
        List<CrewStorageResult> answers = [];
        ask(answers.Add);
        return Assert.Single(answers);
    }

    /// <summary>
    /// Null stands for a missing definition, whether nothing was stored or the load failed. Tests
    /// that must tell these apart look at IsSuccessful too.
    /// </summary>
    static string? TextOf(CrewStorageResult result) => result.Character.Definition?.ToJson(isPrettyFormat: false);

    [Fact]
    public void The_crew_lives_in_a_file_each_and_whoever_asked_is_answered_first()
    {
        // Callbacks and events write into one diary, so the joined text shows their order: "ok"
        // from the callback comes before "saved 3" from the event. The second reading finds only
        // the deletions, so Take also empties the diary.
        Diary heard = [];
        CrewCharacterStorage.DidCompleteSave += result => heard.Add($"saved {result.Character.Index}");
        CrewCharacterStorage.DidCompleteLoad += result => heard.Add($"loaded {result.Character.Index}");
        CrewCharacterStorage.DidCompleteDelete += result => heard.Add($"deleted {result.Character.Index}");
        // Loading a character that was never saved is a success without a definition, hence "True
        // True".
        CrewCharacterStorage.Load(3, result => heard.Add($"{result.IsSuccessful} {result.Character.Definition is null}"));
        CrewCharacterStorage.Reserve(3, 1 << 20, result => heard.Add($"{result.IsSuccessful}"));
        CrewCharacterStorage.Save(new(3, s_Zoe), _ => heard.Add("ok"));
        Assert.Equal("True True, loaded 3, True, ok, saved 3", heard.Take(", "));
        // Compared as bytes, so a byte order mark or another encoding would be noticed.
        Assert.Equal(Encoding.UTF8.GetBytes(s_Zoe.ToJson(isPrettyFormat: false)), File.ReadAllBytes(Path.Combine(Folder, "3.json")));
        Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(new LocalCrewStorageProvider(), 3)));
        Assert.Null(TextOf(Load(new LocalCrewStorageProvider("MomentsCharacters"), 3)));
        // Deleting takes a null callback, and deleting once more what is already gone still
        // succeeds and still raises the event.
        CrewCharacterStorage.Delete(3, null);
        CrewCharacterStorage.Delete(3, result => Assert.True(result.IsSuccessful));
        Assert.Equal("deleted 3, deleted 3", heard.Take(", "));
        Assert.Empty(Files);
    }

    public static TheoryData<string, byte[]> Damages => new()
    {
        { "empty", [] },
        { "half", Encoding.UTF8.GetBytes(s_Zoe.ToJson(isPrettyFormat: false))[..40] },
        { "zeros", new byte[300] },
        { "somebody else's", "GIF89a"u8.ToArray() },
    };

    /// <summary>The creator shows a random character instead, and saves that one when the child leaves.</summary>
    [Theory]
    [MemberData(nameof(Damages))]
    public void A_damaged_character_is_set_aside_before_another_takes_its_place(string name, byte[] damaged)
    {
        (ICrewStorageProvider, string)[] stores = [(new LocalCrewStorageProvider(name), "3.json"), (new ReservedLocalCrewStorageProvider(name), "3.json.reserve")];
        // Both stores share the folder named after the case, but not the file name, so neither
        // finds the other's damage.
        foreach ((ICrewStorageProvider store, string file) in stores)
        {
            string path = Path.Combine(Data, "DezoCrew", name, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, damaged);
            // An unreadable file must be reported as a failure and not as an empty place, even
            // when it has no bytes. Loading leaves it where it is; only the next save moves it.
            CrewStorageResult result = Load(store, 3);
            Assert.Equal((false, null), (result.IsSuccessful, TextOf(result)));
            Assert.NotEmpty(result.ErrorMessage!);
            Assert.True(File.Exists(path));
            Assert.StartsWith("Failed to load character JSON '", TakeLog()[0]);

            Assert.True(Save(store, 3, s_Random).IsSuccessful);
            // TakeLog was emptied after the load, so this single message comes from the save. The
            // damaged bytes must then be found unchanged beside the new character.
            Assert.Contains("is set aside", Assert.Single(TakeLog()));
            Assert.Equal(damaged, File.ReadAllBytes($"{path}.unreadable"));
            Assert.Equal(s_Random.ToJson(isPrettyFormat: false), TextOf(Load(store, 3)));
        }
    }

    [Fact]
    public void A_character_that_only_could_not_be_opened_or_is_of_a_newer_game_is_kept_as_well()
    {
        LocalCrewStorageProvider store = new();
        Save(store, 0, s_Zoe);
        string path = Path.Combine(Folder, "0.json"), zoe = File.ReadAllText(path);
        // An exclusive handle makes the load fail though the text is whole. The store can't tell
        // this from damage, so after any failed load the next save has to keep the old file.
        using (new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.False(Load(store, 0).IsSuccessful);
        Save(store, 0, s_Random);
        Assert.Equal(zoe, File.ReadAllText($"{path}.unreadable"));

        // A higher version with a field that this game doesn't know. It loads, but comes back as
        // the plain text of s_Zoe, so saving over it would lose the wings for good.
        string newer = zoe.Replace("\"version\":1", "\"version\":2,\"wings\":[]");
        File.WriteAllText(path, newer);
        Assert.Equal(zoe, TextOf(Load(store, 0)));
        Save(store, 0, s_Random);
        // The file is now one that this store wrote itself, so a further save sets nothing aside.
        // The newer file got the number 2 because the locked one had already taken the plain name.
        Save(store, 0, s_Zoe);
        Assert.Equal(newer, File.ReadAllText($"{path}.unreadable2"));
        Assert.Equal(["0.json", "0.json.unreadable", "0.json.unreadable2"], Files);
        TakeLog();
    }

    [Fact]
    public void A_character_that_cannot_be_saved_leaves_the_old_one()
    {
        LocalCrewStorageProvider store = new();
        Save(store, 0, s_Zoe);
        // A missing definition is refused with a message, and the stored character stays, as the
        // load further down shows.
        Assert.Equal("Failed to save empty character 0", Save(store, 0, null).ErrorMessage);
        // Where the new one would be written, there is no room for it.
        string inTheWay = SafeFile.NextBeside(Path.Combine(Folder, "0.json"));
        // No file can be written where a folder has that name, so the save fails before the old
        // character is replaced. Once the folder is gone the same store saves again.
        Directory.CreateDirectory(inTheWay);
        Assert.False(Save(store, 0, s_Random).IsSuccessful);
        Assert.StartsWith("Failed to save character JSON '", TakeLog()[0]);
        Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(store, 0)));
        Directory.Delete(inTheWay);
        Assert.True(Save(store, 0, s_Random).IsSuccessful);
    }

    /// <summary>Whatever is asked of the store next, and however long the disk takes.</summary>
    [Fact]
    public void Who_is_saved_in_the_background_counts_as_saved()
    {
        foreach (ICrewStorageProvider store in (ICrewStorageProvider[])[new LocalCrewStorageProvider(), new ReservedLocalCrewStorageProvider(), new PlayerPrefsCrewStorageProvider()])
        {
            List<CrewStorageResult> answers = [];
            // Load comes straight after, with no wait between, so it has to see the pending text
            // and not what the disk happens to hold.
            store.SaveInBackground(new(0, s_Zoe), answers.Add);
            Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(store, 0)));
            store.SaveInBackground(new(0, s_Zoe), answers.Add);
            // A later save in the foreground must win over the pending one, and the deletion below
            // must not be undone by a late write. The last assertion finds s_Random at 0 and
            // nothing at 1.
            Save(store, 0, s_Random);
            store.SaveInBackground(new(1, s_Zoe), answers.Add);
            Delete(store, 1);
            // Without a definition the save fails, but the answer still takes its turn. Answers
            // come in the order of asking, and character 1 counts as saved although it was deleted
            // afterwards.
            store.SaveInBackground(new(2, null), answers.Add);
            Until("all are answered", () => answers.Count == 4, limit: 1);
            Assert.Equal([(0, true), (0, true), (1, true), (2, false)], answers.Select(static answer => (answer.Character.Index, answer.IsSuccessful)));
            Assert.Equal((s_Random.ToJson(isPrettyFormat: false), null), (TextOf(Load(store, 0)), TextOf(Load(store, 1))));
        }
    }

    /// <summary>Takes as long for each friend as somebody wants.</summary>
    sealed class SlowStore(ManualResetEventSlim canWrite) : CrewFileStorageProvider("slow")
    {
        public List<string> Written { get; } = [];
        /// <summary>
        /// Never reset, so waiting for it blocks only until the first write has begun.
        /// </summary>
        public ManualResetEventSlim HasBegun { get; } = new();

        /// <summary>
        /// With nothing stored before, each save is a plain write, and Written records nothing
        /// else.
        /// </summary>
        protected override bool Exists(string path) => false;
        protected override CrewCharacterDefinition? Read(string path) => null;

        protected override bool Write(string path, string text)
        {
            // Set before waiting, because the test lets canWrite go only after it has seen
            // HasBegun. The other way round both would wait for ever, as they would if the store
            // wrote on the caller's thread.
            HasBegun.Set();
            canWrite.Wait();
            Written.Add($"{Path.GetFileName(path)} {CrewCharacterDefinition.FromJson(text).Parts![0].Identifier}");
            return true;
        }

        protected override void SetAside(string path) { }
        protected override bool Remove(string path) => true;
    }

    [Fact]
    public void Of_those_who_change_faster_than_the_disk_writes_only_the_last_is_written()
    {
        using ManualResetEventSlim canWrite = new();
        SlowStore store = new(canWrite);
        List<CrewStoredCharacter> asked = [], answered = [];
        // The writer is held with "cap" while the rest arrive. "bow" waits for file 1, "crown"
        // replaces the waiting "hat" for file 0, and the null for 1 is refused without pushing
        // "bow" out. That leaves three writes for five requests.
        foreach ((int index, string? part) in ((int, string?)[])[(0, "cap"), (1, "bow"), (0, "hat"), (0, "crown"), (1, null)])
        {
            asked.Add(new(index, part is null ? null : new() { Parts = [new() { Identifier = part }] }));
            store.SaveInBackground(asked[^1], result => answered.Add(result.Character));
            // Makes sure that "cap" is already being written before the next one is asked for.
            // Otherwise "hat" could replace it and the list of writes would depend on timing.
            store.HasBegun.Wait();
        }
        Assert.Empty(answered);
        canWrite.Set();
        Until("all are answered", () => answered.Count == asked.Count, limit: 1);
        Assert.Equal(["0.json cap", "1.json bow", "0.json crown"], store.Written);
        // Equivalent ignores the order of a collection, so this checks that each request got its
        // own character back, "hat" included, which never reached the disk.
        Assert.Equivalent(asked, answered);
    }

    /// <summary>A program of its own is ended while it saves, as a system does that needs the memory.</summary>
    [Fact]
    public void A_game_that_is_killed_while_it_saves_loses_nothing()
    {
        const int kills = 12;
        // A fixed seed repeats the same delays in each run, though not the moment within a save
        // that they hit.
        Random moments = new(1);
        LocalCrewStorageProvider store = new();
        int last = 0;
        for (int kill = 0; kill < kills; kill++)
        {
            using Process game = Process.Start(new ProcessStartInfo("dotnet", [typeof(SavingGame).Assembly.Location, Data]) { RedirectStandardOutput = true })!;
            // Waits until the game has reported a first saved number. Null means that it ended
            // without a word, perhaps because it couldn't go on from what the last kill left.
            string? said = game.StandardOutput.ReadLine();
            Assert.True(said is not null, $"After {kill} kills the game doesn't save any more.");
            Thread.Sleep(TimeSpan.FromMilliseconds(20 * moments.NextDouble()));
            game.Kill();
            // What was on its way in a line that isn't whole was kept all the same.
            int kept = (said + '\n' + game.StandardOutput.ReadToEnd()).Split('\n')[..^1].Select(int.Parse).Last();
            // The process must be gone before the file is read, so that it can neither hold nor
            // change it. If "7", "8" and a cut "9" were printed, the last piece is dropped and
            // kept is 8.
            game.WaitForExit();

            CrewStorageResult result = Load(store, 0);
            Assert.True(result.IsSuccessful, result.ErrorMessage);
            int number = SavingGame.NumberOf(result.Character.Definition);
            // One more than kept is allowed, since a save may be finished before its number is
            // printed. The lower bound also demands that the game got further than after the
            // previous kill.
            Assert.InRange(number, Math.Max(kept, last + 1), kept + 1);
            // The right number isn't enough: the whole character is made again from it and
            // compared, so a mixture of two saves would fail.
            Assert.Equal(SavingGame.Make(number).ToJson(isPrettyFormat: false), TextOf(result));
            last = number;
        }
    }

    [Fact]
    public void Room_that_is_reserved_is_there_when_the_disk_is_full()
    {
        ReservedLocalCrewStorageProvider store = new();
        // Unlike the plain file store, this one fails to delete where nothing has been reserved.
        Assert.False(Delete(store, 1).IsSuccessful);
        Assert.True(Answer(completed => store.Reserve(1, ReservedLocalCrewStorageProvider.RecommendedReserveSizeInBytes, completed)).IsSuccessful);
        // Reserved room without a character loads like an empty place: successful, with no
        // definition.
        Assert.Equal((true, null), (Load(store, 1).IsSuccessful, TextOf(Load(store, 1))));
        // From here on the device reports no free space, so a save succeeds only if it fits into
        // the room already taken.
        Session.Settings.Device.AvailableDisk = 0;
        Assert.True(Save(store, 1, s_Zoe).IsSuccessful);
        Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(store, 1)));

        CrewCharacterDefinition large = new() { Parts = [new() { Note = new string('x', 30000) }] };
        // Thirty thousand letters exceed the reserved room and the file can't grow. The large
        // character is saved twice, once for each half of the tuple, and neither attempt may harm
        // the old one.
        Assert.Equal((false, "Failed to write bytes"), (Save(store, 1, large).IsSuccessful, Save(store, 1, large).ErrorMessage));
        Assert.False(Answer(completed => store.Reserve(2, 100, completed)).IsSuccessful);
        Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(store, 1)));
        Assert.True(Delete(store, 1).IsSuccessful);
        Assert.Null(TextOf(Load(store, 1)));
        // Deleting empties the reserve but gives no room back: 16 bytes of header and 24576 for
        // content remain.
        Assert.Equal(24592, new FileInfo(Path.Combine(Folder, "1.json.reserve")).Length);
    }

    [Fact]
    public void A_reserve_file_keeps_its_length_and_grows_when_it_must()
    {
        string path = Path.Combine(Data, "a", "b"), file = ReserveFile.GetReservePath(path);
        Assert.True(ReserveFile.Reserve(path, 24576));
        // The first 16 bytes are the header, so 8 written out and 24584 zeros make 24592 bytes,
        // with 24576 for content.
        byte[] empty = [0x31, 0x6D, 0, 0, 1, 0, 0, 0, .. new byte[24584]];
        Assert.Equal(empty, File.ReadAllBytes(file));
        // Creating refuses where a reserve exists, while enlarging to the same or a smaller size
        // succeeds and changes nothing. The length checked below is still 24592.
        Assert.False(ReserveFile.CreateReserve(path, 1));
        Assert.True(ReserveFile.Enlarge(path, 24576) && ReserveFile.Enlarge(path, 3));

        // Setting the lowest bit keeps each byte from being zero, so any remains of this content
        // would show once the reserve is emptied.
        byte[] large = [.. Enumerable.Range(0, 30000).Select(static i => (byte)(i | 1))];
        Assert.True(ReserveFile.WriteAllBytes(path, large[..100]));
        Assert.Equal(large[..100], ReserveFile.ReadAllBytes(path));
        Assert.Equal(24592, new FileInfo(file).Length);
        Assert.True(ReserveFile.WriteAllBytes(path, large));
        Assert.Equal(large, ReserveFile.ReadAllBytes(path));
        // The content needs 30000 - 24576 = 5424 more bytes, and the total of 30016 includes the
        // header. The message about reserving, further down, counts content alone: 30001 for a
        // file of 30017.
        Assert.Equal([$"[ReserveFile] Written file filled/enlarged reserve file '{file}' [+5424 to 30016]"], TakeLog());
        Assert.True(ReserveFile.WriteAllBytes(path, []));
        // Writing nothing clears the old content to zeros and leaves the file at its grown length.
        Assert.Equal([.. empty, .. new byte[5424]], File.ReadAllBytes(file));
        Assert.True(ReserveFile.Reserve(path, 30001));
        Assert.Equal([$"[ReserveFile] Enlarging reserve file '{file}' [+1 to 30001]"], TakeLog());
        Assert.Equal(30017, new FileInfo(file).Length);
        // Writing never makes a reserve; it has to exist first.
        Assert.Throws<FileNotFoundException>(() => ReserveFile.WriteAllBytes(path + "c", []));
    }

    [Fact]
    public void A_reserve_file_is_believed_only_as_far_as_it_goes()
    {
        string path = Path.Combine(Data, "a"), file = ReserveFile.GetReservePath(path);
        // The header claims a length of long.MaxValue, but only three bytes follow. Reading must
        // stop at the end of the file instead of trusting the number.
        File.WriteAllBytes(file, [0x31, 0x6D, 0, 0, 1, 0, 0, 0, .. BitConverter.GetBytes(long.MaxValue), 1, 2, 3]);
        Assert.Equal([1, 2, 3], ReserveFile.ReadAllBytes(path));
        // The byte at offset 4 is the version; 2 is refused with an exception that names Version,
        // before any content is returned.
        File.WriteAllBytes(file, [0x31, 0x6D, 0, 0, 2, 0, 0, 0, .. new byte[8]]);
        Assert.StartsWith($"Unsupported reserve file version 2 in '{path}'", Assert.Throws<ArgumentOutOfRangeException>("Version", () => ReserveFile.ReadAllBytes(path)).Message);
        File.WriteAllBytes(file, new byte[16]);
        Assert.Equal($"Not a reserve file: '{path}'", Assert.Throws<InvalidDataException>(() => ReserveFile.ReadAllBytes(path)).Message);
    }

    [Fact]
    public void Characters_among_the_preferences_are_no_worse_off()
    {
        PlayerPrefsCrewStorageProvider store = new();
        Assert.True(Save(store, 2, s_Zoe).IsSuccessful);
        Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(store, 2)));
        // Broken JSON is put under the store's own key. The failed load and the save after it
        // account for the two messages.
        Preferences.SetText("DezoCrew/CharacterStorage/2", "{");
        Assert.False(Load(store, 2).IsSuccessful);
        Assert.True(Save(store, 2, s_Random).IsSuccessful);
        Assert.Equal("{", Preferences.GetText("DezoCrew/CharacterStorage/2.unreadable"));
        Assert.Equal(2, TakeLog().Length);
        // Preserve makes the next save set the present text aside though it is readable. It
        // replaces the "{" under the same key, whereas the file stores number further copies.
        store.Preserve(2);
        Assert.True(Save(store, 2, s_Zoe).IsSuccessful);
        Assert.Equal(s_Random.ToJson(isPrettyFormat: false), Preferences.GetText("DezoCrew/CharacterStorage/2.unreadable"));
        Assert.False(Save(store, 2, null).IsSuccessful);
        Assert.Equal((true, null), (Delete(store, 2).IsSuccessful, TextOf(Load(store, 2))));
    }

    [Fact]
    public void A_scene_can_have_a_crew_of_its_own_which_leaves_the_childs_alone()
    {
        CrewCharacterStorage.Save(new(1, s_Zoe), null);
        SceneObject home = new("developer's");
        // Inactive while it is set up, so that the store wakes with its capacity known and
        // registers itself only when the object is switched on.
        home.IsActive = false;
        DevCrewStorageProvider store = home.Add<DevCrewStorageProvider>();
        (store.m_RegisterOnAwake, store.CharacterCapacity) = (true, 5);
        home.IsActive = true;
        Assert.Same(store, CrewCharacterStorage.StorageProvider);
        CrewCharacterStorage.Save(new(1, s_Random), null);
        // Five places mean indexes 0 to 4, so 5 and -1 are both refused.
        Assert.Equal((false, "Invalid index"), (Save(store, 5, s_Zoe).IsSuccessful, Load(store, -1).ErrorMessage));

        store.CharacterDefinitions[0] = "{";
        Assert.False(Load(store, 0).IsSuccessful);
        Assert.Single(TakeLog());
        // Fetches from the child's store, which still has s_Zoe at 1 although s_Random was saved
        // here under that index. Places that are empty there become null, which also clears the
        // broken text at 0.
        store.GetAllFromCreator();
        Assert.Equal([null, s_Zoe.ToJson(isPrettyFormat: true), null, null, null], store.CharacterDefinitions);
        // A smaller capacity cuts the array at once, so index 1 no longer exists.
        store.CharacterCapacity = 1;
        Assert.False(Load(store, 1).IsSuccessful);
        Assert.Single(store.CharacterDefinitions);

        // After the object is gone and a tick has passed, the static storage is back at the
        // child's store, with s_Zoe untouched.
        home.Destroy();
        Tick();
        Assert.Equal(s_Zoe.ToJson(isPrettyFormat: false), TextOf(Load(CrewCharacterStorage.StorageProvider, 1)));
    }
}
