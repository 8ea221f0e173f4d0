using DezoCrew.Creator.Views.Controls;
using DezoCrew.Utils;

namespace DezoCrew.Creator.Views;

/// <summary>
/// A list of things to choose from. Each begins as a placeholder, and is asked for when it comes near the window: what is in the
/// list are whole characters.
/// </summary>
public partial class PlainItemStepView : StepView, IPlainItemStepView
{
    readonly List<OptionData> m_ItemOptions = [];

    /// <summary>The options by the objects that lie in the list for them.</summary>
    readonly Dictionary<SceneObject, OptionData> m_ItemOptionsLookup = [];

    public event Action<int>? ItemOptionDidChange;

    public OptionRequest? RequestItemOption { get; set; }

    /// <summary>The template of what is seen until an option has come.</summary>
    [SceneData] public partial SceneObject? Placeholder { get; set; }
    [SceneData, FindBelow] public partial ScrollView? ItemScroller { get; set; }

    /// <summary>Tells whether the view is seen. Without it the view counts as seen for as long as it is on.</summary>
    [SceneData] public partial ViewVisibilityObserver? VisibilityObserver { get; set; }

    /// <summary>Shows options as large as the list needs them.</summary>
    [SceneData, Find] public partial OptionFrame? Frame { get; set; }

    public bool IsVisible => VisibilityObserver?.IsVisible ?? true;
    public int SelectedObjectIndex => ItemScroller?.SelectedIndex ?? -1;
    public IReadOnlyList<OptionData> ItemOptions => m_ItemOptions;
    public IReadOnlyDictionary<SceneObject, OptionData> ItemOptionsLookup => m_ItemOptionsLookup;

    /// <summary>Something to choose, and what shows it at the moment.</summary>
    public sealed class OptionData(int index, SceneObject shown, bool isNewContent)
    {
        public int Index { get; } = index;
        public SceneObject Shown { get; internal set; } = shown;

        /// <summary>True until somebody asks for the option.</summary>
        public bool IsPlaceholder { get; internal set; } = true;

        /// <summary>True while the option has come into sight but isn't there yet.</summary>
        public bool ShouldOptionLoad { get; internal set; }
        public bool IsNewContent { get; internal set; } = isNewContent;
    }

    public void InitializeItemOptions(CreatorOptionDetail[] optionDetails, int selectedIndex)
    {
        ClearAllItemOptions();
        if (Placeholder is { } template && ItemScroller is { } list)
        {
            foreach (CreatorOptionDetail detail in optionDetails)
            {
                SceneObject placeholder = template.CopyOffStage();
                placeholder.SetLayer(SceneObject.Layer);
                placeholder.IsActive = true;
                OptionData option = new(m_ItemOptions.Count, placeholder, detail.IsNew);
                list.Add(placeholder);
                m_ItemOptionsLookup.Add(placeholder, option);
                m_ItemOptions.Add(option);
            }
        }
        SelectItemOption(selectedIndex, animated: false);
        if ((m_ItemOptions.Find(static option => option.IsNewContent) ?? m_ItemOptions.ElementAtOrDefault(selectedIndex)) is { } first)
            ItemScroller?.ScrollTo(first.Shown, animated: false);
        UpdateAllOptions();
    }

    public void SelectItemOption(int index, bool animated)
    {
        if (index >= 0 && index < m_ItemOptions.Count)
            ItemScroller?.SetSelectedObject(m_ItemOptions[index].Shown, animated);
    }

    public void ItemOptionWasModified(int index) { }

    public void ClearAllItemOptions()
    {
        ItemScroller?.Clear();
        m_ItemOptions.Clear();
        m_ItemOptionsLookup.Clear();
    }

    /// <summary>Asks for all options that have come into sight.</summary>
    public void UpdateAllOptions()
    {
        if (!IsVisible || ItemScroller is not { } list)
            return;
        bool areAllInSight = list.NumberOfVisibleElements >= m_ItemOptions.Count;
        // By index: an answer can come within the call, and bring other options.
        for (int i = 0; i < m_ItemOptions.Count; i++)
        {
            OptionData option = m_ItemOptions[i];
            if (!option.IsPlaceholder)
                continue;
            option.ShouldOptionLoad |= areAllInSight || list.IsElementVisible(option.Shown);
            if (option.ShouldOptionLoad && RequestItemOption is { } request && list.ShouldElementLoad(option.Shown))
                Request(option, request);
        }
    }

    public override void Hide(bool animated)
    {
        base.Hide(animated);
        foreach (OptionData option in m_ItemOptions)
            option.IsNewContent = false;
    }

    protected override void Update() => UpdateAllOptions();

    /// <summary>An option is there, and about to be put into the list.</summary>
    protected virtual void OptionDidLoad(int index, SceneObject thing) { }

    void Request(OptionData option, OptionRequest request)
    {
        option.IsPlaceholder = false;
        request(option.Index, (_, thing) => Receive(option, thing));
    }

    void Receive(OptionData option, SceneObject? thing)
    {
        option.ShouldOptionLoad = false;
        if (thing is null)
            return;
        if (!m_ItemOptionsLookup.Remove(option.Shown))
        {
            // The list holds other options by now.
            thing.Destroy();
            return;
        }
        OptionDidLoad(option.Index, thing);
        SceneObject shown = Frame?.Put(thing) ?? thing;
        shown.SetLayer(SceneObject.Layer);
        ItemScroller?.Replace(option.Shown, shown);
        m_ItemOptionsLookup.Add(shown, option);
        option.Shown = shown;
    }

    [ListensTo(nameof(ItemScroller))]
    void SelectionDidChange(SceneObject selected)
    {
        if (m_ItemOptionsLookup.TryGetValue(selected, out OptionData? option))
            ItemOptionDidChange?.Invoke(option.Index);
    }

    [ListensTo(nameof(VisibilityObserver))]
    void DidBecomeVisible(ViewVisibilityObserver observer) => UpdateAllOptions();
}
