using System.Collections;

namespace DezoStore;

// The open views. The one on top acts, the others wait below it. Whatever fails in a view, it still comes and goes whole: what
// is left half open can't be closed by anybody.
partial class CoordinatorRunner
{
    readonly Stack<IViewLoader> m_ViewLoaders = [];
    readonly IRootViewController? m_RootViewController;

    public Action<View>? OnViewWillAppearAction { get; set; }
    public Action<View>? OnViewDidAppearAction { get; set; }
    public Action<View>? OnViewWillDisappearAction { get; set; }
    public Action<View>? OnViewDidDisappearAction { get; set; }

    View? TopView => m_ViewLoaders.TryPeek(out IViewLoader? top) ? top.View : null;

    public void OpenView(IViewLoader viewLoader, bool animated, bool keepPrevious) => RunNext(OpenViewAsCoroutine(viewLoader, animated, keepPrevious));

    public IEnumerator OpenViewAsCoroutine(IViewLoader viewLoader, bool animated, bool keepPrevious) => Open(viewLoader, animated, keepPrevious, animateLastView: false);

    public void OnEscapeButtonPressed()
    {
        if (TopView is not { } view)
            return;
        // One press does one thing: what lies below must not be left by it, too.
        if (view.IsBusy || view.PauseBackgroundContent || view.BackAction is not null)
            Input.Take(KeyCode.Escape);
        view.OnEscapeButtonPressed();
    }

    /// <summary>Opens a view. The view on top is closed first, unless it is kept below the new one; without a loader, that is all.</summary>
    IEnumerator Open(IViewLoader? viewLoader, bool animated, bool keepPrevious, bool animateLastView)
    {
        if ((viewLoader is null || !keepPrevious) && m_ViewLoaders.TryPop(out IViewLoader? previous))
            yield return Close(previous, closeAll: !IsOpen && viewLoader is null, animated, animateLastView);
        if (viewLoader is null)
            yield break;
        m_ViewLoaders.Push(viewLoader);
        yield return Show(viewLoader, animated);
    }

    IEnumerator Show(IViewLoader loader, bool animated)
    {
        yield return loader.LoadView();
        // The back key would find it before anybody can see it.
        loader.View?.IsBusy = true;
        Log.Guard(() => loader.OnViewDidLoad(), loader.View);
        if (loader.View is not { } view)
        {
            StoreContext.Store.Error($"View is null for {loader.GetType().Name}");
            yield break;
        }
        yield return m_RootViewController?.Appear(animated, view.IsFullscreen);
        view.SceneObject.IsActive = true;
        Log.Guard(() => loader.OnViewWillAppear(animated), loader.View);
        Log.GuardEach(OnViewWillAppearAction, view, static (handler, view) => handler(view));
        yield return RunAsCoroutine(view.Appear(animated));
        Log.Guard(() => loader.OnViewDidAppear(animated), loader.View);
        Log.GuardEach(OnViewDidAppearAction, view, static (handler, view) => handler(view));
    }

    IEnumerator Close(IViewLoader loader, bool closeAll, bool animated, bool animateLastView)
    {
        View? view = loader.View;
        Log.Guard(() => loader.OnViewWillDisappear(animated), loader.View);
        if (view is not null)
        {
            Log.GuardEach(OnViewWillDisappearAction, view, static (handler, view) => handler(view));
            yield return RunAsCoroutine(view.Disappear(closeAll ? animateLastView : animated));
        }
        if (closeAll && m_RootViewController is { } root)
            yield return root.Disappear(false);
        Log.Guard(() => loader.OnViewDidDisappear(animated), loader.View);
        if (view is not null)
        {
            Log.GuardEach(OnViewDidDisappearAction, view, static (handler, view) => handler(view));
            view.SceneObject.IsActive = false;
            view.SceneObject.Destroy();
        }
        loader.Destroy();
    }
}
