using System.Collections;
using DezoAudio;
using DezoCore.Depth;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.Utils;
using DezoPlayset.Looking;
using DezoTouch;

namespace DezoCrew.Creator.Views;

/// <summary>
/// The wheel of pictures that lead to the steps. Where there is something new, a gift lies over the picture: the first tap opens it, and
/// the next one leads on. The character on the stage looks at a picture that is held.
/// </summary>
public sealed partial class HubStepView : StepView, IHubStepView
{
    /// <summary>The time from the tap on a picture until it leads on, in seconds, so that the picture is seen to give.</summary>
    const float SelectionDelay = 0.2f;

    readonly Dictionary<ICharacterCreatorStepView, ViewOptionHolderData> m_HolderMap = [];

    /// <summary>The pictures with a gift, the latest first. One whose gift has been opened stays here until the hub is hidden.</summary>
    readonly List<ViewOptionHolderData> m_HubIconsWithExpandedContent = [];

    public event Action<ICharacterCreatorStepView>? DidSelectViewOption;

    [SceneData, FindBelow] public partial WheelView? WheelView { get; set; }

    /// <summary>The camera through which the pictures are touched.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>The template of what carries a picture on the wheel.</summary>
    [SceneData] public partial SceneObject? Holder { get; set; }

    /// <summary>Gives each gift its looks. Gifts are wrapped before the hub is first shown, so it is found while that is off, too.</summary>
    [SceneData, FindAnyBelow] public partial HubGiftWrapper? GiftWrapper { get; set; }

    /// <summary>Where a gift is drawn while it opens.</summary>
    [SceneData] public partial Layer? GiftParticleLayer { get; set; }

    /// <summary>Whether the wheel has turned to a gift since the hub was shown; it does so only once.</summary>
    public bool HasGiftBeenScrolledTo { get; private set; }

    /// <summary>True while the pictures lead nowhere, though they still give under a finger.</summary>
    public bool IsLocked { get; private set; }

    public IReadOnlyDictionary<ICharacterCreatorStepView, ViewOptionHolderData> HolderMap => m_HolderMap;
    public IReadOnlyList<ViewOptionHolderData> HubIconsWithExpandedContent => m_HubIconsWithExpandedContent;

    /// <summary>A picture on the wheel, and where it leads.</summary>
    public sealed class ViewOptionHolderData(ICharacterCreatorStepView view, SceneObject holder, TouchArea touchArea, GrabbedLookTarget lookTarget, AudioSet audioSet)
    {
        public const string TapAudio = "Tap";

        public ICharacterCreatorStepView View { get; } = view;
        public SceneObject Holder { get; } = holder;
        public TouchArea TouchArea { get; } = touchArea;
        public GrabbedLookTarget GrabbedLookTarget { get; } = lookTarget;
        public AudioSet AudioSet { get; } = audioSet;
        public IViewContentExpansion[] ContentExpansions { get; } = holder.FindAllBelow<IViewContentExpansion>(includeInactive: true);

        /// <summary>What moves when the picture is tapped; what belongs to a gift is led by the gift.</summary>
        public ICurveAnimator[] Animators { get; } = holder.FindAllBelow<ICurveAnimator>(includeInactive: true);
    }

    public void AddViewOption(ICharacterCreatorStepView stepView, SceneObject icon)
    {
        SceneObject holder = Holder?.Copy() ?? new("holder");
        holder.GetOrAddComponent<Layer>();
        TouchArea area = holder.GetOrAddComponentInChildren<TouchArea>(includeInactive: false)!;
        TouchAreaObserver observer = holder.GetOrAddComponentInChildren<TouchAreaObserver>(includeInactive: false)!;
        AudioSet audio = holder.GetOrAddComponentInChildren<AudioSet>(includeInactive: false)!;
        GrabbedLookTarget lookTarget = holder.GetOrAddComponent<GrabbedLookTarget>()!;
        area.Camera = Camera;
        observer.TouchDownDelegate += OnTouchDown;
        observer.TouchUpDelegate += OnTouchUp;
        observer.TouchCancelledDelegate += OnTouchCancelled;
        icon.Transform.SetParent(holder.Transform, keepScenePosition: false);
        icon.Transform.LocalPosition = Vector3.Zero;
        m_HolderMap[stepView] = new(stepView, holder, area, lookTarget, audio);
        WheelView?.Add(holder, isFillerElement: false);
    }

