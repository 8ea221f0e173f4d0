using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Storage;
using DezoDebug;
using DezoMoments;

namespace Tests.DeveloperTools;

/// <summary>What developers read and change of moments and of the character creator.</summary>
public sealed class AreaPageTests : PanelSession
{
    readonly string m_Data;

    public AreaPageTests() : base(dataFolder: Directory.CreateTempSubdirectory("pages").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        MomentsCache.Configuration = MomentsCacheConfiguration.Default;
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    /// <summary>Somebody whose moments could be sent, if there were anybody to take them.</summary>
    sealed class SignedIn : LocalMomentsAdaptor
    {
        public override bool IsUserSignedIn => true;
        public override bool CanUseMomentsCache => true;
        public override bool ReadyToProcessMomentsCache => true;
        public override bool IsConnectionOkForUpload => true;
    }

    sealed class Friends : ICrewStorageProvider
    {
        public List<int> Deleted { get; } = [];

        public void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) { }
        public void Load(int characterIndex, Action<CrewStorageResult>? completed) { }
        public void Delete(int characterIndex, Action<CrewStorageResult>? completed) => Deleted.Add(characterIndex);
    }

    void Open(string page)
    {
        DeveloperPages.Init();
        Tick();
        OpenPage(page);
    }

    void AssertShows(params string[] texts)
    {
        Tick();
        Assert.Equal(texts, Reader.Texts.Intersect(texts));
    }

    [Fact]
    public void Without_anybody_to_ask_there_are_no_moments()
    {
        Open("Moments");
        AssertShows("Summary", "Can Process:", "False", "AccountId:", "Not Logged In");
        Assert.Equal(["Save a New Moment"], Reader.Disabled);
        Press("Show Cache Details");
        AssertShows("Last check: ");
        Assert.Equal(["Save a New Moment", "Refresh Cache Check"], Reader.Disabled);
    }

    [Fact]
    public void A_developer_can_keep_a_moment_of_the_game()
    {
        LocalMomentsAdaptor.Init();
        Open("Moments");
        List<DevUI.DevUIState> seen = [];
        MomentsCache.OnMomentWasCached += _ => seen.Add(Panel.State);
        Press("Show Cache Details");
        Press("Save a New Moment");
        Until("the panel is back", () => seen.Count > 0 && Panel.State == DevUI.DevUIState.Visible);
        Assert.Equal([DevUI.DevUIState.Hidden], seen);
        AssertShows("Last check: 1 moments cached for local");
        Assert.Single(Directory.GetFiles(m_Data, "image-*.png", SearchOption.AllDirectories));
    }

    [Fact]
    public void Moments_are_deleted_only_when_somebody_has_said_yes()
    {
        MomentsAdaptor.CreateMomentsAdaptorImpl = static () => new SignedIn();
        MomentsCache.DeleteMomentsWithoutUploading = false;
        string moment = Path.Combine(MomentsCache.GetAccountUploadFolder(LocalMomentsAdaptor.AccountName)!, "moment", MomentsCache.MomentFilename);
        SafeFile.WriteText(moment, "{}");
        Open("Moments");
        Press("Show Processing Details");
        Press("Set Handling To: Delete");
        Press("No");
        Assert.False(MomentsCache.DeleteMomentsWithoutUploading);
        Press("Set Handling To: Delete");
        Press("Yes");
        AssertShows("Moments are being deleted without attempting to upload", "Handling: delete without contacting server");
        Press("Start Processing");
        Tick(90);
        Assert.True(File.Exists(moment));
        Press("Yes");
        Until("it is deleted", () => !File.Exists(moment));
        AssertShows("True", "Is Processing?:");
    }

    [Fact]
    public void The_creator_believes_in_another_day()
    {
        Open("Character Creator");
        CharacterCreatorUtil.SetLastSessionDateTime(new(2025, 3, 2));
        Press("Show Dates");
        AssertShows("Current date/time", "2025-03-02 00:00:00Z");
        Press("", "2030-01-01 00:00:00Z");
        AssertShows("Creator Will Use", "2030-01-01 00:00:00Z");
        Assert.Equal(new DateTime(2030, 1, 1), ReleaseAfterOutfitFilter.TestingCurrentDateTime);
        Press("2030-01-01 00:00:00Z", "some day");
        AssertShows("Current date/time", "some day");
        Press("X");
        Press("Clear");
        AssertShows("Current date/time", "", "n/a");
    }

    [Fact]
    public void Friends_are_erased_only_when_somebody_has_said_yes()
    {
        Friends friends = new();
        CrewCharacterStorage.StorageProvider = friends;
        Open("Character Creator");
        Press("Show Save Files");
        Press("Erase Character Save Files");
        Press("No");
        Press("Erase Character Save Files");
        Assert.Empty(friends.Deleted);
        Press("Yes");
        Assert.Equal([0, 1, 2, 3, 4], friends.Deleted);
    }
}
