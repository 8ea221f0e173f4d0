using DezoCrew.Creator.Views.Controls;
using DezoCrew.UI;

namespace DezoCrew.Creator.Views;

/// <summary>
/// Shows one step at a time, and the hub between them. Hub and step pass each other; a step makes way for another one first.
/// Whoever asks last is shown.
/// </summary>
public sealed partial class CharacterCreatorView : Component, ICharacterCreatorView
{
    /// <summary>Where the character stands while a view is shown.</summary>
    public enum PreviewSetting { Side = 0, Hub = 1, None = 2 }

    /// <summary>The view that is there, perhaps on its way in or out, and the one that comes as soon as that is out of its way.</summary>
    ICharacterCreatorStepView? m_CurrentView, m_NextView;
    bool m_HaveIconsBeenAdded;

    public event Action? RootViewWillShow;
    public event Action? RootViewDidShow;
    public event Action? RootViewWillHide;
    public event Action? RootViewDidHide;

    /// <summary>Leads from a step to the hub.</summary>
    [SceneData] public partial BouncyScalingButton? BackButton { get; set; }
    [SceneData] public partial IHubStepView? HubStepView { get; set; }
    [SceneData] public partial CharacterPreview? CharacterPreview { get; set; }

    /// <summary>The views of all steps in the order of the hub, which is one of them.</summary>
    [SceneData] public ViewOptionData[] ViewOptions { get; set; } = [];

    public ICharacterCreatorStepView? CurrentView => m_CurrentView.OrNull();

    /// <summary>The view that comes as soon as the current one is out of its way.</summary>
    public ICharacterCreatorStepView? NextView => m_NextView.OrNull();
    public bool NextViewIsAnimated { get; private set; }
    public bool IsInititialized { get; private set; }

    /// <param name="IconTemplate">Stands for the step on the hub. Without one it can't be found there.</param>
    [SceneData]
    public readonly partial record struct ViewOptionData(ICharacterCreatorStepView? StepView, SceneObject? IconTemplate, PreviewSetting CharacterPreview);

    public void ShowCharacterHub() => Show(HubStepView, animated: true);

    public void Show(ICharacterCreatorStepView? view, bool animated)
    {
        if (view is null || view == CurrentView)
            return;
        (m_NextView, NextViewIsAnimated) = (view, animated);
        if (CurrentView is { } current)
            current.Hide(animated);
        else
            ShowNextView();
    }

    public void SetStepViewDetail(ICharacterCreatorStepView? stepView, StepViewDetail detail)
    {
        InitializeViews();
        HubStepView?.SetStepViewDetail(stepView, detail);
    }

    public bool IsRootView(ICharacterCreatorStepView? view) => view is not null && view == HubStepView;

    protected override void Enabled()
    {
        InitializeViews();
        BackButton?.SetButtonAction(GoBack);
        ShowNextView();
    }

    protected override void Disabled()
    {
        foreach (ViewOptionData option in ViewOptions)
            Forget(option.StepView);
        IsInititialized = false;
        // When this is switched on again, it hides all views first, and then one has to come.
        m_NextView = NextView ?? CurrentView;
        m_CurrentView = null;
        NextViewIsAnimated = true;
    }

    void GoBack()
    {
        BackButton?.Bounce();
        ShowCharacterHub();
    }

    void InitializeViews()
    {
        if (IsInititialized)
            return;
        IsInititialized = true;
        foreach (ViewOptionData option in ViewOptions)
        {
            if (option.StepView.OrNull() is not { } view)
                continue;
            view.Hide(animated: false);
            Forget(view);
            view.WillHide += OnWillHide;
            view.DidHide += OnDidHide;
            view.WillShow += OnWillShow;
            view.DidShow += OnDidShow;
            if (!m_HaveIconsBeenAdded && option.IconTemplate.OrNull() is { } icon)
                HubStepView?.AddViewOption(view, icon.Copy());
        }
        m_HaveIconsBeenAdded = true;
        HubStepView?.DidSelectViewOption -= OnDidSelectViewOption;
        HubStepView?.DidSelectViewOption += OnDidSelectViewOption;
    }

    void Forget(ICharacterCreatorStepView? view)
    {
        if (view is null)
            return;
        view.WillHide -= OnWillHide;
        view.DidHide -= OnDidHide;
        view.WillShow -= OnWillShow;
        view.DidShow -= OnDidShow;
    }

    void ShowNextView()
    {
        if (NextView is not { } next)
            return;
        (m_CurrentView, m_NextView) = (next, null);
        next.Show(NextViewIsAnimated);
    }

    void OnDidSelectViewOption(ICharacterCreatorStepView view) => Show(view, animated: true);

    void OnWillHide(ICharacterCreatorStepView view)
    {
        BackButton?.Hide(immediate: false);
        if (IsRootView(view))
            RootViewWillHide?.Invoke();
        if (IsRootView(view) || IsRootView(NextView))
            ShowNextView();
    }

    void OnDidHide(ICharacterCreatorStepView view)
    {
        if (view == CurrentView)
            m_CurrentView = null;
        if (IsRootView(view))
            RootViewDidHide?.Invoke();
        ShowNextView();
    }

    void OnWillShow(ICharacterCreatorStepView view)
    {
        if (IsRootView(view))
            RootViewWillShow?.Invoke();
        int index = Array.FindIndex(ViewOptions, option => option.StepView == view);
        if (index < 0 || CharacterPreview is not { } preview)
            return;
        switch (ViewOptions[index].CharacterPreview)
        {
            case PreviewSetting.Side:
                preview.Show();
                preview.MoveToLeftSide(animated: true);
                break;
            case PreviewSetting.Hub:
                preview.Show();
                preview.MoveToRightSide(animated: true);
                break;
            default:
                preview.Hide();
                break;
        }
    }

    void OnDidShow(ICharacterCreatorStepView view)
    {
        if (CurrentView is { } current && current != view)
            current.Hide(animated: false);
        m_CurrentView = view;
        if (IsRootView(view))
        {
            BackButton?.Hide(immediate: false);
            RootViewDidShow?.Invoke();
        }
        else
        {
            BackButton?.Show(1, immediate: false);
        }
        if (NextView is not { } next)
            return;
        m_NextView = null;
        if (next != view)
            Show(next, NextViewIsAnimated);
    }
}
