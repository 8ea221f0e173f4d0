using DezoCore.Scenes;

namespace DezoNavigation;

/// <summary>
/// Controls a scene. It stands on the object that holds all of the scene's content, and registers with the navigator when
/// it wakes; a class that overrides <see cref="Wake"/> calls the base, or nobody can navigate to its scene.
/// </summary>
public abstract partial class SceneController : Component, ISceneTransitionObserver
{
    /// <summary>The scene to which the controller belongs. Set by the navigator when the controller registers.</summary>
    public SceneReference Scene { get; internal set; }

    /// <summary>The object that is shown, hidden and discarded as the scene.</summary>
    public SceneObject Content => SceneObject;

    /// <summary>Whether the scene can be shown. While it is false, the scene stays covered.</summary>
    public virtual bool IsReady => true;

    public virtual void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition) { }

    /// <summary>Called when the navigator is about to discard the scene.</summary>
    public virtual void OnWillBeDestroyed() { }

    protected override void Wake() => RegisterWithSceneNavigator();

    protected void RegisterWithSceneNavigator() => SceneNavigator.Instance?.RegisterSceneController(this);
}
