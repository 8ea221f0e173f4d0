using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using DezoCrew.Identifiers;
using DezoCrew.Storage;
using DezoMoments;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator.Moments;

/// <summary>How much a change in any of these slots counts towards a new photo.</summary>
[SceneData]
public readonly partial record struct SlotGroupScore(SlotIdentifierInfo?[] Slots, int Score);

/// <summary>
/// Has whoever leaves the creator photographed: somebody new always, others once they have changed a lot since their last photo,
/// and some time has passed.
/// </summary>
public sealed partial class CreatorMomentsController : Component, ICreatorMoments
{
    public const string StorageFolderName = "MomentsCharacters";

    /// <summary>How long a check may take, in seconds. After that the child leaves without a photo.</summary>
    const float LongestCheck = 4;
    const int SlotsWithHistory = 5;

    static readonly PerSession<ICrewStorageProvider?> s_StorageProvider = new();

    [SceneData] public int MinimumIntervalMinutes { get; set; } = 15;
    [SceneData] public int MinimumChangeScore { get; set; } = 100;
    [SceneData] public bool AlwaysTriggerOnNewCharacter { get; set; } = true;
    [SceneData] public int RigChangeScore { get; set; } = 100;
    [SceneData] public SlotGroupScore[] SlotChangeScores { get; set; } = [];
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }
    [SceneData, FindBelow] public partial CreatorMomentCapturer? MomentCapturer { get; set; }

    /// <summary>The toy that shows the child the photo before it leaves.</summary>
    [SceneData] public partial ToyCamera? ToyCamera { get; set; }

    /// <summary>Where all characters are kept as they looked in their last photo.</summary>
    [AllowNull]
    public static ICrewStorageProvider StorageProvider { get => s_StorageProvider.Value ??= new LocalCrewStorageProvider(StorageFolderName); set => s_StorageProvider.Value = value; }

    readonly record struct MomentCaptureConfig(SceneObject? PreviewCharacter, CrewCharacterDefinition Definition, CrewCharacterDefinition? LastDefinition, int CharacterIndex, Action Completed);

    /// <summary>An answer that is given once, however many ways lead there.</summary>
    sealed class Answer(Action<bool>? completed)
    {
        Action<bool>? m_Completed = completed;

        public bool IsGiven { get; private set; }

        public void Give(bool hasMoment)
        {
            IsGiven = true;
            Action<bool>? completed = m_Completed;
            m_Completed = null;
            completed?.Invoke(hasMoment);
        }
    }

    /// <summary>Forgets the last photos of all characters, so that everybody counts as new again.</summary>
    public static void ClearHistory()
    {
        for (int index = 0; index < SlotsWithHistory; index++)
        {
            CharacterCreatorUtil.ClearMomentLastSaveDateTime(index);
            StorageProvider.Delete(index, null);
        }
    }

    /// <summary>
    /// Photographs the character if it is due, and answers whether it was. The answer comes after a few seconds at the latest, whatever
    /// happens.
    /// </summary>
    public void DoMomentCheck(Action<bool> completed)
    {
        Answer answer = new(completed);
        try
        {
            if (SceneObject.IsActiveInTree && CharacterCreator is { } creator)
            {
                StartRoutine(AnswerAtLast(answer));
                Check(creator, answer);
            }
            else
            {
                answer.Give(false);
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            answer.Give(false);
        }
    }

    void Check(ICharacterCreator creator, Answer answer)
    {
        CrewCharacterDefinition definition = creator.CharacterDefinition;
        int index = CrewProjectConfig.CreatorConfig.SelectedCharacterIndex;
        StorageProvider.Load(index, result =>
        {
            // Whoever has waited in vain has left.
            if (answer.IsGiven)
                return;
            MomentCaptureConfig config = new(creator.CharacterPreview?.SceneObject, definition, result.IsSuccessful ? result.Character.Definition : null, index, () => answer.Give(true));
            if (ShouldSaveMoment(config))
                CaptureImageForMoment(config);
            else
                answer.Give(false);
        });
    }

    IEnumerator AnswerAtLast(Answer answer)
    {
        try
        {
            for (float end = Clock.Now + LongestCheck; !answer.IsGiven && Clock.Now < end;)
                yield return null;
        }
        finally
        {
            answer.Give(false);
        }
    }

    bool ShouldSaveMoment(in MomentCaptureConfig config)
    {
        if (config.LastDefinition is null && AlwaysTriggerOnNewCharacter)
            return true;
        double minutes = (Clock.LocalNow - CharacterCreatorUtil.GetMomentLastSaveDateTime(config.CharacterIndex)).TotalMinutes;
        return minutes >= MinimumIntervalMinutes && GetChangeScore(config.LastDefinition, config.Definition) >= MinimumChangeScore;
    }

    int GetChangeScore(CrewCharacterDefinition? last, CrewCharacterDefinition? current)
    {
        if (last == current)
            return 0;
        if (CharacterCreator?.GetCharacterPart(last) is not { } before || CharacterCreator.GetCharacterPart(current) is not { } now)
            return RigChangeScore + SlotChangeScores.Sum(static group => group.Score);
        int score = before.Identifier == now.Identifier ? 0 : RigChangeScore;
        foreach ((SlotIdentifierInfo?[] slots, int groupScore) in SlotChangeScores)
        {
            if (Array.Exists(slots, slot => slot.OrNull()?.Identifier is { Length: > 0 } id && !IsSamePartInSlot(before, now, id)))
                score += groupScore;
        }
        return score;
    }

    static bool IsSamePartInSlot(CrewPartDefinition before, CrewPartDefinition now, string slotId) => FindPartId(before, slotId) == FindPartId(now, slotId);

    /// <summary>The identifier of what lies in one of the part's own slots; null for an empty one.</summary>
    static string? FindPartId(CrewPartDefinition part, string slotId) =>
        part.Slots?.Find(slot => slot.Identifier == slotId)?.Part?.Identifier is { Length: > 0 } id ? id : null;

    void CaptureImageForMoment(MomentCaptureConfig config)
    {
        if (MomentCapturer is { } capturer)
            capturer.CaptureCharacter(config.PreviewCharacter, picture => OnCaptureCompleted(config, picture));
        else
            OnCaptureCompleted(config, null);
    }

    void OnCaptureCompleted(MomentCaptureConfig config, Texture? picture)
    {
        Log.Guard(() => SaveMoment(config, picture), this);
        bool isStored = false;
        Log.Guard(() => SaveMomentCharacterDefinition(config, () => isStored = true), this);
        // All is kept before the child sees the photo: from then on, the game may end at any time.
        if (SceneObject.IsActiveInTree)
            StartRoutine(Finish(config, picture, () => isStored));
        else
            picture?.Destroy();
    }

    IEnumerator Finish(MomentCaptureConfig config, Texture? picture, Func<bool> isStored)
    {
        try
        {
            if (picture is not null && ToyCamera is { } toy)
                yield return toy.Show(picture);
        }
        finally
        {
            picture?.Destroy();
        }
        while (!isStored())
            yield return null;
        config.Completed();
    }

    static void SaveMoment(in MomentCaptureConfig config, Texture? picture)
    {
        Moment moment = Moment.Create(MomentsAdaptor.GetCurrentTopicId(), config.LastDefinition is null ? "crew-character-new" : "crew-character-edit",
            string.Create(CultureInfo.InvariantCulture, $"character-creator-{config.CharacterIndex}"));
        if (picture is not null)
            moment.AddImage(picture);
        moment.Save();
    }

    static void SaveMomentCharacterDefinition(in MomentCaptureConfig config, Action completed)
    {
        int index = config.CharacterIndex;
        StorageProvider.Save(new(index, new(config.Definition)), result =>
        {
            if (result.IsSuccessful)
                CharacterCreatorUtil.UpdateMomentLastSaveDateTime(index);
            completed();
        });
    }
}
