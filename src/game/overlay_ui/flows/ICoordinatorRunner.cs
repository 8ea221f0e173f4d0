using System.Collections;

namespace DezoStore;

/// <summary>Whoever wants to hear of the back key.</summary>
public interface IEscapeButtonListener
{
    void OnEscapeButtonPressed();
}

/// <summary>
/// Runs the flows of the layer over the scenes, one at a time, and keeps the stack of open views. One more task can wait; a third is
/// refused.
/// </summary>
public interface ICoordinatorRunner : IEscapeButtonListener
{
    bool IsBusy { get; }

    /// <summary>Whether there is a view, or was to be one: a view that couldn't be made counts until it is closed.</summary>
    bool IsOpen { get; }

    bool IsBusyOrOpen { get; }

    /// <summary>Called when a task begins while no view is open.</summary>
    Action? OnStartedRunning { get; set; }

    /// <summary>Called when nothing is left to do, and no view is open.</summary>
    Action? OnStoppedRunning { get; set; }

    Action<View>? OnViewWillAppearAction { get; set; }
    Action<View>? OnViewDidAppearAction { get; set; }
    Action<View>? OnViewWillDisappearAction { get; set; }
    Action<View>? OnViewDidDisappearAction { get; set; }

    void RunNext(IEnumerator routine);
    void RunNext(Coordinator coordinator);

    /// <summary>Opens a view as a task of its own. The view on top goes first, unless it is kept below the new one.</summary>
    void OpenView(IViewLoader viewLoader, bool animated, bool keepPrevious);

    /// <summary>Opens a view, for flows that wait for it from inside their own routine.</summary>
    IEnumerator OpenViewAsCoroutine(IViewLoader viewLoader, bool animated, bool keepPrevious);

    /// <summary>Runs another routine, for flows that wait for it from inside their own. A failure there ends only that one.</summary>
    IEnumerator RunAsCoroutine(IEnumerator routine);
    IEnumerator RunAsCoroutine(Coordinator coordinator);

    /// <summary>Closes the view on top. The action runs once nothing is left to do, in place of one that still waits for that.</summary>
    void CloseIfNotBusy(Action? action, bool animateLastView);

    void CloseIfNotBusy(bool animateLastView = false);
}
