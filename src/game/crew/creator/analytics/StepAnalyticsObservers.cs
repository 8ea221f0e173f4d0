/*
 * Adds to the creator's exit event how long a step's view was shown and what was last chosen in
 * it. The view's DidShow and WillHide open and close a window; choices are noted only while it is
 * open, so edits from elsewhere don't count for the step. CrewAnalytics.TrackEvent then calls
 * OnTrackEvent on the observers below it in order of Priority, and they all write into the same
 * map. The voice observer measures no time and gets its choice from the index that its view
 * reports.
 */
using DezoBiz;
using DezoCrew.Content;
using DezoCrew.Creator;
using DezoCrew.Creator.Outfits;
using DezoCrew.Creator.Views;

namespace DezoCrew.Analytics;

/// <summary>Knows for how long a step was seen since the scene was loaded, and what was chosen last on it.</summary>
public partial class CreatorStepAnalyticsObserver : Component, IAnalyticsObserver
{
    const string None = "none";

    [SceneData] public int Priority { get; set; }

    /// <summary>The name that the step has in the event.</summary>
    [SceneData] public string StepName { get; set; } = "";

    [SceneData, FindBelow] public partial ICharacterCreatorStepView? View { get; set; }
    [SceneData] public partial CharacterCreatorController? CharacterCreator { get; set; }

    /// <summary>
    /// Null until something is chosen while the view is shown; taking the mount away gives "none"
    /// instead.
    /// </summary>
    public string? ChoiceName { get; private set; }
    public bool IsViewActive { get; private set; }
    /// <summary>
    /// Counts only while IsViewActive is true; after that it keeps the start of the last showing.
    /// </summary>
    public float StartTimeInView { get; private set; }
    public float TotalTimeInView { get; private set; }

    public string StepDurationPropertyName => GetDurationPropertyName(StepName);
    public string StepChoicePropertyName => GetChoicePropertyName(StepName);

    /// <summary>
    /// "Hair" gives "Crew Step Hair Duration".
    /// </summary>
    public static string GetDurationPropertyName(string stepName) => $"Crew Step {stepName} Duration";
    public static string GetChoicePropertyName(string stepName) => $"Crew Step {stepName} Choice";

    /// <summary>The name of a step, taken from that of its observer: "Hair Step" is "Hair".</summary>
    internal static string StepNameOf(Component observer) => observer.Name.Replace(" ", "").Replace("Step", "");

    public virtual void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        if (eventName == CrewAnalytics.CreatorExitEventName)
            (eventInfo[StepDurationPropertyName], eventInfo[StepChoicePropertyName]) = (TotalTimeInView, ChoiceName);
    }

    protected override void Reset() => (Priority, StepName) = (0, StepNameOf(this));

    [ListensTo(nameof(View))]
    void DidShow(ICharacterCreatorStepView view) => (IsViewActive, StartTimeInView) = (true, Clock.Now);

    [ListensTo(nameof(View))]
    void WillHide(ICharacterCreatorStepView view)
    {
        // A second hide without a show would count from the old start again: shown at 5 and hidden
        // at 12 adds 7, and another hide at 20 would add 15 more.
        if (!IsViewActive)
            return;
        IsViewActive = false;
        TotalTimeInView += Clock.Now - StartTimeInView;
    }

    [ListensTo(nameof(CharacterCreator))]
    void WillApplyOutfit(CrewCharacterDefinition definition, IOutfit outfit)
    {
        if (IsViewActive)
            ChoiceName = outfit.Name;
    }

    [ListensTo(nameof(CharacterCreator))]
    void WillApplyMount(CrewCharacterDefinition definition, string? mountId)
    {
        if (!IsViewActive)
            return;
        if (string.IsNullOrEmpty(mountId))
            ChoiceName = None;
        else
            ChooseByTemplate(mountId);
    }

    [ListensTo(nameof(CharacterCreator))]
    void WillApplyRig(CrewCharacterDefinition definition, string rigId)
    {
        if (IsViewActive)
            ChooseByTemplate(rigId);
    }

    /// <summary>
    /// The view is checked before loading, not when the template arrives. Without a template the
    /// earlier choice stays.
    /// </summary>
    void ChooseByTemplate(string partId) => CrewAssetCatalog.Load<SceneObject>(partId, template => ChoiceName = template?.Name ?? ChoiceName);
}

/// <summary>Knows which voice was chosen last.</summary>
public partial class VoiceStepAnalyticsObserver : Component, IAnalyticsObserver
{
    const string None = "none";

    [SceneData] public int Priority { get; set; }
    [SceneData] public string StepName { get; set; } = "";
    [SceneData] public partial IVoiceStepView? VoiceStepView { get; set; }
    [SceneData] public partial VoiceSubcontroller? VoiceSubcontroller { get; set; }

    public string? ChoiceName { get; private set; }
    public bool IsViewActive { get; private set; }

    public string StepChoicePropertyName => CreatorStepAnalyticsObserver.GetChoicePropertyName(StepName);

    public virtual void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        if (eventName == CrewAnalytics.CreatorExitEventName)
            eventInfo[StepChoicePropertyName] = ChoiceName;
    }

    /// <summary>
    /// Priority 1 comes after the 0 of the step observer. Where both have the same StepName they
    /// write the same choice property, and the voice replaces what the other wrote.
    /// </summary>
    protected override void Reset() => (Priority, StepName) = (1, CreatorStepAnalyticsObserver.StepNameOf(this));

    [ListensTo(nameof(VoiceStepView))]
    void DidShow(ICharacterCreatorStepView view) => IsViewActive = true;

    [ListensTo(nameof(VoiceStepView))]
    void WillHide(ICharacterCreatorStepView view) => IsViewActive = false;

    [ListensTo(nameof(VoiceStepView))]
    void ItemOptionDidChange(int index)
    {
        // An index for which there is no voice info is noted as "none"; without a subcontroller
        // the earlier choice stays.
        if (IsViewActive && VoiceSubcontroller is { } voices)
            ChoiceName = voices.GetVoiceInfo(index)?.Name ?? None;
    }
}