    public void SetStepViewDetail(ICharacterCreatorStepView? stepView, StepViewDetail detail)
    {
        if (stepView is null || !m_HolderMap.TryGetValue(stepView, out ViewOptionHolderData? option))
        {
            if (stepView != this)
                Log.Warning($"View does not exist in hub: {NameOf(stepView)}", stepView);
            return;
        }
        if (detail.IsIconHidden)
        {
            Log.Info($"{NameOf(stepView)} has no content, removing it!", stepView);
            m_HolderMap.Remove(stepView);
            m_HubIconsWithExpandedContent.Remove(option);
            WheelView?.Remove(option.Holder);
            option.Holder.Destroy();
        }
        else if (detail.IsUpdated)
        {
            Log.Info($"{NameOf(stepView)} has updated content!", stepView);
            ShowGift(option);
        }
    }

    public override void Show(bool animated)
    {
        SceneObject.IsActive = true;
        // A gift that was left while it opened is open by now.
        if (!HasGiftBeenScrolledTo && m_HubIconsWithExpandedContent.Find(HasGift) is { } latest)
        {
            HasGiftBeenScrolledTo = true;
            WheelView?.ScrollTo(latest.Holder, isAnimated: false);
        }
        SetLock(false);
        base.Show(animated);
    }

    public override void Hide(bool animated)
    {
        HasGiftBeenScrolledTo = false;
        m_HubIconsWithExpandedContent.RemoveAll(static option => !HasGift(option));
        WheelView?.SetLock(true);
        base.Hide(animated);
    }

    /// <summary>Holds the wheel still while there is something else to look at.</summary>
    public void SetLock(bool isLocked)
    {
        IsLocked = isLocked;
        WheelView?.SetLock(isLocked);
    }

    public void DestroyAllOptions()
    {
        WheelView?.Clear();
        foreach (ViewOptionHolderData option in m_HolderMap.Values)
            option.Holder.OrNull()?.Destroy();
        m_HolderMap.Clear();
        m_HubIconsWithExpandedContent.Clear();
    }

    static bool HasGift(ViewOptionHolderData option) => Array.Exists(option.ContentExpansions, static expansion => expansion.IsVisible);

    static string NameOf(ICharacterCreatorStepView? stepView) => (stepView as Component).OrNull()?.Name ?? "none";

    void ShowGift(ViewOptionHolderData option)
    {
        foreach (IViewContentExpansion expansion in option.ContentExpansions)
        {
            if (GiftParticleLayer is { } layer)
                expansion.SetLayer(layer);
            if (option.Holder.FindBelow<HubIconGift>(includeInactive: true) is { } gift)
                GiftWrapper?.WrapGift(gift);
            expansion.Show();
        }
        if (!m_HubIconsWithExpandedContent.Contains(option))
            m_HubIconsWithExpandedContent.Insert(0, option);
    }

    ViewOptionHolderData? Find(TouchArea touchArea)
    {
        foreach (ViewOptionHolderData option in m_HolderMap.Values)
        {
            if (option.TouchArea == touchArea)
                return option;
        }
        return null;
    }

    void OnTouchDown(TouchArea touchArea, Touch touch) => Find(touchArea)?.GrabbedLookTarget.Activate();
    void OnTouchCancelled(TouchArea touchArea, Touch touch) => LookAway(touchArea);

    /// <summary>Has the character look away from a picture, unless another finger still holds that.</summary>
    void LookAway(TouchArea touchArea)
    {
        if (!touchArea.IsHeld)
            Find(touchArea)?.GrabbedLookTarget.Deactivate();
    }

    void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        LookAway(touchArea);
        if (Find(touchArea) is not { } option || !touch.IsTap || IsLocked)
            return;
        foreach (IViewContentExpansion expansion in option.ContentExpansions)
        {
            if (expansion.IsVisible)
            {
                expansion.OnTouchUp(touch);
                continue;
            }
            foreach (ICurveAnimator animator in option.Animators)
                animator.Play();
            option.AudioSet.Play(ViewOptionHolderData.TapAudio);
            StartRoutine(SelectLater(option.View));
        }
    }

    IEnumerator SelectLater(ICharacterCreatorStepView stepView)
    {
        yield return Wait.Seconds(SelectionDelay);
        if (!IsLocked)
            DidSelectViewOption?.Invoke(stepView);
    }
}
