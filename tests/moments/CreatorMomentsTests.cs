/*
 * Lets a child leave the character creator again and again and checks whether a photo is kept as a
 * moment. Leave calls DoMomentCheck and waits for its one answer, which says whether there is a
 * moment, while the cache's event fills m_Kept. One test varies the time and the changes of outfit
 * between two visits. The other breaks the backdrop, the camera, the storage and finally the
 * scene, and expects an answer each time.
 */
using DezoCore.Depth;
using DezoCrew;
using DezoCrew.Creator.Moments;
using DezoCrew.Creator.Outfits;
using DezoCrew.Storage;
using DezoMoments;
using Tests.Crew;

namespace Tests.Moments;

/// <summary>Somebody leaves the creator, and there is a photo or not.</summary>
public sealed class CreatorMomentsTests : TestSession
{
    const string MissingCamera = "[Moments] There is no camera for photos in 'Resources/Moments/ImageCapturer'";

    readonly Studio m_Studio;
    readonly CreatorMomentsController m_Moments;
    readonly List<string> m_Kept = [];
    /// <summary>
    /// Remembered here because the folder is deleted after the session has been disposed.
    /// </summary>
    readonly string m_Data;

    /// <summary>Fails, or never answers.</summary>
    sealed class BadStore(bool fails) : ICrewStorageProvider
    {
        public void Save(CrewStoredCharacter storedCharacter, Action<CrewStorageResult>? completed) => Answer();
        public void Load(int characterIndex, Action<CrewStorageResult>? completed) => Answer();
        public void Delete(int characterIndex, Action<CrewStorageResult>? completed) => Answer();

        /// <summary>
        /// Either throws inside the call or returns without ever calling completed.
        /// </summary>
        void Answer()
        {
            if (fails)
                throw new IOException("no disk");
        }
    }

    public CreatorMomentsTests() : base(dataFolder: Directory.CreateTempSubdirectory("photos").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        LocalMomentsAdaptor.Init();
        MomentsCache.Configuration = MomentsCacheConfiguration.Default;
        MomentsCache.OnMomentWasCached += moment => m_Kept.Add($"{moment.ActivityType} {moment.ActivityId}");
        CrewProjectConfig.CreatorConfig.SelectedCharacterIndex = 3;
        m_Studio = new();
        // Two groups of slots: hat and coat together are worth 60, hair 50.
        m_Moments = m_Studio.Room.Add<CreatorMomentsController>();
        (m_Moments.CharacterCreator, m_Moments.SlotChangeScores) = (m_Studio.Creator, [Group(60, "hat", "coat"), Group(50, "hair")]);
        m_Studio.Open("hat:cap hair:plait");
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    SlotGroupScore Group(int score, params string[] slots) => new([.. slots.Select(m_Studio.Wardrobe.Slot)], score);

    void Wear(string slot, string part) => m_Studio.Creator.ApplyOutfit(new OutfitInfo { PlainOutfitParts = [new(m_Studio.Wardrobe.Slot(slot), Studio.Info(part))] });

    bool Leave()
    {
        bool? answer = null;
        // Throws on a second answer, as a child must not be sent away twice.
        m_Moments.DoMomentCheck(hasMoment => answer = answer is null ? hasMoment : throw new InvalidOperationException("answered twice"));
        Until("the child can leave", () => answer is not null, limit: 4.5f);
        return answer!.Value;
    }

    CreatorMomentCapturer AddCapturer(params ShotConfig[] shots)
    {
        // Inactive until the shots are in the list, so the capturer doesn't wake without them.
        SceneObject set = new("set", m_Studio.Room) { IsActive = false };
        CreatorMomentCapturer capturer = m_Moments.MomentCapturer = set.Add<CreatorMomentCapturer>();
        capturer.ShotConfigs.AddRange(shots);
        set.IsActive = true;
        return capturer;
    }

    [Theory]
    [InlineData(15, "hat:crown hair:", true)]
    [InlineData(14.9, "hat:crown hair:", false)]
    [InlineData(60, "hat:crown coat:cape", false)]
    [InlineData(60, "", false)]
    [InlineData(-60, "hat:crown hair:", false)]
    public void Another_photo_takes_time_and_a_real_change(double minutes, string changes, bool isTaken)
    {
        // The first visit makes a new moment and sets the outfit and the time with which the next
        // visit is compared.
        Assert.True(Leave());
        Time.Skip(TimeSpan.FromMinutes(minutes));
        foreach (string change in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Wear(change.Split(':')[0], change.Split(':')[1]);
        // Crown and no hair touch both groups, 60 + 50 = 110, and that is enough. Crown and cape
        // lie in one group, which counts once with 60, and that isn't. Exactly 15 minutes are
        // enough, 14.9 aren't, nor is a clock that was put back.
        Assert.Equal(isTaken, Leave());
        Assert.Equal(["crew-character-new character-creator-3", .. isTaken ? (string[])["crew-character-edit character-creator-3"] : []], m_Kept);

        // With the history gone the same character counts as new again, without any wait or
        // change.
        CreatorMomentsController.ClearHistory();
        Assert.True(Leave());
        Assert.Equal("crew-character-new character-creator-3", m_Kept[^1]);
    }

    [Fact]
    public void The_child_can_leave_whatever_goes_wrong()
    {
        // Without any backdrop.
        CreatorMomentCapturer capturer = AddCapturer(default(ShotConfig));
        // The moment is kept without a picture, and nothing is logged, as the log taken below
        // shows.
        Assert.True(Leave());

        // Without a camera.
        CreatorMomentsController.ClearHistory();
        capturer.ShotConfigs.Add(new(new SceneObject("backdrop", capturer.SceneObject).Add<Layer>(), [], null, 0, null));
        // Counts inactive objects too, so whatever a failed photo leaves behind is noticed.
        int objects = Scene.FindAllAnywhere<Transform>(includeInactive: true).Length;
        Assert.True(Leave());
        Assert.Equal([MissingCamera], TakeLog());
        // Gives objects that are destroyed at the end of a frame the time to go.
        Tick();
        Assert.Equal(objects, Scene.FindAllAnywhere<Transform>(includeInactive: true).Length);
        Assert.Equal(2, m_Kept.Count);

        CreatorMomentsController.StorageProvider = new BadStore(fails: true);
        // The exception ends in the log and doesn't reach the caller, who hears that there is no
        // moment.
        Assert.False(Leave());
        Assert.Equal(["IOException: no disk"], TakeLog());
        CreatorMomentsController.StorageProvider = new BadStore(fails: false);
        // Nobody calls back here, so the answer has to come from the controller itself, within the
        // limit in Leave.
        Assert.False(Leave());

        // The scene ends before anybody has answered.
        bool? answer = null;
        m_Moments.DoMomentCheck(hasMoment => answer = hasMoment);
        // The controller lives on this object and the store is still the silent one, so only the
        // controller's end can bring the answer.
        m_Studio.Room.Destroy();
        Tick();
        Assert.False(answer);
    }
}
