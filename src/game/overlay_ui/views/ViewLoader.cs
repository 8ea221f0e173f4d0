using System.Collections;
using DezoCore.Resources;

namespace DezoStore;

/// <summary>
/// Makes a view from its template. A flow sets the actions before it hands the loader to the runner; in <see cref="OnViewDidLoadAction"/>
/// it says what the view shows and where its buttons lead.
/// </summary>
public sealed class ViewLoader<T>(ResourceReference? prefab, Transform? transform) : IViewLoader where T : View
{
    T? m_View;

    /// <summary>Called when the view is made and still switched off.</summary>
    public Action<T>? OnViewDidLoadAction { get; set; }

    /// <summary>Called when the view is switched on and not seen yet; its first repaint follows.</summary>
    public Action<T>? OnViewWillAppearAction { get; set; }

    public Action<T>? OnViewDidAppearAction { get; set; }
    public Action<T>? OnViewWillDisappearAction { get; set; }
    public Action<T>? OnViewDidDisappearAction { get; set; }

    public ResourceReference? Prefab { get; set; } = prefab;
    public Transform? Transform { get; } = transform;
    public T? View => m_View.OrNull();
    View? IViewLoader.View => View;
    public bool ViewInvalidated { get; private set; }
    public bool IsBusy { get; set; }

    public void InvalidateView() => ViewInvalidated = true;

    public IEnumerator? LoadView() => View is null ? Load(Prefab) : null;

    public IEnumerator UnloadView()
    {
        View?.SceneObject.Destroy();
        m_View = null;
        yield break;
    }

    public void OnViewDidLoad()
    {
        if (View is { } view)
            OnViewDidLoadAction?.Invoke(view);
    }

    public void OnViewWillAppear(bool animated)
    {
        if (View is not { } view)
            return;
        OnViewWillAppearAction?.Invoke(view);
        view.OnWillAppear(animated);
        view.Repaint();
    }

    public void OnViewDidAppear(bool animated)
    {
        if (View is not { } view)
            return;
        OnViewDidAppearAction?.Invoke(view);
        view.OnDidAppear(animated);
    }

    public void OnViewWillDisappear(bool animated)
    {
        if (View is not { } view)
            return;
        OnViewWillDisappearAction?.Invoke(view);
        view.OnWillDisappear(animated);
    }

    public void OnViewDidDisappear(bool animated)
    {
        if (View is not { } view)
            return;
        OnViewDidDisappearAction?.Invoke(view);
        view.OnDidDisappear(animated);
    }

    /// <summary>Does nothing: the runner destroys the view itself.</summary>
    public void Destroy() { }

    IEnumerator Load(ResourceReference? template)
    {
        if (ViewInvalidated)
        {
            ViewInvalidated = false;
            yield return UnloadView();
        }
        if (template is null)
            yield break;
        ResourceReferenceLoaderRequest request = ResourceReferenceLoader.LoadAsync<SceneObject>(template);
        yield return request;
        if (request.asset is SceneObject found)
            m_View = Make(found, template);
        else
            StoreContext.Store.Error($"Failed to load View prefab {template.AssetPath}");
    }

    T? Make(SceneObject template, ResourceReference reference)
    {
        // Nothing in it may wake before it is told what to show.
        SceneObject made = template.CopyOffStage();
        made.IsActive = false;
        if (made.Find<T>() is not { } view)
        {
            StoreContext.Store.Error($"Failed to find View type {typeof(T).Name} in prefab {reference.AssetPath}");
            made.Destroy();
            return null;
        }
        if (Transform is { } parent)
            made.Transform.SetParent(parent, keepScenePosition: false);
        else
            Scene.Active.Add(made);
        return view;
    }
}
