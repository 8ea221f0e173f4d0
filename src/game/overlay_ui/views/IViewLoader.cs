using System.Collections;
using DezoCore.Resources;

namespace DezoStore;

/// <summary>One view on its way through the layer, from its template until it is closed.</summary>
public interface IViewLoader
{
    ResourceReference? Prefab { get; set; }

    /// <summary>Below which the view is placed.</summary>
    Transform? Transform { get; }

    /// <summary>None until it is loaded, and when that has failed.</summary>
    View? View { get; }

    bool ViewInvalidated { get; }
    bool IsBusy { get; set; }

    void InvalidateView();

    /// <summary>Null when the view is there already.</summary>
    IEnumerator? LoadView();

    IEnumerator UnloadView();

    void OnViewDidLoad();
    void OnViewWillAppear(bool animated);
    void OnViewDidAppear(bool animated);
    void OnViewWillDisappear(bool animated);
    void OnViewDidDisappear(bool animated);
    void Destroy();
}
