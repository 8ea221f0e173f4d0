using System.Collections;
using DezoCrew.Creator.Outfits;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Looking;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>
/// Wakes a character outside a playset: it looks about, laughs when it is tapped, and may greet the child. A copy that is made for a
/// small change goes on as calmly as the one before it.
/// </summary>
public sealed partial class CharacterPreviewBehaviour : Component
{
    /// <summary>The least distance between two outfits that differ in a part. Colours alone stay below it.</summary>
    const int OtherPart = 10;

    /// <summary>How long a copy that begins calmly goes without its face's and its body's own reactions, in seconds.</summary>
    const float CalmStart = 0.15f;

    CrewCharacterDefinition? m_LastCharacterDefinition;

    /// <summary>What has yet to bend the limbs of the latest copy to its seat, one processor for each kind of limb.</summary>
    MountedRigPostProcessor[] m_MountedRig = [];

    /// <summary>All that the latest copy can do, and whether its body reacts as soon as it is there.</summary>
    CrewBehaviourCatalog? m_Catalog;
    bool m_HasInitialReaction;

    /// <summary>How likely a new copy is to greet the child, from 0 to 1.</summary>
    [SceneData] public float ReactionProbability { get; set; }

    /// <summary>Seconds from one greeting to the next.</summary>
    [SceneData] public float MinReactionInterval { get; set; }
    [SceneData, FindAbove] public partial ICharacterCreator? CharacterCreator { get; set; }
    [SceneData] public partial CharacterPreviewLegLock? LegLocker { get; set; }
    [SceneData] public partial GrabReactor? GrabReactor { get; set; }

    // Templates: only their settings count.
    [SceneData] public partial TimeoutBehaviour? EatReactionTimeoutBehaviour { get; set; }
    [SceneData] public partial TimeoutBehaviour? FaceReactionTimeoutBehaviour { get; set; }
    [SceneData] public partial LookTargetFocuser? LookTargetFocuser { get; set; }
    [SceneData] public partial LookTargetDefocuser? LookTargetDefocuser { get; set; }

    /// <summary>Whether the next copy begins with all that its body does when it wakes.</summary>
    public bool AllowInitialBodyReaction { get; set; }

    public bool IsFirstPreview { get; private set; }
    public float LastReactionTime { get; private set; }
    public RigBehaviourDriver? RigBehaviourDriver { get => field.OrNull(); private set; }

    public bool DoesCurrentViewAllowRandomReactions => CharacterCreator?.View?.CurrentView is not { } view || view.AllowRandomCharacterPreviewReactions;

    public bool ShouldReact => !IsFirstPreview && DoesCurrentViewAllowRandomReactions && Clock.Now - LastReactionTime > MinReactionInterval
        && ReactionProbability > 0 && Chance.Value <= ReactionProbability;

    public void React() => GrabReactor?.TriggerReaction();

    /// <summary>Has the character say hello, whatever it did before.</summary>
    public void Greet()
    {
        if (m_Catalog.OrNull()?.PositiveFaceReaction is { } greeting)
            RigBehaviourDriver?.Behaviour = greeting;
        else
            React();
    }

    /// <summary>Makes the character react, also in the middle of another reaction, which ends.</summary>
    public void ReactAnew()
    {
        RigBehaviourDriver?.DispatchMessage(new TimeoutMessage());
        React();
    }

    public void LookAt(ILookTarget? target) => RigBehaviourDriver?.DispatchMessage(new LookTargetFocusMessage(target));

    public void AddBehaviours(CrewCharacter character)
    {
        CrewPart? part = CharacterCreator is CharacterCreatorController creator
            ? creator.GetCharacterPart(character)
            : character.FindBelow<CrewBehaviourCatalog>(includeInactive: true)?.FindAbove<CrewPart>();
        if (part?.FindBelow<CrewBehaviourCatalog>(includeInactive: true) is not { RigBehaviourDriver: { } driver } catalog)
            return;
        RigBehaviourDriver = driver;
        m_Catalog = catalog;
        m_HasInitialReaction = AllowInitialBodyReaction;
        RigBehaviourSwitcher switcher = driver.SceneObject.Find<RigBehaviourSwitcher>() ?? driver.SceneObject.Add<RigBehaviourSwitcher>();
        switcher.IdleState = catalog.Idle;
        switcher.LookState = catalog.Look;
        switcher.SleepState = catalog.Sleep;
        (switcher.EatReactionState, switcher.FaceReactionState) = (catalog.EatReaction, catalog.FaceReaction);
        AddTimeout(catalog.FaceReaction, FaceReactionTimeoutBehaviour);
        AddTimeout(catalog.EatReaction, EatReactionTimeoutBehaviour);

        Face? face = part.FindBelow<Face>(includeInactive: true);
        GrabReactor?.Face = face;
        LegLocker?.Lock(part);
        AddWatching(catalog, face);
        (driver.SceneObject.Find<BodyReactionActivator>() ?? driver.SceneObject.Add<BodyReactionActivator>()).BodyReaction = catalog.BodyReaction;

        if (!AllowInitialBodyReaction)
        {
            if (catalog.Idle is { } idle)
                StartRoutine(BeginCalmly(driver, idle, catalog.BodyReaction));
            m_MountedRig = character.FindAllBelow<MountedRigPostProcessor>(includeInactive: true);
        }
        (AllowInitialBodyReaction, m_LastCharacterDefinition) = (false, null);
    }

