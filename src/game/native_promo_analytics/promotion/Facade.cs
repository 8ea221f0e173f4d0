/*
 * Passes the game's calls on to the current Controller, or to its Analytics for events, and holds
 * nothing itself but a lock. Each such call looks the controller up anew, so one that comes while
 * there is none is dropped and not made up for later. FetchAppDataDelegate alone goes past the
 * controller, to a static property of Service.
 */
namespace DezoBiz;

/// <summary>What the game tells the <see cref="Controller"/>. In a build without one, nothing happens.</summary>
public static class Facade
{
    static readonly Lock s_Lock = new();

    public static event Action? OnWebViewWillAppear
    {
        add => Change(controller => controller.OnWebViewWillAppear += value);
        remove => Change(controller => controller.OnWebViewWillAppear -= value);
    }

    public static event Action? OnWebViewDidDisappear
    {
        add => Change(controller => controller.OnWebViewDidDisappear += value);
        remove => Change(controller => controller.OnWebViewDidDisappear -= value);
    }

    /// <summary>
    /// Can be set before there is a controller. While one delegate is set, assigning another logs
    /// an error and leaves the first in place; assign null before replacing it.
    /// </summary>
    public static Action<Action<object?>>? FetchAppDataDelegate { get => Service.FetchAppDataDelegate; set => Service.FetchAppDataDelegate = value; }

    public static void OnApplicationStart() => Controller.Instance?.OnApplicationStart();
    public static void OnSceneWillAppear(bool animated) => Controller.Instance?.OnSceneWillAppear(animated);
    public static void OnSceneDidAppear(bool animated) => Controller.Instance?.OnSceneDidAppear(animated);
    public static void OnSceneWillDisappear(bool animated) => Controller.Instance?.OnSceneWillDisappear(animated);
    public static void OnSceneDidDisappear(bool animated) => Controller.Instance?.OnSceneDidDisappear(animated);

    public static void TrackEvent(string eventName) => TrackEvent(eventName, null);
    public static void TrackEvent(string eventName, IDictionary<string, object?>? eventInfo) => Controller.Instance?.Analytics?.TrackEvent(eventName, eventInfo);
    public static void TimeEvent(string eventName) => Controller.Instance?.Analytics?.TimeEvent(eventName);
    public static void ArchiveEvents() => Controller.Instance?.Analytics?.ArchiveEvents();
    public static void SaveEventInfoToNative(string eventName, IDictionary<string, object?>? eventInfo) => Controller.Instance?.Analytics?.SaveEventInfoToNative(eventName, eventInfo);

    /// <summary>
    /// Reads Instance once, so that the check and the change concern the same controller. The lock
    /// lets through one change of handlers at a time.
    /// </summary>
    static void Change(Action<Controller> change)
    {
        if (Controller.Instance is not { } controller)
            return;
        lock (s_Lock)
            change(controller);
    }
}
