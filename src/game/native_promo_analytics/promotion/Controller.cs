using DezoPlatform;

namespace DezoBiz;

public enum ControllerState { Unknown, Started, SceneWillAppear, SceneDidAppear, SceneWillDisappear, SceneDidDisappear }

/// <summary>
/// Speaks of the maker's other titles while the title scene is seen. It comes from a template, and a build without that
/// template does without all of it.
/// </summary>
public sealed partial class Controller : Component
{
    public const string InstanceResourcePath = "DezoBiz";

    static readonly PerSession<Controller?> s_Instance = new();

    /// <summary>A page of the maker's is about to cover the game.</summary>
    public event Action? OnWebViewWillAppear;

    public event Action? OnWebViewDidDisappear;

    /// <summary>Made on first use. None without its template, and once the game has begun to quit without one.</summary>
    public static Controller? Instance
    {
        get
        {
            if (!s_Instance.Value.Exists() && !Session.Current.IsQuitting && NamedResources.Load<Controller>(InstanceResourcePath) is { } template)
            {
                s_Instance.Value = template.Copy();
                s_Instance.Value.Name = InstanceResourcePath;
                s_Instance.Value.SceneObject.KeepAcrossLoads();
            }
            return s_Instance.Value.OrNull();
        }
    }

    [FindBelow] public partial Analytics? Analytics { get; }
    [FindBelow] public partial Native? Native { get; }
    [FindBelow] public partial Service? Service { get; }

    /// <summary>None when the build says nothing about it.</summary>
    public ServiceOptions? ServiceOptions => PlatformUtil.GetSettings<ServiceOptions>();
    public AnalyticsOptions? AnalyticsOptions => PlatformUtil.GetSettings<AnalyticsOptions>();

    public ControllerState State { get; private set; }

    public void OnApplicationStart()
    {
        if (State == ControllerState.Unknown)
            State = ControllerState.Started;
    }

    public void OnSceneWillAppear(bool animated) => State = ControllerState.SceneWillAppear;
    public void OnSceneDidAppear(bool animated) => State = ControllerState.SceneDidAppear;
    public void OnSceneWillDisappear(bool animated) => State = ControllerState.SceneWillDisappear;
    public void OnSceneDidDisappear(bool animated) => State = ControllerState.SceneDidDisappear;

    // Called by the platform, with a text.
    public void InvokeOnWebViewWillAppear(string data) => OnWebViewWillAppear?.Invoke();
    public void InvokeOnWebViewDidDisappear(string data) => OnWebViewDidDisappear?.Invoke();
}
