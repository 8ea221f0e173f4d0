using System.Collections;
using DezoCrew.Analytics;
using DezoCrew.Creator.Views;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoCrew.UI;
using DezoNavigation;
using DezoPlayset.Rigs;

namespace DezoCrew.Creator;

/// <summary>
/// Brings the character that was chosen into the creator and takes it back where it came from, whichever way the child leaves:
/// by the button, home, by the back key, or by closing the game.
/// </summary>
public sealed partial class CharacterCreatorSceneController : SceneController
{
    /// <summary>In seconds: a character or a photo that takes longer isn't coming.</summary>
    const float LongestWaitForCharacter = 15, LongestWaitForPhoto = 6;

    /// <summary>How long a change may stay unsaved, in seconds. Children stay in a step for a long time, and an empty battery doesn't ask them to come out first.</summary>
    const float LongestUnkept = 2;

    /// <summary>The index of the character that is edited. There is none before the character is there, and then nothing is saved either.</summary>
    int? m_CharacterSlotIndex;
    bool m_HasGivenUp;
    bool m_IsInStep;

    /// <summary>How many times the friend is still being written.</summary>
    int m_SavesUnderWay;

    /// <summary>When the first change was made that isn't on the disk.</summary>
    float? m_UnkeptSince;

    [SceneData, FindBelow] public partial ICharacterCreator? CharacterCreator { get; set; }
    [SceneData, FindBelow] public partial ICharacterPreview? CharacterPreview { get; set; }
    [SceneData] public partial BouncyScalingButton? NavigateBackButton { get; set; }
    [SceneData, FindBelow] public partial RigManager? RigManager { get; set; }
    [SceneData, FindBelow] public partial ICreatorMoments? Moments { get; set; }
    [SceneData, FindBelow] public partial CharacterCreatorMusicController? MusicController { get; set; }

    /// <summary>Whether the first preview of the character exists.</summary>
    public bool IsSelfReady => m_CharacterSlotIndex is not null;
    public override bool IsReady => IsSelfReady || m_HasGivenUp;

    ICharacterCreatorView? RootView => CharacterCreator?.View;

