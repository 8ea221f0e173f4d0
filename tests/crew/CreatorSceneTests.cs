using DezoCrew;
using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoCrew.UI;
using DezoTouch;

namespace Tests.Crew;

public sealed partial class CreatorSceneTests : TestSession
{
    readonly Studio m_Studio;
    readonly CharacterCreatorSceneController m_Controller;
    readonly TouchAreaObserver m_Button;
    readonly string m_Data;

    public sealed partial class Stage : Component, ICharacterPreview, ICreatorMoments
    {
        public event Action<CrewCharacter>? NewCharacterPreview;

        public Action<Action<bool>> TakePhoto { get; set; } = static completed => completed(true);
        public int Reactions { get; private set; }

        public void React() => Reactions++;
        public void DoMomentCheck(Action<bool> completed) => TakePhoto(completed);
        public void Tell(CrewCharacter character) => NewCharacterPreview?.Invoke(character);
    }

    /// <summary>Counts who waits for it, and takes as long as it likes.</summary>
    sealed class Disk : ICrewStorageProvider
    {
        Action? m_Answer;

        public int Waits { get; private set; }
        public int Saves { get; private set; }

        public void Answer()
        {
            m_Answer?.Invoke();
            m_Answer = null;
        }

        public void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) => Waits++;

        public void SaveInBackground(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed)
        {
            Saves++;
            m_Answer += () => completed?.Invoke(new(storedCharacter));
        }