    /// <summary>Lets whoever laughed before it was changed laugh to the end.</summary>
    /// <param name="before">The copy in whose place the latest one stands now.</param>
    public void TakeOver(CrewCharacter before)
    {
        CrewBehaviourCatalog? theirs = before.FindBelow<CrewBehaviourCatalog>();
        if (theirs is { RigBehaviourDriver: { } driver, FaceReaction: { } laughing } && driver.Behaviour == laughing && m_Catalog.OrNull()?.FaceReaction is { } own)
            RigBehaviourDriver?.TakeOver(own, driver);
    }

    public void OnNewPreviewCharacterReady(CrewCharacter character)
    {
        if (m_HasInitialReaction)
            m_Catalog.OrNull()?.BodyReaction?.Activate();
        if (ShouldReact)
        {
            React();
            LastReactionTime = Clock.Now;
        }
        IsFirstPreview = false;
    }

    protected override void Wake() => IsFirstPreview = true;

    protected override void LateUpdate()
    {
        // What is worn ties itself to the limbs as they are when it wakes, so they are bent only then.
        if (m_MountedRig is not [{ IsOn: true }, ..])
            return;
        foreach (MountedRigPostProcessor limbs in m_MountedRig)
            limbs.OrNull()?.Apply(instant: true);
        m_MountedRig = [];
    }

    static void AddTimeout(CompoundBehaviour? state, TimeoutBehaviour? template)
    {
        if (state is not null && template is not null)
            Take<TimeoutBehaviour>(state.SceneObject, state).Duration = template.Duration;
    }

    void AddWatching(CrewBehaviourCatalog catalog, Face? face)
    {
        if (catalog.Idle is { } idle && LookTargetFocuser is { } focuser)
        {
            LookTargetFocuser watch = Take<LookTargetFocuser>(idle.SceneObject, idle);
            watch.Face = face;
            watch.ExcludeTarget = GrabReactor?.Find<ILookTarget>();
            watch.Interval = focuser.Interval;
            watch.ViewExtent = focuser.ViewExtent;
        }
        if (catalog.Look is Component look && LookTargetDefocuser is { } defocuser)
        {
            LookTargetDefocuser end = Take<LookTargetDefocuser>(look.SceneObject, catalog.Look);
            end.Face = face;
            end.AttentionSpan = defocuser.AttentionSpan;
            end.Interval = defocuser.Interval;
            end.ViewExtent = defocuser.ViewExtent;
        }
    }

    /// <summary>Finds the behaviour on the object, which takes part in the state already, or adds one, which joins it.</summary>
    static T Take<T>(SceneObject at, ICompoundBehaviour state) where T : Component, IRigBehaviour, new()
    {
        if (at.Find<T>() is { } there)
            return there;
        T added = at.Add<T>();
        state.AddBehaviour(added);
        return added;
    }

    static IEnumerator BeginCalmly(RigBehaviourDriver driver, CompoundBehaviour idle, CompoundBehaviour? bodyReaction)
    {
        // Only what was a part of it comes back: everything else would begin again with each rest.
        if (bodyReaction is not null && idle.Behaviours.Contains(bodyReaction))
            idle.RemoveBehaviour(bodyReaction);
        else
            bodyReaction = null;
        FaceBehaviour? face = idle.RemoveBehaviour<FaceBehaviour>();
        yield return Wait.Seconds(CalmStart);
        foreach (IRigBehaviour? behaviour in (IRigBehaviour?[])[bodyReaction, face])
        {
            if (idle.Exists() && behaviour.OrNull() is { } there)
                idle.AddBehaviour(there);
        }
        // Joining a running state activates nothing, and a face that was never made doesn't blink, either.
        if (driver.Exists() && driver.Behaviour == idle)
            face.OrNull()?.Activate();
    }

    [ListensTo(nameof(CharacterCreator))]
    void DidStartNewCharacter(CrewCharacterDefinition definition) => AllowInitialBodyReaction = true;

    [ListensTo(nameof(CharacterCreator))]
    void WillApplyRig(CrewCharacterDefinition definition, string rigId) => AllowInitialBodyReaction = true;

    [ListensTo(nameof(CharacterCreator))]
    void WillApplyMount(CrewCharacterDefinition definition, string? mountPartId)
    {
        string? current = CrewCharacterDefinitionUtil.GetMountPartId(definition, CharacterCreator?.GetCharacterPart(definition));
        AllowInitialBodyReaction |= current != (mountPartId is "" ? null : mountPartId);
    }

    [ListensTo(nameof(CharacterCreator))]
    void WillApplyOutfit(CrewCharacterDefinition definition, IOutfit outfit) => m_LastCharacterDefinition ??= new(definition);

    [ListensTo(nameof(CharacterCreator))]
    void DidApplyOutfit(CrewCharacterDefinition definition, IOutfit outfit)
    {
        if (m_LastCharacterDefinition is not { } last || AllowInitialBodyReaction)
            return;
        CrewPartDefinition? before = CharacterCreator?.GetCharacterPart(last), now = CharacterCreator?.GetCharacterPart(definition);
        AllowInitialBodyReaction = CrewCharacterDefinitionUtil.CompareSlottedParts(now, before?.Slots) >= OtherPart;
    }
}