    static bool CanNavigate => CrewProjectConfig.ExitCreator is not null;

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        MusicController?.FadeIn();
        Log.Guard(CrewAnalytics.TrackCreatorStart, this);
    }

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        MusicController?.FadeOut();
        SaveInBackground();
        Log.Guard(CrewAnalytics.TrackCreatorExit, this);
    }

    /// <summary>Saves the character as it is now. Before it is there, nothing is done and nobody is answered.</summary>
    public void SaveCharacter(Action<CrewStorageResult>? completed) => Save(CrewCharacterStorage.Save, completed);

    protected override void Start()
    {
        Log.Info($"{nameof(CharacterCreatorSceneController)} starts", this);
        Clock.TargetFrameRate = 60;
        NavigateBackButton?.Hide(immediate: true);
        StartRoutine(OpenAtLast());
        CrewCharacterStorage.Load(CrewProjectConfig.CreatorConfig.SelectedCharacterIndex, OnCharacterLoaded);
    }

    protected override void Update()
    {
        RigManager?.UpdateRigs();
        if (Clock.Now - m_UnkeptSince > LongestUnkept)
            SaveIfDiskIsFree();
    }

    // A tablet may end what is in the background without another word. The session waits until it is saved.
    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            SaveInBackground();
    }

    // Some ends give no warning: a crash, a battery, a display that goes away. Whoever looks elsewhere may be about to cause one.
    protected override void FocusChanged(bool hasFocus)
    {
        if (!hasFocus)
            SaveInBackground();
    }

    protected override void Quitting() => SaveInBackground();

    /// <summary>Saves the character as it is now, and no picture stands still for it.</summary>
    void SaveInBackground() => Save((character, _) =>
    {
        m_SavesUnderWay++;
        CrewCharacterStorage.SaveInBackground(character, _ => m_SavesUnderWay--);
    }, null);

    /// <summary>
    /// Saves the character, unless an earlier save is still being written: on a disk that is slower than the child, saves would pile up.
    /// What is new meanwhile is kept as soon as that has ended.
    /// </summary>
    void SaveIfDiskIsFree()
    {
        if (m_SavesUnderWay == 0)
            SaveInBackground();
    }

    void Save(Action<CrewStoredCharacter, Action<CrewStorageResult>?> save, Action<CrewStorageResult>? completed)
    {
        if (m_CharacterSlotIndex is not { } index || CharacterCreator is not { } creator)
            return;
        m_UnkeptSince = null;
        if (index >= 0)
            save(new(index, new(creator.CharacterDefinition)), completed);
        else
            completed?.Invoke(new(default));
    }

    void OnCharacterLoaded(CrewStorageResult result)
    {
        int index = result.Character.Index;
        if (!result.IsSuccessful)
            Log.Error($"Failed to load character {index}", this);
        CrewCharacterDefinition? definition = result.Character.Definition;
        if (definition is not null && CharacterCreator?.GetCharacterPart(definition) is null)
        {
            // From another game, perhaps. Nothing here could change it, and nothing may replace it.
            Log.Error($"Character {index} has no body that is known here", this);
            CrewCharacterStorage.Preserve(index);
            definition = null;
        }
        // Whoever has just been made by chance isn't on the disk either.
        CharacterCreator?.EditCharacter(definition, _ => (m_CharacterSlotIndex, m_UnkeptSince) = (index, definition is null ? Clock.Now : null));
    }

    IEnumerator OpenAtLast()
    {
        yield return Wait.Seconds(LongestWaitForCharacter);
        if (IsSelfReady)
            yield break;
        Log.Error("The character that is to be edited can't be assembled; the creator opens without it", this);
        m_HasGivenUp = true;
    }

    [ListensTo(nameof(CharacterCreator))]
    void CharacterPreviewGenerated(CrewCharacter character)
    {
        if (IsSelfReady)
            m_UnkeptSince ??= Clock.Now;
    }

    /// <summary>What a child has made in a step is kept as soon as that closes.</summary>
    [ListensTo(nameof(RootView))]
    void RootViewWillShow()
    {
        if (m_IsInStep)
            SaveIfDiskIsFree();
        m_IsInStep = false;
    }

    [ListensTo(nameof(RootView))]
    void RootViewDidShow() => ShowBackButton();

    [ListensTo(nameof(RootView))]
    void RootViewWillHide()
    {
        m_IsInStep = true;
        NavigateBackButton?.Hide(immediate: !CanNavigate);
    }

    void ShowBackButton()
    {
        if (!CanNavigate || NavigateBackButton is not { } button)
            return;
        button.SetButtonAction(OnBackButtonPressed);
        button.Show(1, immediate: false);
    }

    void OnBackButtonPressed()
    {
        NavigateBackButton?.Bounce();
        NavigateBackButton?.SetButtonAction(null);
        CharacterPreview?.React();
        if (IsSelfReady)
            SaveCharacter(OnCharacterSaved);
        else
            StartRoutine(Leave());
    }

    /// <summary>Leaves the creator, whether or not the character could be saved: a disk that is full stays full, and nobody is locked in for that.</summary>
    void OnCharacterSaved(CrewStorageResult result)
    {
        if (!result.IsSuccessful)
            Log.Error($"Character {result.Character.Index} can't be saved and stays as it was: {result.ErrorMessage}", this);
        StartRoutine(Leave());
    }

    /// <summary>Leaves the creator, after the photo if one is taken in time.</summary>
    IEnumerator Leave()
    {
        bool isOver = Moments is null || !IsSelfReady;
        if (!isOver)
            Log.Guard(() => Moments?.DoMomentCheck(_ => isOver = true), this);
        for (float end = Clock.Now + LongestWaitForPhoto; !isOver && Clock.Now < end;)
            yield return null;
        bool isLeaving = false;
        Log.Guard(() => isLeaving = CrewProjectConfig.ExitCreator?.Invoke() == true, this);
        if (!isLeaving)
            ShowBackButton();
    }
}