        public void Load(int characterIndex, Action<CrewStorageResult>? completed) => completed?.Invoke(new(new(characterIndex, null)));
        public void Delete(int characterIndex, Action<CrewStorageResult>? completed) { }
    }

    public CreatorSceneTests() : base(dataFolder: Directory.CreateTempSubdirectory("creator").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        m_Studio = new();
        CrewProjectConfig.CreatorConfig.SelectedCharacterIndex = 3;
        m_Studio.Room.Add<Stage>();
        SceneObject button = new("back", m_Studio.Room);
        m_Button = button.Add<TouchAreaObserver>();
        m_Controller = m_Studio.Room.Add<CharacterCreatorSceneController>();
        m_Controller.NavigateBackButton = button.Add<BouncyScalingButton>();
        RandomCharacter random = m_Studio.Room.Add<RandomCharacter>();
        random.RigConfigs = [new(m_Studio.Giant, [], new(null, []), [])];
        m_Studio.Creator.RandomCharacter = random;
    }

    /// <summary>As they lie on the disk.</summary>
    string[] Friends => [.. Directory.GetFiles(Path.Combine(m_Data, "DezoCrew", "CharacterStorage")).Order(StringComparer.Ordinal)
        .Select(static path => $"{Path.GetFileName(path)} {string.Join(' ', PartsIn(CrewCharacterDefinition.FromJson(File.ReadAllText(path)).Parts![0]))}")];

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    static IEnumerable<string?> PartsIn(CrewCharacterDefinition.CrewPartDefinition part) => [part.Identifier, .. part.Slots!.SelectMany(static slot => PartsIn(slot.Part!))];

    void Open()
    {
        m_Studio.Room.IsActive = true;
        Until("the creator is ready", () => m_Controller.IsReady);
    }

    /// <summary>Whoever asks for a friend finds what was saved last, however long that takes. Then those are told who have saved.</summary>
    void WaitForDisk()
    {
        CrewCharacterStorage.Load(3, null);
        Tick();
    }

    void Edit() => m_Studio.Creator.ApplyOutfit(new DezoCrew.Creator.Outfits.OutfitInfo { PlainOutfitParts = [new(m_Studio.Wardrobe.Slot("hat"), Studio.Info("crown"))] });

    [Theory]
    [InlineData("another scene")]
    [InlineData("the background")]
    [InlineData("another window")]
    [InlineData("the hub")]
    [InlineData("the end")]
    public void Whatever_way_the_child_leaves_its_work_is_kept(string way)
    {
        CrewCharacterStorage.Save(new(3, Wardrobe.Dressed("hat:cap")), null);
        Open();
        Edit();
        // Somebody chooses the next friend before this one has left.
        CrewProjectConfig.CreatorConfig.SelectedCharacterIndex = 1;
        switch (way)
        {
            case "another scene":
                m_Controller.OnSceneWillTransitionOut(m_Controller, null);
                WaitForDisk();
                break;
            case "the background":
                Session.Pause(true);
                break;
            case "another window":
                Session.ChangeFocus(false);
                break;
            case "the hub":
                m_Studio.View.HideCharacterHub();
                m_Studio.View.ShowCharacterHub();
                WaitForDisk();
                break;
            default:
                Session.Dispose();
                break;
        }
        Assert.Equal(["3.json body crown"], Friends);
    }

    /// <summary>An empty battery tells nobody.</summary>
    [Fact]
    public void What_is_chosen_is_kept_soon_also_while_the_child_goes_on()
    {
        CrewCharacterStorage.Save(new(3, Wardrobe.Dressed("hat:cap")), null);
        int saves = 0;
        CrewCharacterStorage.DidCompleteSave += _ => saves++;
        Open();
        Tick(300);
        // Whoever only looks writes nothing.
        Assert.Equal(0, saves);
        for (int i = 0; i < 60; i++)
        {
            m_Studio.Creator.ApplyProperties(new() { ["skin"] = i % 2 == 0 ? "pink" : "brown" });
            Tick(10);
        }
        Assert.InRange(saves, 3, 6);
        Edit();
        Tick(180);
        WaitForDisk();
        Assert.Equal(["3.json body crown"], Friends);
        int last = saves;
        Tick(300);
        Assert.Equal(last, saves);
    }

    [Fact]
    public void No_picture_waits_for_the_disk()
    {
        Disk disk = new();
        CrewCharacterStorage.StorageProvider = disk;
        Open();
        Edit();
        Tick(300);
        Assert.Equal(1, disk.Saves);
        disk.Answer();
        m_Studio.View.HideCharacterHub();
        m_Studio.View.ShowCharacterHub();
        m_Controller.OnSceneWillTransitionOut(m_Controller, null);
        // Here the session waits, and knows when to give up.
        Session.ChangeFocus(false);
        Assert.Equal((4, 0), (disk.Saves, disk.Waits));
    }

    /// <summary>Memory cards need seconds now and then.</summary>
    [Fact]
    public void On_a_slow_disk_no_more_than_the_last_save_has_to_wait()
    {
        Disk disk = new();
        CrewCharacterStorage.StorageProvider = disk;
        Open();
        for (int i = 0; i < 20; i++)
        {
            m_Studio.Creator.ApplyProperties(new() { ["skin"] = i % 2 == 0 ? "pink" : "brown" });
            m_Studio.View.HideCharacterHub();
            Tick(60);
            m_Studio.View.ShowCharacterHub();
        }
        Assert.Equal(1, disk.Saves);
        disk.Answer();
        Tick();
        Assert.Equal(2, disk.Saves);
        Edit();
        m_Controller.OnSceneWillTransitionOut(m_Controller, null);
        Assert.Equal(3, disk.Saves);
    }

    [Fact]
    public void Somebody_new_is_kept_before_anything_was_chosen()
    {
        Open();
        Tick(180);
        WaitForDisk();
        Assert.Equal(["3.json giant"], Friends);
    }

    [Fact]
    public void The_button_leads_out_also_when_the_friend_never_comes()
    {
        int exits = 0;
        CrewProjectConfig.ExitCreator = () => ++exits == 1;
        CrewCharacterStorage.Save(new(3, Wardrobe.Dressed("hat:cap")), null);
        m_Studio.Creator.CharacterFactory = null;
        m_Studio.Room.IsActive = true;
        Until("the creator opens without it", () => m_Controller.IsReady, limit: 20);
        TakeLog();
        m_Button.TouchDownDelegate!(null!, null!);
        Until("the child is out", () => exits == 1, limit: 1);
        Assert.Equal(["3.json body cap"], Friends);
    }

    [Fact]
    public void Whoever_leaves_while_the_friend_is_still_coming_changes_nothing()
    {
        CrewCharacterStorage.Save(new(3, Wardrobe.Dressed("hat:cap", Wardrobe.LateRed)), null);
        m_Studio.Room.IsActive = true;
        Tick();
        Assert.False(m_Controller.IsReady);
        m_Controller.OnSceneWillTransitionOut(m_Controller, null);
        m_Studio.Room.Destroy();
        Tick(60);
        Assert.Equal(["3.json body cap"], Friends);
        Assert.Empty(Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true));
    }

    [Fact]
    public void The_button_leads_out_after_the_photo_however_that_goes()
    {
        Stage stage = m_Studio.Room.Find<Stage>()!;
        int exits = 0;
        CrewProjectConfig.ExitCreator = () => ++exits == 4;
        Open();
        void Press() => m_Button.TouchDownDelegate!(null!, null!);

        Press();
        Assert.Equal((1, 1), (exits, stage.Reactions));
        Assert.Equal(["3.json giant"], Friends);
        stage.TakePhoto = static _ => throw new InvalidOperationException("no film");
        Press();
        // Once pressed, it waits.
        Press();
        Until("it goes without a photo", () => exits == 2);
        Assert.Equal(["InvalidOperationException: no film"], TakeLog());
        stage.TakePhoto = static _ => { };
        Press();
        Until("nobody waits any longer", () => exits == 3);
        stage.TakePhoto = static completed => completed(false);
        Press();
        Press();
        Assert.Equal((4, 4), (exits, stage.Reactions));
    }

    [Fact]
    public void A_full_disk_locks_nobody_in()
    {
        int exits = 0;
        CrewProjectConfig.ExitCreator = () => ++exits == 1;
        CrewCharacterStorage.Save(new(3, Wardrobe.Dressed("hat:cap")), null);
        Open();
        Edit();
        // Where the changed friend would be written, there is no room for it.
        string inTheWay = SafeFile.NextBeside(Path.Combine(m_Data, "DezoCrew", "CharacterStorage", "3.json"));
        Directory.CreateDirectory(inTheWay);
        m_Button.TouchDownDelegate!(null!, null!);
        Assert.Equal(1, exits);
        Assert.StartsWith("Character 3 can't be saved", TakeLog()[^1]);
        Assert.Equal(["3.json body cap"], Friends);
        Directory.Delete(inTheWay);
    }

    [Fact]
    public void A_friend_from_another_game_stays_beside_the_one_who_comes_instead()
    {
        CrewCharacterStorage.Save(new(3, new() { Parts = [new() { Identifier = "robot" }] }), null);
        Open();
        Assert.Equal(["Character 3 has no body that is known here"], TakeLog());
        m_Controller.SaveCharacter(null);
        Assert.Equal(["3.json giant", "3.json.unreadable robot"], Friends);
        TakeLog();
    }
}
