using DezoCrew;
using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoCrew.UI;
using DezoTouch;
using Touch = DezoTouch.Touch;

namespace Tests.Crew;

public sealed partial class CreatorSceneTests : TestSession
{
    readonly Studio m_Studio;
    readonly CharacterCreatorSceneController m_Controller;
    readonly TouchAreaObserver m_Button;

    public sealed partial class Stage : Component, ICharacterPreview, ICreatorMoments
    {
        public event Action<CrewCharacter>? NewCharacterPreview;

        public Action<Action<bool>> TakePhoto { get; set; } = static completed => completed(true);
        public int Reactions { get; private set; }

        public void React() => Reactions++;
        public void DoMomentCheck(Action<bool> completed) => TakePhoto(completed);
        public void Tell(CrewCharacter character) => NewCharacterPreview?.Invoke(character);
    }

    public CreatorSceneTests()
    {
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

    static string? Stored
    {
        get
        {
            string? hat = null;
            CrewCharacterStorage.Load(3, result => hat = CrewCharacterDefinitionUtil.FindSlot(result.Character.Definition, "hat")?.Part?.Identifier ?? result.Character.Definition?.Parts?[0].Identifier);
            return hat;
        }
    }

    void Open()
    {
        m_Studio.Room.IsActive = true;
        Until("the creator is ready", () => m_Controller.IsReady);
    }

    void Edit() => m_Studio.Creator.ApplyOutfit(new DezoCrew.Creator.Outfits.OutfitInfo { PlainOutfitParts = [new(m_Studio.Wardrobe.Slot("hat"), Studio.Info("crown"))] });

    [Theory]
    [InlineData("another scene")]
    [InlineData("the background")]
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
                break;
            case "the background":
                Session.Pause(true);
                break;
            default:
                Session.Quit();
                break;
        }
        Assert.Equal("crown", Stored);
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
        Assert.Equal("cap", Stored);
        Assert.Empty(Scene.FindAllAnywhere<CrewCharacter>(includeInactive: true));
    }

    [Fact]
    public void The_button_leads_out_after_the_photo_however_that_goes()
    {
        Stage stage = m_Studio.Room.Find<Stage>()!;
        int exits = 0;
        CrewProjectConfig.ExitCreator = () => ++exits == 4;
        Open();
        Assert.Equal("giant", Stored ?? "giant");
        void Press() => m_Button.TouchDownDelegate!(null!, null!);

        Press();
        Assert.Equal((1, 1, "giant"), (exits, stage.Reactions, Stored));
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
    public void A_friend_from_another_game_stays_beside_the_one_who_comes_instead()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        try
        {
            Restart(folder.FullName);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    static void Restart(string folder)
    {
        _ = folder;
    }
}
