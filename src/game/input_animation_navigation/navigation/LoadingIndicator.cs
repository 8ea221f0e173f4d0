namespace DezoNavigation;

/// <summary>
/// Shows that a scene is on its way. It sleeps when the navigation begins: one that wants to be seen activates its object in
/// one of the notifications. It is gone when the new scene is there.
/// </summary>
public abstract partial class LoadingIndicator : Component, ISceneTransitionObserver
{
    /// <summary>How far the scene is: 0 while it waits for its turn, 1 once it is there.</summary>
    public float LoadProgress => SceneNavigator.Instance?.TargetSceneLoadProgress ?? 0;

    public virtual void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition) => SceneObject.Destroy();
}

/// <summary>Shows nothing. The navigator uses it when it is given no indicator.</summary>
public sealed partial class EmptyLoadProgressIndicator : LoadingIndicator
{
    public static EmptyLoadProgressIndicator Create() => new SceneObject(nameof(EmptyLoadProgressIndicator)).Add<EmptyLoadProgressIndicator>();
}
