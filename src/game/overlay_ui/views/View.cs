using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>
/// What opens over the scene: a page, a dialog, the title. It stands at the root of its template. The runner makes it, sets
/// its actions, switches it on, lets it appear, and destroys it when it is closed.
/// </summary>
public partial class View : Component, IEscapeButtonListener
{
    Canvas? m_Canvas;
    CanvasGroup? m_Group;

    /// <summary>Whether a background covers the scene behind the view.</summary>
    [SceneData] public bool IsFullscreen { get; internal set; } = true;

    /// <summary>Whether the scene below stands still while the view is open.</summary>
    [SceneData] public bool PauseBackgroundContent { get; internal set; } = true;

    /// <summary>The canvas that the view stands on.</summary>
    public Canvas? Canvas => m_Canvas = m_Canvas.OrNull() ?? FindAbove<Canvas>();

    public CanvasGroup? Group => m_Group = m_Group.OrNull() ?? Find<CanvasGroup>();

    /// <summary>Whether something over the scenes is still on its way, so that nothing can be pressed yet. Set by the runner.</summary>
    public bool IsBusy { get; set; }

    /// <summary>Where the back button and the back key lead.</summary>
    public Action? BackAction { get; set; }

    /// <summary>Whether the back key leads back. False for a view that may be left by its own buttons only.</summary>
    public bool EscapeButtonCallsBackAction { get; set; } = true;

    /// <summary>Where the back key leads. A view that leads nowhere back but can be closed is closed.</summary>
    protected virtual Action? EscapeAction => BackAction;

    public Action<bool, View>? ApplicationPauseAction { get; set; }
    public Action<bool, View>? ApplicationFocusAction { get; set; }

    /// <summary>Runs the action unless something is still on its way. All buttons of a view act through this.</summary>
    public void InvokeIfNotBusy(Action? action)
    {
        if (!IsBusy)
            action?.Invoke();
    }

    public void DispatchBackAction() => InvokeIfNotBusy(BackAction);

    public virtual void OnEscapeButtonPressed()
    {
        if (EscapeButtonCallsBackAction)
            InvokeIfNotBusy(EscapeAction);
    }

    public virtual void OnWillAppear(bool animated)
    {
        foreach (IViewListener listener in FindListeners())
            listener.OnViewWillAppear(this, animated);
    }

    public virtual void OnDidAppear(bool animated)
    {
        foreach (IViewListener listener in FindListeners())
            listener.OnViewDidAppear(this, animated);
    }

    public virtual void OnWillDisappear(bool animated)
    {
        foreach (IViewListener listener in FindListeners())
            listener.OnViewWillDisappear(this, animated);
    }

    public virtual void OnDidDisappear(bool animated)
    {
        foreach (IViewListener listener in FindListeners())
            listener.OnViewDidDisappear(this, animated);
    }

    /// <summary>Brings the view into sight; it takes as long as the routine.</summary>
    public virtual IEnumerator Appear(bool animated)
    {
        yield break;
    }

    public virtual IEnumerator Disappear(bool animated)
    {
        yield break;
    }

    /// <summary>
    /// Brings buttons and texts in line with what is set. The first time comes before anything below the view has started.
    /// </summary>
    public virtual void Repaint()
    {
        foreach (IViewListener listener in FindListeners())
            listener.OnViewRepaint(this);
        FitFonts();
    }

    /// <summary>The listeners on and below the view. While its object is switched off, there are none.</summary>
    IViewListener[] FindListeners() => SceneObject.IsActiveInTree ? SceneObject.FindAllBelow<IViewListener>() : [];

    protected override void Paused(bool isPaused) => ApplicationPauseAction?.Invoke(isPaused, this);
    protected override void FocusChanged(bool hasFocus) => ApplicationFocusAction?.Invoke(hasFocus, this);
    protected override void Destroyed() => BackAction = null;
}
