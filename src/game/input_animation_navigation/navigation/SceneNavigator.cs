using DezoCore.Scenes;

namespace DezoNavigation;

/// <summary>
/// The one way from scene to scene. It knows every loaded scene by its controller, brings scenes in one at a time, and runs
/// at most one navigation: the old scene is covered, the new one loaded, shown and uncovered.
/// </summary>
public sealed partial class SceneNavigator : Component
{
    public enum States { Ready, Busy }

    public delegate void SceneNavigatorEventHandler(SceneController sceneController);

    readonly Dictionary<SceneReference, SceneController> m_SceneControllers = [];

    /// <summary>Raised before the new scene is activated.</summary>
    public event SceneNavigatorEventHandler? OnWillNavigateToScene;

    /// <summary>Raised as the last step of every navigation that arrives.</summary>
    public event SceneNavigatorEventHandler? OnDidNavigateToScene;

    /// <summary>Raised as the last step of a navigation that doesn't arrive: the scene can't be had, and the one before it is back.</summary>
    public event Action<SceneReference>? OnDidNotNavigateToScene;

    public event Action<SceneController?, SceneTransition?>? OnSceneWillTransitionOut;
    public event Action<SceneController?, SceneTransition?>? OnSceneDidTransitionOut;
    public event Action<SceneController?, SceneTransition?>? OnSceneWillTransitionIn;
    public event Action<SceneController?, SceneTransition?>? OnSceneDidTransitionIn;

    /// <summary>The only navigator, made on first use. None once the app has begun to quit without one.</summary>
    public static SceneNavigator? Instance => Persistent<SceneNavigator>.Instance;

    public States State { get; private set; }
    public bool IsReady => State == States.Ready;
    public bool IsBusy => State == States.Busy;

    /// <summary>The scene shown now; without GUID until the first controller registers.</summary>
    public SceneReference CurrentScene { get; private set; }

    /// <summary>The scene that was shown before the last navigation arrived.</summary>
    public SceneReference PreviousScene { get; private set; }

    /// <summary>Where the running navigation leads, or the last one led.</summary>
    public SceneReference TargetScene { get; private set; }

    public SceneController? CurrentSceneController => FindController(CurrentScene);

    public bool SceneIsLoaded(SceneReference sceneReference) => Names(sceneReference) && m_SceneControllers.ContainsKey(sceneReference);

    public bool CanNavigateToScene(SceneReference sceneReference) => sceneReference != CurrentScene && !IsBusy;

    /// <summary>
    /// Leaves the current scene for another. The transitions and the indicator belong to the navigation from here on, also
    /// when it is refused; each can be none. A routine that waits for what is returned goes on in the frame in which the
    /// navigator is ready again, before a touch can lead on.
    /// </summary>
    public Routine? NavigateToScene(SceneReference sceneReference, SceneTransition? transitionOut, SceneTransition? transitionIn,
        LoadingIndicator? progressIndicator, bool unloadCurrentScene, bool unloadUnusedAssets)
    {
        if (!CanNavigateToScene(sceneReference))
        {
            transitionOut.OrNull()?.SceneObject.Destroy();
            transitionIn.OrNull()?.SceneObject.Destroy();
            progressIndicator.OrNull()?.SceneObject.Destroy();
            Log.Warning($"SceneNavigator : NavigateToScene \"{sceneReference.ScenePath}\" aborted because it is the current scene or a navigation is already in progress.", this);
            return null;
        }
        State = States.Busy;
        TargetScene = sceneReference;
        LoadScene(sceneReference, jumpQueue: true);
        Navigation navigation = new(this, sceneReference, transitionOut, transitionIn, progressIndicator);
        return StartRoutine(navigation.Run(unloadCurrentScene, unloadUnusedAssets));
    }

    /// <summary>
    /// Leaves the current scene as <see cref="NavigateToScene"/> does, but a navigation that would be refused leaves no trace, and the
    /// answer is false.
    /// </summary>
    public bool TryNavigateToScene(SceneReference sceneReference, SceneTransition? transitionOut, SceneTransition? transitionIn,
        LoadingIndicator? progressIndicator, bool unloadCurrentScene, bool unloadUnusedAssets)
    {
        if (!CanNavigateToScene(sceneReference))
            return false;
        NavigateToScene(sceneReference, transitionOut, transitionIn, progressIndicator, unloadCurrentScene, unloadUnusedAssets);
        return true;
    }

    /// <summary>Files the controller under the active scene. One that was made in code has no path, and nobody can refer to it.</summary>
    public void RegisterSceneController(SceneController sceneController) =>
        RegisterSceneController(sceneController, Scene.Active.Path == "" ? default : SceneMap.GetSceneReference(Scene.Active.Path));

    /// <summary>
    /// Files the controller under its scene; the last one wins. The first of all is shown at once, every other one sleeps
    /// until somebody navigates to it.
    /// </summary>
    public void RegisterSceneController(SceneController sceneController, SceneReference sceneReference)
    {
        // While a scene comes in, whoever wakes belongs to it, whatever scene is active.
        if (Names(LoadOperationScene))
            sceneReference = LoadOperationScene;
        sceneController.Scene = sceneReference;
        m_SceneControllers[sceneReference] = sceneController;
        if (Names(CurrentScene))
        {
            sceneController.Content.IsActive = false;
            return;
        }
        CurrentScene = sceneReference;
        sceneController.OnSceneWillTransitionIn(sceneController, null);
        sceneController.OnSceneDidTransitionIn(sceneController, null);
    }

    static bool Names(SceneReference sceneReference) => !string.IsNullOrEmpty(sceneReference.Guid);

    SceneController? FindController(SceneReference sceneReference) =>
        Names(sceneReference) ? m_SceneControllers.GetValueOrDefault(sceneReference) : null;
}
