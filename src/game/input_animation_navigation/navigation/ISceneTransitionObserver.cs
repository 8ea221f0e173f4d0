namespace DezoNavigation;

/// <summary>
/// Follows one scene on its way out and the next on its way in. The controller is that of the scene that leaves or arrives
/// and can be none; so can the transition, when a scene is simply there.
/// </summary>
public interface ISceneTransitionObserver
{
    void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition);
    void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition);
    void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition);
    void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition);
}
