using System.Collections;
using DezoCore.Resources;

namespace DezoStore;

/// <summary>One view on its way through the layer over the scenes, from its template until it is closed.</summary>
public interface IViewLoader
{
    ResourceReference? Prefab { get; set; }

    /// <summary>The object below which the view is placed.</summary>
    Transform? Transform { get; }

    /// <summary>The view; none until it is loaded, and when that has failed.</summary>
    View? View { get; }

    bool ViewInvalidated { get; }
    bool IsBusy { get; set; }

    void InvalidateView();

    /// <summary>Loads the view. Null when it is there already.</summary>
    IEnumerator? LoadView();

    IEnumerator UnloadView();

    void OnViewDidLoad();
    void OnViewWillAppear(bool animated);
    void OnViewDidAppear(bool animated);
    void OnViewWillDisappear(bool animated);
    void OnViewDidDisappear(bool animated);
    void Destroy();
}
